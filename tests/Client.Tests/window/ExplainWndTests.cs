/*
 * Checks how the explanation window places a topic's images below its text. The test writes two
 * topics into the table, one with three images and one with none, and opens them one after the
 * other in the same window.
 */
using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

public sealed class ExplainWndTests : WindowFixture
{
    /// <summary>
    /// OpensAttribute.For hands these arguments to the tests that open windows by name.
    /// </summary>
    [Opens(WndNameDefine.EXPLAIN_WND)]
    static object?[] TopicArguments() => [(int)ExplainDefine.ExplainType.MIRROR];

    [Theory]
    [InlineData(2, "10,0 500,0 10,-110", 240)]
    [InlineData(1, "0,0 0,-110 0,-220", 360)]
    public void Images_are_shown_below_the_text_in_one_or_two_columns(int columns, string positions, int height)
    {
        LoadTable(explain_proto.Instance, $$"""
            { "5": { "des": "ITEM_LANGUAGE_MAX_SELL_STR", "icon_show": [["a", "x"], ["b", "x"], ["c", "x"]], "col": {{columns}} },
              "6": { "des": "ITEM_LANGUAGE_MAX_SELL_STR", "icon_show": [], "col": 1 } }
            """);
        Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.Bar]);
        var window = Windows.getWndByname(WndNameDefine.EXPLAIN_WND)!.Node;
        var cells = window.FindDescendant("iconshowpos")!.Children.Where(cell => cell.Active).ToArray();
        Assert.Equal(positions, string.Join(' ', cells.Select(cell => $"{cell.LocalPosition.X},{cell.LocalPosition.Y}")));
        var content = window.FindDescendant("content")!.Get<UIWidget>()!;
        var full = content.Height;
        Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BUILIDLIST]);
        World.Step();
        // Both topics have the same text, so only the image rows make the difference: two rows
        // take 240, three take 360.
        Assert.Equal(full - height, content.Height);
        Assert.False(window.FindDescendant("iconshownode")!.Active);
        Assert.Equal("Good to know", window.FindDescendant("titleLb")!.Get<UILabel>()!.Text);
    }
}
