using System.Collections.Concurrent;
using System.IO.Compression;

namespace StandIn;

/// <summary>The data tables, read from the content that the clients download.</summary>
/// <param name="known">That of other servers with the same content: what they have read is not read again.</param>
public sealed class GameData(Content content, string workFolder, GameData? known = null)
{
    const string Bundle = "data/tables.bundle";

    readonly ConcurrentDictionary<(Type, string), Iproto> tables = known?.tables ?? [];
    HashSet<string>? voices = known?.voices;

    /// <summary>A bundle is read in place, so it has to leave its archive. What fails once, as while new content takes its place, is tried again.</summary>
    readonly Lazy<string> unpacked = new(() =>
    {
        var file = Path.Combine(workFolder, "tables.bundle");
        Engine.PathConflicts.MakeWayForFile(file);
        using var archive = new ZipArchive(content.Open(Bundle), ZipArchiveMode.Read);
        archive.Entries[0].ExtractToFile(file, overwrite: true);
        return file;
    }, LazyThreadSafetyMode.PublicationOnly);

    /// <summary>The codes of all languages that tables can have.</summary>
    public static string[] Languages => [.. Enum.GetValues<ELanguage>().Select(static language => GameLanguageManager.Instance.getLanShort(language, isData: true)).Distinct()];

    public Content Content => content;

    /// <summary>The servers' own folder.</summary>
    public string Folder => workFolder;

    /// <summary>What the game calls itself before its letters and lines, in all languages.</summary>
    internal HashSet<string> Voices => voices ??= PlayerNames.VoicesIn(this);

    /// <param name="language">The code of a language, for the texts that the table has in it.</param>
    public T Table<T>(string language = "") where T : Iproto, new()
    {
        if (tables.TryGetValue((typeof(T), language), out var known)) return (T)known;
        var table = Load<T>(language);
        tables[(typeof(T), language)] = table;
        return table;
    }

    /// <summary>The same for once: texts in all languages would take much memory.</summary>
    public T Load<T>(string language) where T : Iproto, new()
    {
        var table = new T();
        var path = $"GameData/{typeof(T).Name}";
        table.LoadFromJson(Read(path + ".bytes") ?? throw new InvalidDataException($"{Bundle} lacks {path}.bytes"));
        if (language.Length > 0 && Read($"{path}_language_{language}.bytes") is { } words) table.LoadLanDataFromJson(words);
        return table;
    }

    /// <summary>The same by its name.</summary>
    public Iproto Table(string name) =>
        (Iproto)typeof(GameData).GetMethod(nameof(Table), 1, [typeof(string)])!.MakeGenericMethod(typeof(Iproto).Assembly.GetType($"Proto.{name}")
            ?? typeof(Iproto).Assembly.GetType($"Client.{name}")!).Invoke(this, [""])!;

    byte[]? Read(string path)
    {
        using var bundle = AssetBundle.Open(File.OpenRead(unpacked.Value));
        return bundle.Read(ResourceManager.LoadNameOf(path));
    }
}
