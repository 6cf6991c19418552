using System.IO.Compression;

namespace Client.Tests;

/// <summary>The game's content as the build has packed it for the content server.</summary>
static class BuiltContent
{
    static readonly string folder = Path.Combine(AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)));
    static readonly string server = Path.Combine(folder, "server");
    static readonly Lazy<Dictionary<string, byte[]>> files = new(Read);

    public static string Program { get; } = Path.Combine(folder, OperatingSystem.IsWindows() ? "tinholm.exe" : "tinholm");

    public static string Package { get; } = Path.Combine(folder, "package");

    public static IReadOnlyDictionary<string, byte[]> Files => files.Value;

    static Dictionary<string, byte[]> Read()
    {
        var version = File.ReadAllText(Path.Combine(server, "version.txt")).Trim().Split("content=")[1];
        var list = new FileJsonParser();
        list.parseFile(File.ReadAllBytes(Path.Combine(server, version, "files.json")));
        return list.fileInfoDict.ToDictionary(static file => file.Key, static file => Unpack(Path.Combine(server, file.Value.version, file.Key)));
    }

    static byte[] Unpack(string path)
    {
        using var archive = ZipFile.OpenRead(path);
        using var entry = archive.Entries.Single().Open();
        var bytes = new MemoryStream();
        entry.CopyTo(bytes);
        return bytes.ToArray();
    }

    public static void CopyTo(string folder)
    {
        foreach (var (path, bytes) in Files) FileUtils.saveFile(Path.Combine(folder, path), bytes);
    }
}
