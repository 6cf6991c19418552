using System.Numerics;

namespace Engine.Tests;

public sealed class InputFieldTests : IDisposable
{
    readonly Screen screen = new();
    readonly UIInput input;
    readonly UILabel label;

    public InputFieldTests()
    {
        input = screen.Sprite("field", 0, 0, 200, 40).Node.Add<UIInput>();
        label = input.Node.GetAll<UILabel>().Single();
        label.FontSize = 20;
    }

    public void Dispose() => screen.Dispose();

    [Fact]
    public void TypedTextGoesOnlyToTheSelectedField()
    {
        input.Placeholder = "Your name";
        screen.Hand.Type("lost");
        Assert.Equal("Your name", label.Text);
        screen.Hand.Click(Vector2.Zero);
        screen.Hand.Type("Ida");
        Assert.Equal(("Ida", "Ida"), (input.Value, label.Text));
        screen.Hand.Click(new Vector2(400, 0));
        screen.Hand.Type("lost");
        Assert.Equal("Ida", input.Value);
    }

    /// <summary>The clipboard may contain any amount of text.</summary>
    [Theory]
    [InlineData(0, 2000)]
    [InlineData(100, 100)]
    public void PastingAVeryLongTextDoesNotFreezeTheGame(int limit, int written)
    {
        input.Limit = limit;
        input.Insert(new string('m', 200_000));
        Assert.Equal(written, input.Value.Length);
        Assert.InRange(label.Width, 100, 200);
    }

    [Fact]
    public void ALongHintGetsSmallerAndTypedTextDoesNot()
    {
        const int room = 200 - 2 * 18;
        input.Placeholder = "A hint, a little long";
        Assert.Equal("A hint, a little long", label.Text);
        Assert.InRange(label.Width, 100, room);
        input.Placeholder = new string('m', 100);
        Assert.EndsWith("…", label.Text);
        Assert.InRange(label.Width, 100, room);
        input.Value = "Ida";
        Assert.Equal(20, label.FontSize);
    }

    [Fact]
    public void FieldKeepsItsSpriteIfTheSelectedSpriteIsTheSame()
    {
        input.SelectedSprite = "field";
        input.Select();
        input.Deselect();
        Assert.Equal("field", input.Node.Get<UISprite>()!.SpriteName);
    }

    [Fact]
    public void SelectedFieldChangesItsSpriteAndIsDeselectedWhenHidden()
    {
        var frame = input.Node.Get<UISprite>()!;
        input.SelectedSprite = "lit";
        input.Select();
        Assert.Equal("lit", frame.SpriteName);
        input.Node.Active = false;
        Assert.Equal("field", frame.SpriteName);
        input.Node.Active = true;
        screen.Hand.Type("lost");
        Assert.Equal("", input.Value);
    }

    [Fact]
    public void KeysEditAtTheCursorWithoutSplittingCharacters()
    {
        input.Value = "a👍🏽b";
        input.Select();
        foreach (var key in new[] { EditKey.Left, EditKey.Backspace, EditKey.Home, EditKey.Delete }) screen.Hand.Key(key);
        screen.Hand.Type("x");
        Assert.Equal("xb", input.Value);
        screen.Hand.Key(EditKey.End);
        screen.Hand.Type("y");
        Assert.Equal("xby", input.Value);
        Clipboard.Text = "1\n2\r\n";
        screen.Hand.Key(EditKey.Paste);
        Assert.Equal("xby1 2", input.Value);

        var submitted = "";
        input.Submitted += text => submitted = text;
        screen.Hand.Key(EditKey.Enter);
        Assert.Equal("xby1 2", submitted);
    }

    [Theory]
    [InlineData(false, false, "before", "hello")]
    [InlineData(true, false, "hello", "")]
    [InlineData(true, true, "before", "hello")]
    public void SelectedTextCanBeCutUnlessItIsSecret(bool isSelected, bool isSecret, string copied, string kept)
    {
        Clipboard.Text = "before";
        input.Value = "hello";
        input.IsSecret = isSecret;
        input.Select();
        if (isSelected) screen.Hand.Key(EditKey.SelectAll);
        screen.Hand.Key(EditKey.Copy);
        Assert.Equal((copied, "hello"), (Clipboard.Text, input.Value));
        screen.Hand.Key(EditKey.Cut);
        Assert.Equal((copied, kept), (Clipboard.Text, input.Value));
    }

    [Fact]
    public void ATouchSetsTheCursorBetweenTwoLetters()
    {
        input.Value = "abcdef";
        // The text starts 18 units inside the field, and each character is 10 wide.
        screen.Hand.Click(new Vector2(-100 + 18 + 32, 0));
        screen.Hand.Type("|");
        Assert.Equal("abc|def", input.Value);
    }

    [Theory]
    [InlineData("abcdefgh", "abcdef")]
    [InlineData("战斗开始", "战斗开")]
    [InlineData("abcde战", "abcde")]
    [InlineData("a\r\nb", "a b")]
    public void TheLimitCountsWidth(string text, string kept)
    {
        input.Limit = 6;
        input.Value = text;
        Assert.Equal(kept, input.Value);
        input.Value = "";
        input.Insert(text);
        Assert.Equal(kept, input.Value);
    }

    [Fact]
    public void ALongTextShowsThePartAroundTheCursor()
    {
        input.Value = "abcdefghijklmnopqrstuvwxyz";
        Assert.EndsWith("z", label.Text);
        Assert.InRange(label.Width, 120, 164);
        input.Select();
        screen.Hand.Key(EditKey.Home);
        Assert.StartsWith("a", label.Text);
        Assert.InRange(label.Width, 120, 164);
    }

    [Theory]
    [InlineData(TextAlign.Center, "40", -10)]
    [InlineData(TextAlign.Right, "40", 62)]
    [InlineData(TextAlign.Center, "abcdefghijklmnopqrstuvwxyz", -82)]
    public void ShortTextFollowsTheAlignment(TextAlign align, string text, float left)
    {
        input.Align = align;
        input.Value = text;
        Assert.Equal(left, label.Node.Position.X, 2f);
        if (text.Length > 2) return;
        screen.Hand.Click(new Vector2(left + 12, 0));
        screen.Hand.Type(".");
        Assert.Equal("4.0", input.Value);
    }

    [Fact]
    public void PasswordFieldShowsDots()
    {
        input.IsSecret = true;
        input.Value = "word";
        Assert.Equal("••••", label.Text);
        Assert.Equal("word", input.Value);
    }

    [Fact]
    public void MultiLineFieldWrapsItsTextAndAClickMovesTheCursor()
    {
        var paper = screen.Sprite("paper", 0, 200, 200, 120).Node;
        var field = new UIInput { IsPaper = true, Value = "Soup at eight, bring spoons" };
        paper.Add(field);
        var text = paper.GetAll<UILabel>().Single();
        Assert.Equal(field.Value, text.Text);
        Assert.True(text.TextSize.Y > 2 * text.FontSize);
        // Clicks the left end of the last line.
        screen.Hand.Click(new Vector2(text.Node.Position.X + 1, text.Node.Position.Y + 4 - text.TextSize.Y));
        screen.Hand.Type("|");
        var before = field.Value.IndexOf('|');
        Assert.InRange(before, "Soup at ".Length, "Soup at eight, bring ".Length);
        Assert.Equal(' ', field.Value[before - 1]);
    }
}
