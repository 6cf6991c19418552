namespace Client;

/// <summary>
/// Easing functions for flying objects, some of which overshoot their target. They do not stop at the final value if t is larger than d, so callers
/// must stop in time.
/// </summary>
public static class EasingEffectUtil
{
    const float Overshoot = 1.70158f;

    [ForScripts] public static float Quintic(float t, float b, float c, float d) => EaseFuntion.QuintEaseIn(t, b, c, d);
    public static float Linear(float t, float b, float c, float d) => c * t / d + b;
    public static float Bounce(float t, float b, float c, float d) => EaseFuntion.BounceEaseOut(t, b, c, d);

    /// <param name="paramas">The strength of the overshoot.</param>
    public static float BackEaseIn(float t, float b, float c, float d, float paramas) => c * EaseFuntion.BackIn(t / d, paramas) + b;
    public static float BackEaseOut(float t, float b, float c, float d, float paramas) => c * EaseFuntion.BackOut(t / d, paramas) + b;
    public static float BackEaseInOut(float t, float b, float c, float d, float paramas) =>
        c * EaseFuntion.BackInOut(t / d, paramas * 1.525f) + b;

    public static float BackEaseOutIn(float t, float b, float c, float d) => t < d / 2
        ? BackEaseOut(2 * t, b, c / 2, d, Overshoot)
        : BackEaseIn(2 * t - d, b + c / 2, c / 2, d, Overshoot);
}
