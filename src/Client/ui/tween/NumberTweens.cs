namespace Client;

/// <summary>Makes a number hop up and drop back.</summary>
public sealed class NumApperaTween : WoxComponent
{
    public const float NUMAPPEAR_DIS_HEIGHT = 15;
    public const float CRITCALNUMAPPEAR_DIS_HEIGHT = 20;

    enum Phase { Idle, Rising, Falling }

    Phase m_actionStep;
    Vector3 m_fromVec, m_toVec;
    float m_halfDuration, m_movingTime;
    Action? m_finCall;

    public void Play(bool iscritical, float duration, Action? fincall)
    {
        m_halfDuration = duration / 2;
        m_movingTime = 0;
        m_finCall = fincall;
        m_actionStep = Phase.Rising;
        m_fromVec = Node.LocalPosition;
        m_toVec = m_fromVec + new Vector3(0, iscritical ? CRITCALNUMAPPEAR_DIS_HEIGHT : NUMAPPEAR_DIS_HEIGHT, 0);
    }

    protected override void OnUpdate()
    {
        if (m_actionStep == Phase.Idle) return;
        var (start, end) = m_actionStep == Phase.Rising ? (m_fromVec, m_toVec) : (m_toVec, m_fromVec);
        if (m_movingTime < m_halfDuration)
        {
            Node.LocalPosition = Vector3.Lerp(start, end, m_movingTime / m_halfDuration);
            m_movingTime += World.Clock.Delta;
            return;
        }
        m_movingTime = 0;
        Node.LocalPosition = end;
        if (m_actionStep == Phase.Rising)
        {
            if (Node.Get<UIRect>() is { } rect) rect.Alpha = 1;
            m_actionStep = Phase.Falling;
            return;
        }
        m_actionStep = Phase.Idle;
        CallOnce(ref m_finCall);
    }
}

/// <summary>Shows several texts in turn. Each text stays for some seconds, fades out, and is replaced by the next one.</summary>
public sealed class TwoLabelChangeTween : WoxComponent
{
    const float MOVE_TIME = 0.3f;

    [Authored] public int m_delaytime = 3;

    UILabel? m_showLb;
    IReadOnlyList<string> m_showstrs = [];
    IReadOnlyList<Color> m_showcolor = [];
    int m_index, m_delaylasttime;
    float m_movetime;
    bool m_isdelay, m_iscanPlaying;

    /// <param name="colours">The colours of the texts. If there are fewer colours than texts, the other texts keep the label's colour.</param>
    public void setShowTwoStr(UILabel label, IReadOnlyList<string> texts, IReadOnlyList<Color> colours)
    {
        m_showLb = label;
        m_showstrs = texts;
        m_showcolor = colours;
        RePlay();
    }

    public void stopPlay() => m_iscanPlaying = false;

    public void RePlay()
    {
        m_iscanPlaying = m_showstrs.Count > 0;
        if (m_iscanPlaying) Show(0);
    }

    protected override void OnUpdate()
    {
        if (!m_iscanPlaying) return;
        if (m_isdelay)
        {
            m_isdelay = TimeUtils.GetTime() - m_delaylasttime < m_delaytime;
            return;
        }
        m_movetime += World.Clock.Delta;
        m_showLb!.Alpha = EaseFuntion.Linear(m_movetime, 1, -1, MOVE_TIME);
        if (m_movetime > MOVE_TIME) Show((m_index + 1) % m_showstrs.Count);
    }

    void Show(int index)
    {
        m_index = index;
        m_movetime = 0;
        m_isdelay = true;
        m_delaylasttime = TimeUtils.GetTime();
        m_showLb!.Text = m_showstrs[index];
        if (index < m_showcolor.Count) m_showLb.Color = m_showcolor[index];
        else m_showLb.Alpha = 1;
    }
}

/// <summary>Turns an hourglass upside down again and again, with a rest after each turn.</summary>
public sealed class CountDownTween : WoxComponent
{
    const float PauseDuration = 0.4f, TurnDuration = 0.6f;

    int index;

    protected override void onCreated() => TurnOver();

    void TurnOver()
    {
        index = (index + 1) % 2;
        var start = new Vector3(0, 0, 180 * index);
        UIUtils.addRotationTween(Node, 0, PauseDuration, start, start + new Vector3(0, 0, 180), TurnDuration, false, TweenStyle.Once).SetFinished(TurnOver);
    }
}

/// <summary>Adds dots to a text one by one, again and again, to show that the player has to wait.</summary>
public sealed class LabelEllipsisTween : StepTween
{
    UILabel m_label = null!;
    string m_origionstr = "";
    int m_currentindex, m_totalindex;
    float m_intertime;

    public void SetLable(UILabel label) => m_label = label;

    public bool getIsPlaying() => m_isplaying;

    public void PlayForwad(string text, int totalindex, float intertime)
    {
        m_origionstr = text;
        m_totalindex = totalindex;
        m_intertime = intertime;
        // Fixes the text's left edge where it is when all dots are visible. Otherwise, a centred text would move with each added dot.
        Show(totalindex);
        m_label.Pivot = Pivot.Left;
        Show(0);
        Begin();
    }

    /// <summary>Changes the text in front of the animated dots. The new text appears the next time the number of dots changes.</summary>
    public void UpdateContent(string text) => m_origionstr = text;

    protected override void Advance()
    {
        if (m_movetime < m_intertime) return;
        m_movetime = 0;
        Show((m_currentindex + 1) % (m_totalindex + 1));
    }

    void Show(int dots)
    {
        m_currentindex = dots;
        m_label.Text = m_origionstr + new string('.', dots);
    }
}
