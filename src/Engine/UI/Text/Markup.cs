using System.Text;

namespace Engine;

/// <summary>
/// The marks in interface texts: [RRGGBB] and [RRGGBBAA] colour what follows until [-]; [u] and [/u] underline.
/// Brackets that are no mark stay as they are.
/// </summary>
static class Markup
{
    /// <summary>How the text from a place on looks.</summary>
    public readonly record struct Style(int Start, Color? Color, bool Underlined);

    const int LongestMark = 10;

    enum Kind { None, Color, EndColor, Underline, EndUnderline }

    /// <summary>The text without its marks.</summary>
    public static string Strip(string text)
    {
        if (!text.Contains('[')) return text;
        var plain = new StringBuilder(text.Length);
        for (var i = 0; i < text.Length;)
        {
            var length = Read(text.AsSpan(i), out _, out _);
            if (length == 0) plain.Append(text[i++]);
            else i += length;
        }
        return plain.ToString();
    }

    /// <summary>
    /// The same without marks that only come about when others are gone. Each letter is looked at once: what players write
    /// could have as many marks in one another as it is long.
    /// </summary>
    public static string StripAll(string text)
    {
        if (!text.Contains('[')) return text;
        var (plain, length) = (new char[text.Length], 0);
        foreach (var letter in text)
        {
            plain[length++] = letter;
            if (letter != ']') continue;
            var tail = plain.AsSpan(0, length)[Math.Max(0, length - LongestMark)..];
            var start = tail.LastIndexOf('[');
            if (start >= 0 && Read(tail[start..], out _, out _) > 0) length -= tail.Length - start;
        }
        return new string(plain, 0, length);
    }

    /// <param name="styles">Gets the changes of style by places in the plain text.</param>
    /// <param name="sources">Gets the place in the marked text of each plain character, when wanted.</param>
    public static string Parse(string text, List<Style> styles, List<int>? sources = null)
    {
        styles.Clear();
        sources?.Clear();
        if (sources is null && !text.Contains('[')) return text;
        var plain = new StringBuilder(text.Length);
        var colors = new Stack<Color>();
        var underlined = false;
        for (var i = 0; i < text.Length;)
        {
            var length = Read(text.AsSpan(i), out var kind, out var color);
            if (length == 0)
            {
                sources?.Add(i);
                plain.Append(text[i++]);
                continue;
            }
            i += length;
            if (kind == Kind.Color) colors.Push(color);
            else if (kind == Kind.EndColor) colors.TryPop(out _);
            else underlined = kind == Kind.Underline;
            styles.Add(new Style(plain.Length, colors.TryPeek(out var top) ? top : null, underlined));
        }
        return plain.ToString();
    }

    /// <summary>The length of the mark at the start of a text; 0 when there is none.</summary>
    static int Read(ReadOnlySpan<char> text, out Kind kind, out Color color)
    {
        (kind, color) = (Kind.None, default);
        if (text[0] != '[') return 0;
        var end = text[..Math.Min(text.Length, LongestMark)].IndexOf(']');
        if (end < 2) return 0;
        var mark = text[1..end];
        kind = mark switch
        {
            "-" => Kind.EndColor,
            "u" => Kind.Underline,
            "/u" => Kind.EndUnderline,
            _ when mark[0] != '#' && Color.TryParse(mark, out color) => Kind.Color,
            _ => Kind.None,
        };
        return kind == Kind.None ? 0 : end + 1;
    }
}
