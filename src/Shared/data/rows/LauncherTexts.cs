using System.Text;

namespace Shared;

/// <summary>
/// The launcher's texts, which are needed before any table is loaded. The English file is written by hand. The files of all other languages are
/// generated from the English file and its translations.
/// </summary>
sealed class LauncherTexts
{
    /// <summary>The folder of the files that are installed with the program.</summary>
    public const string Folder = "content/package";

    const string Prefix = "launcher/", EscapedLineBreak = "\\n";

    readonly Translations translations;

    public LauncherTexts(string top, Translations translations)
    {
        this.translations = translations;
        var english = $"{Folder}/{FileUtils.getConfigExtPath(ELanguage.EN)}";
        if (!File.Exists(Path.Combine(top, english))) return;
        var file = new ConfigFileParser();
        file.parseWithFilePath(Path.Combine(top, english));
        Texts = [.. file.Records(AppConfig.CONFIG_OF_SECTION_MESSAGE)
            .Select(record => new SourceText(Prefix + record.Key, english, record.Value.Replace(EscapedLineBreak, "\n", StringComparison.Ordinal)))];
    }

    public SourceText[] Texts { get; } = [];

    /// <summary>Returns the launcher's file for each language except English.</summary>
    public IEnumerable<(string File, byte[] Text)> Pack() =>
        from language in Enum.GetValues<ELanguage>()
        where language != ELanguage.EN && Texts.Length > 0
        select (FileUtils.getConfigExtPath(language), Encoding.UTF8.GetBytes(Write(LanguageCodes.InData(language))));

    string Write(string language)
    {
        var lines = Texts.Select(text =>
            $"{text.Key[Prefix.Length..]} = {(translations.Find(language, text.Key, text.English) ?? text.English).Replace("\n", EscapedLineBreak, StringComparison.Ordinal)};");
        return $"[{AppConfig.CONFIG_OF_SECTION_MESSAGE}]\n{string.Join('\n', lines)}\n";
    }
}
