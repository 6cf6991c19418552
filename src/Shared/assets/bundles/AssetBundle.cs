using System.Text;

namespace Shared;

/// <summary>
/// An open bundle: a file that contains several assets, each with a name. The file starts with the bundle's own signature, since a file with the
/// signature of an archive would be unpacked automatically after the download. The signature is followed by the length of the whole file, the names
/// and lengths of the assets, and the assets.
/// </summary>
[NotForScripts]
public sealed class AssetBundle : IDisposable
{
    const uint Signature = 0x31424E54;

    static readonly string assetFolder = "Assets/" + AppConfig.RESOURCE_FOLDER;

    readonly Dictionary<string, (long Start, int Length)> entries = [];
    readonly FileStream file;

    AssetBundle(FileStream file) => this.file = file;

    public IReadOnlyCollection<string> Names => entries.Keys;

    /// <summary>Returns the name of an asset inside its bundle. Also accepts this name.</summary>
    public static string NameOf(string path) => path.StartsWith(assetFolder, StringComparison.Ordinal) ? path : assetFolder + path;

    /// <exception cref="InvalidDataException">The file is damaged or not a bundle.</exception>
    public static AssetBundle Open(string path) => Open(Disk.Read(path));

    public static AssetBundle Open(FileStream file)
    {
        var bundle = new AssetBundle(file);
        try
        {
            bundle.ReadNames(file.Name);
            return bundle;
        }
        catch
        {
            bundle.Dispose();
            throw;
        }
    }

    public byte[]? Read(string name)
    {
        if (!entries.TryGetValue(name, out var entry)) return null;
        var bytes = new byte[entry.Length];
        file.Position = entry.Start;
        file.ReadExactly(bytes);
        return bytes;
    }

    public void Dispose() => file.Dispose();

    public static void Write(Stream target, IReadOnlyList<(string Name, byte[] Bytes)> assets)
    {
        var head = new MemoryStream();
        using var names = new BinaryWriter(head, Encoding.UTF8);
        names.Write(assets.Count);
        foreach (var (name, bytes) in assets)
        {
            names.Write(name);
            names.Write(bytes.Length);
        }
        using var writer = new BinaryWriter(target, Encoding.UTF8, leaveOpen: true);
        writer.Write(Signature);
        writer.Write(sizeof(uint) + sizeof(long) + head.Length + assets.Sum(a => (long)a.Bytes.Length));
        writer.Write(head.GetBuffer(), 0, (int)head.Length);
        foreach (var (_, bytes) in assets) writer.Write(bytes);
    }

    void ReadNames(string path)
    {
        using var reader = new BinaryReader(file, Encoding.UTF8, leaveOpen: true);
        try
        {
            if (reader.ReadUInt32() != Signature || reader.ReadInt64() != file.Length) throw new InvalidDataException($"{path} is incomplete or not a bundle");
            var lengths = new List<(string Name, int Length)>();
            for (var left = reader.ReadInt32(); left > 0; left--) lengths.Add((reader.ReadString(), reader.ReadInt32()));
            var start = file.Position;
            foreach (var (name, length) in lengths)
            {
                if (length < 0 || start + length > file.Length) throw new InvalidDataException($"{path}: the asset {name} extends beyond the end of the file");
                entries[name] = (start, length);
                start += length;
            }
        }
        catch (Exception e) when (e is IOException or FormatException or ArgumentException)
        {
            throw new InvalidDataException($"{path} is damaged: {e.Message}", e);
        }
    }
}
