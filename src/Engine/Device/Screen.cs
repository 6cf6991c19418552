namespace Engine;

/// <summary>The size of the game's image, in pixels. Without a window, this is the size for which the interface was designed.</summary>
public static class Screen
{
    public static int Width => View.PixelWidth;
    public static int Height => View.PixelHeight;
    public static float Dpi { get; set; } = 96;

    /// <summary>Whether the window cannot be resized. If so, <see cref="SetResolution"/> does nothing.</summary>
    public static bool IsFixed { get; set; }

    public static bool StaysOn { get; set; }

    static UiView View => World.Current.Ui.View;

    public static void SetResolution(int width, int height)
    {
        if (!IsFixed) View.SetPixels(width, height);
    }
}
