namespace Client;

/// <summary>The game's fonts. The engine brings them; there is nothing to wait for.</summary>
public static class FontManager
{
    public static bool IsReady { get; private set; }

    public static void InitFonts() => IsReady = true;
}
