using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Whoever starts the game with "sudo" may keep his own folder, as on every Mac. What the superuser writes there would be closed to him from then on, so the
/// game becomes his before it writes anything.
/// </summary>
static class Superuser
{
    const string Library = "libc", Tool = "/bin/ls";

    /// <summary>Of what "ls" tells of a folder: rights, links, user, group.</summary>
    const int UserColumn = 2, GroupColumn = 3;

    public static void GiveWayToOwner(string folder)
    {
        if (OperatingSystem.IsWindows() || !Environment.IsPrivilegedProcess) return;
        var place = folder;
        while (!Directory.Exists(place)) place = Path.GetDirectoryName(place)!;
        if (!File.Exists(Tool) || OwnerOf(place) is not var (user, group) || user == 0) return;
        // The group first: afterwards nobody may change it.
        if (setgid(group) != 0 || setuid(user) != 0) Console.Error.WriteLine($"{folder} belongs to user {user}, who may be unable to read what is written now.");
    }

    /// <summary>None when the system does not say.</summary>
    static (uint User, uint Group)? OwnerOf(string folder)
    {
        using var list = Process.Start(new ProcessStartInfo(Tool, ["-Lnd", folder]) { RedirectStandardOutput = true })!;
        var columns = list.StandardOutput.ReadToEnd().Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return columns.Length > GroupColumn && uint.TryParse(columns[UserColumn], CultureInfo.InvariantCulture, out var user)
            && uint.TryParse(columns[GroupColumn], CultureInfo.InvariantCulture, out var group) ? (user, group) : null;
    }

    [DllImport(Library)]
    static extern int setgid(uint group);

    [DllImport(Library)]
    static extern int setuid(uint user);
}
