using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Renderer;

sealed class TextShaper(FontBook fonts) : IDisposable
{
    readonly TextRuns divider = new(fonts);
    readonly Buffer buffer = new();

    public float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs, ReadOnlySpan<char> paragraph = default)
    {
        var pen = 0f;
        foreach (var run in divider.Divide(text, weight, paragraph)) pen = Shape(text, run, size, pen, glyphs);
        return pen;
    }

    float Shape(ReadOnlySpan<char> text, TextRun run, float size, float pen, List<Glyph> glyphs)
    {
        var face = fonts[run.Font];
        buffer.ClearContents();
        buffer.AddUtf16(text, run.Start, run.Length);
        buffer.GuessSegmentProperties();
        buffer.Direction = run.IsRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        face.Shaper.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var scale = size / face.Typeface.UnitsPerEm;
        for (var i = 0; i < infos.Length; i++)
        {
            var position = positions[i];
            var advance = position.XAdvance * scale;
            glyphs.Add(new Glyph(run.Font, (ushort)infos[i].Codepoint, (int)infos[i].Cluster,
                pen + position.XOffset * scale, position.YOffset * scale, advance, run.IsRightToLeft));
            pen += advance;
        }
        return pen;
    }

    public void Dispose() => buffer.Dispose();
}
