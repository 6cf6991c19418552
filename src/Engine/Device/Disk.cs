using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// The game's only access to files. A server's scripts can replace any method of the game, and so pass any path. That is why the check is here, where
/// they cannot change it: the game can write only in the data folder, and read only there and in its own package.
/// </summary>
public static class Disk
{
    /// <summary>Error codes of a full disk: Linux and macOS, a user's quota on Linux, and two on Windows.</summary>
    static readonly int[] full = [28, 122, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    /// <summary>Whether a write failed because the disk is full.</summary>
    public static bool IsFull(Exception fault) => fault is IOException && full.Contains(fault.HResult);

    /// <summary>Error codes of a read-only disk: Linux and macOS, Windows. Some systems remount a faulty disk as read-only.</summary>
    static readonly int[] readOnly = [30, unchecked((int)0x80070013)];

    /// <summary>Whether a write failed because the disk is read-only or this user may not write there.</summary>
    public static bool IsAccessDenied(Exception fault) => fault is UnauthorizedAccessException || fault is IOException && readOnly.Contains(fault.HResult);

    public static void Delete(string path)
    {
        Checked(path);
        FileRetry.Run(() => File.Delete(path));
    }

    /// <summary>Moves a file. Replaces any file or folder at the new path.</summary>
    public static void Move(string from, string to)
    {
        (from, to) = (Checked(from), Checked(to));
        FileRetry.Run(() =>
        {
            DropFolder(to);
            File.Move(from, to, overwrite: true);
        });
    }

    /// <summary>Moves a file, and keeps the one it replaces as <paramref name="previous"/>.</summary>
    public static void Replace(string from, string to, string previous)
    {
        (from, to, previous) = (Checked(from), Checked(to), Checked(previous));
        FileRetry.Run(() => DropFolder(to));
        FileRetry.Replace(from, to, previous);
    }

    static void DropFolder(string path)
    {
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
    }

    public static void CreateFolder(string path) => Directory.CreateDirectory(Checked(path));

    /// <summary>Creates a folder that the game cannot start without. Moves anything else at that path out of the way.</summary>
    public static void EnsureFolder(string path)
    {
        PathConflicts.MakeWayForFolder(Checked(path), isReplaceable: true);
        Directory.CreateDirectory(path);
    }

    /// <summary>Deletes an empty folder, or a link to one.</summary>
    public static void DeleteFolder(string path) => Directory.Delete(Checked(path));

    /// <param name="buffer">0 passes every write to the system immediately.</param>
    public static FileStream Write(string path, FileMode mode = FileMode.Create, FileShare share = FileShare.Read, int buffer = 4096) =>
        new(Checked(path), mode, FileAccess.Write, share, buffer);

    /// <summary>Creates a file that only this user can read.</summary>
    public static FileStream CreatePrivate(string path)
    {
        // An existing file would keep its permissions.
        Delete(path);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    /// <summary>Whether a file exists and the game may read it.</summary>
    public static bool Exists([NotNullWhen(true)] string? path) => path is not null && IsReadable(path) && File.Exists(path);

    /// <summary>Opens a file. Others can write, replace or delete it in the meantime.</summary>
    public static FileStream Read(string path) => new(Readable(path), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);

    public static byte[] ReadAll(string path) => File.ReadAllBytes(Readable(path));

    /// <summary>Whether the game may change the file at a path. Without a data folder, as in tools, it may change any.</summary>
    public static bool IsInDataFolder(string path)
    {
        if (App.DataFolder.Length == 0) return true;
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.DataFolder));
        var full = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));
        return full == folder || full.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }

    static bool IsReadable(string path) => IsInDataFolder(path) || NetworkAccess.IsBelow(Path.GetFullPath(path), App.PackageFolder) || path == App.ConfigurationFile;

    static string Readable(string path) =>
        IsReadable(path) ? path : throw new UnauthorizedAccessException($"{path} is outside the game's folders and cannot be read");

    static string Checked(string path) =>
        IsInDataFolder(path) ? path : throw new UnauthorizedAccessException($"{path} is outside the game's data folder and is not changed");
}
