namespace Engine;

public static class Accelerometer
{
    /// <summary>Gravity along the screen's width, height and depth, in g. Null if the device has no motion sensor.</summary>
    public static Vector3? Gravity { get; set; }
}
