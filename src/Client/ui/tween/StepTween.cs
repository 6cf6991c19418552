namespace Client;

/// <summary>
/// The base class of tweens that advance by the same step in every frame, however long it takes. A time of 1 is 15 frames, which is half a second of
/// play. Positions are relative to the parent. An axis is given as a direction: 0 for x, and anything else for y.
/// </summary>
public abstract class StepTween : WoxComponent
{
    protected const float FrameStep = 0.0666f;

    protected float m_movetime;
    protected bool m_isplaying;
    /// <summary>The node's final position. Null before the first play.</summary>
    protected Vector3? m_origionpos;
    /// <summary>The position that the tween has set last. If the node is elsewhere, its owner has moved it.</summary>
    Vector3 m_lastplace;

    public bool IsPlaying => m_isplaying;

    /// <summary>The time that is added in each frame.</summary>
    protected virtual float Step => FrameStep;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += Step;
        Advance();
    }

    /// <summary>Called in each frame while the tween is playing.</summary>
    protected abstract void Advance();

    protected void Begin()
    {
        m_movetime = 0;
        m_isplaying = true;
    }

    /// <summary>
    /// Saves the node's current position as its final one. If this play interrupts an earlier one, keeps the earlier final position.
    /// </summary>
    protected void FindHome()
    {
        if (m_isplaying && m_origionpos is { } home && Node.LocalPosition == m_lastplace) Node.LocalPosition = home;
        m_origionpos = Node.LocalPosition;
    }

    protected float HomeOn(int direction) => On(direction, m_origionpos ?? Vector3.Zero);

    protected void EndAtHome()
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

    protected static float On(int direction, Vector3 place) => direction == 0 ? place.X : place.Y;

    protected static Vector3 With(int direction, Vector3 place, float value) =>
        direction == 0 ? new Vector3(value, place.Y, 0) : new Vector3(place.X, value, 0);
}
