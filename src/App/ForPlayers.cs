using System.Runtime.InteropServices;

namespace App;

/// <summary>What differs in a game that was published for players: it may lie where nobody can write, and no terminal shows what it says.</summary>
static class ForPlayers
{
    const uint ErrorSign = 0x10;

    public static bool Is { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    /// <summary>Says why the game does not go on.</summary>
    public static void Complain(string reason)
    {
        Console.Error.WriteLine(reason);
        if (Is && OperatingSystem.IsWindows()) MessageBox(0, reason, "Tinholm", ErrorSign);
    }

    [DllImport("user32.dll", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint kind);
}
