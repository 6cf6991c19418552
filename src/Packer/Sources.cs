using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Packer;

/// <summary>The source files that determine the content and its version, with paths relative to the top folder.</summary>
sealed class Sources
{
    static readonly string[] folders = ["content", "src/Client", "src/Shared"];
    static readonly string[] fileExtensions = [".ui", ".node", ".json", ".lua", ".assets", ".ini", ".txt", ".msg", ".tbl"];

    readonly string top;

    public Sources(string top)
    {
        this.top = Path.GetFullPath(top);
        Files = [.. folders.SelectMany(List).Order(StringComparer.Ordinal)];
    }

    public string Top => top;
    public string[] Files { get; }

    public byte[] Read(string file) => File.ReadAllBytes(Path.Combine(top, file));

    /// <summary>Returns the lines of a file, except for empty lines and comments. Empty if the file is missing.</summary>
    public string[] Lines(string file) => Files.Contains(file)
        ? [.. File.ReadLines(Path.Combine(top, file)).Select(line => line.Trim()).Where(line => line.Length > 0 && line[0] != '#')]
        : [];

    /// <summary>
    /// Returns a hash that changes when a source file is added, removed or modified, or when the code changes that packs them. This includes the
    /// generators of rows in the shared project.
    /// </summary>
    public string Fingerprint()
    {
        var text = new StringBuilder();
        foreach (var type in (Type[])[typeof(Sources), typeof(TablePacker), typeof(NodeFile)]) text.Append(type.Module.ModuleVersionId);
        foreach (var file in Files)
        {
            var info = new FileInfo(Path.Combine(top, file));
            text.Append(file).Append(info.Length).Append(info.LastWriteTimeUtc.Ticks);
        }
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    IEnumerable<string> List(string folder) =>
        Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories)
            .Where(file => fileExtensions.Contains(Path.GetExtension(file)))
            .Select(file => Path.GetRelativePath(top, file).Replace('\\', '/'));
}
