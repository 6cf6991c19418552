using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine;

readonly record struct TextStyle(FontWeight Weight, float Size, float LineAdvance);

/// <summary>Text without tags, broken into lines, with the glyphs of each line.</summary>
sealed class TextLayout
{
    public readonly record struct Line(int Start, int Length, int FirstGlyph, int GlyphCount, float Width);

    /// <summary>The minimum length of the last line, relative to the full width. A shorter last line looks lost.</summary>
    const float MinLastLineFraction = 0.25f;

    readonly List<Glyph> glyphs = [];
    readonly List<Line> lines = [];
    readonly List<(int Start, int Length)> lineRanges = [];

    public List<Glyph> Glyphs => glyphs;
    public List<Line> Lines => lines;
    public TextStyle Style { get; private set; }
    public float Width { get; private set; }
    /// <summary>Whether a word is longer than a line and continues in the next one.</summary>
    public bool SplitsWords { get; private set; }

    /// <summary>The height of all lines. The first one is as high as the font size, and each further one adds the distance between lines.</summary>
    public float Height => lines.Count == 0 ? 0 : Style.Size + (lines.Count - 1) * Style.LineAdvance;

    public void Set(IUiArt art, string text, TextStyle style, float maxWidth)
    {
        Style = style;
        glyphs.Clear();
        lines.Clear();
        Width = 0;
        SplitsWords = false;
        if (text.Length == 0) return;
        SplitsWords = Break(art, text, style, maxWidth, true, lineRanges);
        foreach (var (start, length) in lineRanges)
        {
            var first = glyphs.Count;
            var width = art.Shape(text.AsSpan(start, length), style.Weight, style.Size, glyphs, ParagraphAt(text, start));
            lines.Add(new Line(start, length, first, glyphs.Count - first, width));
            Width = MathF.Max(Width, width);
        }
    }

    static ReadOnlySpan<char> ParagraphAt(string text, int index)
    {
        var start = text.AsSpan(0, index).LastIndexOf('\n') + 1;
        var end = text.IndexOf('\n', index);
        return end < 0 ? text.AsSpan(start) : text.AsSpan(start..end);
    }

    /// <summary>
    /// Returns the line that contains the character at a position, and the x at which this character starts. In right-to-left text, a character
    /// starts at its right side.
    /// </summary>
    public (int Line, float X) CursorAt(int index)
    {
        if (lines.Count == 0) return default;
        var row = RowOf(index);
        return (row, XOf(GlyphsOf(lines[row]), index - lines[row].Start));
    }

    /// <summary>Whether the line that contains the character at a position reads from right to left.</summary>
    public bool IsRightToLeftAt(int index)
    {
        if (lines.Count == 0) return false;
        var line = lines[RowOf(index)];
        return XOf(GlyphsOf(line), 0) > XOf(GlyphsOf(line), line.Length);
    }

    int RowOf(int index) => Math.Max(0, lines.FindLastIndex(line => line.Start <= index));

    ReadOnlySpan<Glyph> GlyphsOf(Line line) => CollectionsMarshal.AsSpan(glyphs).Slice(line.FirstGlyph, line.GlyphCount);

