namespace Client;

// What waits for an answer, and what happens when none comes.
public sealed partial class NetWorkManager
{
    public void recv_user_request_info_s2c(user_request_info_s2c msg) => unlockMsg(msg.sn);

    public void recordRequestMsg(uint sn, bool isLock)
    {
        if (m_recordList.Exists(wait => wait.p_sn == sn)) return;
        m_recordList.Add(new WaitMsg(sn, isLock));
        if (isLock) Global.loadingMgr.ShowLoading(LoadingType.MSG);
    }

    /// <summary>Ends a request. The last one that held the screen gives it back.</summary>
    public void unlockMsg(uint sn)
    {
        Global.httpClietnMgr.deleteMsg(sn);
        m_recordList.RemoveAll(wait => wait.p_sn == sn);
        if (IsAnyLocked()) return;
        if (m_isShowError)
        {
            m_isShowError = false;
            Global.popWndMgr.hide(WndNameDefine.TOP_DIALOG, false);
        }
        Global.loadingMgr.HideLoading(LoadingType.MSG);
    }

    /// <summary>While the player waits, they decide. Otherwise the request simply goes out again.</summary>
    public void onHttpRequestError()
    {
        if (IsAnyLocked()) showReconnectDialog();
        else Global.httpClietnMgr.reTrySend();
    }

    public void showReconnectDialog()
    {
        Global.loadingMgr.HideLoading(LoadingType.MSG);
        m_isShowError = Global.dialogMgr.ShowTopDialog(new DialogArgs
        {
            info = Global.languageMgr.getLanStr("NetWork_RECONNECT_TIP_STR"),
            btnRightstr = Global.languageMgr.getLanStr("NetWork_RECONNECT_CONTINUE"),
            btnLeftstr = Global.languageMgr.getLanStr("DIALOG_RETURN_LOGIN"),
            btnLeftIconstr = "bead_petrol",
            btnRightIconstr = "bead_ember",
            btnRightFunc = _ => Reconnect(),
            btnLeftFunc = _ => ReturnToLogin(),
            IsShowcloseBtn = false,
        });
        if (m_isShowError) return;
        Global.loadingMgr.ShowLoading(LoadingType.MSG);
        Global.httpClietnMgr.reTrySend();
    }

    bool IsAnyLocked() => m_recordList.Exists(wait => wait.p_isLock);

    /// <summary>Looks for another way to the server, and tries again whether there is one or not.</summary>
    void Reconnect()
    {
        m_isShowError = false;
        Global.loadingMgr.ShowLoading(LoadingType.MSG);
        if (ServerGateMgr.Instance.isOpen) ServerGateMgr.Instance.serverDiscountHook();
        else Global.loginMgr.serverDiscountHook(Global.httpClietnMgr.getIp());
        Global.loginMgr.checkServerConnected(_ => Global.httpClietnMgr.reTrySend());
    }

    void ReturnToLogin()
    {
        m_isShowError = false;
        GameStart.Instance.restartGame(false);
    }
}
