using System.IO.Compression;
using System.Security.Cryptography;

namespace Shared;

/// <summary>The game's folders, and file operations that log errors instead of throwing.</summary>
public static class FileUtils
{
    /// <summary>The maximum size of an unpacked file, in bytes. The game's own files are far smaller.</summary>
    public const long MaxUnpackedSize = 1L << 30;

    const int Md5Length = 32;

    static string? m_savePath;
    static string? m_bundlePath;

    /// <summary>The folder that is installed with the program. The game never writes to it.</summary>
    public static string ASSET_ROOT_PATH { get; private set; } = App.PackageFolder + "/";

    public static string getSaveFilePath() => m_savePath ??= App.DataFolder + "/Data/";

    [ForScripts] public static string getBundleFilePath() => m_bundlePath ??= App.DataFolder + "/Bundle/";
    public static string getSDCardPath() => App.DataFolder + "/";
    public static string getAppFilePath(string relativePath) => ASSET_ROOT_PATH + relativePath;

    public static string getConfigPath() => App.ConfigurationFile.Length > 0 ? App.ConfigurationFile : getAppFilePath(AppConfig.CONGIF_OF_FILE_PATH);
    public static string getConfigExtPath() => getAppFilePath(getConfigExtPath(AppConfig.Language));
    public static string getDefaultConfigExtPath() => getAppFilePath(getConfigExtPath(ELanguage.EN));

    /// <summary>Returns the name of a language's configuration file, without its folder.</summary>
    public static string getConfigExtPath(ELanguage lan) =>
        string.Format(AppConfig.CONGIF_EXTEND_OF_FILE_PATH, LanguageCodes.Of(lan));

    public static string getFileName(string path) => path[(path.LastIndexOf('/') + 1)..];
    public static string getFilePathWithoutExtention(string path) => path[..path.LastIndexOf('.')];
    public static bool Exists(string path) => Disk.Exists(path);

    /// <summary>
    /// Returns the path of a file inside a folder. Null if the name would lead out of the folder, because it is absolute or contains "..", a drive or
    /// a link. Needed for names from lists, registries and archives, which may be wrong.
    /// </summary>
    public static string? Under(string root, string name)
    {
        if (!isSafeRelativePath(name)) return null;
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        foreach (var step in name.TrimEnd('/').Split('/'))
        {
            path = Path.Combine(path, step);
            if (new FileInfo(path).LinkTarget is not null) return null;
        }
        return path;
    }

    /// <summary>Whether a relative name stays inside the folder to which it is added. Does not check links.</summary>
    public static bool isSafeRelativePath(string name) =>
        name.TrimEnd('/').Split('/').All(step => step is not ("" or "." or "..") && step.AsSpan().IndexOfAny("\\:\0") < 0);

    [NotForScripts]
    public static void delFile(string path)
    {
        path = NormalizeSlashes(path);
        if (Disk.Exists(path)) Disk.Delete(path);
    }

    /// <summary>Replaces a file atomically: readers see either the complete old content or the complete new content.</summary>
    [NotForScripts]
    public static bool saveFile(string filePath, byte[]? buffer) => Try(() => Disk.Replace(NormalizeSlashes(filePath), file => file.Write(buffer)));

    [NotForScripts]
    public static bool saveFile(string filePath, string? content)
    {
        LoggerHelper.Debug("saveFile.." + filePath);
        return saveFile(filePath, System.Text.Encoding.UTF8.GetBytes(content ?? ""));
    }

    /// <summary>
    /// Deletes a folder with its contents. If the folder is only a link, deletes the link and not what it leads to. Files that cannot be deleted are logged
    /// and stay.
    /// </summary>
    [NotForScripts]
    public static void deleteDirectory(string rootPath)
    {
        // The system follows a link whose path ends with a slash.
        rootPath = Path.TrimEndingDirectorySeparator(rootPath);
        if (!Directory.Exists(rootPath)) return;
        if (!Disk.IsInDataFolder(rootPath))
        {
            LoggerHelper.Error($"{rootPath} is outside the game's data folder and is not changed");
            return;
        }
        if (new DirectoryInfo(rootPath).LinkTarget is null)
        {
            foreach (var folder in Directory.GetDirectories(rootPath)) deleteDirectory(folder);
            foreach (var file in Directory.GetFiles(rootPath)) Try(() => Disk.Delete(file));
        }
        Try(() => Disk.DeleteFolder(rootPath));
    }

    public static bool isCompressDatas(byte[] datas) => datas is [80, 75, 3, 4, _, ..];

