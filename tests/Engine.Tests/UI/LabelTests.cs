using System.Numerics;

namespace Engine.Tests;

/// <summary>In the test font, characters are half as wide as high: 10 units at size 20.</summary>
public sealed class LabelTests : IDisposable
{
    readonly Screen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void ALabelMeasuresItsTextWheneverItIsRead()
    {
        var label = screen.Label("Hello");
        Assert.Equal((50, 20), (label.Width, label.Height));
        label.Text = "[FF0000]Hi[-] [u]you[/u]";
        Assert.Equal(60, label.Width);
        label.FontSize = 40;
        Assert.Equal((120, 40), (label.Width, label.Height));
        label.Text = "one\ntwo";
        Assert.Equal((60, 40 + 52), (label.Width, label.Height));
        label.Text = "";
        Assert.Equal((0, 0), (label.Width, label.Height));
    }

    [Theory]
    [InlineData("aaa bbb ccc", 75, true, "aaa bbb|ccc")]
    [InlineData("aaa bbb ccc", 30, true, "aaa|bbb|ccc")]
    [InlineData("aaa   bbb", 40, true, "aaa|bbb")]
    [InlineData("aaaaaaaa b", 30, true, "aaa|aaa|aa|b")]
    [InlineData("aaa bbb", 50, false, "aaa b|bb")]
    [InlineData("战斗开始了", 60, true, "战斗开|始了")]
    [InlineData("战斗开，始", 60, true, "战斗|开，始")]
    [InlineData("a\n\nb", 50, true, "a||b")]
    [InlineData("[FF0000]aaa bbb[-] ccc", 30, true, "[FF0000]aaa[-]|[FF0000]bbb[-]|ccc")]
    [InlineData("[not] a mark", 60, true, "[not]|a mark")]
    [InlineData("", 50, true, "")]
    [InlineData("aaa", 5, true, "a|a|a")]
    [InlineData("あいう。え", 60, true, "あい|う。え")]
    [InlineData("あい「うえ」", 60, true, "あい|「う|え」")]
    [InlineData("次のステージへ", 80, true, "次の|ステージ|へ")]
    [InlineData("ยินดีต้อนรับสู่เมืองสุดท้าย", 130, true, "ยินดีต้อนรับสู่เมือง|สุดท้าย")]
    [InlineData("คือโจมตีธรรมดา", 65, true, "คือโจมตี|ธรรมดา")]
    [InlineData("ดูอาคารอื่น", 55, true, "ดู|อาคาร|อื่น")]
    [InlineData("ไม่มีรหัส", 45, true, "ไม่|มีรหัส")]
    public void WrappingGivesTheTextBackWithLineBreaks(string text, int width, bool atSpaces, string expected)
    {
        var label = screen.Label("");
        Assert.Equal(expected, label.Wrap(text, width, atSpaces).Replace('\n', '|'));
    }

    [Fact]
    public void WrappingMayLeaveColoursOpenOverLines() =>
        Assert.Equal("[FF0000]aaa\nbbb[-]", screen.Label("").Wrap("[FF0000]aaa bbb[-]", 30, carryColors: false));

    [Fact]
    public void MeasuredHeightOfWrappedTextMatchesTheDrawing()
    {
        var label = screen.Label("The gates of the town stay open until the lamps go out.");
        foreach (var width in new[] { 90, 130, 177, 240, 600 })
        {
            label.Width = width;
            var wrapped = screen.Label(label.Wrap(label.Text, width));
            Assert.Equal(wrapped.Height, label.Height);
            Assert.True(wrapped.Width <= width);
        }
    }

    [Fact]
    public void WrappingKeepsAllCharacters()
    {
        string[] pieces = ["a", "bb", " ", "  ", "\n", "[FF0000]", "[00FF0080]", "[-]", "[u]", "[/u]", "[", "]", "战斗", "👍🏽", "-", "，", "e\u0301"];
        var random = new Random(7);
        var label = screen.Label("");
        for (var round = 0; round < 2000; round++)
        {
            var text = string.Concat(Enumerable.Range(0, random.Next(12)).Select(_ => pieces[random.Next(pieces.Length)]));
            var width = random.Next(1, 120);
            var (atSpaces, carry) = (random.Next(2) == 0, random.Next(2) == 0);
            var wrapped = label.Wrap(text, width, atSpaces, carry);
            Assert.Equal(Bare(text), Bare(wrapped));
            foreach (var line in UILabel.StripTags(wrapped).Split('\n'))
            {
                var free = screen.Art.Shape(line.TrimEnd(' '), FontWeight.Text, 20, []);
                Assert.True(free <= MathF.Max(width, 40), $"\"{line}\" of \"{text}\" is wider than {width}");
            }
        }

        static string Bare(string text) => UILabel.StripTags(text).Replace(" ", "").Replace("\n", "");
    }

    [Fact]
    public void TheSizeOfALabelDecidesHowItOverflows()
    {
        var label = screen.Label("aaaa bbbb cccc");
        Assert.Equal(Overflow.Free, label.Overflow);

        label.Width = 100;
        Assert.Equal((Overflow.Grow, 100, 46), (label.Overflow, label.Width, label.Height));

        label.FontSize = 30;
        label.SetSize(180, 30);
        Assert.Equal((Overflow.Shrink, 25f), (label.Overflow, label.FinalFontSize));

        // Text never becomes too small to read. It wraps instead.
        label.SetSize(60, 30);
        Assert.Equal(14, label.FinalFontSize);
        Assert.True(label.TextSize.Y > 30);

        label.Overflow = Overflow.Clamp;
        Assert.Equal(4 * 4, screen.Ui.Draw().VertexCount);
    }

