using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Makes the game run as the player if it was started with "sudo". This must happen before the game writes anything. As the superuser, it would
/// create files that the player cannot access later.
/// </summary>
static class Superuser
{
    const string Library = "libc";

    /// <summary>The superuser's own folders on Linux and macOS.</summary>
    static readonly string[] homes = ["/root/", "/var/root/"];

    public static void GiveWayToPlayer(string folder)
    {
        if (OperatingSystem.IsWindows() || !Environment.IsPrivilegedProcess || Array.Exists(homes, home => folder.StartsWith(home, StringComparison.Ordinal))) return;
        if (!uint.TryParse(Environment.GetEnvironmentVariable("SUDO_UID"), out var user) || !uint.TryParse(Environment.GetEnvironmentVariable("SUDO_GID"), out var group)) return;
        // Changes the group before the user. Afterwards, the program no longer has the right to change its group.
        if (setgid(group) != 0 || setuid(user) != 0) Console.Error.WriteLine($"User {user} may be unable to read what is written to {folder} now.");
    }

    [DllImport(Library)]
    static extern int setgid(uint group);

    [DllImport(Library)]
    static extern int setuid(uint user);
}
