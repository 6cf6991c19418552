using System.Text;

namespace StandIn;

public static class PlayerTexts
{
    /// <summary>Invisible characters without a use in normal text, and characters that change the direction of the text.</summary>
    static readonly HashSet<int> hidden = [0xAD, 0x180E, 0x200B, 0xFEFF, .. Enumerable.Range(0x202A, 5), .. Enumerable.Range(0x2060, 16)];

    /// <summary>Removes formatting codes and hidden characters. Returns an empty text if nothing visible is left.</summary>
    public static string CleanUp(string text)
    {
        var plain = string.Concat(TextRules.StripTags(text).EnumerateRunes().Where(static sign => !hidden.Contains(sign.Value))).Trim();
        return plain.EnumerateRunes().Any(IsVisible) ? plain : "";
    }

    static bool IsVisible(Rune sign) => !PlayerNames.IsBlank(sign) && Rune.GetUnicodeCategory(sign) is not (
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
        or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}
