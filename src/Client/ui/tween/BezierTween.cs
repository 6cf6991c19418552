namespace Client;

/// <summary>
/// Moves a node through the world along a Bézier curve, faster and faster. Uses game time. If the node is destroyed during the movement, finCall is
/// never called.
/// </summary>
/// <param name="middleValue1">The control point of the start, relative to the start.</param>
/// <param name="middleValue2">The control point of the end, relative to the end.</param>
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
