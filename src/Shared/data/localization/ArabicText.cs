using System.Text;

namespace Shared;

/// <summary>
/// Removes the vowel marks from Arabic text, because they are unreadable in small fonts, and converts digits if needed. Does not join or reorder the
/// characters, since the renderer does this.
/// </summary>
public static class ArabicText
{
    const char FirstMark = '\u064B', LastMark = '\u0652', EasternZero = '\u0660';

    public static string Normalize(string text, bool easternDigits = false)
    {
        var shaped = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (letter is >= FirstMark and <= LastMark) continue;
            shaped.Append(easternDigits && char.IsAsciiDigit(letter) ? (char)(EasternZero + (letter - '0')) : letter);
        }
        return shaped.ToString();
    }
}
