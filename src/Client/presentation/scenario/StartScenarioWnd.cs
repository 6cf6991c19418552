namespace Client;

/// <summary>Shows the story at the start of the prologue. If the player taps, a button for skipping the story appears.</summary>
public sealed partial class StartScenarioWnd : BaseWnd
{
    const float SkipButtonSeconds = 3;

    [Node("clickbg")] Node m_clickbg;
    [Node("jumpnode")] Node m_jumpnode;
    [Node("jumpnode/jumpBtn")] Node m_jumpBtn;

    bool m_isshowjump;
    float m_showjumptime;

    protected override void init()
    {
        Node.Add<GalgameScenarioActor>().p_FinCall = onRunFin;
        m_jumpnode.Active = false;
    }

    protected override void registEvent()
    {
        m_jumpBtn.OnClick(OnClickJump);
        m_clickbg.OnClick(onClickBg);
    }

    /// <summary>Does not call the base method, which would notify the tutorial of this window too early.</summary>
    public override void completedOpen() => WorldManager.Instance.hideLoginGame();

    protected override void OnUpdate()
    {
        if (!m_isshowjump) return;
        m_showjumptime += World.Clock.Delta;
        if (m_showjumptime > SkipButtonSeconds) m_jumpnode.Active = m_isshowjump = false;
    }

    void OnClickJump(Node node) => onRunFin();

    void onClickBg(Node node)
    {
        m_jumpnode.Active = m_isshowjump = true;
        m_showjumptime = 0;
    }

    /// <summary>Closes the window. The code that opened it then continues the prologue.</summary>
    static void onRunFin() => PopWindowManager.Instance.hide(WndNameDefine.START_SCENARIO_WND, false);
}
