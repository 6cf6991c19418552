namespace Client;

/// <summary>A speech bubble that slides in from above and disappears after a while.</summary>
[Template("MainUI/MainTalk")]
public sealed partial class MainUITalkUI : WoxComponent
{
    // The seconds by which the animation advances per frame, however long the frame takes.
    const float Step = (float)Clock.Step;
    const float m_playtalkstaytime = 2.5f, m_playintime = 0.2f, m_startposY = 170;

    [Node("favnode/favBtn")] Node favBtn;
    [Node("talkpanel")] Node talkpanel;
    [Node("talkpanel/talknode")] Node talknode;
    [Node("talkpanel/talknode/talkbgsp/talkLb")] UILabel talkLb;

    bool m_isinit;
    bool m_isplaytalking;
    float m_playtalktime;
    Action? m_endcallfunc;

    public void InitUI()
    {
        if (m_isinit) return;
        m_isinit = true;
        favBtn.OnClick(static () => FlyWordManager.Instance.showNotOpen());
    }

    /// <param name="endcall">Called once, when the text disappears or is replaced.</param>
    public void showTalk(string talkstr, Action? endcall)
    {
        var replaced = m_isplaytalking ? m_endcallfunc : null;
        m_endcallfunc = null;
        replaced?.Invoke();
        (m_isplaytalking, m_playtalktime, m_endcallfunc) = (true, 0, endcall);
        talkpanel.Active = true;
        talkLb.Text = talkstr;
        Place(m_startposY);
    }

    protected override void OnUpdate()
    {
        if (!m_isplaytalking) return;
        m_playtalktime += Step;
        if (m_playtalktime > m_playtalkstaytime + m_playintime)
        {
            End();
            return;
        }
        Place(EaseFuntion.QuadEaseOut(m_playtalktime, m_startposY, -m_startposY, m_playintime));
    }

    void Place(float height) => talknode.LocalPosition = new Vector3(talknode.LocalPosition.X, height, 0);

    void End()
    {
        m_isplaytalking = false;
        talkpanel.Active = false;
        CallOnce(ref m_endcallfunc);
    }
}
