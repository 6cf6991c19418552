/*
 * Position and opacity depend only on the elapsed time. Each onUpdate call adds the frame time and
 * applies what Pose returns, until isEnd sees that movetime is reached. If the node no longer
 * exists, the time jumps to the end.
 */
namespace Client;

/// <summary>Slides a node in from the left, holds it in the middle, and slides it out to the right while it fades.</summary>
public sealed class FlyCenterAndOutTween(Node trans, float movetime, float staytime, Action<Node>? finCall, Action? updateCall) : BaseTween
{
    const float m_startX = -667;
    const float m_endX = 667;

    readonly UIWidget? m_transwd = trans.Get<UIWidget>();
    /// <summary>
    /// Entry and exit share the time that the hold leaves: movetime 2 and staytime 1 give 0.5
    /// seconds each.
    /// </summary>
    readonly float m_flytime = (movetime - staytime) * 0.5f;
    float m_time;

    public override bool isEnd() => m_time >= movetime;

    public override void onUpdate()
    {
        if (trans.Exists())
        {
            m_time += trans.World.Clock.Delta;
            var (x, alpha) = Pose();
            trans.LocalPosition = new Vector3(x, 0, 0);
            m_transwd?.Alpha = alpha;
        }
        else
        {
            m_time = movetime;
        }
        updateCall?.Invoke();
    }

    public override void onFininsh() => finCall?.Invoke(trans);

    (float X, float Alpha) Pose()
    {
        // Time since the exit began, negative before that. In the same example, the exit begins at
        // 1.5 seconds.
        var left = m_time - (movetime - m_flytime);
        if (m_time < m_flytime) return (EaseFuntion.QuadEaseIn(m_time, m_startX, -m_startX, m_flytime), EaseFuntion.QuadEaseIn(m_time, 0, 1, m_flytime));
        return left > 0 ? (EaseFuntion.QuadEaseIn(left, 0, m_endX, m_flytime), EaseFuntion.QuadEaseIn(left, 1, -1, m_flytime)) : (0, 1);
    }
}
