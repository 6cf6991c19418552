using System.Diagnostics;
using System.Runtime.Versioning;

namespace Engine;

/// <summary>Locks a folder for this program, for as long as the returned file stays open.</summary>
public static class FolderLock
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Waits for a program that is just closing.</summary>
    /// <exception cref="IOException">Another program still holds the lock, or the file cannot be opened.</exception>
    public static FileStream Acquire(string file, TimeSpan patience)
    {
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        PathConflicts.MakeWayForFile(file);
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(100))
        {
            try
            {
                if (!OperatingSystem.IsWindows() && File.Exists(file)) Protect(file);
                return SafeFile.Run(() => new FileStream(file, options));
            }
            catch (IOException e) when (waited.Elapsed < patience && !SafeFile.IsAccessDenied(e))
            {
            }
        }
    }

    /// <summary>Other users could lock a file that they can read. Network shares and many USB sticks have no permissions.</summary>
    [UnsupportedOSPlatform("windows")]
    static void Protect(string file) => SafeFile.Attempt(() => File.SetUnixFileMode(file, OwnerOnly));
}
