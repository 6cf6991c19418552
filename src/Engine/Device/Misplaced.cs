namespace Engine;

/// <summary>
/// What stands where a file or a folder of the game belongs, since a program that copies or mends disks has put it there. It gives way, and stays beside
/// under another name: without that nobody could start the game any more.
/// </summary>
public static class Misplaced
{
    static readonly EnumerationOptions nearTop = new() { RecurseSubdirectories = true, MaxRecursionDepth = 1 };

    /// <summary>A file can be written there from now on.</summary>
    public static void MakeWayForFile(string path)
    {
        if (Directory.Exists(path)) Directory.Move(path, Aside(path));
        // It holds nothing itself.
        else if (IsDeadLink(path)) File.Delete(path);
    }

    /// <summary>A folder can be made there from now on, unless a dead link stands there: what it leads to may come back.</summary>
    /// <param name="isReplaceable">What lay behind the link can be had again.</param>
    public static void MakeWayForFolder(string path, bool isReplaceable = false)
    {
        path = Path.TrimEndingDirectorySeparator(path);
        if (isReplaceable && IsDeadLink(path)) File.Delete(path);
        else if (File.Exists(path) && !IsDeadLink(path)) File.Move(path, Aside(path));
    }

    /// <summary>A link on the way to a file leads nowhere: what lies behind it may be on a disk that is not there now.</summary>
    /// <param name="top">Where to stop looking.</param>
    public static bool IsBehindDeadLink(string path, string top)
    {
        for (var place = path; place is not null && place.Length > top.Length; place = Path.GetDirectoryName(place))
            if (IsDeadLink(place)) return true;
        return false;
    }

    /// <summary>A folder, or what lies near its top, is on a disk that is not there now.</summary>
    public static bool HasDeadLink(string folder) => IsDeadLink(folder) || Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder, "*", nearTop).Any(IsDeadLink);

    /// <summary>The link itself counts as there.</summary>
    static bool IsDeadLink(string path) => new FileInfo(path) is { LinkTarget: not null } link && !Path.Exists(link.ResolveLinkTarget(returnFinalTarget: true)?.FullName);

    static string Aside(string path) => Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.aside{number}").First(static place => !Path.Exists(place));
}
