namespace Engine;

/// <summary>How to interpolate between two keys of an animation. Each key sets the easing of the transition that ends at this key.</summary>
public enum Ease : byte { Line, In, Out, Soft, Snap, Back, Bounce }

public static class EaseExtensions
{
    /// <param name="t">The progress from the previous key (0) to the current key (1).</param>
    public static float At(this Ease ease, float t)
    {
        var left = 1f - t;
        return ease switch
        {
            Ease.In => t * t,
            Ease.Out => 1f - left * left,
            Ease.Soft => t * t * (3f - 2f * t),
            Ease.Snap => 1f - left * left * left * left,
            Ease.Back => 1f - 2.7f * left * left * left + 1.7f * left * left,
            Ease.Bounce => t < 0.6f ? t / 0.6f * (t / 0.6f) : 1f - 0.12f * MathF.Sin((t - 0.6f) / 0.4f * MathF.PI),
            _ => t,
        };
    }
}
