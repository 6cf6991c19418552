namespace Client;

/// <summary>
/// The base class for tweens that advance by the same step in every frame, however long the frame takes. A duration of 1 is 15 frames. Positions are
/// relative to the node's parent. Parameters named direction select the axis: 0 for X, and anything else for Y.
/// </summary>
public abstract class StepTween : WoxComponent
{
    protected const float FrameStep = 0.0666f;

    protected float m_movetime;
    protected bool m_isplaying;
    /// <summary>
    /// The node's position when the tween has ended. For most tweens, this is also its original position. Null before the tween is first played.
    /// </summary>
    protected Vector3? m_origionpos;
    /// <summary>The last position that the tween has given to the node. If the node is somewhere else, other code has moved it.</summary>
    Vector3 m_lastplace;

    public bool IsPlaying => m_isplaying;

    protected virtual float Step => FrameStep;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += Step;
        Advance();
    }

    protected abstract void Advance();

    protected void Begin()
    {
        m_movetime = 0;
        m_isplaying = true;
    }

    /// <summary>
    /// Saves the node's current position as the one at which the tween ends. If the tween is still playing, first moves the node to the position that
    /// was saved before.
    /// </summary>
    protected void SaveHomePosition()
    {
        if (m_isplaying && m_origionpos is { } home && Node.LocalPosition == m_lastplace) Node.LocalPosition = home;
        m_origionpos = Node.LocalPosition;
    }

    protected float HomeCoordinateOn(int direction) => On(direction, m_origionpos ?? Vector3.Zero);

    protected void ReturnToHomePosition()
    {
        m_isplaying = false;
        if (m_origionpos is { } home) Node.LocalPosition = home;
    }

    protected void SetAlpha(float alpha)
    {
        if (Node.Get<UIRect>() is { } rect) rect.Alpha = alpha;
    }

    protected float CoordinateOn(int direction) => On(direction, Node.LocalPosition);
    protected void MoveTo(int direction, float value) =>
        Node.LocalPosition = m_lastplace = With(direction, Node.LocalPosition, value);

    protected static float On(int direction, Vector3 position) => direction == 0 ? position.X : position.Y;

    protected static Vector3 With(int direction, Vector3 position, float value) =>
        direction == 0 ? new Vector3(value, position.Y, 0) : new Vector3(position.X, value, 0);
}
