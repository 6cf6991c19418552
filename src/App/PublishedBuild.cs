using System.Diagnostics;
using System.Runtime.InteropServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>The differences of a game that was published for players: its folder may be read-only, and no console shows its messages.</summary>
static class PublishedBuild
{
    const uint ErrorSign = 0x10;

    static readonly (int Width, int Height) smallWindow = (1000, 562);

    /// <summary>
    /// Shows a text with the best program that the desktop has. That program outlives the game, so it must not keep the game's input and output open,
    /// which the caller may be reading.
    /// </summary>
    const string Box = """
        for box in 'zenity --error --no-markup --title Tinholm --text' 'kdialog --title Tinholm --error' 'xmessage -center'; do
          command -v ${box%% *} > /dev/null && exec $box "$1" < /dev/null > /dev/null 2>&1
        done
        """;

    public static bool IsPublished { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    /// <summary>Reports why the game cannot continue.</summary>
    public static void ReportError(string reason)
    {
        Console.Error.WriteLine(reason);
        ShowBox(reason);
    }

    /// <summary>
    /// Shows a message box of the system, for players who see neither a console nor the game's window. The graphics driver may be the problem.
    /// </summary>
    static void ShowBox(string reason)
    {
        if (!IsPublished) return;
        if (OperatingSystem.IsWindows()) _ = MessageBox(0, reason, "Tinholm", ErrorSign);
        else if (OperatingSystem.IsLinux() && Console.IsErrorRedirected) Process.Start("/bin/sh", ["-c", Box, "", reason]).Dispose();
    }

    /// <summary>
    /// Reports an error before the game's window exists. Players who start the game with a double click see no console, so systems without message
    /// boxes get a window for the text.
    /// </summary>
    /// <param name="isAskedToEnd">Whether something else has asked the program to end.</param>
    public static void ReportErrorInWindow(string reason, Func<bool> isAskedToEnd)
    {
        if (!IsPublished || OperatingSystem.IsWindows())
        {
            ReportError(reason);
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
