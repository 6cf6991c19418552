using System.Diagnostics;
using System.Runtime.Versioning;

namespace Engine;

/// <summary>Locks a folder for this program, for as long as the returned file stays open.</summary>
public static class FolderLock
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Linux's error codes for "no locks available", "not implemented" and "not supported".</summary>
    static readonly int[] noLockCodes = [37, 38, 95];

    /// <summary>
    /// Locks a folder, and first creates it or makes it writable if necessary. If another program holds the lock, waits for a while, since that
    /// program may just be closing.
    /// </summary>
    /// <param name="name">The name of the locked file in the folder.</param>
    /// <exception cref="IOException">Another program still holds the lock, or the folder is not writable.</exception>
    public static FileStream Acquire(string folder, string name, TimeSpan patience)
    {
        ReadOnlyFlags.Clear(folder);
        SafeFile.Run(() => Directory.CreateDirectory(folder));
        var file = Path.Combine(folder, name);
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        PathConflicts.UnblockFilePath(file);
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(100))
        {
            try
            {
                if (!OperatingSystem.IsWindows() && File.Exists(file)) Protect(file);
                return SafeFile.Run(() => new FileStream(file, options));
            }
            catch (IOException e) when (SafeFile.IsInUse(e) && waited.Elapsed < patience)
            {
            }
        }
    }

    /// <summary>
    /// Whether parts of a file can be locked, as databases do. Some network drives do not support this, and databases there seem to be in use or
    /// write-protected.
    /// </summary>
    public static bool CanLockRegions(string file)
    {
        if (!OperatingSystem.IsLinux()) return true;
        try
        {
            using var opened = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
            opened.Lock(0, 1);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return !noLockCodes.Contains(e.HResult);
        }
    }

    /// <summary>
    /// Makes the file unreadable for other users, who could otherwise lock it. Has no effect on network shares and USB sticks that do not support
    /// permissions.
    /// </summary>
    [UnsupportedOSPlatform("windows")]
    static void Protect(string file) => SafeFile.Attempt(() => File.SetUnixFileMode(file, OwnerOnly));
}
