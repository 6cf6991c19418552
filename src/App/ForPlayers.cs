using System.Diagnostics;
using System.Runtime.InteropServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>What differs in a game that was published for players: it may lie where nobody can write, and no terminal shows what it says.</summary>
static class ForPlayers
{
    const uint ErrorSign = 0x10;

    static readonly (int Width, int Height) smallWindow = (1000, 562);

    public static bool Is { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    /// <summary>Says why the game does not go on.</summary>
    public static void Complain(string reason)
    {
        Console.Error.WriteLine(reason);
        if (Is && OperatingSystem.IsWindows()) MessageBox(0, reason, "Tinholm", ErrorSign);
    }

    /// <summary>The same before there is a window. Whoever has started the game by a double click sees no terminal, so it opens one where the system has no box for that.</summary>
    /// <param name="isAskedToEnd">Whether somebody else ends the program meanwhile.</param>
    public static void ComplainInWindow(string reason, Func<bool> isAskedToEnd)
    {
        Complain(reason);
        if (!Is || OperatingSystem.IsWindows()) return;
        try
        {
            var time = Stopwatch.StartNew();
            using var world = new World(new Clock(() => time.Elapsed.TotalSeconds));
            world.Input += () =>
            {
                if (isAskedToEnd()) Engine.App.Quit();
            };
            using var window = new Window(world, "Tinholm", Path.Combine(Engine.App.PackageFolder, "theme"), smallWindow);
            FaultScreen.Open(reason);
            window.Run();
        }
        catch (Exception e) when (e is WindowException or ThemeException or IOException)
        {
            Console.Error.WriteLine(e.Message);
        }
    }

    [DllImport("user32.dll", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint kind);
}
