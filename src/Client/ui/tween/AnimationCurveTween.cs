namespace Client;

/// <summary>An easing function whose curve goes through two given points. The curve is horizontal at these points and at its ends.</summary>
public sealed class AnimationCurveTween(float x1, float y1, float x2, float y2)
{
    readonly Curve m_animationCurve = new(
        new CurveKey(0, 0, 0, 0), new CurveKey(x1, y1, 0, 0), new CurveKey(x2, y2, 0, 0), new CurveKey(1, 1, 0, 0));

    public float EvaluateData(float t, float b, float c, float d) => t >= d ? b + c : c * m_animationCurve.At(t / d) + b;
}
