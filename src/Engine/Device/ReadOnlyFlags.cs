namespace Engine;

/// <summary>
/// Removes read-only flags from the player's folders. Files copied from a disc or a write-protected backup still have them, and the game could not
/// save or even start.
/// </summary>
public static class ReadOnlyFlags
{
    static readonly EnumerationOptions all = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };

    public static void Clear(string folder)
    {
        if (!Directory.Exists(folder)) return;
        var top = new DirectoryInfo(folder);
        foreach (var entry in top.EnumerateFileSystemInfos("*", all).Prepend(top)) Clear(entry);
    }

    static void Clear(FileSystemInfo entry)
    {
        // On Windows, the flag of a folder does not mean that it is read-only.
        if (!entry.Attributes.HasFlag(FileAttributes.ReadOnly) || entry is DirectoryInfo && OperatingSystem.IsWindows()) return;
        // If the file belongs to another user, the first attempt to write it will report the error.
        SafeFile.Attempt(() => entry.Attributes &= ~FileAttributes.ReadOnly);
    }
}
