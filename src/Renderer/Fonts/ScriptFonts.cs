using System.Text;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// The included fonts for writing systems that the interface's own font lacks, such as Arabic and Thai. Each font is opened when its first character
/// is drawn.
/// </summary>
static class ScriptFonts
{
    /// <param name="Language">The language for which the font was designed. Some languages write the same characters differently, so the game prefers
    /// the font that was designed for the player's language.</param>
    readonly record struct Script(string Name, string Language, int First, int Last);

    static readonly Script[] scripts =
    [
        new("Arabic", "ar", 0x0600, 0x08FF), new("Arabic", "ar", 0xFB50, 0xFEFC),
        new("Thai", "th", 0x0E00, 0x0E7F),
        new("Korean", "ko", 0x1100, 0x11FF), new("Korean", "ko", 0x3130, 0x318F), new("Korean", "ko", 0xAC00, 0xD7FF),
        // The ranges start at 0x2010, since the Japanese and Chinese fonts also contain symbols: arrows, stars and numbers in circles.
        new("Japanese", "ja", 0x2010, 0xFFEF), new("Simplified", "zh", 0x2010, 0xFFEF), new("Traditional", "tw", 0x2010, 0xFFEF),
        // These files contain the full-width punctuation of traditional Chinese, which is centred. A comma, for example, is in the middle of its
        // space.
        new("Traditional1", "tw", 0xFF01, 0xFFEF), new("Traditional2", "tw", 0xFF01, 0xFFEF), new("Traditional3", "tw", 0xFF01, 0xFFEF),
    ];

    /// <summary>Returns the names of the fonts that may have a character, the likeliest first.</summary>
    public static IEnumerable<string> For(Rune rune) =>
        scripts.Where(script => rune.Value >= script.First && rune.Value <= script.Last).OrderByDescending(static script => script.Language == Locale.Code).Select(static script => script.Name);

    /// <summary>Returns null if the font is missing because it could not be downloaded when the game was built.</summary>
    public static SKTypeface? Open(string name)
    {
        using var stream = typeof(ScriptFonts).Assembly.GetManifestResourceStream($"Fonts/{name}.woff");
        return stream is null ? null : SKTypeface.FromData(SKData.CreateCopy(WebFont.Unpack(stream)));
    }
}
