namespace Client;

// The requests that wait for a response, and what happens if there is none.
public sealed partial class NetWorkManager
{
    public void recv_user_request_info_s2c(user_request_info_s2c msg) => unlockMsg(msg.sn);

    public void recordRequestMsg(uint sn, bool isLock)
    {
        if (m_recordList.Exists(wait => wait.p_sn == sn)) return;
        m_recordList.Add(new WaitMsg(sn, isLock));
        if (isLock) Host.HoldScreen(true);
    }

    /// <summary>Ends a request. Releases the screen if no other request blocks it.</summary>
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

    /// <summary>Asks the player what to do if a request blocks the screen. Otherwise just sends the failed request again.</summary>
    public void onHttpRequestError()
    {
        if (IsWaiting) showReconnectDialog();
        else Global.httpClietnMgr.reTrySend();
    }

    public void showReconnectDialog()
    {
        Host.HoldScreen(false);
        m_isShowError = Host.AskReconnect(Reconnect, ReturnToLogin, Global.httpClietnMgr.StorageError);
        if (m_isShowError) return;
        Host.HoldScreen(true);
        Global.httpClietnMgr.reTrySend();
    }

    /// <summary>Whether a request blocks the screen until its response has arrived.</summary>
    public bool IsWaiting => m_recordList.Exists(wait => wait.p_isLock);

    /// <summary>Looks for another route to the server. Then sends the request again, whether or not there is one.</summary>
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
