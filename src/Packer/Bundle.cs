
namespace Packer;

sealed class Bundle(string name)
{
    readonly SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);

    public string Name => name;

    /// <summary>The paths by which the game loads the bundle's assets.</summary>
    public SortedSet<string> Assets { get; } = new(StringComparer.Ordinal);

    /// <summary>The other bundles on which this bundle's files depend. The game must open them together with this one.</summary>
    public SortedSet<string> Needs { get; } = new(StringComparer.Ordinal);

    public void AddAsset(string path, byte[] bytes)
    {
        Assets.Add(path);
        files[AssetBundle.NameOf(path)] = bytes;
    }

    /// <summary>Adds a file with templates or styles. The game reads such files as soon as it opens the bundle.</summary>
    public void AddSource(string file, byte[] bytes) => files[file] = bytes;

    public byte[] Pack()
    {
        var memory = new MemoryStream();
        AssetBundle.Write(memory, [.. files.Select(file => (file.Key, file.Value))]);
        return memory.ToArray();
    }
}
