using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>The window fills the screen, or gives it back, whenever the player asks. The next start does as the last one ended.</summary>
sealed class FullScreen
{
    const string Kept = "fullscreen";

    bool isAsked;

    /// <summary>It comes with the next frame: keys are told of in the midst of the window's own work.</summary>
    public void Ask() => isAsked = true;

    public void Restore() => isAsked = Preferences.GetInt(Kept) == 1;

    public void Follow()
    {
        if (!isAsked) return;
        isAsked = false;
        Raylib.ToggleBorderlessWindowed();
        Preferences.SetInt(Kept, Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) ? 1 : 0);
    }
}
