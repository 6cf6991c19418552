namespace Client;

partial class GuideManager
{
    bool m_hadopentalkwnd;

    /// <summary>Nobody talks yet, so the talk is over at once.</summary>
    public void OpenTalkWnd(int talkId, Action? fincall) => fincall?.Invoke();

    /// <summary>The same for a talk of several people.</summary>
    public void OpenTalkParagraph(int paragraphId, Action? fincall) => fincall?.Invoke();

    public bool showNextTalk() => m_showMgr.showNextTalk();

    public void setTalkShow(bool isshow) => m_showMgr.setTalkShow(isshow);
}
