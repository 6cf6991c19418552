using System.Text;

namespace Client;

/// <summary>
/// What the launcher says before there is any table. The English texts stand in the file that it reads; those of the other
/// languages are made from the translations beside it.
/// </summary>
sealed class LauncherTexts
{
    /// <summary>Where the program's package has its own files.</summary>
    public const string Folder = "content/package";

    const string Prefix = "launcher/", Break = "\\n";

    readonly Translations translations;

    public LauncherTexts(string top, Translations translations)
    {
        this.translations = translations;
        var english = $"{Folder}/{FileUtils.getConfigExtPath(ELanguage.EN)}";
        if (!File.Exists(Path.Combine(top, english))) return;
        var file = new ConfigFileParser();
        file.parseWithFilePath(Path.Combine(top, english));
        Texts = [.. file.Records(AppConfig.CONFIG_OF_SECTION_MESSAGE).Select(record => new SourceText(Prefix + record.Key, english, record.Value.Replace(Break, "\n", StringComparison.Ordinal)))];
    }

    public SourceText[] Texts { get; } = [];

    /// <summary>The launcher's file of each language but English.</summary>
    public IEnumerable<(string File, byte[] Text)> Pack() =>
        from language in Enum.GetValues<ELanguage>()
        where language != ELanguage.EN && Texts.Length > 0
        select (FileUtils.getConfigExtPath(language), Encoding.UTF8.GetBytes(Write(GameLanguageManager.CodeOf(language))));

    string Write(string language)
    {
        var lines = Texts.Select(text => $"{text.Key[Prefix.Length..]} = {(translations.Find(language, text.Key, text.English) ?? text.English).Replace("\n", Break, StringComparison.Ordinal)};");
        return $"[{AppConfig.CONFIG_OF_SECTION_MESSAGE}]\n{string.Join('\n', lines)}\n";
    }
}
