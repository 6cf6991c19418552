using System.Numerics;

namespace Engine;

/// <summary>How the device lies in the hand.</summary>
public static class Tilt
{
    /// <summary>Gravity along the screen's width, height and depth, 1 being all of it; none where no sensor tells.</summary>
    public static Vector3? Acceleration { get; set; }
}
