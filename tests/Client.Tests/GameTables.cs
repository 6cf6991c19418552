namespace Client.Tests;

/// <summary>The game's own tables, packed from the sources as the build does.</summary>
static class GameTables
{
    /// <summary>The top of the sources; the tests run below it.</summary>
    public static string Sources { get; } = FindSources();

    static readonly Lazy<(string Path, byte[] Text)[]> packed = new(() => [.. new TablePacker(Sources).Pack()]);

    /// <summary>Puts every table where the loader looks for it.</summary>
    public static void AddTables(this MemoryAssets assets)
    {
        foreach (var (path, text) in packed.Value) assets.Add(path, new TextAsset(path, text));
    }

    static string FindSources()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Client.slnx"))) folder = folder.Parent!;
        return folder.FullName;
    }
}
