using System.Numerics;

namespace Client;

/// <summary>
/// What moves in equal steps, however long frames take: a time of 1 is 15 frames, half a second of play. Positions are
/// those below the parent; an axis is named by its direction, 0 for x and any other for y.
/// </summary>
public abstract class StepTween : WoxComponent
{
    protected const float FrameStep = 0.0666f;

    protected float m_movetime;
    protected bool m_isplaying;
    /// <summary>Where the node belongs; none before the first play.</summary>
    protected Vector3? m_origionpos;
    /// <summary>Where the tween has put it. Anywhere else, its owner has.</summary>
    Vector3 m_lastplace;

    public bool IsPlaying => m_isplaying;

    /// <summary>What a frame adds to the time.</summary>
    protected virtual float Step => FrameStep;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += Step;
        Advance();
    }

    /// <summary>One frame further, while it plays.</summary>
    protected abstract void Advance();

    protected void Begin()
    {
        m_movetime = 0;
        m_isplaying = true;
    }

    /// <summary>The node belongs where it stands, or where it was going if this cuts an earlier play short.</summary>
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

    protected float PlaceOn(int direction) => On(direction, Node.LocalPosition);
    protected void MoveTo(int direction, float value) =>
        Node.LocalPosition = m_lastplace = With(direction, Node.LocalPosition, value);

    protected static float On(int direction, Vector3 place) => direction == 0 ? place.X : place.Y;

    protected static Vector3 With(int direction, Vector3 place, float value) =>
        direction == 0 ? new Vector3(value, place.Y, 0) : new Vector3(place.X, value, 0);
}
