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
        if (Directory.Exists(path)) Directory.Move(path, UnusedPathFor(path));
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
        else if (File.Exists(path) && !IsBrokenLink(path)) File.Move(path, UnusedPathFor(path));
    }

    /// <summary>Whether a path or a folder above it is a broken link. If so, its files may still exist on a disk that is not connected.</summary>
    /// <param name="top">The folder at which to stop looking.</param>
    public static bool IsBelowBrokenLink(string path, string top)
    {
        for (var place = path; place is not null && place.Length > top.Length; place = Path.GetDirectoryName(place))
            if (IsBrokenLink(place)) return true;
        return false;
    }

    /// <summary>Whether a folder, or something in its top two levels, is a broken link.</summary>
    public static bool HasBrokenLink(string folder) => IsBrokenLink(folder) || Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder, "*", topTwoLevels).Any(IsBrokenLink);

    static bool IsBrokenLink(string path) => new FileInfo(path) is { LinkTarget: not null } link && !Path.Exists(link.ResolveLinkTarget(returnFinalTarget: true)?.FullName);

    static string UnusedPathFor(string path) => Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.aside{number}").First(static place => !Path.Exists(place));
}
