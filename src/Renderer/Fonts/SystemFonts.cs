using System.Text;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Finds system fonts by the characters that they contain. The font manager may find none, as on Linux without further libraries. In this case,
/// searches the font folders, starting with upright bold sans fonts.
/// </summary>
sealed class SystemFonts : IDisposable
{
    static readonly string[] preferredWords = ["Noto", "Sans", "Bold"];
    static readonly string[] avoidedWords = ["Serif", "Italic", "Oblique", "Mono", "Condensed", "Light", "Thin", "Black"];

    readonly Lazy<string[]> files = new(Search);
    readonly List<(SKTypeface Typeface, SKFont Font)> open = [];

    public SKTypeface? Find(Rune rune)
    {
        var style = new SKFontStyle(SKFontStyleWeight.Bold, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        return SKFontManager.Default.MatchCharacter(null, style, null, rune.Value) ?? FindInFolders(rune);
    }

    SKTypeface? FindInFolders(Rune rune)
    {
        for (var i = 0; i < files.Value.Length; i++)
        {
            if (i == open.Count) open.Add(Open(files.Value[i]));
            if (open[i].Font.GetGlyph(rune.Value) != 0) return SKTypeface.FromFile(files.Value[i]);
        }
        return null;
    }

    static (SKTypeface, SKFont) Open(string file)
    {
        // Treats a broken file as a font without characters.
        var typeface = SKTypeface.FromFile(file) ?? SKTypeface.Empty;
        return (typeface, new SKFont(typeface, 1));
    }

    static string[] Search()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts")];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return [.. folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.*", options))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .OrderByDescending(Rank).ThenBy(static file => file, StringComparer.Ordinal)];
    }

    static int Rank(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        return preferredWords.Count(name.Contains) - 2 * avoidedWords.Count(name.Contains);
    }

    public void Dispose()
    {
        foreach (var (typeface, font) in open)
        {
            font.Dispose();
            typeface.Dispose();
        }
        open.Clear();
    }
}
