/*
 * Tests the helpers for texts: markup for colours and links, the cleaning of what players write,
 * character codes, and lists of texts kept in the preferences. Most tests compare one input with
 * its expected result. Those for lists write to the preferences and read them back, and damaged
 * entries must also leave a message in the log.
 */
using System.Text.Json;
using Engine;

namespace Client.Tests.Data;

public class TextTests : GameFixture
{
    [Fact]
    public void Markup_adds_colours_and_links()
    {
        Assert.Equal("[ff0000]Lv.5[-]", HtmlUtils.getUIColorText("Lv.5", "ff0000"));
        Assert.Equal("<a href={}>[00ff00][u]Tom[/u][-]</a>", HtmlUtils.getUIEventColorText("Tom", "{}", "00ff00"));
        Assert.Equal("<a href={}>[00ff00]Tom[-]</a>", HtmlUtils.getUIEventColorTextWithoutline("Tom", "{}", "00ff00"));
    }

    [Theory]
    [InlineData("plain > text", "plain > text")]
    [InlineData("x<a href={}>y</a>z", "xyz")]
    [InlineData("<A HREF={}>y</A>z<a href={}>w</a>", "yzw")]
    [InlineData("a<a href=b</a>c", "ab")]
    public void Links_are_replaced_by_their_visible_text(string text, string shown) => Assert.Equal(shown, HtmlUtils.getUIEventTextWithoutEvent(text));

    [Fact]
    public void Rich_text_is_split_at_its_links()
    {
        var line = new RichLine();
        // The ">" in "Tom > Ann" belongs to the visible text and must not end the link early. The
        // JSON object behind href becomes the data of the link's item.
        HtmlUtils.getRichlineContent("""Hi <a href={"id":7}>Tom > Ann</a>!""", line, "112233");
        Assert.Equal(
            [(ChatInfoType.TEXT, "Hi ", "F5EFFFFF", null), (ChatInfoType.LINK_TEXT, "Tom > Ann", "ffffff", """{"id":7}"""), (ChatInfoType.TEXT, "!", "112233", null)],
            line.lineItem.Select(item => (item.type, item.text, item.color, (item.data as System.Text.Json.Nodes.JsonObject)?.ToJsonString())));
        Assert.ThrowsAny<JsonException>(() => HtmlUtils.getRichlineContent("<a href=7>x</a>", line, ""));
    }

    /// <summary>
    /// Each character takes four hexadecimal digits, and prefixes such as 0x are dropped. In the
    /// third case, the last three digits are too few for a character and are ignored.
    /// </summary>
    [Theory]
    [InlineData("3000", "\u3000")]
    [InlineData("0x30000X0041", "\u3000A")]
    [InlineData("00410042004", "AB")]
    [InlineData("", null)]
    public void Character_codes_are_converted_to_text(string digits, string? text) => Assert.Equal(text, StringUtils.UnicodeToString(digits));

    /// <summary>
    /// Letters of other scripts must survive. Among the symbols, ➰ (U+27B0) is removed, but ➿
    /// (U+27BF) stays.
    /// </summary>
    [Fact]
    public void Emoji_are_removed_from_players_texts() =>
        Assert.Equal("勇者 ملك ok➿", StringUtils.StripEmojiSymbols("勇者 ملك ✂ok🗡➰➿"));

    /// <summary>
    /// Removing the inner tag of "[[u]u]" leaves a new "[u]", which must go too. Control characters
    /// are removed even inside a tag, where they would hide it. "[1]" is no tag and stays. Of the
    /// marks piled on a Thai letter, only the first two remain.
    /// </summary>
    [Theory]
    [InlineData("Ann [1]", "Ann [1]")]
    [InlineData("[ff0000]Ann[-]", "Ann")]
    [InlineData("[[u]u]Ann", "Ann")]
    [InlineData("[\u0001u]An\u0085n\n", "Ann")]
    [InlineData("ก\u0E34\u0E48 ก\u0E34\u0E48\u0E48\u0E48\u0E48ข", "ก\u0E34\u0E48 ก\u0E34\u0E48ข")]
    public void Markup_is_stripped_from_texts_of_players(string written, string plain) => Assert.Equal(plain, TextRules.StripTags(written));

    /// <summary>
    /// The texts include an empty one and one with "|", which also divides the parts of the stored
    /// form. The second case saves an empty list.
    /// </summary>
    [Theory]
    [InlineData("one", "", "zwei 🗡|", "3")]
    [InlineData]
    public void Text_lists_can_be_saved(params string[] texts)
    {
        Assert.True(StringUtils.SetStringArray("list", texts));
        Assert.Equal(texts, StringUtils.GetStringArray("list"));
    }

    /// <summary>
    /// The first five entries cannot be read at all. The last can be read but holds something other
    /// than texts, which gets its own message.
    /// </summary>
    [Theory]
    [InlineData("no divider", "Corrupt preference file for list")]
    [InlineData("A|", "Corrupt preference file for list")]
    [InlineData("!!!!!!!!|", "Corrupt preference file for list")]
    [InlineData("AwkAAAA=|short", "Corrupt preference file for list")]
    [InlineData("A/////8=|short", "Corrupt preference file for list")]
    [InlineData("AQEAAAA=|a", "list is not a string array")]
    public void Damaged_lists_are_empty_and_logged(string stored, string fault)
    {
        Preferences.SetString("list", stored);
        Assert.Empty(StringUtils.GetStringArray("list"));
        // A list that contains null is refused.
        Assert.False(StringUtils.SetStringArray("list", ["a", null]));
        Assert.Contains(fault, WrittenLog.Of(DataFolder));
    }
}
