using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Makes the game run as the player if it was started with "sudo". This must happen before the game writes anything. As the superuser, it would
/// create files that the player cannot access later.
/// </summary>
static class Superuser
{
    const string Library = "libc";

    /// <summary>
    /// The superuser's home folders on Linux and macOS. If the data folder is inside one of them, the game keeps running as the superuser.
    /// </summary>
    static readonly string[] homes = ["/root/", "/var/root/"];

    public static void DropPrivileges(string folder)
    {
        if (OperatingSystem.IsWindows() || !Environment.IsPrivilegedProcess || Array.Exists(homes, home => folder.StartsWith(home, StringComparison.Ordinal))) return;
        if (!uint.TryParse(Environment.GetEnvironmentVariable("SUDO_UID"), out var user) || !uint.TryParse(Environment.GetEnvironmentVariable("SUDO_GID"), out var group)) return;
        // The group must be changed before the user, since a normal user does not have the right to change it.
        if (setgid(group) != 0 || setuid(user) != 0) Console.Error.WriteLine($"User {user} may be unable to read new files in {folder}.");
    }

    [DllImport(Library)]
    static extern int setgid(uint group);

    [DllImport(Library)]
    static extern int setuid(uint user);
}
