using System.Text.RegularExpressions;

namespace Client.Tests.Windows;

/// <summary>
/// Tests that images contain no words, since images cannot be translated. Only the game's logo contains words, and has a version for each language.
/// </summary>
public sealed partial class PaintedWordTests : ContentFixture
{
    [Fact]
    public void Every_language_has_its_own_logo()
    {
        var signs = Enum.GetValues<ELanguage>().Except([ELanguage.EN])
            .Select(static language => $"ArtResource/UI/texture/codeLoad/platform/logo_{GameLanguageManager.Instance.getLanShort(language, false)}.mat");
        Assert.DoesNotContain(signs, static sign => !ResourceManager.Instance.checkBundleExistByResName(sign));
    }

    [Fact]
    public void No_window_contains_text_as_an_image()
    {
        var words = Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src/Client"), "*.ui", SearchOption.AllDirectories)
            .SelectMany(static file => Word().Matches(File.ReadAllText(file)).Select(match => $"{Path.GetFileName(file)}: {match.Value}"));
        Assert.Empty(words);
    }

    [GeneratedRegex("=(badge|text)_[A-Za-z]{3,}")]
    private static partial Regex Word();
}
