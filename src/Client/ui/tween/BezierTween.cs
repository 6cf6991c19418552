using System.Numerics;

namespace Client;

/// <summary>Carries a node through the world along a curve, slowly at first, in game time. Without its node it never ends.</summary>
/// <param name="middleValue1">The handle of the start, counted from there.</param>
/// <param name="middleValue2">The handle of the end, counted from there.</param>
public sealed class BezierTween(Node trans, Vector3 startValue, Vector3 middleValue1, Vector3 middleValue2, Vector3 wantValue,
    float time, Action<Node>? finCall = null, Action? updateCall = null) : BaseTween
{
    readonly Bezier m_bezier = new(startValue, middleValue1, middleValue2, wantValue);
    float elapsed;

    public override bool isEnd() => time <= elapsed;

    public override void onUpdate()
    {
        if (trans.Exists())
        {
            elapsed += trans.World.Clock.Delta;
            trans.Position = m_bezier.GetPointAtTime(EaseFuntion.QuadEaseIn(elapsed, 0, 1, time));
        }
        updateCall?.Invoke();
    }

    public override void onFininsh() => finCall?.Invoke(trans);
}