    [Fact]
    public void ATextShrinksBeforeAWordIsSplit()
    {
        var label = screen.Label("Unabhängigkeit heute", 28);
        // At full size, there is space for both lines, but the long word is wider than the label. The text must therefore shrink.
        label.SetSize(150, 70);
        Assert.Equal(21, label.FinalFontSize);
        Assert.Equal(150, label.TextSize.X, 10f);
    }

    [Theory]
    [InlineData(Pivot.Left, TextAlign.Auto, 0)]
    [InlineData(Pivot.Right, TextAlign.Auto, -20)]
    [InlineData(Pivot.Center, TextAlign.Auto, -10)]
    [InlineData(Pivot.Left, TextAlign.Right, 80)]
    public void PivotAndAlignmentDetermineTheTextPosition(Pivot pivot, TextAlign align, float left)
    {
        var label = screen.Label("ab");
        label.SetSize(100, 30);
        label.Node.LocalPosition = Vector3.Zero;
        label.Pivot = pivot;
        label.Align = align;
        label.Node.LocalPosition = Vector3.Zero;
        Assert.Equal(left, screen.Quads()[0].Left);
    }

    [Fact]
    public void MarkupColoursLettersAndOutlinesAreBelowAllOfThem()
    {
        var label = screen.Label("a[11223380]b[-]c");
        (label.Color, label.Outline, label.OutlineColor) = (Color.Parse("445566"), 2, Color.Parse("010203"));
        label.Alpha = 0.5f;
        var list = screen.Ui.Draw();
        Assert.Equal(
            ["01020380", "01020340", "01020380", "44556680", "11223340", "44556680"],
            Enumerable.Range(0, 6).Select(i => list.Vertices[i * 4].Color.ToString()));
    }

    [Fact]
    public void HookIsCalledForEachVisibleLetterAndMayHideIt()
    {
        var label = screen.Label("a <3> [FF0000]b");
        label.Outline = 3;
        var seen = new List<float>();
        label.GlyphsLaidOut += (_, vertices, textIndices) =>
        {
            seen.Clear();
            Assert.Equal([0, 2, 3, 4, 6], textIndices.ToArray());
            for (var i = 0; i < vertices.Length; i += 4) seen.Add(vertices[i].Position.X - vertices[0].Position.X);
            foreach (ref var vertex in vertices.Slice(4, 12)) vertex.Color = Color.Clear;
        };

        var list = screen.Ui.Draw();

        Assert.Equal([0, 20, 30, 40, 60], seen);
        Assert.Equal(2, list.Vertices[..list.VertexCount].Chunk(4).Count(q => q[0].Color == label.OutlineColor));
    }

    [Fact]
    public void AHookMayPlaceOtherWidgetsInTheSameFrame()
    {
        var icon = screen.Sprite("icon");
        var label = screen.Label("abc");
        label.GlyphsLaidOut += (l, vertices, _) => icon.Node.LocalPosition = new Vector3(vertices[8].Position, 0);
        Assert.Equal(5, screen.Quads()[0].Center.X);
    }

    [Fact]
    public void GradientsTintLettersFromTopToBottom()
    {
        var label = screen.Label("a");
        (label.GradientTop, label.GradientBottom) = (Color.White, Color.Black);
        var list = screen.Ui.Draw();
        Assert.True(list.Vertices[0].Color.R > list.Vertices[2].Color.R + 100);
    }

    [Fact]
    public void LastLineNeverContainsOnlyOneShortWord()
    {
        var label = screen.Label("one two three for me");
        label.MaxWidth = 180;
        Assert.Equal(2, label.Height / 20);
        // Each character is 10 units wide. The label breaks the text after "three", so that "me" is not alone in the second line.
        Assert.Equal(130, label.Width);
    }

    [Fact]
    public void TextStaysReadableOnAMirroredScreen()
    {
        var label = screen.Label("abcd");
        (label.Pivot, label.Outline) = (Pivot.Left, 2);
        label.Node.LocalPosition = new Vector3(100, 0, 0);
        screen.Ui.View.IsMirrored = true;
        var list = screen.Ui.Draw();
        // The mirrored screen swaps left and right. To stay readable, the text must therefore begin at the largest x, and each character must be
        // mirrored, too.
        var first = list.Vertices[4 * 4];
        Assert.Equal((140, 0), (first.Position.X, first.Uv.X));
        Assert.Equal(130, list.Vertices[4 * 4 + 1].Position.X);
        Assert.Equal(100, list.Vertices[7 * 4 + 1].Position.X);
        Assert.Equal(141, list.Vertices[0].Position.X);
    }

    [Fact]
    public void PlayersCannotColourTheirText()
    {
        var label = screen.Label("[FF0000]x");
        label.Marks = false;
        Assert.Equal(90, label.Width);
        Assert.Equal("x y", UILabel.StripTags("[FF0000]x[-] [u]y[/u]"));
        Assert.Equal("[a] ]x[", UILabel.StripAllTags("[a] ][[[-]-]u][FF00[/u]00]x["));
        // The game server also calls this method, for texts that players have written. Even a million characters must not block the server.
        Assert.Equal("", UILabel.StripAllTags(new string('[', 1_000_000) + string.Concat(Enumerable.Repeat("-]", 1_000_000))));
    }
}
