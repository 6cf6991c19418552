using System.IO.Compression;

namespace Client;

public static partial class UtilsGame
{
    const int BlockSize = 4 * 1024 * 1024;

    [NotForScripts]
    public static void DecompressToDirectory(string targetPath, string zipFilePath, byte[] procBuff)
    {
        if (!Disk.Exists(zipFilePath))
        {
            LoggerHelper.Error("Zip不存在: " + zipFilePath);
            return;
        }
        using var file = Disk.Read(zipFilePath);
        DecompressToDirectory(file, targetPath, procBuff);
    }

    /// <summary>Unpacks an archive. Skips entries whose paths lead out of the target folder.</summary>
    [NotForScripts]
    public static void DecompressToDirectory(Stream source, string targetPath, byte[] procBuff)
    {
        using var archive = new ZipArchive(source, ZipArchiveMode.Read);
        foreach (var entry in archive.Entries)
        {
            var name = entry.FullName.Replace('\\', '/');
            var isFolder = name.EndsWith('/');
            if (FileUtils.Under(targetPath, isFolder ? name.TrimStart('/') : name) is not { } path) continue;
            if (isFolder)
            {
                Disk.CreateFolder(path);
                continue;
            }
            using var packed = entry.Open();
            Disk.Replace(path, file => FileUtils.Copy(packed, file, procBuff));
        }
    }

    [NotForScripts]
    public static void CompressDirectory(string sourcePath, string outputFilePath, int zipLevel) =>
        Disk.Replace(outputFilePath, file => CompressDirectory(file, sourcePath, zipLevel));

    [NotForScripts]
    public static void CompressDirectory(Stream target, string sourcePath, int zipLevel)
    {
        var source = Path.GetFullPath(sourcePath);
        using var archive = new ZipArchive(target, ZipArchiveMode.Create, leaveOpen: true);
        foreach (var folder in Directory.GetDirectories(source, "*", SearchOption.AllDirectories))
            archive.CreateEntry(EntryNameOf(source, folder) + "/");
        var buffer = new byte[BlockSize];
        foreach (var path in Directory.GetFiles(source, "*", SearchOption.AllDirectories))
        {
            using var packed = archive.CreateEntry(EntryNameOf(source, path), Level(zipLevel)).Open();
            using var file = Disk.Read(path);
            FileUtils.Copy(file, packed, buffer);
        }
    }

    static string EntryNameOf(string source, string path) => Path.GetRelativePath(source, path).Replace('\\', '/');

    static CompressionLevel Level(int zipLevel) => zipLevel switch
    {
        0 => CompressionLevel.NoCompression,
        < 4 => CompressionLevel.Fastest,
        < 9 => CompressionLevel.Optimal,
        _ => CompressionLevel.SmallestSize,
    };
}
