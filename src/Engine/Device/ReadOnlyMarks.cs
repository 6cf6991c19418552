namespace Engine;

/// <summary>
/// What comes back from a disc, or from a copy that nobody may change, brings marks along by which nothing of it can be written. The player's own folders
/// have no use for them: the game would not start until he had found each.
/// </summary>
public static class ReadOnlyMarks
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
        // On Windows a folder's mark means something else.
        if (!entry.Attributes.HasFlag(FileAttributes.ReadOnly) || entry is DirectoryInfo && OperatingSystem.IsWindows()) return;
        try
        {
            entry.Attributes &= ~FileAttributes.ReadOnly;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // It is not the player's own. Whoever has to write there tells of it.
            return;
        }
    }
}
