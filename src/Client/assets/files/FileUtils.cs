using System.IO.Compression;
using System.Security.Cryptography;

namespace Client;

/// <summary>The game's folders, and small operations on files that fail without harm.</summary>
public static class FileUtils
{
    /// <summary>What a single packed file may grow to. Nothing that the game loads comes near it.</summary>
    public const long MaxUnpackedSize = 1L << 30;

    const int ShortDigest = 32;
    const string UnpackEnding = ".dtmp";
    const string WriteEnding = ".wtmp";

    static string? m_savePath;
    static string? m_bundlePath;

    /// <summary>The folder that came with the program and is never written to.</summary>
    public static string ASSET_ROOT_PATH { get; private set; } = App.PackageFolder + "/";

    /// <summary>Where all downloaded content lies.</summary>
    public static string getSaveFilePath() => m_savePath ??= App.DataFolder + "/Data/";

    [ForScripts] public static string getBundleFilePath() => m_bundlePath ??= App.DataFolder + "/Bundle/";
    public static string getSDCardPath() => App.DataFolder + "/";
    public static string getAppFilePath(string relativePath) => ASSET_ROOT_PATH + relativePath;

    public static string getConfigPath() => App.ConfigurationFile.Length > 0 ? App.ConfigurationFile : getAppFilePath(AppConfig.CONGIF_OF_FILE_PATH);
    public static string getConfigExtPath() => getAppFilePath(getConfigExtPath(AppConfig.Language));
    public static string getDefaultConfigExtPath() => getAppFilePath(getConfigExtPath(ELanguage.EN));

    /// <summary>The name alone, without its folder.</summary>
    public static string getConfigExtPath(ELanguage lan) =>
        string.Format(AppConfig.CONGIF_EXTEND_OF_FILE_PATH, GameLanguageInternal.Instance.getLanShort(lan));

    public static string getFileName(string path) => path[(path.LastIndexOf('/') + 1)..];
    public static string getFilePathWithoutExtention(string path) => path[..path.LastIndexOf('.')];
    public static bool Exists(string path) => Disk.Exists(path);

    /// <summary>
    /// Where a name from a list, a registry or an archive lies below a folder; none when the name leads out of it, be it
    /// by a root, a step up, a drive or a link.
    /// </summary>
    public static string? Under(string root, string name)
    {
        if (!isInnerName(name)) return null;
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        foreach (var step in name.TrimEnd('/').Split('/'))
        {
            path = Path.Combine(path, step);
            if (new FileInfo(path).LinkTarget is not null) return null;
        }
        return path;
    }

    /// <summary>Of a name alone, whether it stays below the folder that it is put to.</summary>
    public static bool isInnerName(string name) =>
        name.TrimEnd('/').Split('/').All(step => step is not ("" or "." or "..") && step.AsSpan().IndexOfAny("\\:\0") < 0);

    [NotForScripts]
    public static void delFile(string path)
    {
        path = Slashed(path);
        if (Disk.Exists(path)) Disk.Delete(path);
    }

    /// <summary>Replaces a file as a whole: whoever looks finds the old content or the new one.</summary>
    [NotForScripts]
    public static bool saveFile(string filePath, byte[]? buffer) => Try(() => Replace(Slashed(filePath), WriteEnding, file => file.Write(buffer)));

    [NotForScripts]
    public static bool saveFile(string filePath, string? content)
    {
        LoggerHelper.Debug("saveFile.." + filePath);
        return saveFile(filePath, System.Text.Encoding.UTF8.GetBytes(content ?? ""));
    }

