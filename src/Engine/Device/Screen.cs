namespace Engine;

/// <summary>The size in which the game draws, in pixels. Without a window it is the design size.</summary>
public static class Screen
{
    public static int Width => View.PixelWidth;
    public static int Height => View.PixelHeight;
    public static float Dpi { get; set; } = 96;

    /// <summary>Gives the window another size. Without a window the new size counts at once.</summary>
    public static Action<int, int>? Resizer { get; set; }

    static UiView View => World.Current.Ui.View;

    public static void SetResolution(int width, int height)
    {
        Resizer?.Invoke(width, height);
        View.SetPixels(width, height);
    }
}
