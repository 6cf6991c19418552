using System.Globalization;
using System.Text;

namespace StandIn;

/// <summary>What players write to others.</summary>
public static class PlayerTexts
{
    /// <summary>Signs that turn the order of whatever follows, or show nothing and join nothing.</summary>
    static readonly HashSet<int> hidden = [0xAD, 0x180E, 0x200B, 0xFEFF, .. Enumerable.Range(0x202A, 5), .. Enumerable.Range(0x2060, 16)];

    /// <summary>A text without marks and hidden signs; an empty one when nothing of it can be seen.</summary>
    public static string Tidy(string text)
    {
        var plain = string.Concat(StringUtils.StripMarks(text).EnumerateRunes().Where(static sign => !hidden.Contains(sign.Value))).Trim();
        return plain.EnumerateRunes().Any(Shows) ? plain : "";
    }

    static bool Shows(Rune sign) => !PlayerNames.IsBlank(sign) && Rune.GetUnicodeCategory(sign) is not (
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
        or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}