    static float XOf(ReadOnlySpan<Glyph> line, int index)
    {
        if (line.IsEmpty) return 0;
        // At the end of the line, the cursor is placed at the far edge of the last character: the right edge or, in right-to-left text, the left
        // edge.
        var last = 0;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i].Cluster == index) return line[i].IsRightToLeft ? EndOf(line[i]) : line[i].X;
            if (line[i].Cluster > line[last].Cluster) last = i;
        }
        return line[last].IsRightToLeft ? line[last].X : EndOf(line[last]);
    }

    static float EndOf(Glyph glyph) => glyph.X + glyph.Advance;

    public void Clamp(float height)
    {
        while (lines.Count > 1 && Height > height) lines.RemoveAt(lines.Count - 1);
    }

    /// <summary>Finds the lines of a text, without the spaces at which they break.</summary>
    /// <param name="atSpaces">Whether to keep words together. If false, lines can break between any two characters.</param>
    /// <param name="taken">The width in the first line that is already used. The line stays empty if no word fits into the rest.</param>
    /// <returns>Whether a word had to be split.</returns>
    public static bool Break(
        IUiArt art, string text, TextStyle style, float maxWidth, bool atSpaces, List<(int Start, int Length)> found, float taken = 0)
    {
        found.Clear();
        var splits = false;
        var paragraph = 0;
        while (paragraph <= text.Length)
        {
            var end = text.IndexOf('\n', paragraph);
            if (end < 0) end = text.Length;
            splits |= BreakParagraph(art, text, paragraph, end, style, maxWidth, atSpaces, found, taken);
            taken = 0;
            paragraph = end + 1;
        }
        return splits;
    }

    static bool BreakParagraph(
        IUiArt art, string text, int start, int end, TextStyle style, float maxWidth, bool atSpaces,
        List<(int Start, int Length)> found, float taken)
    {
        var length = end - start;
        if (length == 0 || float.IsPositiveInfinity(maxWidth))
        {
            found.Add((start, length));
            return false;
        }
        var advances = ArrayPool<float>.Shared.Rent(length);
        Measure(art, text.AsSpan(start, length), style, advances);
        var first = found.Count;
        var splits = FillLines(text, start, advances.AsSpan(0, length), maxWidth, atSpaces, found, taken);
        if (atSpaces && !splits && taken == 0) AvoidShortLastLine(text, start, advances.AsSpan(0, length), maxWidth, found, first);
        ArrayPool<float>.Shared.Return(advances);
        return splits;
    }

    /// <summary>Avoids a single short word in the last line by making the lines above narrower. The number of lines must not change.</summary>
    static void AvoidShortLastLine(string text, int start, ReadOnlySpan<float> advances, float maxWidth, List<(int Start, int Length)> found, int first)
    {
        var count = found.Count - first;
        for (var widthFraction = 0.95f; count > 1 && widthFraction > 0.6f && WidthOf(found[^1], advances) < maxWidth * MinLastLineFraction; widthFraction -= 0.05f)
        {
            var isWorse = FillLines(text, start, advances, maxWidth * widthFraction, true, found, 0) || found.Count != first + 2 * count;
            found.RemoveRange(isWorse ? first + count : first, isWorse ? found.Count - first - count : count);
            if (isWorse) return;
        }

        float WidthOf((int Start, int Length) line, ReadOnlySpan<float> advances)
        {
            var width = 0f;
            foreach (var advance in advances.Slice(line.Start - start, line.Length)) width += advance;
            return width;
        }
    }

    static bool FillLines(string text, int start, ReadOnlySpan<float> advances, float maxWidth, bool atSpaces, List<(int Start, int Length)> found, float taken)
    {
        var (splits, length) = (false, advances.Length);
        var lineStart = 0;
        var candidate = 0;
        var width = 0f;
        for (var i = 0; i < length; i++)
        {
            var here = text[start + i];
            if (i > lineStart && CanBreakBefore(text, start + i, atSpaces)) candidate = i;
            width += advances[i];
            // Adds characters to the line as long as they fit. Spaces can extend beyond the edge, and marks without a width stay with the previous
            // character.
            if (width <= maxWidth - taken || advances[i] == 0 || (atSpaces && here == ' ') || (i == lineStart && taken == 0)) continue;
            var next = candidate > lineStart ? candidate : taken > 0 ? lineStart : i;
            splits |= next == i && next != candidate;
            var last = next;
            while (atSpaces && last > lineStart + 1 && text[start + last - 1] == ' ') last--;
            found.Add((start + lineStart, last - lineStart));
            // Starts the next line, and continues with its first character.
            lineStart = next;
            width = 0;
            taken = 0;
            i = next - 1;
        }
        found.Add((start + lineStart, length - lineStart));
        return splits;
    }

    static void Measure(IUiArt art, ReadOnlySpan<char> text, TextStyle style, float[] advances)
    {
        Array.Clear(advances, 0, text.Length);
        var shaped = measuredGlyphs ??= [];
        shaped.Clear();
        art.Shape(text, style.Weight, style.Size, shaped);
        foreach (var glyph in shaped) advances[Math.Clamp(glyph.Cluster, 0, text.Length - 1)] += glyph.Advance;
    }

    [ThreadStatic] static List<Glyph>? measuredGlyphs;

    static bool CanBreakBefore(string text, int index, bool atSpaces)
    {
        var (before, here) = (text[index - 1], text[index]);
        return !atSpaces || (before == ' ' && here != ' ') || before == '-' && char.IsLetter(here)
            || ((IsIdeograph(here) || IsIdeograph(before)) && !IsClosing(here) && !IsOpening(before) && here != ' ' && !(IsKatakana(before) && IsKatakana(here)))
            || (ThaiWords.IsThai(before) && ThaiWords.IsThai(here) && ThaiWords.IsWordStart(text, index));
    }

    /// <summary>Whether a character is katakana, the Japanese script for foreign words. Lines do not break inside these words.</summary>
    static bool IsKatakana(char c) => c is >= '\u30A1' and <= '\u30FA' or 'ー';

    /// <summary>
    /// Whether a character belongs to a script without spaces, such as Chinese. Lines can end after any of these characters, except in katakana words.
    /// </summary>
    static bool IsIdeograph(char c) => c is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';

    /// <summary>
    /// Whether a character cannot start a line. This applies to closing punctuation, dashes and ellipses, and to characters that belong to the
    /// previous one, such as small kana.
    /// </summary>
    static bool IsClosing(char c) => "、。，．！？：；）】」』》〉〕〗｝］”’…‥—～〜・％,.!?:;)]}%ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ".Contains(c);
    static bool IsOpening(char c) => "（【「『《〈〔〖｛［“‘([{".Contains(c);
}
