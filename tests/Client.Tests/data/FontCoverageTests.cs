using System.Text;
using System.Text.Json;
using Engine;
using Pictures;
using Renderer;

namespace Client.Tests.Data;

public sealed class FontCoverageTests : IDisposable
{
    /// <summary>
    /// System fonts are turned off in this test. If it fails, no font of the game has the character, and the text needs a different word.
    /// </summary>
    [Fact]
    public void Included_fonts_cover_every_character_of_the_texts()
    {
        FontPackages.SkipIfMissing();
        var files = new[] { "src/Shared", "content/package" }.SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(SourceTree.Top, folder), "*.json", SearchOption.AllDirectories));
        List<string> missing = [];
        foreach (var language in files.GroupBy(Translations.LanguageOf).Where(static language => language.Key is not null))
        {
            Locale.Code = language.Key!;
            using var fonts = new FontBook(borrows: false);
            var texts = language.SelectMany(static file => JsonSerializer.Deserialize<Dictionary<string, string[]>>(File.ReadAllText(file))!);
            var letters = texts.SelectMany(static text => text.Value[1].EnumerateRunes(), static (text, rune) => (Rune: rune, text.Key))
                .Where(static each => !Rune.IsWhiteSpace(each.Rune) && Rune.GetUnicodeCategory(each.Rune) != System.Globalization.UnicodeCategory.NonSpacingMark).DistinctBy(static each => each.Rune);
            missing.AddRange(letters.Where(each => !fonts[fonts.FontFor(each.Rune, FontWeight.Text, 0)].Has(each.Rune)).Select(each => $"{language.Key}: {each.Key}: {each.Rune}"));
        }
        Assert.Equal("", string.Join('\n', missing));
    }

    public void Dispose() => Locale.Code = "en";
}
