using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// The only door through which the game reads and changes files. Scripts of a server may replace the game's own methods,
/// and with them any path, so the check stands here, where they do not reach: nothing outside the data folder is touched,
/// and besides that only the program's own package is read.
/// </summary>
public static class Disk
{
    /// <summary>How systems call a full disk: Linux and macOS, the quota of a user on Linux, and Windows in two ways.</summary>
    static readonly int[] full = [28, 122, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    /// <summary>Something could not be written since there is no room.</summary>
    public static bool IsFull(Exception fault) => fault is IOException && full.Contains(fault.HResult);

    /// <summary>How systems call a disk that may only be read: Linux and macOS, and Windows. Some make it one while it is in use, when it has a fault.</summary>
    static readonly int[] readOnly = [30, unchecked((int)0x80070013)];

    /// <summary>Something could not be written since nobody may write there, or not this user.</summary>
    public static bool IsClosed(Exception fault) => fault is UnauthorizedAccessException || fault is IOException && readOnly.Contains(fault.HResult);

    public static void Delete(string path)
    {
        Checked(path);
        HeldFiles.Await(() => File.Delete(path));
    }

    /// <summary>Gives a file its new name, in place of whatever has it, be it a folder.</summary>
    public static void Move(string from, string to)
    {
        (from, to) = (Checked(from), Checked(to));
        HeldFiles.Await(() =>
        {
            DropFolder(to);
            File.Move(from, to, overwrite: true);
        });
    }

    /// <summary>The same, and keeps what had the name under another one.</summary>
    public static void Replace(string from, string to, string former)
    {
        (from, to, former) = (Checked(from), Checked(to), Checked(former));
        HeldFiles.Await(() => DropFolder(to));
        HeldFiles.Replace(from, to, former);
    }

    static void DropFolder(string path)
    {
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
    }

    public static void CreateFolder(string path) => Directory.CreateDirectory(Checked(path));

    /// <summary>The same for a folder without which the game does not start: whatever stands there gives way.</summary>
    public static void ClaimFolder(string path)
    {
        Misplaced.MakeWayForFolder(Checked(path), isReplaceable: true);
        Directory.CreateDirectory(path);
    }

    /// <summary>Deletes an empty folder, or a link to one.</summary>
    public static void DeleteFolder(string path) => Directory.Delete(Checked(path));

    /// <param name="buffer">0 hands every write to the system at once.</param>
    public static FileStream Write(string path, FileMode mode = FileMode.Create, FileShare share = FileShare.Read, int buffer = 4096) =>
        new(Checked(path), mode, FileAccess.Write, share, buffer);

    /// <summary>A new file that nobody but the player's own user can read.</summary>
    public static FileStream WriteOwn(string path)
    {
        // One that is there would keep its rights.
        Delete(path);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    /// <summary>Whether there is a file that the game may read.</summary>
    public static bool Exists([NotNullWhen(true)] string? path) => path is not null && IsReadable(path) && File.Exists(path);

    /// <summary>Opens a file that may be written, replaced or deleted meanwhile.</summary>
    public static FileStream Read(string path) => new(Readable(path), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);

    public static byte[] ReadAll(string path) => File.ReadAllBytes(Readable(path));

    /// <summary>Whether the game may change what lies at a path. Tools that have no data folder write where they are told.</summary>
    public static bool IsOurs(string path)
    {
        if (App.DataFolder.Length == 0) return true;
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(App.DataFolder));
        var full = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));
        return full == folder || full.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }

    static bool IsReadable(string path) => IsOurs(path) || Reach.IsBelow(Path.GetFullPath(path), App.PackageFolder) || path == App.ConfigurationFile;

    static string Readable(string path) =>
        IsReadable(path) ? path : throw new UnauthorizedAccessException($"{path} lies outside the game's folders and stays closed");

    static string Checked(string path) =>
        IsOurs(path) ? path : throw new UnauthorizedAccessException($"{path} lies outside the game's data folder and stays as it is");
}
