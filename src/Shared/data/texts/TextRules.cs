using System.Buffers;
using System.Text;

namespace Shared;

/// <summary>Cleans up texts that players write. The servers use the same rules.</summary>
public static class TextRules
{
    const char FirstDingbat = '\u2702', LastDingbat = '\u27B0';
    const char FirstAccent = '\u0300';
    const int MaxAccents = 2;
    const char LastAscii = '\u007F', LastControl = '\u009F', MarkStart = '[';

    /// <summary>
    /// Control characters, and the character that begins a formatting tag. A player's text that contains any of them must be cleaned up before it is
    /// shown.
    /// </summary>
    static readonly SearchValues<char> unsafeCharacters = SearchValues.Create([MarkStart, .. Enumerable.Range(0, LastControl + 1).Select(static code => (char)code).Where(char.IsControl)]);

    /// <summary>The ASCII characters that need no clean-up, as bytes. Nearly all player names consist only of these.</summary>
    public static readonly SearchValues<byte> PlainBytes = SearchValues.Create([.. Enumerable.Range(0, LastAscii + 1).Where(static code => !unsafeCharacters.Contains((char)code))
        .Select(static code => (byte)code)]);

    /// <summary>
    /// Removes invisible characters and formatting tags, such as those for colours, from another player's text. Also removes tags that only become
    /// complete when a tag inside them is removed.
    /// </summary>
    public static string StripTags(string text)
    {
        // Skips the clean-up for plain text. This method is called for the names in every message, and nearly all names are plain.
        return LimitAccents(text.AsSpan().ContainsAny(unsafeCharacters) ? UILabel.StripAllTags(string.Concat(text.Where(static letter => !char.IsControl(letter)))) : text);
    }

    /// <summary>
    /// Limits the number of accents on a character. Players could otherwise pile up so many that they cover the lines above. No language needs more
    /// than two.
    /// </summary>
    public static string LimitAccents(string text)
    {
        var inRow = 0;
        StringBuilder? thinned = null;
        for (var i = 0; i < text.Length; i++)
        {
            inRow = text[i] >= FirstAccent && IsAccent(text, i) ? inRow + 1 : char.IsLowSurrogate(text[i]) ? inRow : 0;
            if (inRow > MaxAccents) thinned ??= new StringBuilder(text, 0, i, text.Length);
            else thinned?.Append(text[i]);
        }
        return thinned?.ToString() ?? text;
    }

    static bool IsAccent(string text, int at) =>
        CharUnicodeInfo.GetUnicodeCategory(text, at) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    /// <summary>Removes emojis, dingbats, and all characters outside Unicode's Basic Multilingual Plane.</summary>
    public static string StripEmojiSymbols(string content) =>
        string.Concat(content.Where(letter => !char.IsSurrogate(letter) && letter is < FirstDingbat or > LastDingbat));

    /// <summary>Estimates the width of a text. Latin letters count as one, and Chinese characters as two.</summary>
    public static int WidthOf(string text) => (Encoding.UTF8.GetByteCount(text) + text.Length) / 2;
}
