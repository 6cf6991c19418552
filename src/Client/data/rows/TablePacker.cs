namespace Client;

/// <summary>Finds the rows of all tables in the sources and packs them as the game loads them.</summary>
[NotForScripts]
public sealed class TablePacker
{
    const string Ending = ".json";

    static readonly HashSet<string> names = [.. TablesConfig.tableNames];

    readonly Dictionary<string, string> files = [];

    /// <param name="folder">The top of the sources; the rows lie beside the features that own the tables.</param>
    public TablePacker(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(folder, "src/Client"), "*" + Ending, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (!names.Contains(name)) continue;
            var shown = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (!files.TryAdd(name, file)) Faults.Add($"{shown}: the table {name} has another file of rows, {files[name]}");
        }
        Folder = folder;
    }

    public string Folder { get; }

    /// <summary>What is wrong in the files, each with its place.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>The files that hold rows.</summary>
    public IReadOnlyCollection<string> Files => files.Values;

    /// <summary>Every text that the game may ask for, by its asset path. A table without rows is there, too.</summary>
    public IEnumerable<(string Path, byte[] Text)> Pack()
    {
        foreach (var name in TablesConfig.tableNames)
        {
            var source = Read(name);
            var languages = LanguagesOf(name);
            source?.CheckWords(languages);
            yield return (GameProtoManager.DataPath(name, ""), source?.Pack() ?? "{}"u8.ToArray());
            foreach (var language in languages) yield return (GameProtoManager.DataPath(name, language), source?.PackWords(language) ?? []);
        }
    }

    TableSource? Read(string name)
    {
        if (!files.TryGetValue(name, out var file)) return null;
        return new TableSource(name, Path.GetRelativePath(Folder, file).Replace('\\', '/'), File.ReadAllText(file), Faults);
    }

    static string[] LanguagesOf(string name)
    {
        var table = TableFactory.Create(name)!;
        return [.. Enum.GetValues<ELanguage>().Where(language => table.checkSupportLan((int)language)).Select(language => GameLanguageManager.Instance.getLanShort(language, true))];
    }
}
