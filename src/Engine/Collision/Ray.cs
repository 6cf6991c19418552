namespace Engine;

/// <summary>A half-line. The direction is a unit vector.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>
    /// Returns the distance at which the ray enters a box whose centre is at (0, 0, 0). 0 if the ray starts inside the box, null if it misses the
    /// box.
    /// </summary>
    internal static float? DistanceToBox(Vector3 origin, Vector3 direction, Vector3 half)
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

    internal float? DistanceToTriangle(Vector3 a, Vector3 b, Vector3 c)
    {
        var (first, second) = (b - a, c - a);
        var across = Vector3.Cross(Direction, second);
        var slope = Vector3.Dot(first, across);
        if (MathF.Abs(slope) < 1e-9f) return null;
        var way = Origin - a;
        var u = Vector3.Dot(way, across) / slope;
        var turned = Vector3.Cross(way, first);
        var v = Vector3.Dot(Direction, turned) / slope;
        var at = Vector3.Dot(second, turned) / slope;
        return u >= 0 && v >= 0 && u + v <= 1 && at >= 0 ? at : null;
    }
}
