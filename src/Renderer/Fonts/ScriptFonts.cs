using System.Text;
using SkiaSharp;

namespace Renderer;

/// <summary>The included fonts for scripts that the interface's own font lacks. Each is opened when its first character is drawn.</summary>
static class ScriptFonts
{
    /// <param name="Language">The language whose forms of the characters this font has. In this language, the font is preferred to others.</param>
    readonly record struct Script(string Name, string Language, int First, int Last);

    static readonly Script[] scripts =
    [
        new("Arabic", "ar", 0x0600, 0x08FF), new("Arabic", "ar", 0xFB50, 0xFEFC),
        new("Thai", "th", 0x0E00, 0x0E7F),
        new("Korean", "ko", 0x1100, 0x11FF), new("Korean", "ko", 0x3130, 0x318F), new("Korean", "ko", 0xAC00, 0xD7FF),
        // The ranges of the Japanese and Chinese fonts begin with symbols: arrows, stars and numbers in circles.
        new("Japanese", "ja", 0x2010, 0xFFEF), new("Simplified", "zh", 0x2010, 0xFFEF), new("Traditional", "tw", 0x2010, 0xFFEF),
        // In the fonts for traditional Chinese, commas and similar marks are in the middle of their space.
        new("Traditional1", "tw", 0xFF01, 0xFFEF), new("Traditional2", "tw", 0xFF01, 0xFFEF), new("Traditional3", "tw", 0xFF01, 0xFFEF),
    ];

    /// <summary>Returns the names of the fonts that may have a character, the likeliest first.</summary>
    public static IEnumerable<string> For(Rune rune) =>
        scripts.Where(script => rune.Value >= script.First && rune.Value <= script.Last).OrderByDescending(static script => script.Language == Locale.Code).Select(static script => script.Name);

    /// <summary>Returns null if the build could not get the font.</summary>
    public static SKTypeface? Open(string name)
    {
        using var stream = typeof(ScriptFonts).Assembly.GetManifestResourceStream($"Fonts/{name}.woff");
        return stream is null ? null : SKTypeface.FromData(SKData.CreateCopy(WebFont.Unpack(stream)));
    }
}
