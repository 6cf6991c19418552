namespace Engine;

/// <summary>The size in which the game draws, in pixels. Without a window it is the design size.</summary>
public static class Screen
{
    public static int Width => View.PixelWidth;
    public static int Height => View.PixelHeight;
    public static float Dpi { get; set; } = 96;

    /// <summary>A window that keeps its size; asking for another changes nothing.</summary>
    public static bool IsFixed { get; set; }

    /// <summary>The screen does not go dark by itself while the game is in front.</summary>
    public static bool StaysOn { get; set; }

    static UiView View => World.Current.Ui.View;

    public static void SetResolution(int width, int height)
    {
        if (!IsFixed) View.SetPixels(width, height);
    }
}
