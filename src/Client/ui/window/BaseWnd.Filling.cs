namespace Client;

// Fills the window: stores the arguments, loads the window's own assets, and then shows the contents.
public abstract partial class BaseWnd
{
    bool m_isinit;
    bool m_isinsertpopwnd;
    bool m_isresLoadfin;
    bool m_isinitWnd;
    bool m_isfirstload = true;
    bool m_isaddtootherwnd;
    string m_parentname = "";

    /// <summary>
    /// Attaches this window to a parent window. It closes together with the parent and has the same depth. Must be called before
    /// <see cref="setData"/>.
    /// </summary>
    public void SetIsAddToOtherWnd(bool isaddtownd, string otherwndname)
    {
        m_isaddtootherwnd = isaddtownd;
        if (isaddtownd) m_parentname = otherwndname;
    }

    public bool GetIsBaseWndTriggerComplete() => m_isresLoadfin && m_isinsertpopwnd && m_isinitWnd;

    public bool getIsNeedDoNextGuide() => getIsCloseNeedDoNextGuide(MyWndname);

    public static bool getIsCloseNeedDoNextGuide(string name) => !WndNameDefine.GUIDE_IGNORE_ON_WND_OPENED.Contains(name);

    void Fill(object?[] list)
    {
        InitData(list);
        OnArguments();
        _procInit();
        initWithOutLoad();
        if (m_isfirstload)
        {
            m_isfirstload = false;
            initTitle();
            loadDependAsset();
            return;
        }
        // Returns if the window's assets are still loading. The window is filled when they have arrived.
        if (!m_isresLoadfin) return;
        initWnd();
        m_isinitWnd = true;
        onTriggerComplete();
    }

    void _procInit()
    {
        if (m_isinit) return;
        init();
        if (m_baseWndTitle is not null) (m_closeBtn, m_closeToMainUIBtn) = (m_baseWndTitle.p_closeBtn, m_baseWndTitle.p_closeToMainUIBtn);
        m_closeBtn ??= Node.Find("closeBtn");
        BindButtons();
        FullScreenImage.Apply(Node);
        initTweenTrans();
        playOpenTween(0);
        initFixLb();
        m_isinit = true;
    }

    void LoadFinsh(object?[] objects, object?[]? list)
    {
        // The newly loaded assets are at the end of the list. Moves them to the start, because scripts access them by their index there.
        m_nsyncObjList.RemoveRange(m_nsyncObjList.Count - objects.Length, objects.Length);
        m_nsyncObjList.InsertRange(0, objects);
        try
        {
            if (list is [AssetFields fields]) fields.Fill(objects.AsSpan(objects.Length - fields.Paths.Count));
            FinishLoading();
            onTriggerComplete();
        }
        catch (Exception e)
        {
            Log.Exception(e, "window " + MyWndname);
            PopWindowManager.Instance.Fail(MyWndname, e.Message);
        }
    }

    void FinishLoading()
    {
        onInitLoadCompleted();
        m_isresLoadfin = true;
        BindButtons();
        registEvent();
        // Removes texts about recent gains, which would float across the new window.
        if (!PopWindowManager.getIsUIWnd(MyWndname)) Global.flyWordMgr?.destoryAllattrFly();
        initWnd();
        m_isinitWnd = true;
        HideUntilFilled();
    }

    /// <summary>
    /// Hides the window until it has been filled. Windows whose <see cref="setData"/> does not call the base method are never hidden, because this
    /// class does not notice when they have been filled.
    /// </summary>
    internal void HideUntilFilled() => Node.Get<UIPanel>()?.IsHidden = IsFilling;

    /// <summary>Whether the window still waits for its own assets. Until they arrive, the player can only close it.</summary>
    bool IsFilling => !m_isfirstload && !m_isinitWnd;

    /// <summary>Whether the player may click a node of this window. Before the window is filled, this is only true for the buttons that close it.</summary>
    internal bool CanBeClicked(Node node) => !IsFilling || node == m_closeBtn || node == m_closeToMainUIBtn;

    void NotifyGuide()
    {
        var guide = GuideManager.Instance;
        switch (MyWndname)
        {
            case WndNameDefine.GUIDE_WND_NAME:
                return;
            case WndNameDefine.BUY_MONEY_WND or WndNameDefine.NEW_FUNC_OPEN_NAME or WndNameDefine.NEW_GOOGLE_OPEN_NAME:
                guide.stopGuide();
                return;
            case WndNameDefine.COMMON_DIALOG or WndNameDefine.TOP_DIALOG or WndNameDefine.LOGOUT_ACCOUNT_INFO_WND:
                guide.HideCurGuideShow();
                return;
        }
        if (!getIsNeedDoNextGuide()) return;
        guide.OnWindowOpened(MyWndname);
        if (MyWndname == WndNameDefine.BOX_REWARD_SUCCESS_WND) guide.HideCurGuideShow();
        // GameStart runs the delayed action, because the window may be closed before the delay ends.
        GameStart.Instance.DelayCall(0.01f, static () =>
        {
            if (Global.isSessionOpen) GuideManager.Instance.AdjustOnlyCurGuideShow();
        });
        guide.OnAppeared(MyWndname, Subject);
    }
}
