namespace Engine;

/// <summary>
/// Provides fixed measurements instead of images and fonts, so that every run without a window has the same layout. The width of a character is half
/// its height, and an ideograph is square. A sprite is 64 by 64, unless its name ends with a size such as "_300x40".
/// </summary>
public sealed class NullUiArt : IUiArt
{
    static readonly Vector2 defaultSize = new(64, 64);
    readonly Dictionary<string, Region> sprites = [];
    readonly Dictionary<(ushort, float, float), Region> characters = [];

    public Region Sprite(string name)
    {
        if (sprites.TryGetValue(name, out var region)) return region;
        region = new Region { Uv = new Vector4(0, 0, 1, 1), Size = SizeFromName(name) };
        sprites[name] = region;
        return region;
    }

    public void Set(string name, Region region) => sprites[name] = region;

    public IEnumerable<string> Names(string prefix) => sprites.Keys.Where(name => name.StartsWith(prefix, StringComparison.Ordinal));

    public Region? GlyphRegion(int font, ushort glyph, float size, float outline, int quarters)
    {
        if (characters.TryGetValue((glyph, size, outline), out var region)) return region;
        var margin = outline / 2;
        return characters[(glyph, size, outline)] = new Region
        {
            Uv = new Vector4(0, 0, 1, 1),
            Outset = new Vector4(margin, size * 0.7f + margin, WidthOf((char)glyph, size) + margin, margin),
        };
    }

    public float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs, ReadOnlySpan<char> paragraph = default)
    {
        var x = 0f;
        for (var i = 0; i < text.Length; i++)
        {
            var width = WidthOf(text[i], size);
            glyphs.Add(new Glyph(0, text[i], i, x, 0, width));
            x += width;
        }
        return x;
    }

    public float Ascent(FontWeight weight, float size) => size * 0.85f;

    static float WidthOf(char c, float size) =>
        char.IsLowSurrogate(c) || char.GetUnicodeCategory(c) == System.Globalization.UnicodeCategory.NonSpacingMark ? 0
        : c >= '\u2E80' ? size : size / 2;

    static Vector2 SizeFromName(string name)
    {
        var last = name[(name.LastIndexOf('_') + 1)..].Split('x');
        return last.Length == 2 && int.TryParse(last[0], out var width) && int.TryParse(last[1], out var height) ? new Vector2(width, height) : defaultSize;
    }
}
