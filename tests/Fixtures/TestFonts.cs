using Engine;
using Renderer;

namespace Client.Tests.Windows;

/// <summary>Provides the real fonts and the real sizes of sprites for layout tests, without opening the program's window.</summary>
sealed class TestFonts : IUiArt, IDisposable
{
    readonly NullUiArt plain = new();
    readonly UiArt art = new(Theme.Load(Path.Combine(AppContext.BaseDirectory, "package", "theme")));

    public Region Sprite(string name) => art.Sprite(name);
    public IEnumerable<string> Names(string prefix) => art.Names(prefix);
    public Region? GlyphRegion(int font, ushort glyph, float size, float outline, int quarters) => plain.GlyphRegion(font, glyph, size, outline, quarters);
    public float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs, ReadOnlySpan<char> paragraph = default) => art.Shape(text, weight, size, glyphs, paragraph);
    public float Ascent(FontWeight weight, float size) => art.Ascent(weight, size);
    public void Dispose() => art.Dispose();
}
