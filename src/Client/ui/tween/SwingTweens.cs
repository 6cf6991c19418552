namespace Client;

/// <summary>The base class for tweens that swing a node several times, rest for some seconds and start again. Uses game time.</summary>
public abstract class SwingTween : WoxComponent
{
    const float FullSwing = 0.2f;
    const float HalfSwing = 0.1f;

    [Authored] public int m_times;
    /// <summary>The pause between two series of swings, in seconds.</summary>
    [Authored] public int m_delaytime = 2;
    /// <summary>The maximum angle of a swing to each side, in degrees.</summary>
    [Authored] public float m_rolation = 5;

    int m_index;
    int m_delaylasttime;
    float m_movetime;
    bool m_isdelay;

    protected SwingTween(int times) => m_times = times;

    protected override void OnUpdate()
    {
        if (m_isdelay)
        {
            if (TimeUtils.GetTime() - m_delaylasttime < m_delaytime) return;
            m_isdelay = false;
            m_index = 0;
            return;
        }
        m_movetime += World.Clock.Delta;
        var isLast = m_index + 1 >= m_times;
        var length = isLast || (m_index == 0 && StartsAtCenter) ? HalfSwing : FullSwing;
        // Calculates the angle. A swing goes from one side to the other, but the last swing of a series ends in the middle.
        var from = m_index % 2 == 0 ? m_rolation : -m_rolation;
        var (start, change) = isLast ? (from, -from) : m_index == 0 && StartsAtCenter ? (0, -from) : (from, -2 * from);
        Node.LocalAngles = new Vector3(0, 0, Ease(MathF.Min(m_movetime, length), start, change, length));
        if (m_movetime <= length) return;
        m_movetime = 0;
        if (isLast) (m_isdelay, m_delaylasttime) = (true, TimeUtils.GetTime());
        else m_index++;
    }

    /// <summary>If this is false, the first swing starts at one side.</summary>
    protected abstract bool StartsAtCenter { get; }

    protected abstract float Ease(float t, float start, float change, float length);
}

/// <summary>Swings its node from side to side at a constant speed.</summary>
public sealed class RockTween() : SwingTween(6)
{
    protected override bool StartsAtCenter => false;

    protected override float Ease(float t, float start, float change, float length) => EaseFuntion.Linear(t, start, change, length);
}

/// <summary>Swings its node like a pendulum.</summary>
public sealed class ClockTween() : SwingTween(5)
{
    protected override bool StartsAtCenter => true;

    protected override float Ease(float t, float start, float change, float length) =>
        start == 0 ? EaseFuntion.QuadEaseOut(t, start, change, length)
        : start + change == 0 ? EaseFuntion.QuadEaseIn(t, start, change, length)
        : EaseFuntion.QuadEaseInOut(t, start, change, length);
}

/// <summary>Turns its node in steps, by the same angle each time, like the hand of a clock.</summary>
public sealed class ClockRoation : StepTween
{
    const float m_gapTime = 0.1f;

    Quaternion m_roation;

    public void SetAngle(int rotation)
    {
        m_roation = Angles.ToRotation(new Vector3(0, 0, rotation));
        m_isplaying = true;
    }

    protected override void Advance()
    {
        if (m_movetime <= m_gapTime) return;
        m_movetime = 0;
        Node.LocalRotation *= m_roation;
    }
}

public sealed class ShakingTween : StepTween
{
    int m_index, m_times;
    float m_rolation, m_oncetime;
    Vector3? m_origionengle;
    Action? m_fincal;

    /// <summary>Saves the node's current rotation, to which it returns after shaking.</summary>
    public void init() => m_origionengle = Node.LocalAngles;

    public void PlayForwad(float durationtime, int rocktimes, float rolation, Action? fincal)
    {
        m_times = rocktimes;
        m_rolation = rolation;
        m_oncetime = durationtime / rocktimes;
        m_fincal = fincal;
        StopAction();
        if (m_origionengle is null) init();
        m_index = 0;
        Begin();
    }

    public void StopAction()
    {
        if (m_origionengle is not { } angles) return;
        m_isplaying = false;
        Node.LocalAngles = angles;
    }

    protected override void Advance()
    {
        if (m_index >= m_times)
        {
            StopAction();
            m_fincal?.Invoke();
            return;
        }
        var side = m_index % 2 == 0 ? m_rolation : -m_rolation;
        Node.LocalAngles = new Vector3(0, 0, EaseFuntion.Linear(m_movetime, -side, 2 * side, m_oncetime));
        if (m_movetime <= m_oncetime) return;
        m_movetime = 0;
        m_index++;
    }
}

/// <summary>Shakes its node along an axis, around the node's current position.</summary>
public abstract class RockMoveTween(int direction) : StepTween
{
    [Authored] public int m_times = 6;

    int m_index;
    float m_distance, m_durationtime, m_delaytime;
    bool m_isdelay;

    public void PlayTween(float delaytime, float distance, float durationtime)
    {
        m_delaytime = delaytime;
        m_distance = distance;
        m_durationtime = durationtime;
        SaveHomePosition();
        m_index = 0;
        m_isdelay = delaytime > 0;
        Begin();
    }

    public void StopTween() => ReturnToHomePosition();

    protected override void Advance()
    {
        if (m_isdelay)
        {
            if (m_movetime < m_delaytime) return;
            m_isdelay = false;
            m_movetime = 0;
        }
        var length = m_durationtime / m_times;
        if (m_movetime <= length)
        {
            var home = On(direction, m_origionpos!.Value);
            var (from, to) = (m_index == 0 ? 0 : EndOffsetOf(m_index - 1), m_index == m_times ? 0 : EndOffsetOf(m_index));
            MoveTo(direction, home + EaseFuntion.Linear(m_movetime, from, to - from, length));
            return;
        }
        m_movetime = 0;
        if (++m_index > m_times) StopTween();
    }

    /// <summary>Returns the offset at which a movement ends. Even and odd movements go to opposite sides.</summary>
    float EndOffsetOf(int index) => index % 2 == 0 ? m_distance : -m_distance;
}

public sealed class RockLeftToRightTween() : RockMoveTween(0);

public sealed class RockTopToBottomTween() : RockMoveTween(1);
