namespace Client;

/// <summary>
/// Reports whether the game's fonts are ready. Nothing needs to be loaded, since the engine includes the fonts, but scripts still ask for this.
/// </summary>
public static class FontManager
{
    public static bool IsReady { get; private set; }

    public static void InitFonts() => IsReady = true;
}
