namespace Shared;

public static class MathUtil
{
    const long LargeValue = 2_000_000_000;

    public static int Min(int a, int b) => Math.Min(a, b);
    public static long Min(long a, long b) => Math.Min(a, b);
    public static int Max(int a, int b) => Math.Max(a, b);
    public static long Max(long a, long b) => Math.Max(a, b);
    public static long Abs(long value) => Math.Abs(value);

    /// <summary>Returns x * percent / basepercent, or 0 if basepercent is 0. Large values are divided first to avoid an overflow.</summary>
    public static long GetCalFinalValue(long x, long percent, long basepercent)
    {
        if (basepercent == 0) return 0;
        return x > LargeValue ? x / basepercent * percent : x * percent / basepercent;
    }

    public static float WrapAngle(float angle)
    {
        angle %= 360;
        if (angle > 180) return angle - 360;
        return angle < -180 ? angle + 360 : angle;
    }

    public static Vector3 WrapAngle(Vector3 angles) => new(WrapAngle(angles.X), WrapAngle(angles.Y), WrapAngle(angles.Z));

    public static float WrapAngle_0_360(float angle)
    {
        angle %= 360;
        // If the angle is only slightly below 0, adding 360 can give exactly 360 because of rounding. The second modulo turns this into 0.
        return angle < 0 ? (angle + 360) % 360 : angle;
    }

    /// <summary>Returns the cross product of the vectors from c to a and from c to b, without their z values.</summary>
    public static double mult(Vector3 a, Vector3 b, Vector3 c) =>
        ((double)a.X - c.X) * ((double)b.Y - c.Y) - ((double)b.X - c.X) * ((double)a.Y - c.Y);

    /// <summary>Whether the line segments from aa to bb and from cc to dd cross or touch each other.</summary>
    public static bool intersect(Vector3 aa, Vector3 bb, Vector3 cc, Vector3 dd)
    {
        if (Math.Max(aa.X, bb.X) < Math.Min(cc.X, dd.X) || Math.Max(aa.Y, bb.Y) < Math.Min(cc.Y, dd.Y)) return false;
        if (Math.Max(cc.X, dd.X) < Math.Min(aa.X, bb.X) || Math.Max(cc.Y, dd.Y) < Math.Min(aa.Y, bb.Y)) return false;
        return mult(cc, bb, aa) * mult(bb, dd, aa) >= 0 && mult(aa, dd, cc) * mult(dd, bb, cc) >= 0;
    }
}
