using System.Diagnostics;

namespace Engine;

/// <summary>
/// Changes the files that the game and its servers save. A file is replaced in one step. Even after a crash or on a full disk, it has either the old
/// content or the new, never a mixture. Changes wait while another program uses the file. Every failure is an <see cref="IOException"/>, even a
/// denied access.
/// </summary>
public static class SafeFile
{
    /// <summary>
    /// The suffix of the file that keeps the previous version. If a file has never been replaced, the file with this suffix is a copy of the current
    /// version.
    /// </summary>
    public const string PreviousSuffix = ".former";

    const string TemporarySuffix = ".dtmp";

    /// <summary>
    /// The total time for retries, and the pause between two of them. Virus scanners, backup programs and other users of a network share lock new
    /// files for a moment.
    /// </summary>
    static readonly TimeSpan retryTime = TimeSpan.FromSeconds(3), retryPause = TimeSpan.FromMilliseconds(20);

    /// <summary>Error codes for a full disk on Linux and macOS, for a used-up disk quota on Linux and on macOS, and two for a full disk on Windows.</summary>
    static readonly int[] full = [28, 122, 69, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    /// <summary>
    /// Error codes for denied access, for a read-only disk on Linux and macOS, and for a read-only disk on Windows. Some systems remount a faulty
    /// disk as read-only.
    /// </summary>
    static readonly int[] accessDeniedCodes = [unchecked((int)0x80070005), 30, unchecked((int)0x80070013)];

    /// <summary>Error codes for a file that another program has locked, on Linux, macOS and Windows.</summary>
    static readonly int[] fileInUseCodes = [11, 35, unchecked((int)0x80070020)];

    public static bool IsDiskFull(Exception fault) => full.Contains(fault.HResult);

    /// <summary>Whether an operation failed because the disk is read-only or this user has no permission.</summary>
    public static bool IsAccessDenied(Exception fault) => accessDeniedCodes.Contains(fault.HResult);

    public static bool IsInUse(Exception fault) => fileInUseCodes.Contains(fault.HResult);

    /// <summary>Replaces a file, or creates it together with its folder.</summary>
    /// <param name="write">Writes the new content. If it throws, the file stays as it is.</param>
    /// <param name="keepsPrevious">Whether to keep the previous version as a second file with the suffix <see cref="PreviousSuffix"/>, in case the
    /// new version gets damaged.</param>
    /// <param name="isPrivate">Whether only this user can read the file.</param>
    /// <param name="survivesPowerCuts">Whether to wait until the content is on the disk.</param>
    public static void Write(string path, Action<Stream> write, bool keepsPrevious = false, bool isPrivate = false, bool survivesPowerCuts = false)
    {
        try
        {
            Prepare(path, write, isPrivate, survivesPowerCuts);
            Complete(path, keepsPrevious);
        }
        catch
        {
            Attempt(() => File.Delete(path + TemporarySuffix));
            throw;
        }
    }

    /// <summary>Writes the new content to a temporary file.</summary>
    static void Prepare(string path, Action<Stream> write, bool isPrivate, bool survivesPowerCuts) => Run(() =>
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrivate)
        {
            // Deletes an old temporary file. If the file were overwritten instead, it would keep its old permissions.
            File.Delete(path + TemporarySuffix);
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }
        using var file = new FileStream(path + TemporarySuffix, options);
        write(file);
        file.Flush(survivesPowerCuts);
    });

    /// <summary>Replaces the file with the temporary one.</summary>
    static void Complete(string path, bool keepsPrevious)
    {
        if (keepsPrevious && File.Exists(path)) Retry(() => File.Replace(path + TemporarySuffix, path, path + PreviousSuffix));
        else Move(path + TemporarySuffix, path);
        // Keeps a copy of a new file, since it has no previous version yet. An incomplete copy, for example on a full disk, is deleted.
        var previous = path + PreviousSuffix;
        if (keepsPrevious && !File.Exists(previous) && !Attempt(() => File.Copy(path, previous))) Attempt(() => File.Delete(previous));
    }

    public static void Move(string from, string to) => Retry(() =>
    {
        PathConflicts.UnblockFilePath(to);
        File.Move(from, to, overwrite: true);
    });

    public static void Delete(string path) => Retry(() => File.Delete(path));

    public static byte[] Read(string path)
    {
        byte[] content = [];
        Retry(() => content = File.ReadAllBytes(path));
        return content;
    }

    /// <summary>
    /// Runs an operation on files or folders once, without retries. If access is denied, throws an <see cref="IOException"/> with the same message.
    /// </summary>
    public static T Run<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (UnauthorizedAccessException e)
        {
            throw new IOException(e.Message, e.HResult);
        }
    }

    public static void Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>Like <see cref="Run(Action)"/>, for operations that may fail without harm. Returns whether the operation has succeeded.</summary>
    public static bool Attempt(Action work)
    {
        try
        {
            Run(work);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    static void Retry(Action work)
    {
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(retryPause))
        {
            try
            {
                Run(work);
                return;
            }
            // Only retries after a plain IOException. Its subclasses report a definite fault, such as a missing file, and waiting would not help.
            catch (IOException e) when (e.GetType() == typeof(IOException) && waited.Elapsed < retryTime)
            {
            }
        }
    }
}
