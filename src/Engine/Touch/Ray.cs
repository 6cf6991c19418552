using System.Numerics;

namespace Engine;

/// <summary>A half-line. The direction is a unit vector.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The distance at which the ray enters a box around the origin; 0 from inside, null past it.</summary>
    internal static float? EnterBox(Vector3 origin, Vector3 direction, Vector3 half)
    {
        var (enter, leave) = (0f, float.MaxValue);
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-9f)
            {
                if (MathF.Abs(origin[axis]) > half[axis]) return null;
                continue;
            }
            var a = (-half[axis] - origin[axis]) / direction[axis];
            var b = (half[axis] - origin[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }
        return enter <= leave ? enter : null;
    }
}
