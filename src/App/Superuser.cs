using System.Formats.Tar;
using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Whoever starts the game with "sudo" may keep his own folder, as on every Mac. What the superuser writes there would be closed to him from then on, so the
/// game becomes his before it writes anything.
/// </summary>
static class Superuser
{
    const string Library = "libc";

    public static void GiveWayToOwner(string folder)
    {
        if (OperatingSystem.IsWindows() || !Environment.IsPrivilegedProcess) return;
        var place = folder;
        while (!Directory.Exists(place)) place = Path.GetDirectoryName(place)!;
        var (user, group) = OwnerOf(place);
        if (user == 0) return;
        // The group first: afterwards nobody may change it.
        if (setgid(group) != 0 || setuid(user) != 0) Console.Error.WriteLine($"{folder} belongs to user {user}, who may be unable to read what is written now.");
    }

    /// <summary>Only archives ask the system for it in the same way everywhere.</summary>
    static (uint User, uint Group) OwnerOf(string folder)
    {
        using var archive = new MemoryStream();
        using (var writer = new TarWriter(archive, leaveOpen: true)) writer.WriteEntry(new DirectoryInfo(folder).ResolveLinkTarget(returnFinalTarget: true)?.FullName ?? folder, "owner");
        archive.Position = 0;
        using var reader = new TarReader(archive);
        var entry = reader.GetNextEntry()!;
        return ((uint)entry.Uid, (uint)entry.Gid);
    }

    [DllImport(Library)]
    static extern int setgid(uint group);

    [DllImport(Library)]
    static extern int setuid(uint user);
}
