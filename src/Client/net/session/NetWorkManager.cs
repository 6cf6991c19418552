namespace Client;

/// <summary>
/// Sends all requests of the client and registers its message handlers. Also manages the push channel, and what the player sees while a response is
/// missing.
/// </summary>
public sealed partial class NetWorkManager : BaseManager<NetWorkManager>
{
    public const int TICKET_RECV_TIME = 10;
    public const int UPDATE_TIME_MS = 5000;

    /// <summary>The interval between two heartbeats while a script has requested more frequent updates.</summary>
    const float FastHeartbeatSeconds = 3f;

    readonly List<WaitMsg> m_recordList = [];
    int m_tcpHandler;
    int m_httpHandler;

    public readonly record struct WaitMsg(uint p_sn, bool p_isLock);

    static INetHost Host => GameInterface.netHost!;

    public NetWorkManager()
    {
        m_nor_socket = new CSocket(SocketFunctionType.E_NOR_TCP);
        m_nor_socket.RegistNetWorkStateListener(onTcpNetStatu);
        AddHandler(tcp_connect_s2c.MSG_ID, msg => recv_tcp_connect_s2c((tcp_connect_s2c)msg));
        AddHandler(tcp_connect_success_s2c.MSG_ID, msg => recv_tcp_connect_success_s2c((tcp_connect_success_s2c)msg));
        AddHandler(tcp_server_disconnect_s2c.MSG_ID, msg => recv_tcp_server_disconnect_s2c((tcp_server_disconnect_s2c)msg));
        AddHandler(tcp_serial_number_s2c.MSG_ID, msg => recv_tcp_serial_number_s2c((tcp_serial_number_s2c)msg));
        AddHandler(heart_beat_s2c.MSG_ID, msg => recv_heart_beat_s2c((heart_beat_s2c)msg));
        AddHandler(user_request_info_s2c.MSG_ID, msg => recv_user_request_info_s2c((user_request_info_s2c)msg));
        StartTimer();
    }

    /// <summary>Whether the server's address is known. Requests are dropped until then.</summary>
    public bool IsInit { get; private set; }

    /// <summary>Whether the reconnect dialog is open.</summary>
    public bool m_isShowError { get; private set; }

    /// <summary>Whether the screen is blocked by a request whose response has not arrived yet.</summary>
    public bool IsWaiting => m_recordList.Exists(wait => wait.p_isLock);

    /// <summary>Sends a request. If the message is null, the request only asks for new messages from the server.</summary>
    /// <param name="isLock">Whether to block the screen until the response arrives.</param>
    /// <param name="needKey">Whether to create a new signature, which contains the current time.</param>
    public void SendMsg(base_message? msg, bool isLock, bool needKey)
    {
        if (Global.gameState == GameState.STOP || !IsInit) return;
        var sn = Global.httpClietnMgr.genSn();
        // Sends the request before recording it. If the message cannot be encoded, SendMsg throws an exception, and the request must not be recorded,
        // since its response would never arrive.
        Global.httpClietnMgr.SendMsg(sn, msg, isLock, needKey);
        recordRequestMsg(sn, isLock);
    }

    /// <param name="msgIdList">Has no effect. Scripts pass the IDs of the requests to which this message is the response.</param>
    public void AddHandler(uint msgId, NetMsgDispatch.NetMsgHandler handler, uint[]? msgIdList = null) => NetMsgDispatch.Instance.AddHandler(msgId, handler);

    public void RemoveHandler(uint msgId, NetMsgDispatch.NetMsgHandler handler) => NetMsgDispatch.Instance.RemoveHandler(msgId, handler);

    public bool ReceiveMsg(base_message msg) => Global.gameState != GameState.STOP && NetMsgDispatch.Instance.DispatchEvnet(msg);

    [NotForScripts]
    public void SetHttpServer(string serverIp, string serverPort)
    {
        LoggerHelper.Debug($"{serverIp}sss{serverPort}");
        IsInit = true;
        Global.httpClietnMgr.SetHttpServer(serverIp, serverPort);
    }

