using System.Text;

namespace Engine;

/// <summary>
/// The tags in interface texts. [RRGGBB] and [RRGGBBAA] colour the text until [-], and [u] underlines it until [/u]. Other brackets are plain text.
/// </summary>
static class Markup
{
    /// <summary>A style that applies from a position in the text until the next style starts.</summary>
    public readonly record struct Style(int Start, Color? Color, bool Underlined);

    const int MaxTagLength = 10;

    enum Kind { None, Color, EndColor, Underline, EndUnderline }

    public static string Strip(string text) => Parse(text, []);

    /// <summary>
    /// Removes all tags, even those that only appear once others are removed, as in "[[-]-]". Looks at each character only once, since players could
    /// write a long text full of nested tags.
    /// </summary>
    public static string StripAll(string text)
    {
        if (!text.Contains('[')) return text;
        var (plain, length) = (new char[text.Length], 0);
        foreach (var letter in text)
        {
            plain[length++] = letter;
            if (letter != ']') continue;
            var tail = plain.AsSpan(0, length)[Math.Max(0, length - MaxTagLength)..];
            var start = tail.LastIndexOf('[');
            if (start >= 0 && Read(tail[start..], out _, out _) > 0) length -= tail.Length - start;
        }
        return new string(plain, 0, length);
    }

    /// <param name="styles">Receives the changes of style, with their positions in the plain text.</param>
    /// <param name="sources">Optional. Receives, for each character of the plain text, its position in the text with tags.</param>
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

    /// <summary>Returns the length of the tag at the start of a text, or 0 if there is none.</summary>
    static int Read(ReadOnlySpan<char> text, out Kind kind, out Color color)
    {
        (kind, color) = (Kind.None, default);
        if (text[0] != '[') return 0;
        var end = text[..Math.Min(text.Length, MaxTagLength)].IndexOf(']');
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
