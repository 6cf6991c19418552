using System.Numerics;
using System.Text.Json.Nodes;
using Engine;

namespace Client.Tests.Motion;

/// <summary>In these tests, each character is 10 units wide, and there is space for 20 characters in a line.</summary>
public class RichTextTests : GameFixture
{
    readonly Node top;
    readonly UIWidget container;
    readonly UILabel template;
    readonly RichLine line = new();

    public RichTextTests()
    {
        top = new Node("top");
        container = new Node("text", top).Add<UIWidget>();
        template = new Node("template", top).Add<UILabel>();
        (template.FontSize, template.Pivot) = (20, Pivot.TopLeft);
        template.Node.Active = false;
        var face = new Node("face", top, active: false);
        face.Add<UISprite>();
        View = new RichTextView(container, template.Node, face) { cellWidth = 200 };
        LoadTable(new face_proto(), Rows.Emoticons);
        LoadTable(new res_type_proto(), Rows.Resources((3, "small_30x30"), (12, "coin_30x30")));
    }

    RichTextView View { get; }

    void Text(string text) => line.addLineItem(ChatInfoType.TEXT, text, "F5EFFFFF", null, false, 0);

    /// <summary>Returns the visible parts with their positions, as "text@x,y".</summary>
    string[] VisibleParts()
    {
        View.setRichLine(line);
        return [.. container.Node.Children.Where(n => n.Active)
            .OrderBy(n => -n.LocalPosition.Y).ThenBy(n => n.LocalPosition.X)
            .Select(n => $"{UILabel.StripTags(n.Get<UILabel>()!.Text)}{n.Find("faceGo")?.Get<UISprite>()?.SpriteName}@{n.LocalPosition.X:0},{n.LocalPosition.Y:0}")];
    }

    [Fact]
    public void Words_are_not_broken_across_lines()
    {
        Text("Hello there, ");
        Text("wanderer of the hills");
        Assert.Equal(["Hello there, @0,0", "wanderer of the@0,-40", "hills@0,-80"], VisibleParts());
        Assert.Equal((200, 3, 120), (View.p_trueWidth, View.Getheightcount(), container.Height));
        line.clear();
        Text("abc ");
        Text("an-unbreakable".Replace("-", "") + "wordlongerthanaline");
        Assert.Equal(["abc @0,0", "anunbreakablewordlon@0,-40", "gerthanaline@0,-80"], VisibleParts());
        line.clear();
        Assert.Empty(VisibleParts());
        Assert.Equal((0, 1, 40), (View.p_trueWidth, View.Getheightcount(), container.Height));
    }

    [Fact]
    public void Emoticons_appear_in_the_text_and_unknown_ones_stay_text()
    {
        line.addLineItem(ChatInfoType.FACE, "a{#3}b{#99}{#x}", "F5EFFFFF", null, false, 0);
        Assert.Equal(["a@0,0", "#3@10,0", "b@45,0", "{#99}@55,0", "{#x}@105,0"], VisibleParts());
        line.clear();
        line.addLineItem(ChatInfoType.FACE, string.Concat(Enumerable.Repeat("{#3}", 6)), "F5EFFFFF", null, false, 0);
        Assert.Equal(["#3@0,0", "#3@35,0", "#3@70,0", "#3@105,0", "#3@140,0", "#3@0,-40"], VisibleParts());
    }

    [Fact]
    public void Text_beyond_one_line_ends_in_an_ellipsis()
    {
        View.MaxLines = 1;
        Text("Otis ");
        line.addLineItem(ChatInfoType.FACE, "Soup for all of you{#3}{#3} and more", "F5EFFFFF", null, false, 0);
        Assert.Equal(["Otis @0,0", "Soup for all of@50,0", "…@200,0"], VisibleParts());
        line.clear();
        Text("Soup at eight");
        Assert.Equal(["Soup at eight@0,0"], VisibleParts());
    }

    [Fact]
    public void Link_wraps_as_a_whole_and_can_be_clicked()
    {
        Text("Come and see ");
        JsonObject? opened = null;
        GameInterface.openLink = target => opened = target;
        JsonObject data = new() { ["ROLEID"] = 7 };
        line.addLineItem(ChatInfoType.LINK_TEXT, "[our boss]", "ffffff", data, false, 0);
        Assert.Equal(["Come and see @0,0", "[our boss]@0,-40"], VisibleParts());
        var link = container.Node.Children.Single(n => n.Active && n.LocalPosition.Y < 0);
        Assert.Equal(new Vector2(110, 30), link.Get<HitBox>()!.Size);
        new Hand(World).Click(link);
        Assert.Same(data, opened);
    }

    [Fact]
    public void Labels_are_reused_and_finally_destroyed()
    {
        Text("one");
        Text("two");
        VisibleParts();
        var count = container.Node.Children.Count;
        line.clear();
        Text("three");
        Assert.Equal(["three@0,0"], VisibleParts());
        Assert.Equal(count, container.Node.Children.Count);
        View.p_pivot = RichTextView.Pivot.Center;
        VisibleParts();
        Assert.Equal(-25, container.Node.LocalPosition.X);
        (View.p_pivot, View.p_isreverse) = (RichTextView.Pivot.Left, true);
        Assert.Equal(["three@200,0"], VisibleParts());
        View.destory();
        World.Step();
        Assert.Empty(container.Node.Children);
        View.setRichLine(line);
    }

    [Fact]
    public void Resource_tags_are_replaced_by_icons()
    {
        var symbols = new Node("symbols", top).Add<SymbolLabel>();
        var icon = new Node("icon", top);
        icon.Add<UISprite>();
        var label = new Node("label", top).Add<UILabel>();
        (label.FontSize, label.Pivot) = (20, Pivot.TopLeft);
        symbols.setLabelAndSprite(label, icon);
        symbols.text = "Pay <3> or <12>, <24>";
        World.Ui.Draw();
        var icons = label.Node.GetAll<UISprite>();
        Assert.Equal(["small_30x30", "coin_30x30"], icons.Select(i => i.SpriteName));
        Assert.Equal([55, 130], icons.Select(i => (int)MathF.Round(i.Node.LocalPosition.X)));
        Assert.Equal(3, icons[0].Node.Get<BaseResTips>()!.p_protoId);
        symbols.text = "Nothing to pay";
        World.Ui.Draw();
        Assert.Empty(label.Node.GetAll<UISprite>());
    }

    [Fact]
    public void Texts_and_icons_are_arranged_in_a_row()
    {
        var row = new Node("row", top).Add<SingleSymbolLabel>();
        var icon = new Node("icon", top);
        icon.Add<UISprite>();
        row.setLabelAndSprite(template.Node, icon);
        row.setString("ab<3>c<d");
        Assert.Equal(["0", "20", "50", "60"], row.Node.Children.Select(n => $"{n.LocalPosition.X}"));
    }

    [Fact]
    public void Numbers_are_drawn_with_digit_images()
    {
        var node = new Node("number", top);
        new Node("numsp", node).Add<UISprite>();
        var number = node.Add<CommonPicNumLb>();
        number.setShowType("sh_", 26, Pivot.Right);
        string[] Show(long value)
        {
            number.setData(value);
            return [.. node.Children.Where(n => n.Active).Select(n => $"{n.Get<UISprite>()!.SpriteName} {n.LocalPosition.X}")];
        }
        Assert.Equal(["sh_1 -78", "sh_2 -52", "sh_0 -26", "sh_5 0"], Show(1205));
        Assert.Equal(104, number.GetWidth());
        Assert.Empty(Show(0));
        Assert.Equal(["sh_7 0"], Show(-7));
    }
}
