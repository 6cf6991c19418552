namespace Client;

/// <summary>Slides its node away while it fades out, and can bring it back.</summary>
public sealed class MoveDisAppearTween : StepTween
{
    /// <summary>An easing function with the same parameters as those in <see cref="EaseFuntion"/>.</summary>
    public delegate float methonDelegate(float t, float b, float c, float d);

    float m_distance, m_durationtime;
    int m_direction;
    bool m_isreverse, m_isplayforwadend;
    methonDelegate m_methonAction = EaseFuntion.Linear;
    Action? m_finishAction;

    float HomeCoordinate => On(m_direction, m_origionpos ?? Node.LocalPosition);

    public bool getIsPlaying() => m_isplaying;
    public bool getIsPlayForwad() => m_isplaying && !m_isreverse;
    [ForScripts] public bool getIsPlayReverse() => m_isplaying && m_isreverse;
    /// <summary>Whether the node has slid away and has not returned yet.</summary>
    [ForScripts] public bool getIsPlayForwadEnd() => m_isplayforwadend;

    public bool canPlay() => !m_isplayforwadend && !getIsPlayForwad();

    /// <summary>Sets how the node slides away. Saves its current position, to which it returns later.</summary>
    public void SetDisAppearData(float distance, float time, int direction, methonDelegate? methonAction)
    {
        m_distance = distance;
        m_durationtime = time;
        m_direction = direction;
        m_methonAction = methonAction ?? EaseFuntion.Linear;
        m_origionpos = Node.LocalPosition;
    }

    public void PlayForwad(Action? action) => Play(false, action);
    public void PlayReverse(Action? action) => Play(true, action);

    /// <summary>Brings the node back immediately, without an animation and without calling the finish action.</summary>
    public void StopAction()
    {
        ReturnToHomePosition();
        SetAlpha(1);
        m_isplayforwadend = false;
    }

    public void setFinish()
    {
        m_isplaying = false;
        SetAlpha(m_isreverse ? 1 : 0);
        if (m_isreverse) ReturnToHomePosition();
        m_isplayforwadend = !m_isreverse;
        if (!m_isreverse) MoveTo(m_direction, HomeCoordinate + m_distance);
        m_finishAction?.Invoke();
    }

    protected override void Advance()
    {
        if (m_movetime > m_durationtime) setFinish();
        else Draw();
    }

    void Play(bool isreverse, Action? action)
    {
        m_origionpos ??= Node.LocalPosition;
        m_isreverse = isreverse;
        m_finishAction = action;
        m_isplayforwadend = false;
        Begin();
        Draw();
    }

    void Draw()
    {
        var progress = m_methonAction(m_movetime, 0, 1, m_durationtime);
        if (m_isreverse) progress = 1 - progress;
        SetAlpha(1 - progress);
        MoveTo(m_direction, HomeCoordinate + m_distance * progress);
    }
}
