namespace Engine;

/// <summary>The size in which the game draws. The window keeps it true; a headless run has the design size.</summary>
public static class Screen
{
    public const int DesignWidth = 1334, DesignHeight = 750;

    public static int Width { get; private set; } = DesignWidth;
    public static int Height { get; private set; } = DesignHeight;
    public static float Dpi { get; set; } = 96;

    /// <summary>The game asks for another size: width, height, full screen. The window answers with <see cref="Resize"/>.</summary>
    public static event Action<int, int, bool>? SizeWanted;

    public static void SetResolution(int width, int height, bool fullScreen)
    {
        if (SizeWanted is null) Resize(width, height);
        else SizeWanted(width, height, fullScreen);
    }

    public static void Resize(int width, int height) => (Width, Height) = (width, height);
}
