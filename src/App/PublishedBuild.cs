using System.Diagnostics;
using System.Runtime.InteropServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>What differs in a game that was published for players: it may lie where nobody can write, and no terminal shows what it says.</summary>
static class PublishedBuild
{
    const uint ErrorSign = 0x10;

    static readonly (int Width, int Height) smallWindow = (1000, 562);

    /// <summary>What desktops show a text with, the best first. It outlives the game, so it must not hold what whoever started that listens to.</summary>
    const string Box = """
        for box in 'zenity --error --no-markup --title Tinholm --text' 'kdialog --title Tinholm --error' 'xmessage -center'; do
          command -v ${box%% *} > /dev/null && exec $box "$1" < /dev/null > /dev/null 2>&1
        done
        """;

    public static bool Is { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    /// <summary>Says why the game does not go on.</summary>
    public static void Complain(string reason)
    {
        Console.Error.WriteLine(reason);
        ShowBox(reason);
    }

    /// <summary>For whoever has no terminal before him, and no window of the game either: his graphics driver may be what is at fault.</summary>
    static void ShowBox(string reason)
    {
        if (!Is) return;
        if (OperatingSystem.IsWindows()) _ = MessageBox(0, reason, "Tinholm", ErrorSign);
        else if (OperatingSystem.IsLinux() && Console.IsErrorRedirected) Process.Start("/bin/sh", ["-c", Box, "", reason]).Dispose();
    }

    /// <summary>The same before there is a window. Whoever has started the game by a double click sees no terminal, so it opens one where the system has no box for that.</summary>
    /// <param name="isAskedToEnd">Whether somebody else ends the program meanwhile.</param>
    public static void ComplainInWindow(string reason, Func<bool> isAskedToEnd)
    {
        if (!Is || OperatingSystem.IsWindows())
        {
            Complain(reason);
            return;
        }
        Console.Error.WriteLine(reason);
        try
        {
            var time = Stopwatch.StartNew();
            using var world = new World(new Clock(() => time.Elapsed.TotalSeconds));
            world.Input += () =>
            {
                if (isAskedToEnd()) Engine.App.Quit();
            };
            using var window = new Window(world, "Tinholm", Path.Combine(Engine.App.PackageFolder, "theme"), smallWindow);
            StartErrorScreen.Open(reason);
            window.Run();
        }
        catch (Exception e) when (e is WindowException or ThemeException or IOException)
        {
            Console.Error.WriteLine(e.Message);
            ShowBox(reason);
        }
    }

    [DllImport("user32.dll", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint kind);
}
