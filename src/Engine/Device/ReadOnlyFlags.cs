namespace Engine;

/// <summary>
/// Removes read-only flags from the player's folders. Files that were copied from a disc or a write-protected backup still have these flags. They
/// would prevent the game from saving, or even from starting.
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
        // Skips folders on Windows, where the flag does not make them read-only.
        if (!entry.Attributes.HasFlag(FileAttributes.ReadOnly) || entry is DirectoryInfo && OperatingSystem.IsWindows()) return;
        // Ignores failures, for example if the file belongs to another user. The first attempt to write the file will report the error.
        SafeFile.Attempt(() => entry.Attributes &= ~FileAttributes.ReadOnly);
    }
}
