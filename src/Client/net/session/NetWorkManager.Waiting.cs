namespace Client;

// What waits for an answer, and what happens when none comes.
public sealed partial class NetWorkManager
{
    public void recv_user_request_info_s2c(user_request_info_s2c msg) => unlockMsg(msg.sn);

    public void recordRequestMsg(uint sn, bool isLock)
    {
        if (m_recordList.Exists(wait => wait.p_sn == sn)) return;
        m_recordList.Add(new WaitMsg(sn, isLock));
        if (isLock) Host.HoldScreen(true);
    }

    /// <summary>Ends a request. The last one that held the screen gives it back.</summary>
    public void unlockMsg(uint sn)
    {
        Global.httpClietnMgr.deleteMsg(sn);
        m_recordList.RemoveAll(wait => wait.p_sn == sn);
        if (IsWaiting) return;
        if (m_isShowError)
        {
            m_isShowError = false;
            Host.EndReconnectQuestion();
        }
        Host.HoldScreen(false);
    }

    /// <summary>While the player waits, they decide. Otherwise the request simply goes out again.</summary>
    public void onHttpRequestError()
    {
        if (IsWaiting) showReconnectDialog();
        else Global.httpClietnMgr.reTrySend();
    }

    public void showReconnectDialog()
    {
        Host.HoldScreen(false);
        m_isShowError = Host.AskReconnect(Reconnect, ReturnToLogin, Global.httpClietnMgr.NoRoom);
        if (m_isShowError) return;
        Host.HoldScreen(true);
        Global.httpClietnMgr.reTrySend();
    }

    /// <summary>A request holds the screen until its answer comes.</summary>
    public bool IsWaiting => m_recordList.Exists(wait => wait.p_isLock);

    /// <summary>Looks for another way to the server, and tries again whether there is one or not.</summary>
    void Reconnect()
    {
        m_isShowError = false;
        Host.HoldScreen(true);
        Host.FindServer(Global.httpClietnMgr.getIp(), Global.httpClietnMgr.reTrySend);
    }

    void ReturnToLogin()
    {
        m_isShowError = false;
        Host.ReturnToLogin();
    }
}
