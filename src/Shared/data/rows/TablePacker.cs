using System.Text.Json;

namespace Shared;

/// <summary>Reads the rows of all tables from the sources and packs them into the files that the game loads.</summary>
[NotForScripts]
public sealed class TablePacker
{
    const string Extension = ".json";

    /// <summary>Each feature has a subfolder for its rows, which can belong to any table.</summary>
    internal const string RowFolder = "src/Shared";
    const int TextsPerMissingText = 100;

    static readonly HashSet<string> tableNames = [.. TablesConfig.tableNames];

    readonly Dictionary<string, List<string>> files = [];
    readonly Dictionary<string, TableSource> sources = [];
    /// <summary>The generated rows of each table, as JSON text.</summary>
    readonly Dictionary<string, List<(string File, string Text)>> generated = [];
    readonly List<GeneratedRows> generatedRows = [];
    readonly Translations translations;
    readonly RowNames rowNames = new();
    readonly LauncherTexts launcher;

    /// <param name="folder">The root folder of the project's sources.</param>
    public TablePacker(string folder)
    {
        Folder = folder;
        translations = new(Errors);
        // The folder of each generator's file, for error messages. If a generator has several files, this is their common parent folder.
        var generatorFolders = new Dictionary<IRowGenerator, string>();
        var generators = typeof(IRowGenerator).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IRowGenerator)))
            .Select(type => (IRowGenerator)Activator.CreateInstance(type)!).ToDictionary(generator => generator.File);
        foreach (var file in FilesIn(RowFolder).Concat(FilesIn(LauncherTexts.Folder)).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (Translations.LanguageOf(file) is { } language)
            {
                translations.Add(RelativePath(file), language, File.ReadAllText(file));
                continue;
            }
            var isGenerator = generators.TryGetValue(Path.GetFileName(file), out var generator);
            if (isGenerator)
            {
                Run(RelativePath(file), rows => Make(generator!, file, rows));
                generatorFolders[generator!] = generatorFolders.TryGetValue(generator!, out var folderSoFar)
                    ? CommonFolder(folderSoFar, RelativePath(file)) : Path.GetDirectoryName(RelativePath(file))!;
            }
            if (!tableNames.Contains(name))
            {
                if (!isGenerator) Errors.Add($"{RelativePath(file)}:1: there is no table \"{name}\".{Spelling.Hint(name, tableNames)}");
                continue;
            }
            if (files.TryGetValue(name, out var parts)) parts.Add(file);
            else files.Add(name, [file]);
        }
        foreach (var generator in generators.Values.Where(generatorFolders.ContainsKey))
            Run($"{generatorFolders[generator]}/{generator.File}", generator.Finish);
        launcher = new LauncherTexts(folder, translations);
    }

    public string Folder { get; }

    public List<string> Errors { get; } = [];

    /// <summary>The codes of all languages except English, as in file names.</summary>
    public static string[] Languages => [.. Enum.GetValues<ELanguage>().Where(static language => language != ELanguage.EN).Select(LanguageCodes.InData)];

    /// <summary>Returns the texts that have not been translated yet, and those whose English text has changed since they were translated.</summary>
    internal IEnumerable<SourceText> TextsToTranslate(string language) =>
        TextsIn(language).Where(text => translations.NeedsTranslation(language, text));

    /// <inheritdoc cref="Translations.FindOutdated"/>
    internal (string English, string Word)? FindOutdated(string language, SourceText text) => translations.FindOutdated(language, text);

    IEnumerable<SourceText> TextsIn(string language) =>
        sources.Where(source => LanguagesOf(source.Key).Contains(language)).SelectMany(static source => source.Value.Texts()).Concat(launcher.Texts);

    /// <summary>
    /// Returns the translations that differ from the glossary or break a typographic rule of their language, each with its location.
    /// </summary>
    internal IEnumerable<string> TranslationNotes(string language)
    {
        var glossary = new Glossary(Folder, language);
        return from text in TextsIn(language)
               let translation = translations.Find(language, text.Key, text.English)
               let fault = translation is null ? null : glossary.FindError(text, translation) ?? Typography.FindError(language, translation)
               where fault is not null
               select $"{Translations.PathIn(text.Folder, language)}: {text.Key}: {fault}";
    }

    /// <summary>Returns the English texts that break a typographic rule, each with its location.</summary>
    internal IEnumerable<string> EnglishNotes =>
        from text in Texts
        let fault = Typography.FindError(TableSource.MainLanguage, text.English)
        where fault is not null
        select $"{text.Location}: {text.Key}: {fault}";

    /// <summary>Returns the English texts that have changed since they were translated, with the languages whose translations are outdated.</summary>
    internal IEnumerable<string> OutdatedTranslationNotes =>
        from text in Texts
        from old in from language in Languages
                    let outdated = translations.FindOutdated(language, text)
                    where outdated is not null
                    group language by outdated.Value.English
        select $"{text.Location}: {text.Key}: the English text has changed from \"{old.Key.ReplaceLineEndings(" ")}\""
            + $" to \"{text.English.ReplaceLineEndings(" ")}\". Check the translations: {string.Join(' ', old)}";

    /// <summary>
    /// Whether players can choose the language. This requires translations for almost all texts. A few may be missing, so that the language stays
    /// available when new texts are added.
    /// </summary>
    bool IsOpen(ELanguage language)
    {
        if (language == ELanguage.EN) return true;
        var code = LanguageCodes.InData(language);
        var texts = TextsIn(code).ToArray();
        return texts.Count(text => translations.IsMissing(code, text)) <= texts.Length / TextsPerMissingText;
    }

    /// <summary>All texts that players read. Only complete after <see cref="Pack"/>.</summary>
    internal IEnumerable<SourceText> Texts => sources.Values.SelectMany(static source => source.Texts()).Concat(launcher.Texts);

    public IEnumerable<(string File, byte[] Text)> PackLauncher() => launcher.Pack();

    /// <summary>Returns the table files by their asset paths, including tables without rows.</summary>
    public IEnumerable<(string Path, byte[] Text)> Pack()
    {
        foreach (var name in TablesConfig.tableNames) Read(name);
        sources.GetValueOrDefault(nameof(mutil_language_setting))?.Complete(nameof(mutil_language_settingItem.isopen), id =>
            IsOpen((ELanguage)int.Parse(id, CultureInfo.InvariantCulture)) ? "1" : "0");
        foreach (var name in TablesConfig.tableNames)
        {
            var source = sources.GetValueOrDefault(name);
            source?.CheckTexts();
            yield return (ContentFiles.TablePath(name, ""), source?.Pack() ?? "{}"u8.ToArray());
            foreach (var language in LanguagesOf(name)) yield return (ContentFiles.TablePath(name, language), source?.PackTranslation(language) ?? []);
        }
    }

    internal void AddError(string table, string id, string what) => sources[table].AddError(id, what);

    void Read(string name)
    {
        if (!files.ContainsKey(name) && !generated.ContainsKey(name)) return;
        var source = sources[name] = new TableSource(name, Errors, translations, rowNames);
        foreach (var file in files.GetValueOrDefault(name, [])) source.Add(RelativePath(file), File.ReadAllText(file));
        foreach (var (file, text) in generated.GetValueOrDefault(name, [])) source.Add(file, text);
    }

    static void Make(IRowGenerator generator, string file, GeneratedRows rows)
    {
        using var text = JsonDocument.Parse(File.ReadAllText(file), TableSource.ReadOptions);
        generator.Make(text.RootElement, rows);
    }

    void Run(string file, Action<GeneratedRows> make)
    {
        var rows = new GeneratedRows(generatedRows);
        try
        {
            make(rows);
        }
        catch (Exception fault) when (fault is JsonException or ArtException or InvalidDataException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            Errors.Add($"{file}:{(fault as JsonException)?.LineNumber + 1 ?? 1}: {fault.Message}");
        }
        generatedRows.Add(rows);
        foreach (var (table, each) in rows.Tables)
        {
            if (!generated.TryGetValue(table, out var parts)) generated[table] = parts = [];
            parts.Add((file, JsonSerializer.Serialize(each)));
        }
    }

    IEnumerable<string> FilesIn(string folder) =>
        Directory.Exists(Path.Combine(Folder, folder)) ? Directory.EnumerateFiles(Path.Combine(Folder, folder), "*" + Extension, SearchOption.AllDirectories) : [];

    static string CommonFolder(string folder, string file)
    {
        while (!file.StartsWith(folder + "/", StringComparison.Ordinal)) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    string RelativePath(string file) => Path.GetRelativePath(Folder, file).Replace('\\', '/');

    static string[] LanguagesOf(string name)
    {
        var table = TableFactory.Create(name)!;
        var languages = Enum.GetValues<ELanguage>().Where(language => table.checkSupportLan((int)language));
        return [.. languages.Select(LanguageCodes.InData)];
    }
}
