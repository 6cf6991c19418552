using System.Text;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// The interface's own fonts by weight, the included fonts for other writing systems such as Arabic, and system fonts for characters that all of
/// these lack.
/// </summary>
sealed class FontBook : IDisposable
{
    readonly List<FontFace> faces = [];
    readonly SystemFonts? system;
    readonly Dictionary<int, int> fallbackFonts = [];
    readonly Dictionary<string, int> fontsByFamily = [];
    /// <summary>
    /// The language for which system fonts were chosen. Chinese and Japanese write shared characters differently, so they need different fonts.
    /// </summary>
    string language = Locale.Code;

    /// <param name="borrows">Whether to use system fonts for missing characters.</param>
    public FontBook(bool borrows = true)
    {
        if (borrows) system = new SystemFonts();
        // Loads the interface's own fonts first, so that the index of each is its weight.
        foreach (var weight in Enum.GetNames<FontWeight>()) faces.Add(new FontFace(Load(weight)));
    }

    public FontFace this[int font] => faces[font];

    static SKTypeface Load(string weight)
    {
        var name = $"Fonts/{weight}.ttf";
        using var stream = typeof(FontBook).Assembly.GetManifestResourceStream(name);
        if (stream is not null && SKTypeface.FromStream(stream) is { } typeface) return typeface;
        Log.Error($"The font {name} is missing; the system's font is used instead");
        return SKTypeface.Default;
    }

    /// <summary>Returns the index of a font that has the character. Prefers the interface's own font in the wanted weight.</summary>
    public int FontFor(Rune rune, FontWeight weight, int before)
    {
        var faceIndex = (int)weight;
        if (faces[faceIndex].Has(rune)) return faceIndex;
        // Keeps marks and joiners in the font of the character that they belong to.
        if (IsCombining(rune)) return before;
        if (faces[before].Has(rune)) return before;
        if (language != Locale.Code)
        {
            language = Locale.Code;
            fallbackFonts.Clear();
        }
        if (!fallbackFonts.TryGetValue(rune.Value, out var font)) fallbackFonts[rune.Value] = font = FindFallback(rune, faceIndex);
        return font;
    }

    static bool IsCombining(Rune rune) => Rune.GetUnicodeCategory(rune) is
        System.Globalization.UnicodeCategory.NonSpacingMark or
        System.Globalization.UnicodeCategory.EnclosingMark or
        System.Globalization.UnicodeCategory.Format or
        System.Globalization.UnicodeCategory.Control;

    int FindFallback(Rune rune, int faceIndex)
    {
        foreach (var name in ScriptFonts.For(rune))
        {
            if (!fontsByFamily.TryGetValue(name, out var font) && ScriptFonts.Open(name) is { } brought) font = Add(name, brought);
            if (font > 0 && faces[font].Has(rune)) return font;
        }
        if (system?.Find(rune) is not { } typeface)
        {
            Log.ErrorOnce($"No font has the character \"{rune}\" (U+{rune.Value:X4})");
            return faceIndex;
        }
        var key = $"{typeface.FamilyName}/{typeface.FontWeight}";
        if (fontsByFamily.TryGetValue(key, out var known) && faces[known].Has(rune)) return known;
        return Add(key, typeface);
    }

    int Add(string key, SKTypeface typeface)
    {
        faces.Add(new FontFace(typeface));
        return fontsByFamily[key] = faces.Count - 1;
    }

    public void Dispose()
    {
        foreach (var face in faces) face.Dispose();
        faces.Clear();
        system?.Dispose();
    }
}
