using System.Collections.Concurrent;
using System.IO.Compression;

namespace StandIn;

/// <summary>The data tables, read from the content that clients download.</summary>
/// <param name="known">The data of other servers with the same content, whose loaded tables are reused.</param>
public sealed class GameData(Content content, string workFolder, GameData? known = null)
{
    const string Bundle = "data/tables.bundle";

    readonly ConcurrentDictionary<(Type, string), Iproto> tables = known?.tables ?? [];
    HashSet<string>? senderNames = known?.senderNames;

    /// <summary>
    /// Extracts the file with the tables, since a bundle cannot be read while it is inside an archive. Failures are not cached. If an update is
    /// replacing the content at that moment, the next attempt may succeed.
    /// </summary>
    readonly Lazy<string> tablesFile = new(() =>
    {
        var file = Path.Combine(workFolder, "tables.bundle");
        using var archive = new ZipArchive(content.Open(Bundle), ZipArchiveMode.Read);
        using var bundle = archive.Entries[0].Open();
        Engine.SafeFile.Write(file, bundle.CopyTo);
        return file;
    }, LazyThreadSafetyMode.PublicationOnly);

    /// <summary>The codes of all languages in which tables have texts.</summary>
    public static string[] Languages => [.. Enum.GetValues<ELanguage>().Select(static language => LanguageCodes.InData(language)).Distinct()];

    public Content Content => content;

    public string Folder => workFolder;

    /// <summary>The sender names that the game itself uses in mails and chat messages, in all languages. Players cannot use them.</summary>
    internal HashSet<string> SenderNames => senderNames ??= PlayerNames.SenderNamesIn(this);

    /// <summary>Returns a table, and caches it.</summary>
    /// <param name="language">The language code for translated texts; empty for English.</param>
    public T Table<T>(string language = "") where T : Iproto, new()
    {
        if (tables.TryGetValue((typeof(T), language), out var known)) return (T)known;
        var table = Load<T>(language);
        tables[(typeof(T), language)] = table;
        return table;
    }

    /// <summary>
    /// Loads a table without caching it. Used to read the texts of all languages, which would take too much memory if they were cached.
    /// </summary>
    public T Load<T>(string language) where T : Iproto, new()
    {
        var table = new T();
        var path = $"GameData/{typeof(T).Name}";
        table.LoadFromJson(Read(path + ".bytes") ?? throw new InvalidDataException($"{Bundle} lacks {path}.bytes"));
        if (language.Length > 0 && Read($"{path}_language_{language}.bytes") is { } words) table.LoadLanDataFromJson(words);
        return table;
    }

    public Iproto Table(string name) =>
        (Iproto)typeof(GameData).GetMethod(nameof(Table), 1, [typeof(string)])!.MakeGenericMethod(typeof(Iproto).Assembly.GetType($"Proto.{name}")
            ?? typeof(Iproto).Assembly.GetType($"{nameof(Shared)}.{name}")!).Invoke(this, [""])!;

    byte[]? Read(string path)
    {
        using var bundle = AssetBundle.Open(File.OpenRead(tablesFile.Value));
        return bundle.Read(AssetBundle.NameOf(path));
    }
}
