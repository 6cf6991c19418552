using System.Runtime.InteropServices;
using Renderer;

namespace App;

/// <summary>
/// Handles the special needs of a release build: the program's folder may be read-only, and players do not see messages on a console.
/// </summary>
static class PublishedBuild
{
    const uint ErrorIcon = 0x10;

    public static bool IsPublished { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    public static void ReportError(string reason)
    {
        Console.Error.WriteLine(reason);
        ShowBox(reason);
    }

    /// <summary>
    /// Reports an error before the game's window exists. On Linux, opens a small window for the error, because the system's message boxes can often
    /// only display Latin letters.
    /// </summary>
    public static void ReportErrorInWindow(string reason, ExitSignals? signals = null)
    {
        Console.Error.WriteLine(reason);
        if (!IsPublished || !OperatingSystem.IsLinux() || !TryToShow(() => ErrorWindow.Show(reason, signals))) ShowBox(reason);
    }

    /// <summary>Shows the error in a message box of the operating system, for players who see neither a console nor the game's window.</summary>
    static void ShowBox(string reason)
    {
        if (!IsPublished || !Console.IsErrorRedirected) return;
        // Works without the game's libraries. If the player starts the program inside the ZIP file, Windows only unpacks the program itself.
        if (OperatingSystem.IsWindows()) MessageBox(0, reason, "Tinholm", ErrorIcon);
        else TryToShow(() => NativeWindow.ShowError(reason));
    }

    [DllImport("user32.dll", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint style);

    /// <summary>Tries to show an error. Returns false if there is no display, or if a file that is needed to show the error is missing.</summary>
    /// <param name="show">Must be a lambda, so that the libraries that it needs are only loaded when it is called here. The exception for a missing
    /// library is then caught.</param>
    static bool TryToShow(Action show)
    {
        try
        {
            show();
            return true;
        }
        catch (Exception e)
        {
            Console.Error.WriteLine(e.Message);
            return false;
        }
    }
}
