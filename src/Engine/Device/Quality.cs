namespace Engine;

/// <summary>How much the renderer may spend. The game sets it from the player's choice.</summary>
public static class Quality
{
    /// <summary>0 low to 2 high.</summary>
    public static int Level { get; set; } = 2;

    /// <summary>Shaders above this detail leave their extras out.</summary>
    public static int ShaderDetail { get; set; } = 900;

    public static int FrameRate { get; set; } = Clock.FramesPerSecond;
}
