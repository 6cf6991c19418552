using System.Text;

namespace Client;

/// <summary>
/// Prepares Arabic text for display. The renderer joins the letters and orders them when it draws; what is left are the
/// vowel marks, which small type cannot show, and the choice of digits.
/// </summary>
public static class ArabicText
{
    const char FirstMark = '\u064B', LastMark = '\u0652', EasternZero = '\u0660';

    public static string Shape(string text, bool easternDigits = false)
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
