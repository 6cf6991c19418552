namespace Client;

// Opens conversations, for lessons and for other features.
partial class GuideManager
{
    /// <summary>Whether a conversation is open that must close when the lesson ends.</summary>
    bool m_hadopentalkwnd;

    /// <summary>For scripts, which open some of its windows under names of their own.</summary>
    public GuideShow Show => m_showMgr;

    /// <param name="finAct">Called when the conversation is over, however it ends.</param>
    public void OpenTalkWnd(int talkId, Action? finAct)
    {
        m_hadopentalkwnd = true;
        OpenUnGuildeTalkWnd(talkId, finAct);
    }

    /// <summary>Opens a conversation that stays open when a lesson ends.</summary>
    public void OpenUnGuildeTalkWnd(int talkId, Action? finAct) => OpenTalk(finAct, talkId);

    /// <summary>Opens a conversation without darkening the scene behind it.</summary>
    internal void OpenTalkInLight(int talkId, Action? finAct) => OpenTalk(finAct, talkId, GuideDefine.TalkOpenType.NoBlackBg);

    static void OpenTalk(Action? finAct, params object?[] list)
    {
        // Calls back immediately if the window is refused, since it would never do so itself.
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.SCENARIOTALK_WND_NAME, _ => finAct?.Invoke(), list)) finAct?.Invoke();
    }

    /// <summary>Opens the conversation of a paragraph, starting with its lowest line number.</summary>
    public void OpenTalkParagraph(int parag, Action? finAct) => OpenTalkWnd(
        talk_show_config.Instance._table.Where(line => int.TryParse(line.group, CultureInfo.InvariantCulture, out var group) && group == parag)
            .Select(static line => line.Number).DefaultIfEmpty(int.MaxValue).Min(), finAct);

    /// <summary>Shows the next line. Returns false if there is none.</summary>
    public bool showNextTalk() => m_showMgr.showNextTalk();

    /// <summary>Hides the conversation without ending it, or shows it again.</summary>
    public void setTalkShow(bool isshow) => m_showMgr.setTalkShow(isshow);
}
