namespace Client;

/// <summary>Whether the game's fonts are ready. Scripts ask for this, although the engine includes the fonts and loads nothing.</summary>
public static class FontManager
{
    public static bool IsReady { get; private set; }

    public static void InitFonts() => IsReady = true;
}
