namespace Engine;

/// <summary>
/// Moves files and folders out of the way if they block one of the game's own paths. Backup and disk repair programs sometimes create such files.
/// Without this class, the game could not start any more.
/// </summary>
public static class PathConflicts
{
    static readonly EnumerationOptions topTwoLevels = new() { RecurseSubdirectories = true, MaxRecursionDepth = 1 };

    /// <summary>Makes sure that a file can be written at a path. A folder there is renamed.</summary>
    public static void UnblockFilePath(string path)
    {
        if (Directory.Exists(path)) MoveAside(path);
        // Deletes a broken link, which holds no data of its own.
        else if (IsBrokenLink(path)) File.Delete(path);
    }

    /// <summary>
    /// Makes sure that a folder can be created at a path. A file at this path is renamed. A broken link is kept, since its disk may just not be
    /// connected.
    /// </summary>
    /// <param name="isReplaceable">Whether the folder's content can be downloaded again. A broken link is then deleted.</param>
    public static void UnblockFolderPath(string path, bool isReplaceable = false)
    {
        path = Path.TrimEndingDirectorySeparator(path);
        if (isReplaceable && IsBrokenLink(path)) File.Delete(path);
        else if (File.Exists(path) && !IsBrokenLink(path)) MoveAside(path);
    }

    /// <summary>Renames a file or folder, and returns its new path.</summary>
    public static string MoveAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.aside{number}").First(static candidate => !Path.Exists(candidate));
        Directory.Move(path, aside);
        return aside;
    }

    /// <summary>Whether a folder, or something in its top two levels, is a broken link.</summary>
    public static bool HasBrokenLink(string folder) =>
        IsBrokenLink(folder) || Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder, "*", topTwoLevels).Any(IsBrokenLink);

    /// <summary>Whether a path is a broken link. If so, its content may still exist on a disk that is not connected.</summary>
    public static bool IsBrokenLink(string path) =>
        new FileInfo(path) is { LinkTarget: not null } link && !Path.Exists(link.ResolveLinkTarget(returnFinalTarget: true)?.FullName);
}
