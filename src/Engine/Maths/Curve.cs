namespace Engine;

/// <summary>A point of a curve, with the slopes before and after it.</summary>
public readonly record struct CurveKey(float Time, float Value, float In, float Out);

/// <summary>A smooth curve through keys. It is constant before the first key and after the last one.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public static readonly Curve Ramp = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));

    public IReadOnlyList<CurveKey> Keys { get; } = keys;

    /// <summary>Reads points as time:value, such as "0:1,0.5:0.2,1:1". The slope at each point is 0.</summary>
    public static Curve Parse(string text) => new([.. text.Split(',').Select(static key =>
        key.Split(':') is [var time, var value] && NodeToken.TryParseNumber(time, out var at) && NodeToken.TryParseNumber(value, out var height)
            ? new CurveKey(at, height, 0, 0)
            : throw new FormatException($"\"{key}\" is not a point of a curve: expected time:value"))]);

    public float At(float time)
    {
        if (Keys.Count == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        for (var i = 1; i < Keys.Count; i++)
        {
            if (time < Keys[i].Time) return Interpolate(Keys[i - 1], Keys[i], time);
        }
        return Keys[^1].Value;
    }

    static float Interpolate(in CurveKey a, in CurveKey b, float time)
    {
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.In;
    }
}
