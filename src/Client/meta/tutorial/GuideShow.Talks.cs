namespace Client;

// Opens and closes the windows for conversations, both for the tutorial and for other features.
partial class GuideShow
{
    ScenarioTalkWnd? m_scenariontalkwnd;
    ScenarioOptionWnd? m_optionWnd;
    TalkLogWnd? m_TalkLogWnd;
    FirstScenarioWnd? m_firstScenarioWnd;
    /// <summary>Whether the conversation must be hidden as soon as it has loaded.</summary>
    bool m_ishidetalkwnd;

    void registTalkWnds()
    {
        var windows = PopWindowManager.Instance;
        windows.registFunc(WndNameDefine.SCENARIOTALK_WND_NAME, openScenarioTalkWnd, closeScenarioTalkWnd);
        windows.registFunc(WndNameDefine.SCENARIO_OPTION_WND, openScenarioOptionWnd, closeScenarioOptionWnd);
        windows.registFunc(WndNameDefine.TALK_LOG_WND, openTalkLogWnd, closeTalkLogWnd);
    }

    public bool showNextTalk() => m_scenariontalkwnd?.onShowNextTalk() ?? false;

    public void setTalkShow(bool isshow)
    {
        m_ishidetalkwnd = !isshow && m_scenariontalkwnd is null && PopWindowManager.Instance.isOpen(WndNameDefine.SCENARIOTALK_WND_NAME);
        m_scenariontalkwnd?.setTalkShow(isshow);
    }

    void ResetTalkHiding() => m_ishidetalkwnd = false;

    public BaseWnd openScenarioTalkWnd(Template[] templates, object?[]? list)
    {
        m_scenariontalkwnd = templates[0].Create(UIManager.Instance.tipsLayer).Add<ScenarioTalkWnd>();
        var window = m_scenariontalkwnd;
        window.setData(list);
        if (m_ishidetalkwnd) setTalkShow(false);
        return window;
    }

    public void closeScenarioTalkWnd(object?[]? list)
    {
        DestroyWindow(ref m_scenariontalkwnd);
        PopWindowManager.Instance.hide(WndNameDefine.SCENARIO_OPTION_WND, false);
    }

    public BaseWnd openScenarioOptionWnd(Template[] templates, object?[]? list)
    {
        m_optionWnd = templates[0].Create(UIManager.Instance.uiEffectLayer).Add<ScenarioOptionWnd>();
        m_optionWnd.setData(list?[..1]);
        return m_optionWnd;
    }

    public void closeScenarioOptionWnd(object?[]? list) => DestroyWindow(ref m_optionWnd);

    public BaseWnd openTalkLogWnd(Template[] templates, object?[]? list)
    {
        m_TalkLogWnd = templates[0].Create(UIManager.Instance.tipsLayer).Add<TalkLogWnd>();
        m_TalkLogWnd.setData(list?[..1]);
        return m_TalkLogWnd;
    }

    public void closeTalkLogWnd(object?[]? list) => DestroyWindow(ref m_TalkLogWnd);

    /// <summary>Creates the window for the end of the prologue. Only scripts call this method.</summary>
    public BaseWnd openFirstScenarioWnd(Template[] templates, object?[]? list) =>
        m_firstScenarioWnd = templates[0].Create(UIManager.Instance.uiEffectLayer).Add<FirstScenarioWnd>();

    public void closeFirstScenarioWnd(object?[]? list) => DestroyWindow(ref m_firstScenarioWnd);

    static void DestroyWindow<T>(ref T? window) where T : BaseWnd
    {
        window?.toDestory();
        window = null;
    }
}
