using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Renderer;

sealed class FontFace : IDisposable
{
    readonly Blob blob;
    readonly HarfBuzzSharp.Face shape;
    readonly SKFont measure;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        using var stream = typeface.OpenStream(out var index);
        blob = ToBlob(stream);
        shape = new HarfBuzzSharp.Face(blob, index) { UnitsPerEm = typeface.UnitsPerEm };
        Shaper = new Font(shape);
        Shaper.SetFunctionsOpenType();
        Shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        measure = new SKFont(typeface, 1);
        CapHeight = measure.Metrics.CapHeight;
    }

    public SKTypeface Typeface { get; }
    public Font Shaper { get; }
    /// <summary>The height of a capital letter at size 1.</summary>
    public float CapHeight { get; }

    public bool IsLight => Typeface.FontWeight < (int)SKFontStyleWeight.Medium;

    public bool Has(Rune rune) => measure.GetGlyph(rune.Value) != 0;

    static Blob ToBlob(SKStreamAsset stream)
    {
        var length = stream.Length;
        var memory = System.Runtime.InteropServices.Marshal.AllocCoTaskMem(length);
        stream.Read(memory, length);
        return new Blob(memory, length, MemoryMode.ReadOnly, () => System.Runtime.InteropServices.Marshal.FreeCoTaskMem(memory));
    }

    public void Dispose()
    {
        measure.Dispose();
        Shaper.Dispose();
        shape.Dispose();
        blob.Dispose();
        Typeface.Dispose();
    }
}
