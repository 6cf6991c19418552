using System.Text;

namespace Engine;

/// <summary>Breaks marked text into lines of a width and returns it as a text with line breaks.</summary>
static class TextWrapper
{
    /// <param name="atSpaces">A space at which a line ends becomes the break; off breaks between any two characters.</param>
    /// <param name="carryColors">Each line opens the colours anew that the line before left open.</param>
    /// <param name="taken">Room of the first line that other things have.</param>
    public static string Wrap(IUiArt art, string text, TextStyle style, float width, bool atSpaces, bool carryColors, float taken)
    {
        var sources = new List<int>();
        var styles = new List<Markup.Style>();
        var plain = Markup.Parse(text, styles, sources);
        var lines = new List<(int Start, int Length)>();
        TextLayout.Break(art, plain, style, width, atSpaces, lines, taken);

        var wrapped = new StringBuilder(text.Length + lines.Count);
        var from = 0;
        for (var i = 0; i + 1 < lines.Count; i++)
        {
            var end = lines[i].Start + lines[i].Length;
            var next = lines[i + 1].Start;
            var source = end < sources.Count ? sources[end] : text.Length;
            wrapped.Append(text, from, source - from);
            var color = carryColors ? ColorAt(styles, end) : null;
            if (color is not null) wrapped.Append("[-]");
            wrapped.Append('\n');
            if (color is { } open) wrapped.Append($"[{open}]");
            from = next < sources.Count ? sources[next] : text.Length;
            // Marks between the lines stay: they may end or begin a colour.
            AppendMarks(wrapped, text, source, from, sources);
        }
        return wrapped.Append(text, from, text.Length - from).ToString();
    }

    static Color? ColorAt(List<Markup.Style> styles, int place)
    {
        Color? color = null;
        foreach (var style in styles)
        {
            if (style.Start <= place) color = style.Color;
        }
        return color;
    }

    static void AppendMarks(StringBuilder to, string text, int from, int end, List<int> letters)
    {
        for (var i = from; i < end; i++)
        {
            if (letters.BinarySearch(i) < 0) to.Append(text[i]);
        }
    }
}
