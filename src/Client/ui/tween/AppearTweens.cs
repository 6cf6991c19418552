namespace Client;

/// <summary>Slides a cell in while it fades in. The movement slows down at the end.</summary>
public sealed class CellAppearTween : StepTween
{
    float m_startpos, m_distance, m_durationtime, m_delaytime;
    int m_direction;
    bool m_resetPos;

    /// <param name="resetPos">Whether the node's current position is the end of the movement. If not, it is the start.</param>
    public void PlayForwad(float distance, float delaytime, float time, int direction, bool resetPos)
    {
        m_distance = distance;
        m_delaytime = delaytime;
        m_durationtime = time;
        m_direction = direction;
        m_resetPos = resetPos;
        if (resetPos) SaveHomePosition();
        m_startpos = CoordinateOn(direction) - (resetPos ? distance : 0);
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

/// <summary>Slides a cell in, to the position that it had when <see cref="init"/> was called. Uses game time.</summary>
public sealed class CellSelectTween : StepTween
{
    float m_distance, m_durationtime;
    int m_direction;

    protected override float Step => World.Clock.Delta;

    public void init() => m_origionpos = Node.LocalPosition;

    public void PlayForwad(float distance, float time, int direction)
    {
        m_distance = distance;
        m_durationtime = time;
        m_direction = direction;
        Begin();
        Advance();
    }

    public void StopAction() => ReturnToHomePosition();

    protected override void Advance()
    {
        if (m_movetime > m_durationtime) StopAction();
        else MoveTo(m_direction, EaseFuntion.Linear(m_movetime, HomeCoordinateOn(m_direction) + m_distance, -m_distance, m_durationtime));
    }
}

/// <summary>Slides a panel in at a constant speed.</summary>
public sealed class PanelAppearTween : StepTween
{
    float m_startpos, m_distance, m_durationtime;
    int m_direction;

    public void PlayForwad(float distance, float time, int direction)
    {
        m_distance = distance;
        m_durationtime = time;
        m_direction = direction;
        SaveHomePosition();
        MoveTo(direction, m_startpos = CoordinateOn(direction) - distance);
        Begin();
    }

    public void StopAction() => ReturnToHomePosition();

    protected override void Advance()
    {
        if (m_movetime > m_durationtime) StopAction();
        else MoveTo(m_direction, EaseFuntion.Linear(m_movetime, m_startpos, m_distance, m_durationtime));
    }
}

/// <summary>Slides a tab in from the left. The movement slows down at the end.</summary>
public sealed class TabApperaTween : StepTween
{
    const float MOVE_TIME = 0.2f;

    float m_distance, m_delaytime;

    public void PlayForwad(float delaytime, float distance)
    {
        (m_delaytime, m_distance) = (delaytime, distance);
        SaveHomePosition();
        MoveTo(0, HomeCoordinateOn(0) - distance);
        Begin();
    }

    public void StopAction() => ReturnToHomePosition();

    protected override void Advance()
    {
        var elapsed = m_movetime - m_delaytime;
        if (elapsed > MOVE_TIME) StopAction();
        else if (elapsed > 0) MoveTo(0, EaseFuntion.QuadEaseOut(elapsed, HomeCoordinateOn(0) - m_distance, m_distance, MOVE_TIME));
    }
}

/// <summary>Slides a title in from a given position.</summary>
public sealed class DropTitleAppearTween : StepTween
{
    const float MOVE_TIME = 0.2f;

    float m_startpos;

    public void PlayForwad(float startpos)
    {
        SaveHomePosition();
        MoveTo(0, m_startpos = startpos);
        Begin();
    }

    public void StopAction() => ReturnToHomePosition();

    protected override void Advance()
    {
        if (m_movetime > MOVE_TIME) StopAction();
        else MoveTo(0, EaseFuntion.Linear(m_movetime, m_startpos, HomeCoordinateOn(0) - m_startpos, MOVE_TIME));
    }
}

/// <summary>Slides a portrait in and quickly fades it in. Does nothing before <see cref="init"/> is called.</summary>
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
        SaveHomePosition();
        m_roletexture.Alpha = 0;
        MoveTo(0, m_startpos = startpos);
        Begin();
    }

    public void StopAction()
    {
        if (m_roletexture is null) return;
        ReturnToHomePosition();
        m_roletexture.Alpha = 1;
    }

    protected override void Advance()
    {
        if (m_movetime > MOVE_TIME)
        {
            StopAction();
            return;
        }
        MoveTo(0, EaseFuntion.QuadEaseOut(m_movetime, m_startpos, HomeCoordinateOn(0) - m_startpos, MOVE_TIME));
        m_roletexture!.Alpha = Math.Min(1, m_movetime / ALPHA_TIME);
    }
}

/// <summary>Widens the highlight of a tab from 80 % to its full width. It becomes slightly too wide before the end. Uses game time.</summary>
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
