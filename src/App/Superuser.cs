using System.Formats.Tar;
using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Makes the game run as the owner of its data folder if it was started with "sudo", which can keep the player's own folder, as on every Mac. The
/// player could not access files of the superuser later, so this must happen before anything is written.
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
        // The group comes first, since an ordinary user cannot change it.
        if (setgid(group) != 0 || setuid(user) != 0) Console.Error.WriteLine($"{folder} belongs to user {user}, who may be unable to read what is written now.");
    }

    /// <summary>Reads the owner from a TAR entry. .NET has no other way that works on every system.</summary>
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
