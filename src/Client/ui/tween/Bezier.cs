namespace Client;

/// <summary>A Bézier curve between two points, with a control point for each of them.</summary>
public sealed class Bezier(Vector3 start, Vector3 startHandle, Vector3 endHandle, Vector3 end)
{
    public Vector3 p0 = start;
    /// <summary>The control point of the start, relative to the start.</summary>
    public Vector3 p1 = startHandle;
    /// <summary>The control point of the end, relative to the end.</summary>
    public Vector3 p2 = endHandle;
    public Vector3 p3 = end;

    public Vector3 GetPointAtTime(float t) => Evaluate(p0, p0 + p1, p3 + p2, p3, t);

    /// <summary>Returns a point on a Bézier curve. The control points are absolute positions, not relative to the ends.</summary>
    internal static Vector3 Evaluate(Vector3 start, Vector3 first, Vector3 second, Vector3 end, float t)
    {
        var left = 1 - t;
        return left * left * left * start + 3 * left * left * t * first + 3 * left * t * t * second + t * t * t * end;
    }
}

/// <summary>A Bézier curve from (0, 0, 0) to (1, 1, 1) with two control points.</summary>
public sealed class CubicBezier(Vector3 first, Vector3 second)
{
    public Vector3 p1 = first;
    public Vector3 p2 = second;

    public Vector3 GetPointAtTime(float t) => Bezier.Evaluate(Vector3.Zero, p1, p2, Vector3.One, t);

    /// <summary>Uses the curve as an easing function. The parameters are those of the functions in <see cref="EaseFuntion"/>.</summary>
    public float EvaluateData(float t, float b, float c, float d) => t >= d ? b + c : c * GetPointAtTime(t / d).Y + b;

    [ForScripts] public Vector3 GetCubicCurvePoint(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, float t) =>
        Bezier.Evaluate(p1, p2, p3, p4, Math.Clamp(t, 0, 1));

    [ForScripts] public static Vector3 GetCubicBezierCurvePoint(Vector3 p2, Vector3 p3, float t) =>
        Bezier.Evaluate(Vector3.Zero, p2, p3, Vector3.One, Math.Clamp(t, 0, 1));
}

/// <summary>Does nothing, but scripts can replace its update to move objects along Bézier curves.</summary>
public sealed class CubicBezierTween : WoxComponent
{
    protected override void OnUpdate() { }
}