    /// <summary>
    /// Saves data to a file. If the data is an archive, the file gets the unpacked content of the archive's first entry, regardless of the entry's
    /// name.
    /// </summary>
    [NotForScripts]
    public static bool DecompressAndSave(byte[]? datas, string filepath, byte[] buffer)
    {
        if (datas is null || !isCompressDatas(datas)) return saveFile(filepath, datas);
        return Try(() =>
        {
            using var archive = new ZipArchive(new MemoryStream(datas), ZipArchiveMode.Read);
            using var entry = archive.Entries[0].Open();
            Disk.Replace(NormalizeSlashes(filepath), file => Copy(entry, file, buffer));
        });
    }

    /// <summary>
    /// Returns the hash that identifies a file in lists of content files. It is calculated from the unpacked content, not from the archive.
    /// </summary>
    public static string Digest(Stream content) => Digest(content, HashAlgorithmName.SHA256);

    /// <summary>Returns the algorithm of a hash, by its length. Content servers publish either MD5 or SHA-256 hashes.</summary>
    internal static HashAlgorithmName AlgorithmOf(string digest) => digest.Length == Md5Length ? HashAlgorithmName.MD5 : HashAlgorithmName.SHA256;

    static string Digest(Stream content, HashAlgorithmName algorithm) => Convert.ToHexStringLower(CryptographicOperations.HashData(algorithm, content));

    /// <summary>
    /// Whether the data has the given hash. If the data is an archive, the hash must be that of its first entry. An empty hash fits all data.
    /// </summary>
    public static bool isGenuine(byte[] datas, string digest)
    {
        if (digest.Length == 0) return true;
        return HasDigest(digest, algorithm =>
        {
            if (!isCompressDatas(datas)) return Digest(new MemoryStream(datas), algorithm);
            using var archive = new ZipArchive(new MemoryStream(datas), ZipArchiveMode.Read);
            using var entry = archive.Entries[0].Open();
            return Digest(entry, algorithm);
        });
    }

    /// <summary>Whether a file exists and has the given hash. An empty hash fits every file.</summary>
    [NotForScripts]
    public static bool isGenuineFile(string path, string digest)
    {
        if (!Disk.Exists(path)) return false;
        return digest.Length == 0 || HasDigest(digest, algorithm =>
        {
            using var content = Disk.Read(path);
            return Digest(content, algorithm);
        });
    }

    /// <summary>Whether the calculated hash is the expected one. False if the data cannot be read.</summary>
    static bool HasDigest(string digest, Func<HashAlgorithmName, string> make)
    {
        var made = "";
        return Try(() => made = make(AlgorithmOf(digest))) && made == digest;
    }

    public static bool isSpaceEnough(string path, long needsize)
    {
        var block = JavaBridge.Call<int>("android.os.StatFs.getBlockSize", path);
        var free = (long)block * JavaBridge.Call<int>("android.os.StatFs.getAvailableBlocks", path);
        if (free < 0) free = long.MaxValue;
        LoggerHelper.Debug($"isSpaceEnough need size :{needsize}cur size:{free}");
        return free > needsize;
    }

    public static byte[] loadRes(byte[] input, string fileName) => input;
    public static int loadRes(byte[] input, int length, byte[] output, string fileName) => length;

    internal static void Restore()
    {
        (m_savePath, m_bundlePath) = (null, null);
        ASSET_ROOT_PATH = App.PackageFolder + "/";
    }

    /// <exception cref="InvalidDataException">The data is larger than <see cref="MaxUnpackedSize"/>, as in an archive that is made to fill the disk.</exception>
    internal static void Copy(Stream from, Stream to, byte[] buffer)
    {
        var copied = 0L;
        int count;
        while ((count = from.Read(buffer)) > 0)
        {
            copied += count;
            if (copied > MaxUnpackedSize) throw new InvalidDataException($"a file has more than {MaxUnpackedSize} bytes");
            to.Write(buffer, 0, count);
        }
    }

    /// <summary>
    /// Replaces backslashes in a path with slashes. The path of the data folder stays unchanged, since its name may contain a backslash.
    /// </summary>
    static string NormalizeSlashes(string path)
    {
        var prefixLength = path.StartsWith(App.DataFolder, StringComparison.Ordinal) ? App.DataFolder.Length : 0;
        return path[..prefixLength] + path[prefixLength..].Replace('\\', '/');
    }

    internal static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or FormatException or InvalidDataException or ArgumentException or NotSupportedException)
        {
            LoggerHelper.Except(e);
            return false;
        }
    }
}
