using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Renderer;

sealed class FontFace : IDisposable
{
    readonly Blob blob;
    readonly HarfBuzzSharp.Face harfBuzzFace;
    readonly SKFont unitFont;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        using var stream = typeface.OpenStream(out var index);
        blob = ToBlob(stream);
        harfBuzzFace = new HarfBuzzSharp.Face(blob, index) { UnitsPerEm = typeface.UnitsPerEm };
        Shaper = new Font(harfBuzzFace);
        Shaper.SetFunctionsOpenType();
        Shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        unitFont = new SKFont(typeface, 1);
        CapHeight = unitFont.Metrics.CapHeight;
    }

    public SKTypeface Typeface { get; }
    public Font Shaper { get; }
    /// <summary>The height of a capital letter at size 1.</summary>
    public float CapHeight { get; }

    public bool IsLight => Typeface.FontWeight < (int)SKFontStyleWeight.Medium;

    public bool Has(Rune rune) => unitFont.GetGlyph(rune.Value) != 0;

    static Blob ToBlob(SKStreamAsset stream)
    {
        var length = stream.Length;
        var memory = System.Runtime.InteropServices.Marshal.AllocCoTaskMem(length);
        stream.Read(memory, length);
        return new Blob(memory, length, MemoryMode.ReadOnly, () => System.Runtime.InteropServices.Marshal.FreeCoTaskMem(memory));
    }

    public void Dispose()
    {
        unitFont.Dispose();
        Shaper.Dispose();
        harfBuzzFace.Dispose();
        blob.Dispose();
        Typeface.Dispose();
    }
}