    /// <summary>Deletes a folder with all it holds. What cannot be deleted is logged and stays.</summary>
    [NotForScripts]
    public static void deleteDirectory(string rootPath)
    {
        if (!Directory.Exists(rootPath)) return;
        if (!Disk.IsInDataFolder(rootPath))
        {
            LoggerHelper.Error($"{rootPath} lies outside the game's data folder and stays as it is");
            return;
        }
        foreach (var folder in Directory.GetDirectories(rootPath))
        {
            // A link goes, and what it leads to stays.
            if (new DirectoryInfo(folder).LinkTarget is null) deleteDirectory(folder);
            else Try(() => Disk.DeleteFolder(folder));
        }
        foreach (var file in Directory.GetFiles(rootPath)) Try(() => Disk.Delete(file));
        Try(() => Disk.DeleteFolder(rootPath));
    }

    /// <summary>The data are an archive.</summary>
    public static bool isCompressDatas(byte[] datas) => datas is [80, 75, 3, 4, _, ..];

    /// <summary>Stores data under a name; of an archive its first entry, whatever that is called.</summary>
    [NotForScripts]
    public static bool DecompressAndSave(byte[]? datas, string filepath, byte[] buffer)
    {
        if (datas is null || !isCompressDatas(datas)) return saveFile(filepath, datas);
        return Try(() =>
        {
            using var archive = new ZipArchive(new MemoryStream(datas), ZipArchiveMode.Read);
            using var entry = archive.Entries[0].Open();
            Replace(Slashed(filepath), UnpackEnding, file => Copy(entry, file, buffer));
        });
    }

    /// <summary>The digest by which lists know a file: of its content as it is used, not of the archive that brought it.</summary>
    public static string Digest(Stream content) => Digest(content, HashAlgorithmName.SHA256);

    /// <summary>Content servers publish one of two kinds, which differ in their length.</summary>
    internal static HashAlgorithmName AlgorithmOf(string digest) => digest.Length == ShortDigest ? HashAlgorithmName.MD5 : HashAlgorithmName.SHA256;

    static string Digest(Stream content, HashAlgorithmName algorithm) => Convert.ToHexStringLower(CryptographicOperations.HashData(algorithm, content));

    /// <summary>Data, or what the archive holds that they are, have a digest. A file without one passes.</summary>
    public static bool isGenuine(byte[] datas, string digest)
    {
        if (digest.Length == 0) return true;
        return Has(digest, algorithm =>
        {
            if (!isCompressDatas(datas)) return Digest(new MemoryStream(datas), algorithm);
            using var archive = new ZipArchive(new MemoryStream(datas), ZipArchiveMode.Read);
            using var entry = archive.Entries[0].Open();
            return Digest(entry, algorithm);
        });
    }

    /// <summary>The same of a file that is in use.</summary>
    [NotForScripts]
    public static bool isGenuineFile(string path, string digest)
    {
        if (!Disk.Exists(path)) return false;
        return digest.Length == 0 || Has(digest, algorithm =>
        {
            using var content = Disk.Read(path);
            return Digest(content, algorithm);
        });
    }

    /// <summary>What cannot be read has no digest.</summary>
    static bool Has(string digest, Func<HashAlgorithmName, string> make)
    {
        var made = "";
        return Try(() => made = make(AlgorithmOf(digest))) && made == digest;
    }

    /// <summary>The device has more free bytes than are needed.</summary>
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

    /// <summary>For tests, each of which has folders of its own.</summary>
    internal static void Restore()
    {
        (m_savePath, m_bundlePath) = (null, null);
        ASSET_ROOT_PATH = App.PackageFolder + "/";
    }

    static void Replace(string path, string ending, Action<FileStream> write)
    {
        Disk.CreateFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using (var file = Disk.Write(path + ending)) write(file);
        Disk.Move(path + ending, path);
    }

    /// <exception cref="InvalidDataException">An archive that unpacks without end is stopped.</exception>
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

    /// <summary>The player's own folder may be called as he likes.</summary>
    static string Slashed(string path)
    {
        var own = path.StartsWith(App.DataFolder, StringComparison.Ordinal) ? App.DataFolder.Length : 0;
        return path[..own] + path[own..].Replace('\\', '/');
    }

    static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException or NotSupportedException)
        {
            LoggerHelper.Except(e);
            return false;
        }
    }
}