    [ForScripts] public void setNetSensitive() => Global.httpClietnMgr.SetHttpHeartTime(FastHeartbeatSeconds);

    [ForScripts] public void removeNetSensitive() => Global.httpClietnMgr.SetHttpHeartTime(float.NaN);

    /// <summary>Starts the timers for the push channel and for received messages. Both keep running while the game is paused.</summary>
    public void StartTimer()
    {
        if (m_tcpHandler == 0) m_tcpHandler = Global.schedulerMgr.register((_, _) => CheckChannel(), UPDATE_TIME_MS, true);
        if (m_httpHandler == 0) m_httpHandler = Global.schedulerMgr.register((_, _) => Pump(), TICKET_RECV_TIME, true);
    }

    public void StopTimer()
    {
        Global.schedulerMgr.unregister(m_tcpHandler);
        Global.schedulerMgr.unregister(m_httpHandler);
        m_tcpHandler = m_httpHandler = 0;
    }

    /// <summary>
    /// Stops all communication after the server has ended the session. Otherwise, the server would refuse each further request, and the player would
    /// see an error message every time.
    /// </summary>
    public void StopCommunication()
    {
        clear();
        (IsInit, m_isShowError) = (false, false);
    }

    /// <summary>Shuts the network down when the game ends or restarts.</summary>
    public void clear()
    {
        m_recordList.Clear();
        if (Global.httpClietnMgr is { } http) http.clearAll();
        NorTcpDisConnect();
        PvpTcpDisConnect();
        StopTimer();
    }

    public void recv_user_request_info_s2c(user_request_info_s2c msg) => unlockMsg(msg.sn);

    public void recordRequestMsg(uint sn, bool isLock)
    {
        if (m_recordList.Exists(wait => wait.p_sn == sn)) return;
        m_recordList.Add(new WaitMsg(sn, isLock));
        if (isLock) Host.SetScreenBlocked(true);
    }

    /// <summary>Ends a request. Lets the player click again, unless another request still blocks the screen.</summary>
    public void unlockMsg(uint sn)
    {
        Global.httpClietnMgr.deleteMsg(sn);
        m_recordList.RemoveAll(wait => wait.p_sn == sn);
        if (IsWaiting) return;
        if (m_isShowError)
        {
            m_isShowError = false;
            Host.HideReconnectQuestion();
        }
        Host.SetScreenBlocked(false);
    }

    /// <summary>
    /// Handles a failed request. If a request blocks the screen, asks the player what to do. Otherwise, sends the failed request again without
    /// asking.
    /// </summary>
    public void onHttpRequestError()
    {
        if (IsWaiting) showReconnectDialog();
        else Global.httpClietnMgr.reTrySend();
    }

    public void showReconnectDialog()
    {
        Host.SetScreenBlocked(false);
        m_isShowError = Host.AskToReconnect(Reconnect, ReturnToLogin, Global.httpClietnMgr.StorageError);
        if (m_isShowError) return;
        Host.SetScreenBlocked(true);
        Global.httpClietnMgr.reTrySend();
    }

    /// <summary>Looks for another route to the server. Then sends the failed request again, even if no other route was found.</summary>
    void Reconnect()
    {
        m_isShowError = false;
        Host.SetScreenBlocked(true);
        Host.FindServer(Global.httpClietnMgr.getIp(), Global.httpClietnMgr.reTrySend);
    }

    void ReturnToLogin()
    {
        m_isShowError = false;
        Host.ReturnToLogin();
    }

    void CheckChannel()
    {
        // The login message of the TCP connection must reach the server before any heartbeat, so this message is sent first.
        if (isLoginDue) trySendTcpConnect();
        m_nor_socket?.update();
    }

    void Pump()
    {
        if (isLoginDue) trySendTcpConnect();
        MessagePump.Instance.proMsg();
    }
}
