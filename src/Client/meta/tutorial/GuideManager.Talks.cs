using System.Globalization;

namespace Client;

// Talks, for lessons and for everybody else.
partial class GuideManager
{
    /// <summary>A talk that ends together with the lesson.</summary>
    bool m_hadopentalkwnd;

    /// <summary>For scripts, which open some of its windows by names of their own.</summary>
    public GuideShow Show => m_showMgr;

    /// <param name="finAct">Called when the talk is over, however it ends.</param>
    public void OpenTalkWnd(int talkId, Action? finAct)
    {
        m_hadopentalkwnd = true;
        OpenUnGuildeTalkWnd(talkId, finAct);
    }

    /// <summary>The same, but it goes on when a lesson ends.</summary>
    public void OpenUnGuildeTalkWnd(int talkId, Action? finAct) => OpenTalk(finAct, talkId);

    /// <summary>What is spoken of stands behind who talks, and does not go dark.</summary>
    internal void OpenTalkInLight(int talkId, Action? finAct) => OpenTalk(finAct, talkId, GuideDefine.TalkOpenType.NoBlackBg);

    static void OpenTalk(Action? finAct, params object?[] list)
    {
        // Nobody calls back for a window that is refused.
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.SCENARIOTALK_WND_NAME, _ => finAct?.Invoke(), list)) finAct?.Invoke();
    }

    /// <summary>The talk of a paragraph begins with its smallest number.</summary>
    public void OpenTalkParagraph(int parag, Action? finAct) => OpenTalkWnd(
        talk_show_config.Instance._table.Where(line => int.TryParse(line.group, CultureInfo.InvariantCulture, out var group) && group == parag)
            .Select(static line => line.Number).DefaultIfEmpty(int.MaxValue).Min(), finAct);

    /// <summary>A step on in the talk that is open. False when there is none, or none any more.</summary>
    public bool showNextTalk() => m_showMgr.showNextTalk();

    /// <summary>Hides the talk without ending it, or shows it again.</summary>
    public void setTalkShow(bool isshow) => m_showMgr.setTalkShow(isshow);
}
