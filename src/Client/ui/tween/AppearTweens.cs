using System.Numerics;

namespace Client;

// Ways in which cells, panels and portraits come to their places.

/// <summary>Slides in, slowing down, and fades in on the way.</summary>
public sealed class CellAppearTween : StepTween
{
    float m_startpos, m_distance, m_durationtime, m_delaytime;
    int m_direction;
    bool m_resetPos;

    /// <param name="resetPos">Puts the node at its start at once; else it goes on from where it stands.</param>
    public void PlayForwad(float distance, float delaytime, float time, int direction, bool resetPos)
    {
        (m_distance, m_delaytime, m_durationtime, m_direction, m_resetPos) = (distance, delaytime, time, direction, resetPos);
        if (resetPos) FindHome();
        m_startpos = PlaceOn(direction) - (resetPos ? distance : 0);
        MoveTo(direction, m_startpos);
        Begin();
    }

    public void StopAction()
    {
        m_isplaying = false;
        if (m_resetPos) ResetPos();
    }

    public void ResetPos() => m_origionpos = Node.LocalPosition;

    protected override void Advance()
    {
        var elapsed = m_movetime - m_delaytime;
        if (elapsed > m_durationtime)
        {
            MoveTo(m_direction, m_startpos + m_distance);
            SetAlpha(1);
            StopAction();
        }
        else if (elapsed > 0)
        {
            MoveTo(m_direction, EaseFuntion.CubicEaseOut(elapsed, m_startpos, m_distance, m_durationtime));
            SetAlpha(EaseFuntion.CubicEaseOut(elapsed, 0.3f, 1, m_durationtime));
        }
    }
}

/// <summary>Comes from some distance to the place where <see cref="init"/> found the node, in game time.</summary>
public sealed class CellSelectTween : StepTween
{
    float m_distance, m_durationtime;
    int m_direction;

    protected override float Step => World.Clock.Delta;

    public void init() => m_origionpos = Node.LocalPosition;

    public void PlayForwad(float distance, float time, int direction)
    {
        (m_distance, m_durationtime, m_direction) = (distance, time, direction);
        Begin();
        Advance();
    }

    public void StopAction() => EndAtHome();

    protected override void Advance()
    {
        if (m_movetime > m_durationtime) StopAction();
        else MoveTo(m_direction, EaseFuntion.Linear(m_movetime, HomeOn(m_direction) + m_distance, -m_distance, m_durationtime));
    }
}

/// <summary>Slides in evenly.</summary>
public sealed class PanelAppearTween : StepTween
{
    float m_startpos, m_distance, m_durationtime;
    int m_direction;

    public void PlayForwad(float distance, float time, int direction)
    {
        (m_distance, m_durationtime, m_direction) = (distance, time, direction);
        FindHome();
        MoveTo(direction, m_startpos = PlaceOn(direction) - distance);
        Begin();
    }

    public void StopAction() => EndAtHome();

    protected override void Advance()
    {
        if (m_movetime > m_durationtime) StopAction();
        else MoveTo(m_direction, EaseFuntion.Linear(m_movetime, m_startpos, m_distance, m_durationtime));
    }
}

/// <summary>A tab that slides in from the left and slows down.</summary>
public sealed class TabApperaTween : StepTween
{
    const float MOVE_TIME = 0.2f;

    float m_distance, m_delaytime;

    public void PlayForwad(float delaytime, float distance)
    {
        (m_delaytime, m_distance) = (delaytime, distance);
        FindHome();
        MoveTo(0, HomeOn(0) - distance);
        Begin();
    }

    public void StopAction() => EndAtHome();

    protected override void Advance()
    {
        var elapsed = m_movetime - m_delaytime;
        if (elapsed > MOVE_TIME) StopAction();
        else if (elapsed > 0) MoveTo(0, EaseFuntion.QuadEaseOut(elapsed, HomeOn(0) - m_distance, m_distance, MOVE_TIME));
    }
}

/// <summary>A title that slides in from a place of its own.</summary>
public sealed class DropTitleAppearTween : StepTween
{
    const float MOVE_TIME = 0.2f;

    float m_startpos;

    public void PlayForwad(float startpos)
    {
        FindHome();
        MoveTo(0, m_startpos = startpos);
        Begin();
    }

    public void StopAction() => EndAtHome();

    protected override void Advance()
    {
        if (m_movetime > MOVE_TIME) StopAction();
        else MoveTo(0, EaseFuntion.Linear(m_movetime, m_startpos, HomeOn(0) - m_startpos, MOVE_TIME));
    }
}

/// <summary>A portrait that slides in, slower and slower, and is soon there to be seen. Nothing happens before <see cref="init"/>.</summary>
public sealed class RoleTextureAppearTween : StepTween
{
    const float MOVE_TIME = 0.5f;
    const float ALPHA_TIME = 0.2f;

    UITexture? m_roletexture;
    float m_startpos;

    public void init() => m_roletexture = Node.Get<UITexture>();

    public void PlayForwad(float startpos)
    {
        if (m_roletexture is null) return;
        FindHome();
        m_roletexture.Alpha = 0;
        MoveTo(0, m_startpos = startpos);
        Begin();
    }

    public void StopAction()
    {
        if (m_roletexture is null) return;
        EndAtHome();
        m_roletexture.Alpha = 1;
    }

    protected override void Advance()
    {
        if (m_movetime > MOVE_TIME)
        {
            StopAction();
            return;
        }
        MoveTo(0, EaseFuntion.QuadEaseOut(m_movetime, m_startpos, HomeOn(0) - m_startpos, MOVE_TIME));
        m_roletexture!.Alpha = Math.Min(1, m_movetime / ALPHA_TIME);
    }
}

/// <summary>The highlight of a tab: its breadth swings to its full size, in game time.</summary>
public sealed class TabTween : StepTween
{
    const float MOVE_TIME = 0.3f;

    protected override float Step => World.Clock.Delta;

    public void PlayForwad() => Begin();

    public void StopAction()
    {
        m_isplaying = false;
        Node.LocalScale = Vector3.One;
    }

    protected override void Advance()
    {
        if (m_movetime > MOVE_TIME) StopAction();
        else Node.LocalScale = new Vector3(EaseFuntion.BackEaseInOut(m_movetime, 0.8f, 0.2f, MOVE_TIME), 1, 1);
    }
}
