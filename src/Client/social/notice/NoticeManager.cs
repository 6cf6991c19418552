namespace Client;

/// <summary>The news of the town. Nobody has written any yet.</summary>
public sealed class NoticeManager : BaseManager<NoticeManager>
{
    /// <summary>Asks for the news of the chosen server, once a session.</summary>
    public void startReqNotice() { }

    /// <summary>Shows the news unasked, once a session, to players who like that.</summary>
    public void autoOpenNoticeWnd() { }

    public void openNoticeWnd(bool isAuto)
    {
        if (!isAuto) FlyWordManager.Instance.showSystemTipsWithLanguageKey("Notice_Not_Exist");
    }
}
