using System.Diagnostics;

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
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(100))
        {
            try
            {
                // Other users of the machine could hold a file that they may read.
                if (!OperatingSystem.IsWindows() && File.Exists(file)) File.SetUnixFileMode(file, OwnerOnly);
                return new FileStream(file, options);
            }
            catch (IOException) when (waited.Elapsed < patience)
            {
            }
        }
    }
}
