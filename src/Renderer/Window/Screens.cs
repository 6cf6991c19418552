using System.Numerics;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>The screens of the machine, and the window's place on them.</summary>
static class Screens
{
    /// <summary>Where all of them are. It changes when one is unplugged or gets another size.</summary>
    public static Rectangle[] All() => [.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(AreaOf)];

    public static void Fill()
    {
        var area = AreaOf(Raylib.GetCurrentMonitor());
        if (area.Width <= 0 || area.Height <= 0) return;
        Raylib.SetWindowPosition((int)area.X, (int)area.Y);
        Raylib.SetWindowSize((int)area.Width, (int)area.Height);
    }

    /// <summary>Whether the player can take hold of the window, and see all of it if he wants to.</summary>
    public static bool HoldWindow(Rectangle[] screens, Rectangle window)
    {
        var top = new Vector2(window.X + window.Width / 2, window.Y);
        return Array.Exists(screens, screen => Raylib.CheckCollisionPointRec(top, screen) && window.Width <= screen.Width && window.Height <= screen.Height);
    }

    /// <summary>Puts the window into the middle of its screen, in the size in which it begins.</summary>
    /// <param name="isAsLargeAsDesign">It has just opened, and the system has chosen a place: that holds where nothing else has to change.</param>
    public static void Fit(bool isAsLargeAsDesign = false)
    {
        var area = AreaOf(Raylib.GetCurrentMonitor());
        var share = Window.FirstSize(Math.Min(area.Width / UiView.DesignWidth, area.Height / UiView.DesignHeight));
        if (share == 0 || isAsLargeAsDesign && share == 1) return;
        var (wide, high) = ((int)(UiView.DesignWidth * share), (int)(UiView.DesignHeight * share));
        Raylib.SetWindowSize(wide, high);
        Raylib.SetWindowPosition((int)(area.X + (area.Width - wide) / 2), (int)(area.Y + (area.Height - high) / 2));
    }

    static Rectangle AreaOf(int monitor) => new(Raylib.GetMonitorPosition(monitor), Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
}
