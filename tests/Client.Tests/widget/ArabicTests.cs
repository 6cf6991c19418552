using System.Numerics;
using Client.Tests.Motion;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Widgets;

/// <summary>Tests widgets whose behaviour depends on the order of reading, with real fonts and a mirrored interface.</summary>
public sealed class ArabicTests : WidgetFixture
{
    readonly TestFonts fonts = new();

    public ArabicTests()
    {
        GameLanguageManager.Instance.setLan(ELanguage.AR);
        (World.Ui.Art, World.Ui.View.IsMirrored) = (fonts, true);
    }

    float PixelX(Vector2 position) => World.Ui.View.ToPixel(position).X;

    [Fact]
    public void Text_is_typed_from_right_to_left()
    {
        var label = new Node("words").Add<UILabel>();
        label.Text = "أهلا بك في بلدة القناديل";
        var writer = label.Node.Add<Typewriter>();
        List<float> typed = [], hidden = [];
        label.GlyphsLaidOut += (_, vertices, _) =>
        {
            typed.Clear();
            hidden.Clear();
            for (var i = 0; i < vertices.Length; i += 4) (vertices[i].Color.A > 0 ? typed : hidden).Add(PixelX(vertices[i].Position));
        };
        writer.Restart();
        while (typed.Count < 8)
        {
            World.Step();
            World.Ui.Draw();
        }
        Assert.True(typed.Min() > hidden.Max());
    }

    /// <summary>The first words contain a ligature, so the label draws fewer characters than the text has.</summary>
    [Fact]
    public void Icon_covers_its_tag()
    {
        const string text = "لا بأس، النقاط <3> 120";
        LoadTable(new res_type_proto(), Rows.Resources((3, "small_30x30")));
        var symbols = new Node("symbols").Add<SymbolLabel>();
        var icon = new Node("icon");
        icon.Add<UISprite>();
        var label = new Node("label").Add<UILabel>();
        symbols.setLabelAndSprite(label, icon);
        var covered = new SortedSet<int>();
        label.GlyphsLaidOut += (_, vertices, textIndices) =>
        {
            for (var i = 0; i < textIndices.Length; i++)
            {
                if (vertices[i * 4].Color.A == 0) covered.Add(textIndices[i]);
            }
        };
        symbols.text = text;
        World.Ui.Draw();
        Assert.Equal("<3>", string.Concat(covered.Select(index => text[index])));
    }

    [Theory]
    [InlineData("سلام", EditKey.Right, 1)]
    [InlineData("Ida", EditKey.Left, -1)]
    public void Arrow_keys_move_the_cursor_in_their_own_direction(string text, EditKey key, int direction)
    {
        var field = AddSprite();
        var input = field.Add<UIInput>();
        Hand.Click(field);
        Hand.Type(text);
        for (var i = 0; i < text.Length; i++)
        {
            var before = PixelX(input.CursorArea.Center);
            Hand.Key(key);
            Assert.Equal(direction, Math.Sign(PixelX(input.CursorArea.Center) - before));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        fonts.Dispose();
    }
}
