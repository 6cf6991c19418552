using System.Text.Json.Nodes;

namespace Client;

/// <summary>
/// Loads the news for the selected server. The news window opens automatically once per session. The player can also open it at any time.
/// </summary>
public sealed class NoticeManager : BaseManager<NoticeManager>
{
    /// <summary>The key of the setting that stores a hash of the last news that the player has read.</summary>
    public const string noticeKey = "Notice_Md5_Key";

    const float Seconds = 10;
    const int MaxRetries = 2;

    readonly List<Action> Events = [];
    List<NoticeVo>? m_data;
    bool isReqNotice;
    int mRetryTime;
    /// <summary>Whether to open the news window as soon as the news arrives.</summary>
    bool isneedopenwnd;
    /// <summary>
    /// Whether the game, and not the player, last tried to open the news window. If the player tries to open the window and there is no news, a
    /// message says so.
    /// </summary>
    bool isAutoOpened = true;
    bool ishadAutoOpened;
    string m_curMd5 = "";
    string m_lastMd5 = Preferences.GetString(noticeKey);

    public NoticeManager()
    {
        regist<NoticeWnd>(WndNameDefine.NOTICE);
        regist<NoticeInfoWnd>(WndNameDefine.NOTICEINFO_WND);
    }

    /// <summary>Returns the news, latest first. Null before the first response.</summary>
    public List<NoticeVo>? getNotices() => m_data;

    public bool hasNewNotice() => !isReqNotice && m_lastMd5 != m_curMd5;

    public void setNoticeRead()
    {
        m_lastMd5 = m_curMd5;
        Preferences.SetString(noticeKey, m_lastMd5);
        updateMainUI();
    }

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    public void updateMainUI() { }

    public void registEvent(Action listener) => Events.Add(listener);
    [ForScripts] public void unRegistEvent(Action listener) => Events.Remove(listener);

    public void startReqNotice()
    {
        if (isReqNotice) return;
        isReqNotice = true;
        getNoticeFromServer(onLoadSuccess, onLoadFaild);
    }

    public void tryReqNotice() => startReqNotice();

    /// <summary>Opens the news window once per session, unless the player has disabled this.</summary>
    public void autoOpenNoticeWnd()
    {
        if (ishadAutoOpened || !SettingManager.Instance.GetIsNeedShowAutoNotice()) return;
        ishadAutoOpened = true;
        openNoticeWnd(true);
    }

    public void openNoticeWnd(bool isauto)
    {
        (isAutoOpened, isneedopenwnd) = (isauto, true);
        if (!isReqNotice)
        {
            mRetryTime = 0;
            tryReqNotice();
        }
        else if (m_data is not null) DoWhenHadNoticeData();
    }

    public string getNoticeUrl() => ConfigValues.Setting(AppConfig.CONFIG_OF_ANNOUNCEMENT_REQUEST_URL);

    /// <summary>Requests the news once. Does not retry after an error.</summary>
    public void getNoticeFromServer(Action onSuccess, Action onFaild)
    {
        var languages = GameLanguageManager.Instance;
        var url = $"{getNoticeUrl()}{LoginManager.Instance.CurServerVo?.serverID ?? "0"}&language={languages.getLanShort(languages.Lan, false)}";
        WebLoader.Instance.loadText(url, answer =>
        {
            WebLoader.Instance.dispose(url);
            // Ignores the response if the session has ended since the request.
            if (Global.noticeMgr != this || !Global.isSessionOpen) return;
            if (TryReadNotices(answer.Text)) onSuccess();
            else onFaild();
        }, _ =>
        {
            if (Global.noticeMgr == this && Global.isSessionOpen) onFaild();
        }, Seconds);
    }

    bool TryReadNotices(string text)
    {
        try
        {
            if (WebReply.Ok(text)?["contents"] is not JsonArray contents) return false;
            NoticeVo[] notices = [.. contents.Select(NoticeVo.Read)];
            m_curMd5 = UtilsGame.MD5Encrypt(string.Concat(notices.Select(static notice => notice.context)));
            m_data = [.. notices.Reverse()];
        }
        catch (FormatException)
        {
            return false;
        }
        updateMainUI();
        return true;
    }

    void onLoadSuccess()
    {
        isReqNotice = false;
        foreach (var listener in Events.ToArray()) listener();
        DoWhenHadNoticeData();
    }

    void onLoadFaild()
    {
        if (Events.Count > 0) mRetryTime = 0;
        if (mRetryTime < MaxRetries)
        {
            mRetryTime++;
            getNoticeFromServer(onLoadSuccess, onLoadFaild);
            return;
        }
        isReqNotice = false;
        ShowNoNotice();
    }

    void DoWhenHadNoticeData()
    {
        if (!isneedopenwnd) return;
        isneedopenwnd = false;
        if (m_data is [var only]) PopWindowManager.Instance.open(WndNameDefine.NOTICEINFO_WND, [only]);
        else if (m_data is { Count: > 1 }) PopWindowManager.Instance.open(WndNameDefine.NOTICE);
        else ShowNoNotice();
    }

    void ShowNoNotice()
    {
        if (!isAutoOpened) Notify("Notice_Not_Exist");
    }
}
