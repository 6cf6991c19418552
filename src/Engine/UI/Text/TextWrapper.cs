using System.Text;

namespace Engine;

/// <summary>Inserts line breaks into a text that contains tags.</summary>
static class TextWrapper
{
    /// <param name="atSpaces">Whether to keep words together. The line break then replaces the space. If false, lines can break between any two characters.</param>
    /// <param name="carryColors">Whether an open colour is closed at the end of a line and opened again in the next one.</param>
    /// <param name="taken">The width in the first line that is already used.</param>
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
            // Keeps the tags between two lines, since they can start or end a colour.
            AppendTags(wrapped, text, source, from, sources);
        }
        return wrapped.Append(text, from, text.Length - from).ToString();
    }

    static Color? ColorAt(List<Markup.Style> styles, int index)
    {
        Color? color = null;
        foreach (var style in styles)
        {
            if (style.Start <= index) color = style.Color;
        }
        return color;
    }

    static void AppendTags(StringBuilder to, string text, int from, int end, List<int> letters)
    {
        for (var i = from; i < end; i++)
        {
            if (letters.BinarySearch(i) < 0) to.Append(text[i]);
        }
    }
}
