namespace Renderer;

/// <summary>Switches between full screen and window, and remembers the choice for the next start.</summary>
sealed class FullScreen(NativeWindow window)
{
    const string Key = "fullscreen";

    public void Toggle()
    {
        var isOn = !window.IsFullScreen;
        window.SetFullScreen(isOn);
        Preferences.SetInt(Key, isOn ? 1 : 0);
    }

    public void Restore()
    {
        if (Preferences.GetInt(Key) == 1) window.SetFullScreen(true);
    }
}
