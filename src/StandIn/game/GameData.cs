using System.IO.Compression;
using Client;

namespace StandIn;

/// <summary>The data tables, read from the content that the clients download.</summary>
public sealed class GameData(Content content, string workFolder)
{
    const string Bundle = "data/tables.bundle";

    readonly Dictionary<Type, Iproto> tables = [];

    public Content Content => content;

    public T Table<T>() where T : Iproto, new()
    {
        if (tables.TryGetValue(typeof(T), out var known)) return (T)known;
        var table = new T();
        var path = $"GameData/{typeof(T).Name}.bytes";
        table.LoadFromJson(Read(path) ?? throw new InvalidDataException($"{Bundle} lacks {path}"));
        tables[typeof(T)] = table;
        return table;
    }

    byte[]? Read(string path)
    {
        // A bundle is read in place, so it has to leave its archive.
        var file = Path.Combine(workFolder, "tables.bundle");
        using (var archive = new ZipArchive(content.Open(Bundle), ZipArchiveMode.Read))
            archive.Entries[0].ExtractToFile(file, overwrite: true);
        using var bundle = AssetBundle.Open(file);
        return bundle.Read(path);
    }
}
