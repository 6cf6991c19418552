namespace Client;

/// <summary>
/// Technical helpers for sorting and geometry. Other files of this class contain helpers for archives, the device, nodes and texts.
/// </summary>
public static partial class UtilsGame
{
    /// <summary>Sorts a list by swapping neighbours for which the function returns true. Equal items keep their order.</summary>
    public static void bubblesort<T>(IList<T> data, Func<T, T, bool> sortfun)
    {
        var swapped = true;
        while (swapped)
        {
            swapped = false;
            for (var i = 1; i < data.Count; i++)
            {
                if (!sortfun(data[i - 1], data[i])) continue;
                (data[i - 1], data[i]) = (data[i], data[i - 1]);
                swapped = true;
            }
        }
    }

    /// <summary>Returns the yaw from one position towards another, in degrees. The result is 360 for the direction +z, and 180 for -z.</summary>
    public static float caclLookAtAngleY(Vector3 curPos, Vector3 lookPos)
    {
        var direction = lookPos - curPos;
        return direction.X > 0 ? Angle(direction, Vector3.UnitZ) : 180 + Angle(direction, -Vector3.UnitZ);
    }

    static float Angle(Vector3 direction, Vector3 axis)
    {
        var length = direction.Length();
        if (length < 1e-6f) return 0;
        return float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(direction, axis) / length, -1, 1)));
    }

    public static bool floatZero(float distance) => distance is >= -0.0001f and <= 0.0001f;

    [ForScripts] public static bool floatBigger(float f1, float f2) => f1 - f2 > 0.001f;

    [ForScripts] public static bool floatEqual(float f1, float f2) => floatZero(f1 - f2);

    public static Vector3 GetCenter(Vector3 Point0, Vector3 Point1, Vector3 Point2)
    {
        var (a, b) = (Point1 - Point0, Point2 - Point0);
        var n = Vector3.Cross(a, b);
        var right = new Vector3(
            (Point1.LengthSquared() - Point0.LengthSquared()) / 2,
            (Point2.LengthSquared() - Point0.LengthSquared()) / 2,
            Vector3.Dot(n, Point0));
        var whole = countDeterminant(a.X, a.Y, a.Z, b.X, b.Y, b.Z, n.X, n.Y, n.Z);
        return new Vector3(
            countDeterminant(right.X, a.Y, a.Z, right.Y, b.Y, b.Z, right.Z, n.Y, n.Z),
            countDeterminant(a.X, right.X, a.Z, b.X, right.Y, b.Z, n.X, right.Z, n.Z),
            countDeterminant(a.X, a.Y, right.X, b.X, b.Y, right.Y, n.X, n.Y, right.Z)) / whole;
    }

    public static float countDeterminant(
        float a11, float a12, float a13, float a21, float a22, float a23, float a31, float a32, float a33) =>
        a11 * a22 * a33 + a12 * a23 * a31 + a13 * a21 * a32 - a13 * a22 * a31 - a12 * a21 * a33 - a11 * a23 * a32;
}
