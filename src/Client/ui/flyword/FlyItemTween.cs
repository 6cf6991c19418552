namespace Client;

/// <summary>
/// Moves a node along an arc to its target. At first, the node moves vertically away from the target: down if the target is above the node, and up if
/// the target is below.
/// </summary>
public sealed class FlyItemTween(Node trans, Vector3 startValue, Vector3 wantValue, float time, Action<Node>? finCall, Action? updateCall) : BaseTween
{
    const float Overshoot = 1.5f;

    float m_time;

    public override bool isEnd() => m_time >= time;

    public override void onUpdate()
    {
        if (trans.Exists())
        {
            m_time += trans.World.Clock.Delta;
            var way = wantValue - startValue;
            trans.Position = new Vector3(
                EaseFuntion.QuadEaseIn(m_time, startValue.X, way.X, time),
                EasingEffectUtil.BackEaseIn(Math.Min(m_time, time), startValue.Y, way.Y, time, Overshoot), 0);
        }
        else
        {
            m_time = time;
        }
        updateCall?.Invoke();
    }

    public override void onFininsh() => finCall?.Invoke(trans);
}
