using System.Diagnostics;
using System.Runtime.CompilerServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>Adapts the program to a build for players: its folder may be read-only, and no console shows its messages.</summary>
static class PublishedBuild
{
    static readonly (int Width, int Height) smallWindow = (1000, 562);

    public static bool IsPublished { get; } = AppContext.TryGetSwitch("Tinholm.IsForPlayers", out var isIt) && isIt;

    public static string Folder => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tinholm", "data");

    public static void ReportError(string reason)
    {
        Console.Error.WriteLine(reason);
        ShowBox(reason);
    }

    /// <summary>Shows a message box of the system, for players who see neither a console nor the game's window.</summary>
    static void ShowBox(string reason)
    {
        if (!IsPublished || !Console.IsErrorRedirected) return;
        try
        {
            ShowBoxOfSystem(reason);
        }
        catch (Exception e) when (InstallationCheck.CanBeMissingFile(e))
        {
            // The message box can fail, too: it needs a file that may be missing or may not run on this system. The console already has the message.
        }
    }

    /// <summary>A separate method, because it cannot even be compiled if the renderer's file is missing.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void ShowBoxOfSystem(string reason) => NativeWindow.ShowError(reason);

    /// <summary>
    /// Reports an error before the game's window exists. On Linux, the error gets a window of its own, because the system's message boxes often only
    /// have Latin letters.
    /// </summary>
    public static void ReportErrorInWindow(string reason, ExitSignals? signals = null)
    {
        if (!IsPublished || !OperatingSystem.IsLinux())
        {
            ReportError(reason);
            return;
        }
        Console.Error.WriteLine(reason);
        try
        {
            var time = Stopwatch.StartNew();
            using var world = new World(new Clock(() => time.Elapsed.TotalSeconds));
            signals?.QuitFrom(world);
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
}
