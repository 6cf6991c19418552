using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// Handles the formatting tags for colours, underlines and links in texts. A link contains a JSON object that defines what the link does.
/// </summary>
public static partial class HtmlUtils
{
    public const string eventstart = "<a href=";
    public const string evnetend = "</a>";
    public const string evnetparamend = ">";

    public static string getUIColorText(string str, string color) => $"[{color}]{str}[-]";

    public static string getUIUnderLineText(string str) => $"[u]{str}[/u]";

    public static string getUIEventColorText(string str, string eventparam, string color) =>
        Link(eventparam, getUIColorText(getUIUnderLineText(str), color));

    public static string getUIEventColorTextWithoutline(string str, string eventparam, string color) =>
        Link(eventparam, getUIColorText(str, color));

    /// <summary>Replaces each link in a text with its visible part.</summary>
    public static string getUIEventTextWithoutEvent(string str) => string.Concat(Split(str, eventstart).Select(piece =>
    {
        var parts = Split(piece, evnetend);
        if (parts.Length == 1) return piece;
        var link = parts[0].Split(evnetparamend);
        return link.Length == 1 ? link[0] : link[1] + parts[1];
    }));

    /// <summary>Downloads the text at a web address. Blocks the game until the download has ended.</summary>
    public static string getHtmlContent(string url) => HttpUtils.getHtmlContent(url);

    static string Link(string eventparam, string shown) => eventstart + eventparam + evnetparamend + shown + evnetend;

    static string[] Split(string text, string mark) => Regex.Split(text, Regex.Escape(mark), RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
}
