namespace Engine;

/// <summary>The size of the game's image in pixels, or the design size without a window.</summary>
public static class Screen
{
    public static int Width => View.PixelWidth;
    public static int Height => View.PixelHeight;
    public static float Dpi { get; set; } = 96;

    /// <summary>Whether the window cannot be resized. <see cref="SetResolution"/> then does nothing.</summary>
    public static bool IsFixed { get; set; }

    public static bool StaysOn { get; set; }

    static UiView View => World.Current.Ui.View;

    public static void SetResolution(int width, int height)
    {
        if (!IsFixed) View.SetPixels(width, height);
    }
}
