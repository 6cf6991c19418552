using System.Numerics;

namespace Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly World world = new();
    readonly TemplateLibrary library = new();

    public void Dispose() => world.Dispose();

    Node Make(string text, string path = "UI/A/A")
    {
        library.ReadText(text, "a.ui");
        Assert.Equal("", library.Errors.ToString());
        var node = library.Create(path);
        Assert.Equal("", library.Errors.ToString());
        return node;
    }

    [Fact]
    public void Pasted_list_of_paths_is_a_valid_template()
    {
        var root = Make("""
            UI/MessageBox/MessageBox
             actionnode/tipnode/titleLb
             actionnode/shownode
              contentnode/contentdesnode/{titleLb,desLb}
              Bottom/{BtnOK,BtnCancel,BtnMid}/btnLb
             actionnode/shownode/closeBtn
            """, "Prefabs/UI/MessageBox/MessageBox.prefab");

        Assert.Equal("MessageBox", root.Name);
        Assert.Equal(["actionnode"], root.Children.Select(c => c.Name));
        Assert.Equal(["contentnode", "Bottom", "closeBtn"], root.Child("actionnode/shownode").Children.Select(c => c.Name));
        Assert.NotNull(root.Child("actionnode/shownode/contentnode/contentdesnode/desLb").Get<UILabel>());
        Assert.NotNull(root.Child("actionnode/shownode/Bottom/BtnMid").Get<UIButton>());
        Assert.Empty(root.Child("actionnode/shownode/Bottom").Components);
    }

    public static TheoryData<string, string> Endless => new()
    {
        { "a{1..99}{1..99}{1..99}{1..99}", "names 1000 nodes at most" },
        { string.Concat(Enumerable.Repeat("{a,", 20_000)) + "b" + new string('}', 20_000), "50 braces at most" },
        { string.Join('/', Enumerable.Repeat("a", 100_000)), "levels deep" },
        { "a <S/L30", "more than 30000 lines" },
        { "a .s30", "more than 30000 lines" },
        { string.Join("\n ", Enumerable.Range(0, 20_000).Select(static i => $"a{i} .nothing{i}")), "more than 200 faults" },
    };

    /// <summary>Templates come from a server, and an endless one could halt or crash the game.</summary>
    [Theory]
    [MemberData(nameof(Endless))]
    public void Endless_template_is_an_error(string line, string message)
    {
        var twice = Enumerable.Range(1, 30).Select(static i => $".s{i} .s{i - 1} .s{i - 1}\nUI/S/L{i}\n a <S/L{i - 1}\n b <S/L{i - 1}\n");
        library.ReadText($".s0 5x5\nUI/S/L0\n a\n{string.Concat(twice)}UI/A/A\n {line}\n", "a.ui");
        library.Create("UI/A/A").DestroyNow();
        Assert.Contains(message, library.Errors.All[^1].ToString());
    }

    [Fact]
    public void Template_words_set_position_size_image_text_and_values()
    {
        var root = Make("""
            color WARN FFB256
            UI/A/A panel=30
             list panel=+3 clip=560x300
             bg 10,-20 700x420 =plate d=5 ^tl color=WARN off
             infoLb 560x "Two \"quoted\" words # and a sign" fs=30 outline=2.5   # a comment
             mark:widget 8,8,1 rot=0,90,0 scale=2 layer=UIEffect
            """);

        var list = root.Child("list").Get<UIPanel>()!;
        Assert.Equal((30, 33, new UiRectangle(-280, -150, 280, 150)), (root.Get<UIPanel>()!.Depth, list.Depth, list.ClipArea));
        var bg = root.Child("bg");
        Assert.False(bg.Active);
        Assert.Equal(new Vector3(10, -20, 0), bg.LocalPosition);
        var sprite = bg.Get<UISprite>()!;
        Assert.Equal(("plate", 700, 420, 5, Pivot.TopLeft, new Color(0xFF, 0xB2, 0x56)),
            (sprite.SpriteName, sprite.Width, sprite.Height, sprite.Depth, sprite.Pivot, sprite.Color));
        var label = root.Child("infoLb").Get<UILabel>()!;
        Assert.Equal(("Two \"quoted\" words # and a sign", 30, 2.5f), (label.Text, label.FontSize, label.Outline));
        var mark = root.Child("mark");
        Assert.Equal((Layer.UIEffect, new Vector3(2)), (mark.Layer, mark.LocalScale));
        Assert.Equal(90, mark.LocalAngles.Y, 0.01);
    }

    [Theory]
    [InlineData("alpha=0.5 clip=300x200")]
    [InlineData("clip=300x200 alpha=0.5")]
    public void The_order_of_words_does_not_matter(string words)
    {
        var panel = Make($"UI/A/A\n list {words}").Child("list").Get<UIPanel>()!;
        Assert.Equal((0.5f, 300), (panel.Alpha, panel.ClipArea.Width));
    }

    [Fact]
    public void Lines_below_a_component_are_the_items_of_its_list()
    {
        Assert.Equal([new Vector2(1, 2), new Vector2(3, 4)], Make("UI/A/A\n +Trace\n  1,2\n  3,4 # the end").Get<Trace>()!.Steps);
        library.ReadText("UI/B/B\n +Trace\n  1,2\n  far\n +Probe\n  word", "b.ui");
        library.Create("UI/B/B");
        Assert.Contains("b.ui:4:3: far: expected 2 numbers", library.Errors.ToString(), StringComparison.Ordinal);
        Assert.Contains("b.ui:6:3: \"+Probe\" cannot have lines below it", library.Errors.ToString(), StringComparison.Ordinal);
    }

    [Fact]
    public void Caption_stays_inside_its_button_even_if_an_image_sets_the_size()
    {
        var root = Make("""
            .caption inset=10 fs=28
            UI/A/A
             writtenBtn 200x60 =any "Unbeschreiblich lang"
             drawnBtn =any_200x60 "Unbeschreiblich lang"
            """);
        foreach (var button in root.Children)
        {
            var caption = button.Child("btnLb").Get<UILabel>()!;
            Assert.Equal((180, 40), (caption.Width, caption.Height));
            Assert.True(caption.TextSize.X <= 180);
        }
        root.Child("drawnBtn").Get<UISprite>()!.SpriteName = "any_300x60";
        root.Child("drawnBtn").Get<UISprite>()!.SetSize(300, 60);
        Assert.Equal(280, root.Child("drawnBtn/btnLb").Get<UILabel>()!.Width);
    }

    [Fact]
    public void Parameter_is_passed_on_with_its_own_value()
    {
        var root = Make("""
            UI/A/Inner $who=nobody
             textLb "$who"
            UI/A/A $who=Ida <Inner $who=$who
            """);
        Assert.Equal("Ida", root.Child("textLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Values_of_a_line_override_styles_and_includes()
    {
        var root = Make("""
            .label fs=22
            .title fs=38 outline=2
            .close:button 56x56 =cross
            UI/Base/Frame $title=Window
             bg 1000x600 =plate
             shownode/titleLb .title "$title"
             shownode/closeBtn 470,270 .close
            UI/Base/Wide <Frame $title=Wide
            UI/A/A
             wide <Wide $title=Wider
             frame <Frame $title=Bag
              shownode/closeBtn 400,200
              shownode/extra
             <Base/Frame
             plainLb "x"
             leave .close 40x40
            """);

        Assert.Equal("Wider", root.Child("wide/shownode/titleLb").Get<UILabel>()!.Text);
        Assert.Equal(["wide", "frame", "Frame", "plainLb", "leave"], root.Children.Select(c => c.Name));
        var title = root.Child("frame/shownode/titleLb").Get<UILabel>()!;
        Assert.Equal(("Bag", 38, 2f), (title.Text, title.FontSize, title.Outline));
        Assert.Equal("Window", root.Child("Frame/shownode/titleLb").Get<UILabel>()!.Text);
        Assert.Equal(new Vector3(400, 200, 0), root.Child("frame/shownode/closeBtn").LocalPosition);
        Assert.Equal(new Vector3(470, 270, 0), root.Child("Frame/shownode/closeBtn").LocalPosition);
        Assert.NotNull(root.Find("frame/shownode/extra"));
        Assert.Equal(22, root.Child("plainLb").Get<UILabel>()!.FontSize);
        var leave = root.Child("leave");
        Assert.NotNull(leave.Get<UIButton>());
        Assert.Equal((40, "cross"), (leave.Get<UISprite>()!.Width, leave.Get<UISprite>()!.SpriteName));
    }

    [Fact]
    public void Button_text_is_placed_on_a_centred_label()
    {
        var root = Make("""
            .caption fs=28
            UI/A/A row=200
             okBtn "OK"
             noBtn >Label "No"
             keyBtn >btnLb $COMMON_OK
             away 5,5
            """);

        Assert.Equal([-200f, 0f, 200f, 5f], root.Children.Select(c => c.LocalPosition.X));
        Assert.Equal(("OK", 28), (root.Child("okBtn/btnLb").Get<UILabel>()!.Text, root.Child("okBtn/btnLb").Get<UILabel>()!.FontSize));
        Assert.Equal("No", root.Child("noBtn/Label").Get<UILabel>()!.Text);
        Assert.Equal("COMMON_OK", root.Child("keyBtn/btnLb").Get<UILabel>()!.Text);
    }

    [Theory]
    [InlineData("closeBtn", true)]
    [InlineData("btnBack", true)]
    [InlineData("tabBtn2", true)]
    [InlineData("btnLb", false)]
    [InlineData("BtnNode", false)]
    [InlineData("btnLbpos", false)]
    public void Button_names_are_recognized(string name, bool isButton) =>
        Assert.Equal(isButton, Make($"UI/A/A\n {name} 5,5").Child(name).Get<UIButton>() is not null);

    [Fact]
    public void Widget_types_do_not_depend_on_the_order_of_lines()
    {
        var root = Make("""
            .caption fs=28
            .bar_parts
             foreSp inset=3 =fill
            UI/A/A
             shop/buyBtn/btnLb "Buy"
             shop/buyBtn 200x60 =bead
             box 300x200
             box =plate
             hpBar 100x20 =bar
             ownBar 100x20 =bar
              valueSp =x
             herotex 640x360 =ArtResource/UI/texture/codeLoad/a.mat
             nameLb:sprite =icon
            """);

        var buy = root.Child("shop/buyBtn");
        Assert.Equal((200, "bead", 28), (buy.Get<UISprite>()!.Width, buy.Get<UISprite>()!.SpriteName, buy.Child("btnLb").Get<UILabel>()!.FontSize));
        var box = Assert.IsType<UISprite>(Assert.Single(root.Child("box").Components));
        Assert.Equal((300, 200), (box.Width, box.Height));
        Assert.Equal((94, 14), (root.Child("hpBar/foreSp").Get<UISprite>()!.Width, root.Child("hpBar/foreSp").Get<UISprite>()!.Height));
        Assert.Equal(["valueSp"], root.Child("ownBar").Children.Select(c => c.Name));
        var picture = Assert.IsType<Picture>(root.Child("herotex").Get<UITexture>()!.Source);
        Assert.Equal(("ArtResource/UI/texture/codeLoad/a.mat", 640, 360), (picture.Name, picture.Width, picture.Height));
        Assert.IsType<UISprite>(Assert.Single(root.Child("nameLb").Components));
    }

    [Fact]
    public void Components_get_values_and_references_before_their_first_hook()
    {
        var root = Make("""
            UI/A/A
             +Probe count=3 kind=Loud place=1,2,3 words=a,b,c points=1,2;3,4 target=side/mark
             side/mark
              +Probe(count=1, owner=../..)
            """);

        var probe = root.Get<Probe>()!;
        Assert.Equal("3 Loud <1, 2, 3> abc <3, 4> mark", probe.ValuesAtCreation);
        Assert.Same(probe, root.Child("side/mark").Get<Probe>()!.Owner);
        probe.Words[0] = "changed";
        Assert.Equal("a", library.Create("UI/A/A").Get<Probe>()!.Words[0]);
    }

    [Fact]
    public void Lines_can_add_to_generated_nodes()
    {
        NodeGenerators.Register("test-figure", (node, args) =>
            _ = new Node("Head", node) { LocalPosition = new Vector3(0, args.Number("height"), 0) });
        var root = Make("""
            Creature/* $height=2
             gen test-figure height=$height
             Head/HeadPos 0,1,0
             $name/marker
            """, "Prefabs/Creature/10001/10001.prefab");

        Assert.Equal("10001", root.Name);
        Assert.Equal(new Vector3(0, 3, 0), root.Child("Head/HeadPos").Position);
        Assert.Single(root.Children, c => c.Name == "Head");
        Assert.NotNull(root.Find("10001/marker"));
        Assert.Equal(5, library.Find("Creature/7", ("height", "5"))!.Create().Child("Head").Position.Y);
    }

    [Fact]
    public void Every_template_error_is_reported_with_its_line()
    {
        library.ReadText("""
            UI/A/A
             bg:sprit 10,x
             okBtn .closer "OK
               deep
              between
             +Prob count=1
             +Probe cuont=1 count=many kind=Quiet
             nameLb fontsise=3 @xx
             frame <Fram $a=1
             gen no-such
             {a,b
             icon color=nocolor $size
            UI/A/A
            .odd
            .odd
            """, "a.ui");
        library.Find("UI/A/A");

        var errors = library.Errors.All.OrderBy(f => f.Row).ThenBy(f => f.Column).Select(f => $"{f.Row}:{f.Column} {f.Message.Split(" Known")[0]}");
        Assert.Equal(
        [
            "2:2 no kind \"sprit\". Did you mean sprite?",
            "2:11 \"10,x\" is not a position (x,y), size (WxH), image (=name) or switch (off, box, enter, tap, panel); texts need quotes",
            "3:8 no style \".closer\".",
            "3:16 the closing quote is missing",
            "5:3 the indentation does not match any level: indent the line by 3 or by 1",
            "6:2 no component \"Prob\". Did you mean Probe?",
            "7:9 Probe has no field \"cuont\". Did you mean count?",
            "7:17 count: expected a whole number",
            "7:28 kind: expected Soft, Loud",
            "8:9 nameLb has no value \"fontsise\". Did you mean fontSize?",
            "8:20 \"xx\" is not a pivot: expected tl, t, tr, l, c, r, bl, b, br",
            "9:8 no template \"Fram\".",
            "10:6 no generator \"no-such\".",
            "11:2 \"{a,b\" has no closing brace",
            "12:7 color: expected a colour as RRGGBB, RRGGBBAA or by name.",
            "13:1 UI/A/A is already defined in a.ui:1",
            "15:1 .odd is already defined in a.ui:14",
        ], errors);
    }

    [Fact]
    public void Broken_theme_colours_are_reported_with_their_line()
    {
        library.ReadText("{\n \"color\": {\"ink\": }\n}", "theme/tokens.json");
        var fault = Assert.Single(library.Errors.All);
        Assert.Equal(("theme/tokens.json", 2), (fault.File, fault.Row));
    }

    [Fact]
    public void Circular_includes_are_reported_and_end()
    {
        library.ReadText("UI/A/A\n x <B\nUI/B/B\n y <A\n", "a.ui");
        library.Create("UI/A/A");
        Assert.Contains("includes itself", library.Errors.ToString());
    }
}

public enum Tone { Soft, Loud }

public sealed class Trace : Component
{
    [Authored] public List<Vector2> Steps = [];
}

public sealed class Probe : Component
{
    [Authored] int count = 0;
    [Authored] Tone kind = Tone.Soft;
    [Authored] Vector3 place = default;
    [Authored] public List<string> Words = [];
    [Authored] Vector2[] points = [];
    [Authored] Node? target = null;
    [Authored] public Probe? Owner;

    public string ValuesAtCreation = "";

    protected override void OnCreate() =>
        ValuesAtCreation = $"{count} {kind} {place} {string.Concat(Words)} {points.LastOrDefault()} {target?.Name}";
}
