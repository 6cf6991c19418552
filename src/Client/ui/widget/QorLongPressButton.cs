namespace Client;

/// <summary>
/// A button that runs its action once when it is tapped, and repeatedly while it is held. Also has callbacks for the start and the end of a press.
/// They receive the node, and whether the press was a long one.
/// </summary>
public sealed class QorLongPressButton : WoxComponent
{
    const float m_maxpresstime = 0.8f;
    const float m_maxuseitemtime = 0.2f;

    public Action<Node, bool>? p_startAction;
    public Action<Node, bool>? p_pressAction;
    public Action<Node, bool>? p_finishAction;

    bool m_ispress;
    bool m_ispressAction;
    float m_pressduratime;
    float m_useitemduratime;

    /// <summary>Ends the press and calls the finish action, for example when there is nothing left to use.</summary>
    public void dofinishAction()
    {
        p_finishAction?.Invoke(Node, m_ispressAction);
        stopPressAction();
    }

    /// <summary>Cancels the press without calling the finish action.</summary>
    public void stopPressAction()
    {
        m_ispress = m_ispressAction = false;
        m_pressduratime = m_useitemduratime = 0;
    }

    protected override void onCreated() => Node.OnPress(Press);

    protected override void onDisabled() => stopPressAction();

    void Press(bool pressed)
    {
        if (!pressed)
        {
            if (!m_ispress) return;
            if (!m_ispressAction) doPressAction();
            // Does nothing more if the action itself has ended the press, for example because nothing is left to use.
            if (m_ispress) dofinishAction();
            return;
        }
        if (!m_ispress) p_startAction?.Invoke(Node, true);
        m_ispress = true;
        m_pressduratime = 0;
    }

    protected override void OnUpdate()
    {
        if (m_ispress && !m_ispressAction) WaitForRepeats();
        if (!m_ispress || !m_ispressAction) return;
        m_useitemduratime += World.Clock.Delta;
        if (m_useitemduratime <= m_maxuseitemtime) return;
        m_useitemduratime = 0;
        doPressAction();
    }

    void WaitForRepeats()
    {
        m_pressduratime += World.Clock.Delta;
        if (m_pressduratime <= m_maxpresstime) return;
        m_ispressAction = true;
        m_useitemduratime = 0;
        doPressAction();
    }

    void doPressAction() => p_pressAction?.Invoke(Node, m_ispressAction);
}
