using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// The window fills the screen, or gives it back, whenever the player asks. The next start does as the last one ended.
/// When a screen is unplugged or gets another size, the window follows.
/// </summary>
sealed class FullScreen
{
    const string Kept = "fullscreen";

    bool isAsked;
    int frames;
    /// <summary>As they were when the window last looked for its place; empty when it has to look again.</summary>
    Rectangle[]? screens;

    static bool Fills => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>It comes with the next frame: keys are told of in the midst of the window's own work.</summary>
    public void Ask() => isAsked = true;

    public void Restore() => isAsked = Preferences.GetInt(Kept) == 1;

    public void Follow()
    {
        if (isAsked) Toggle();
        // Asking the system takes a while.
        else if (frames++ % Clock.FramesPerSecond == 0) FollowScreens();
    }

    void Toggle()
    {
        isAsked = false;
        Raylib.ToggleBorderlessWindowed();
        Preferences.SetInt(Kept, Fills ? 1 : 0);
        // It goes back to where it was, which may be gone. The system takes a moment for that.
        (screens, frames) = ([], 1);
    }

    void FollowScreens()
    {
        var now = Screens.All();
        if (now.Length == 0 || Raylib.IsWindowMinimized()) return;
        var isSame = screens?.SequenceEqual(now) != false;
        screens = now;
        if (isSame) return;
        if (Fills) Screens.Fill();
        else ComeIntoSight();
    }

    static void ComeIntoSight()
    {
        var window = new Rectangle(Raylib.GetWindowPosition(), Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if (!Raylib.IsWindowMaximized() && !Screens.HoldWindow(Screens.All(), window)) Screens.Fit();
    }
}
