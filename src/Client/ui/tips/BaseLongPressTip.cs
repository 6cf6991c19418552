namespace Client;

/// <summary>Shows a tip while the player holds a finger on the widget, starting after a second. Scripts define the tip.</summary>
public class BaseLongPressTip : WoxComponent
{
    public const int LONGPRESS_SKILL_TIP = 1;
    const int m_durationtime = 1000;

    protected int m_tipId { get; private set; }
    protected int m_tiptype { get; private set; }
    /// <summary>The time at which the player pressed the widget, in milliseconds of real time.</summary>
    int m_lasttime;
    bool m_isinit;
    bool m_ispressed;

    public bool m_isshowtip { get; private set; }

    public void setData(int tipId, int tiptype)
    {
        (m_tipId, m_tiptype) = (tipId, tiptype);
        if (!m_isinit) _init();
    }

    void _init()
    {
        m_isinit = true;
        Node.Touched.Press += onPressAction;
    }

    void onPressAction(Node go, bool pressed)
    {
        m_ispressed = pressed;
        if (pressed) m_lasttime = Now;
        else HideTip();
    }

    static int Now => (int)TimeUtils.GetTimeStampMS(true);

    protected override void OnUpdate()
    {
        if (m_ispressed && !m_isshowtip && Now - m_lasttime > m_durationtime) DoShowTip();
    }

    public virtual void DoShowTip() => m_isshowtip = true;

    public virtual void HideTip()
    {
        m_isshowtip = false;
        TipsManager.Instance.DirectCloseItemTip();
    }

    protected override void onDisabled()
    {
        if (m_ispressed || m_isshowtip) HideTip();
        m_ispressed = false;
    }
}
