using System.Diagnostics;
using System.Runtime.Versioning;

namespace Engine;

/// <summary>Keeps a folder for one program, as long as it holds the file that this gives.</summary>
public static class FolderClaim
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Whoever had the folder may take a moment to end.</summary>
    /// <exception cref="IOException">Another program has it and stays.</exception>
    public static FileStream Take(string file, TimeSpan patience)
    {
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        Misplaced.MakeWayForFile(file);
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(100))
        {
            try
            {
                if (!OperatingSystem.IsWindows() && File.Exists(file)) Protect(file);
                return new FileStream(file, options);
            }
            catch (IOException) when (waited.Elapsed < patience)
            {
            }
        }
    }

    /// <summary>Other users of the machine could hold a file that they may read.</summary>
    [UnsupportedOSPlatform("windows")]
    static void Protect(string file)
    {
        try
        {
            File.SetUnixFileMode(file, OwnerOnly);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Shares and many sticks know no rights. Whether the file can be had shows in a moment.
            return;
        }
    }
}
