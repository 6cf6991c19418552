namespace Client.Tests;

static class GameTables
{
    public const string Bundle = "data/tables.bundle";

    static readonly Lazy<Dictionary<string, byte[]>> packed = new(Read);

    public static IReadOnlyDictionary<string, byte[]> All => packed.Value;

    public static void AddTables(this MemoryAssets assets)
    {
        foreach (var (path, text) in All) assets.Add(path, new TextAsset(path, text));
    }

    static Dictionary<string, byte[]> Read()
    {
        var folder = ResourceManager.LoadNameOf("");
        using var file = new FileStream(Path.GetTempFileName(), FileMode.Create, FileAccess.ReadWrite, FileShare.None, 4096, FileOptions.DeleteOnClose);
        file.Write(BuiltContent.Files[Bundle]);
        file.Position = 0;
        using var bundle = AssetBundle.Open(file);
        return bundle.Names.ToDictionary(name => name[folder.Length..], name => bundle.Read(name)!);
    }
}
