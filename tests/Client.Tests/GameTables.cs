namespace Client.Tests;

/// <summary>The game's own tables, packed from the sources as the build does.</summary>
static class GameTables
{
    static readonly Lazy<(string Path, byte[] Text)[]> packed = new(() => [.. new TablePacker(SourceTree.Top).Pack()]);

    /// <summary>Puts every table where the loader looks for it.</summary>
    public static void AddTables(this MemoryAssets assets)
    {
        foreach (var (path, text) in packed.Value) assets.Add(path, new TextAsset(path, text));
    }
}
