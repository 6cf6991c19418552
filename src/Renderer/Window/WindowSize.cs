namespace Renderer;

/// <summary>
/// Chooses the initial size of the window, and switches between full screen and window. If the game ends in full screen, it also starts in full
/// screen the next time.
/// </summary>
sealed class WindowSize(NativeWindow window)
{
    /// <summary>The rest of the screen is for the window's frame and the system's bars.</summary>
    const float MaxScreenFraction = 0.9f;

    /// <summary>At its design size, a new window would be tiny on a high-resolution screen.</summary>
    const float MinScreenFraction = 0.6f;

    const string FullScreenKey = "fullscreen";

    public void ToggleFullScreen()
    {
        var isOn = !window.IsFullScreen;
        window.SetFullScreen(isOn);
        Preferences.SetInt(FullScreenKey, isOn ? 1 : 0);
    }

    /// <summary>
    /// Gives the window a size that fits on a small screen and is not tiny on a large one. Then switches to full screen if the last session ended in
    /// full screen.
    /// </summary>
    public void Restore()
    {
        var screen = window.ScreenBounds;
        var scale = InitialScale(Math.Min((float)screen.w / UiView.DesignWidth, (float)screen.h / UiView.DesignHeight));
        // Only moves the window if its size changes, since the system has already chosen a position for it. The scale is 0 if the size of the screen
        // is unknown.
        if (scale is not (0 or 1))
        {
            window.SetSize((int)(UiView.DesignWidth * scale), (int)(UiView.DesignHeight * scale));
            window.Center();
        }
        if (Preferences.GetInt(FullScreenKey) == 1) window.SetFullScreen(true);
    }

    /// <summary>Returns the initial size of the window, as a multiple of the interface's design size.</summary>
    /// <param name="screen">The size of the screen, also as a multiple of the design size.</param>
    internal static float InitialScale(float screen) => Math.Max(Math.Min(1, MaxScreenFraction * screen), MinScreenFraction * screen);
}
