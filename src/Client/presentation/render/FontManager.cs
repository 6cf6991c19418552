namespace Client;

/// <summary>The state of the game's fonts. The engine includes them, so there is nothing to load.</summary>
public static class FontManager
{
    public static bool IsReady { get; private set; }

    public static void InitFonts() => IsReady = true;
}
