namespace Client;

/// <summary>
/// Easing functions. All have the same parameters: the elapsed time t, the start value b, the change c and the duration d. Most functions do not stop
/// at the final value if t is larger than d, so callers must stop in time.
/// </summary>
public static class EaseFuntion
{
    const float HalfTurn = MathF.PI;
    const float FullTurn = 2 * MathF.PI;
    const float Overshoot = 1.70158f;
    const float DoubleOvershoot = Overshoot * 1.525f;

    delegate float Ease(float t, float b, float c, float d);

    public static float Linear(float t, float b, float c, float d) => t >= d ? b + c : c * t / d + b;

    public static float QuadEaseIn(float t, float b, float c, float d) => t >= d ? b + c : c * Power(t / d, 2) + b;
    public static float QuadEaseOut(float t, float b, float c, float d) => t >= d ? b + c : b - c * (t / d) * (t / d - 2);
    public static float QuadEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        return v < 1 ? c / 2 * v * v + b : -c / 2 * ((v - 1) * (v - 3) - 1) + b;
    }
    public static float QuadEaseOutIn(float t, float b, float c, float d) => OutIn(QuadEaseOut, QuadEaseIn, t, b, c, d);

    public static float CubicEaseIn(float t, float b, float c, float d) => c * Power(t / d, 3) + b;
    public static float CubicEaseOut(float t, float b, float c, float d) => c * (Power(t / d - 1, 3) + 1) + b;
    public static float CubicEaseInOut(float t, float b, float c, float d) => InOut(3, t, b, c, d);
    [ForScripts] public static float CubicEaseOutIn(float t, float b, float c, float d) => OutIn(CubicEaseOut, CubicEaseIn, t, b, c, d);

    public static float QuartEaseIn(float t, float b, float c, float d) => t > d ? b + c : c * Power(t / d, 4) + b;
    public static float QuartEaseOut(float t, float b, float c, float d) => b - c * (Power(t / d - 1, 4) - 1);
    public static float QuartEaseInOut(float t, float b, float c, float d) => InOut(4, t, b, c, d);
    [ForScripts] public static float QuartEaseOutIn(float t, float b, float c, float d) => OutIn(QuartEaseOut, QuartEaseIn, t, b, c, d);

    public static float QuintEaseIn(float t, float b, float c, float d) => c * Power(t / d, 5) + b;
    public static float QuintEaseOut(float t, float b, float c, float d) => c * (Power(t / d - 1, 5) + 1) + b;
    public static float QuintEaseInOut(float t, float b, float c, float d) => InOut(5, t, b, c, d);
    [ForScripts] public static float QuintEaseOutIn(float t, float b, float c, float d) => OutIn(QuintEaseOut, QuintEaseIn, t, b, c, d);

    public static float SineEaseIn(float t, float b, float c, float d) => c - c * MathF.Cos(t / d * HalfTurn / 2) + b;
    public static float SineEaseOut(float t, float b, float c, float d) => c * MathF.Sin(t / d * HalfTurn / 2) + b;
    [ForScripts] public static float SineEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        return v < 1 ? c / 2 * MathF.Sin(v * HalfTurn / 2) + b : -c / 2 * (MathF.Cos((v - 1) * HalfTurn / 2) - 2) + b;
    }
    [ForScripts] public static float SineEaseOutIn(float t, float b, float c, float d) => OutIn(SineEaseOut, SineEaseIn, t, b, c, d);

    public static float ExpoEaseIn(float t, float b, float c, float d) => t == 0 ? b : c * MathF.Pow(2, 10 * (t / d - 1)) + b;
    public static float ExpoEaseOut(float t, float b, float c, float d) => t >= d ? b + c : c * (1 - MathF.Pow(2, -10 * t / d)) + b;
    [ForScripts] public static float ExpoEaseInOut(float t, float b, float c, float d)
    {
        if (t == 0) return b;
        if (t >= d) return b + c;
        var v = t / (d / 2);
        return v < 1 ? c / 2 * MathF.Pow(2, 10 * (v - 1)) + b : c / 2 * (2 - MathF.Pow(2, -10 * (v - 1))) + b;
    }
    [ForScripts] public static float ExpoEaseOutIn(float t, float b, float c, float d) => OutIn(ExpoEaseOut, ExpoEaseIn, t, b, c, d);

    public static float CircEaseIn(float t, float b, float c, float d) => b - c * (MathF.Sqrt(1 - Power(t / d, 2)) - 1);
    public static float CircEaseOut(float t, float b, float c, float d) => c * MathF.Sqrt(1 - Power(t / d - 1, 2)) + b;
    [ForScripts] public static float CircEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        return v < 1 ? -c / 2 * (MathF.Sqrt(1 - v * v) - 1) + b : c / 2 * (MathF.Sqrt(1 - Power(v - 2, 2)) + 1) + b;
    }
    [ForScripts] public static float CircEaseOutIn(float t, float b, float c, float d) => OutIn(CircEaseOut, CircEaseIn, t, b, c, d);

    public static float ElasticEaseIn(float t, float b, float c, float d) =>
        t / d == 1 ? b + c : b - c * MathF.Pow(2, 10 * (t / d - 1)) * Swing(t / d - 1, 0.3f);
    public static float ElasticEaseOut(float t, float b, float c, float d) =>
        t / d == 1 ? b + c : c * MathF.Pow(2, -10 * t / d) * Swing(t / d, 0.3f) + c + b;
    [ForScripts] public static float ElasticEaseInOut(float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        if (v == 2) return b + c;
        var swing = c / 2 * Swing(v - 1, 0.45f);
        return v < 1 ? b - MathF.Pow(2, 10 * (v - 1)) * swing : MathF.Pow(2, -10 * (v - 1)) * swing + c + b;
    }
    [ForScripts] public static float ElasticEaseOutIn(float t, float b, float c, float d) => OutIn(ElasticEaseOut, ElasticEaseIn, t, b, c, d);

    public static float BounceEaseIn(float t, float b, float c, float d) => c - BounceEaseOut(d - t, 0, c, d) + b;
    public static float BounceEaseOut(float t, float b, float c, float d) => c * Bounce(t / d) + b;
    [ForScripts] public static float BounceEaseInOut(float t, float b, float c, float d) => t < d / 2
        ? (c - BounceEaseOut(d - 2 * t, 0, c, d)) / 2 + b
        : (BounceEaseOut(2 * t - d, 0, c, d) + c) / 2 + b;
    [ForScripts] public static float BounceEaseOutIn(float t, float b, float c, float d) => OutIn(BounceEaseOut, BounceEaseIn, t, b, c, d);

    public static float BackEaseIn(float t, float b, float c, float d) => c * BackIn(t / d, Overshoot) + b;
    public static float BackEaseOut(float t, float b, float c, float d) => c * BackOut(t / d, Overshoot) + b;
    public static float BackEaseInOut(float t, float b, float c, float d) => c * BackInOut(t / d, DoubleOvershoot) + b;
    public static float BackEaseOutIn(float t, float b, float c, float d) => OutIn(BackEaseOut, BackEaseIn, t, b, c, d);

    /// <summary>Changes from 0 to 1 like a ball that falls and bounces three times.</summary>
    internal static float Bounce(float u)
    {
        const float strength = 7.5625f;
        if (u < 1 / 2.75f) return strength * u * u;
        if (u < 2 / 2.75f) return strength * Power(u - 1.5f / 2.75f, 2) + 0.75f;
        if (u < 2.5f / 2.75f) return strength * Power(u - 2.25f / 2.75f, 2) + 0.9375f;
        return strength * Power(u - 2.625f / 2.75f, 2) + 0.984375f;
    }

    /// <summary>Changes from 0 to 1, but first goes slightly below 0.</summary>
    internal static float BackIn(float u, float overshoot) => u * u * ((overshoot + 1) * u - overshoot);

    /// <summary>Changes from 0 to 1, but rises slightly above 1 before the end.</summary>
    internal static float BackOut(float u, float overshoot) => 1 - BackIn(1 - u, overshoot);

    internal static float BackInOut(float u, float overshoot) =>
        u < 0.5f ? BackIn(2 * u, overshoot) / 2 : (BackOut(2 * u - 1, overshoot) + 1) / 2;

    /// <summary>Combines two functions: the first half eases out, and the second half eases in.</summary>
    static float OutIn(Ease first, Ease second, float t, float b, float c, float d) =>
        t < d / 2 ? first(2 * t, b, c / 2, d) : second(2 * t - d, b + c / 2, c / 2, d);

    static float InOut(int power, float t, float b, float c, float d)
    {
        var v = t / (d / 2);
        if (v < 1) return c / 2 * Power(v, power) + b;
        var end = power % 2 == 0 ? -1 : 1;
        return c / 2 * (end * Power(v - 2, power) + 2) + b;
    }

    static float Swing(float u, float period) => MathF.Sin((u - period / 4) * FullTurn / period);

    static float Power(float x, int power)
    {
        var product = x;
        for (var i = 1; i < power; i++) product *= x;
        return product;
    }
}
