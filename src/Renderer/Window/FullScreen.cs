using Engine;

namespace Renderer;

/// <summary>Switches between full screen and window, and remembers the choice for the next start.</summary>
sealed class FullScreen(NativeWindow window)
{
    const string Kept = "fullscreen";

    bool isOn;

    public void Toggle() => Set(!isOn);

    public void Restore()
    {
        if (Preferences.GetInt(Kept) == 1) Set(true);
    }

    void Set(bool fills)
    {
        isOn = fills;
        window.SetFullScreen(fills);
        Preferences.SetInt(Kept, fills ? 1 : 0);
    }
}
