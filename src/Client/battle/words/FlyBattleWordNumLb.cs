namespace Client;

/// <summary>A number above a fighter. Its digits pop up one after the other, stay, and fade together.</summary>
[Template("Battle/Digits")]
public sealed partial class FlyBattleWordNumLb : WoxComponent
{
    public enum FlyBattleWordNumType { DAMAGE = 1, CURE = 2, SHIELD = 3 }

    enum Step { Idle, Appear, Stay, Disappear }

    const float m_interduration = 0.06f;
    const float NUMSSTAYTIME = 0.3f;
    const float NUMDISAPPEARTIME = 0.3f;
    const float PopTime = 0.2f;
    const int CRITCALNUMWIDTH = 28;
    const int NORMALNUMWIDTH = 22;

    [Node(".")] UIWidget m_widget;
    [Node] UISprite numsp;

    /// <summary>The sprites for digits. Those of the current number come first, and the others are kept for longer numbers.</summary>
    readonly List<UISprite> m_numsps = [];
    string m_shownums = "";
    FlyBattleWordNumType m_showtype = FlyBattleWordNumType.DAMAGE;
    bool m_iscritical;
    Step m_stepIndex;
    float m_steptime;
    int m_playindex;

    public Action? p_showEndCall { get; set; }

    int m_numwidth => m_iscritical ? CRITCALNUMWIDTH : NORMALNUMWIDTH;

    public void setShowType(FlyBattleWordNumType numtype, bool iscritical) => (m_showtype, m_iscritical) = (numtype, iscritical);

    /// <summary>Sets the number, which is shown without a minus sign. Nothing is shown for 0.</summary>
    public void setData(long shownum, bool show)
    {
        m_shownums = shownum == 0 ? "" : shownum.ToString(CultureInfo.InvariantCulture).TrimStart('-');
        if (show) PlayShow();
    }

    /// <summary>Returns the x-coordinate that the first digit needs so that the number is centred.</summary>
    public float GetNumStartPosX() => m_numwidth * (m_shownums.Length - 1) * -0.5f;

    public void PlayShow()
    {
        foreach (var digit in m_numsps) digit.Node.Active = false;
        m_widget.Alpha = 1;
        for (var i = 0; i < m_shownums.Length; i++) ShowDigit(i);
        m_playindex = 0;
        Go(Step.Appear);
        ShowNext();
    }

    protected override void OnUpdate()
    {
        if (m_stepIndex == Step.Idle) return;
        m_steptime += World.Clock.Delta;
        switch (m_stepIndex)
        {
            case Step.Appear when m_steptime >= m_interduration:
                ShowNext();
                break;
            case Step.Stay when m_steptime >= NUMSSTAYTIME:
                Go(Step.Disappear);
                break;
            case Step.Disappear:
                m_widget.Alpha = EaseFuntion.QuartEaseIn(m_steptime, 1, -1, NUMDISAPPEARTIME);
                if (m_steptime >= NUMDISAPPEARTIME) End();
                break;
        }
    }

    void Go(Step step) => (m_stepIndex, m_steptime) = (step, 0);

    void ShowNext()
    {
        m_steptime = 0;
        if (m_playindex < m_shownums.Length) m_numsps[m_playindex++].Node.GetOrAdd<NumApperaTween>().Play(m_iscritical, PopTime, null);
        else Go(Step.Stay);
    }

    void ShowDigit(int index)
    {
        if (index == m_numsps.Count) m_numsps.Add(numsp.Node.Clone().Get<UISprite>()!);
        var digit = m_numsps[index];
        digit.SpriteName = SpritePrefix + m_shownums[index];
        // Places the digits from left to right, even if the interface is mirrored for Arabic.
        digit.Node.LocalPosition = new Vector3((GetNumStartPosX() + m_numwidth * index) * (World.Ui.View.IsMirrored ? -1 : 1), 0, 0);
        digit.Node.Active = true;
    }

    string SpritePrefix => m_showtype switch
    {
        FlyBattleWordNumType.CURE => "lv_",
        FlyBattleWordNumType.SHIELD => "lan_",
        _ => "hong_",
    };

    void End()
    {
        Go(Step.Idle);
        foreach (var digit in m_numsps) digit.Node.Active = false;
        p_showEndCall?.Invoke();
    }
}
