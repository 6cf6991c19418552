using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// The game's only access to files. The game can write only in the data folder, and read only there and in its own package. This class checks the
/// paths, because a server's scripts can replace the game's methods and pass any path, but cannot change this class.
/// </summary>
public static class Disk
{
    /// <summary>Replaces a file atomically. For the options, see <see cref="SafeFile.Write"/>.</summary>
    public static void Replace(string path, Action<Stream> write, bool keepsPrevious = false, bool isPrivate = false, bool survivesPowerCuts = false) =>
        SafeFile.Write(CheckWritable(path), write, keepsPrevious, isPrivate, survivesPowerCuts);

    public static void Delete(string path) => SafeFile.Delete(CheckWritable(path));

    public static void Move(string from, string to) => SafeFile.Move(CheckWritable(from), CheckWritable(to));

    public static void CreateFolder(string path) => SafeFile.Run(() => Directory.CreateDirectory(CheckWritable(path)));

    /// <summary>Creates a folder that the game cannot start without. Moves anything else at that path out of the way.</summary>
    public static void EnsureFolder(string path)
    {
        PathConflicts.UnblockFolderPath(CheckWritable(path), isReplaceable: true);
        CreateFolder(path);
    }

    /// <summary>Deletes an empty folder, or a link to a folder.</summary>
    public static void DeleteFolder(string path) => SafeFile.Run(() => Directory.Delete(CheckWritable(path)));

    /// <summary>Opens a file for writing. For a file that must never be incomplete, use <see cref="Replace"/>.</summary>
    /// <param name="buffer">0 passes every write to the system immediately.</param>
    public static FileStream Write(string path, FileMode mode = FileMode.Create, FileShare share = FileShare.Read, int buffer = 4096) =>
        SafeFile.Run(() => new FileStream(CheckWritable(path), mode, FileAccess.Write, share, buffer));

    public static bool Exists([NotNullWhen(true)] string? path) => path is not null && IsReadable(path) && File.Exists(path);

    /// <summary>Opens a file for reading. Other programs can write, replace or delete the file while it is open.</summary>
    public static FileStream Read(string path) =>
        SafeFile.Run(() => new FileStream(CheckReadable(path), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));

    public static byte[] ReadAll(string path) => SafeFile.Run(() => File.ReadAllBytes(CheckReadable(path)));

    /// <summary>Whether the game may change the file at a path. Without a data folder, as in tools, it may change any file.</summary>
    public static bool IsInDataFolder(string path)
    {
        if (App.DataFolder.Length == 0) return true;
        var full = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));
        return full == Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.DataFolder)) || NetworkAccess.IsBelow(full, App.DataFolder);
    }

    static bool IsReadable(string path) =>
        IsInDataFolder(path) || NetworkAccess.IsBelow(Path.GetFullPath(path), App.PackageFolder) || path == App.ConfigurationFile;

    static string CheckReadable(string path) =>
        IsReadable(path) ? path : throw new IOException($"{path} is outside the game's folders and cannot be read");

    static string CheckWritable(string path) =>
        IsInDataFolder(path) ? path : throw new IOException($"{path} is outside the game's data folder and is not changed");
}
