namespace Engine;

public static class Accelerometer
{
    /// <summary>Gravity along the screen's width, height and depth, in g; null without a sensor.</summary>
    public static Vector3? Gravity { get; set; }
}
