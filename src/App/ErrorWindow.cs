using System.Diagnostics;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>A small window that only shows why the game cannot start.</summary>
static class ErrorWindow
{
    static readonly (int Width, int Height) size = (1000, 562);

    /// <summary>Shows the error until the player closes the window.</summary>
    public static void Show(string reason, ExitSignals? signals)
    {
        var time = Stopwatch.StartNew();
        using var world = new World(new Clock(() => time.Elapsed.TotalSeconds));
        signals?.QuitOnSignal(world);
        using var window = new Window(world, "Tinholm", Path.Combine(Engine.App.PackageFolder, "theme"), size);
        StartErrorScreen.Open(reason);
        window.Run();
    }
}
