namespace Client;

/// <summary>
/// Sends requests to the game server, in batches that end with a signed serial number. Only one batch is sent at a time. If the server's response
/// does not contain the batch's serial number, the batch is sent again.
/// </summary>
public sealed class HttpClientManager : WoxComponent
{
    public const float TIME_OUT = 10f;
    public const float HTTP_DEFAULT_HEARTBEAT_TIME_S = 10f;
    public const float HTTP_RETRY_DELAY_TIME = 3f;

    /// <summary>The name of the setting that contains the first signing key. This key is used until the server has sent the session's key.</summary>
    const string FirstKeySetting = "CMD_KEY";
    /// <summary>This is far more than the servers ever need.</summary>
    internal const int MaxResponseBytes = 16 << 20;
    const uint MaxSn = int.MaxValue;

    readonly HttpMsgReader m_msgReader = new();
    readonly HttpMsgWriter m_msgWriter = new();
    readonly List<MSG_SEND> m_msgSendList = [];

    string m_url = "";
    string m_serverIp = "";
    string m_serverId = "0";
    string m_roleId = "0";
    string m_key = "";
    string m_sign = "";
    uint m_sn = 1;
    WebCall? m_curRequest;
    uint curSn;
    /// <summary>The real time at which the current batch was sent. Null if no response is due.</summary>
    double? postedAt;
    /// <summary>The real time of the last check for a response.</summary>
    double checkedAt;
    /// <summary>The seconds of game time that are left until a failed batch is sent again.</summary>
    float m_delaySendTime;
    float m_heartBeatTime;
    float m_heartBeatInverval = HTTP_DEFAULT_HEARTBEAT_TIME_S;

    /// <summary>The key that signs every request.</summary>
    [NotForScripts]
    public string CMD_KEY { get; private set; } = Setting(FirstKeySetting);

    /// <summary>
    /// Whether a request is under way. Tests check this before they advance their simulated clock, since real servers need real time to respond.
    /// </summary>
    internal bool IsWaiting => m_curRequest is { IsDone: false };

    /// <summary>The message for the player if the last batch failed because the server could not store anything.</summary>
    internal string? StorageError { get; private set; }

    /// <summary>The time at which <see cref="createKey"/> last ran, in Unix seconds. The signature of a request depends on it.</summary>
    public string key_time { get; private set; } = "";

    [NotForScripts]
    public void SetHttpServer(string serverIp, string serverPort)
    {
        m_serverIp = serverIp;
        NetworkAccess.Resolve(serverIp);
        var gate = GameInterface.netHost!.RelayAddress;
        var scheme = Setting(AppConfig.IS_DEBUG) == "1" ? "http" : "https";
        m_url = gate is null ? $"{scheme}://{serverIp}:{serverPort}/web_cmd" : $"{gate}?host={serverIp}&port={serverPort}";
    }

    public void SetServerInfo(string serverId, string roleId) => (m_serverId, m_roleId) = (serverId, roleId);

    [NotForScripts]
    public void SetSession(string session) => CMD_KEY = session;

    public string getIp() => m_serverIp;

    public uint genSn()
    {
        if (m_sn > MaxSn) m_sn = 1;
        return m_sn++;
    }

    /// <summary>Queues a batch with a message. If the message is null, the batch only asks for new messages from the server.</summary>
    public void SendMsg(uint sn, base_message? msg, bool waitForReply, bool needKey)
    {
        if (needKey) createKey();
        var messages = new List<base_message>();
        if (msg is not null) messages.Add(msg);
        messages.Add(new user_request_info_c2s(GameInterface.netHost!.Account, m_key, m_sign, sn));
        m_msgSendList.Add(new MSG_SEND(sn, m_msgWriter.Writer(messages)!));
        updateSend();
    }

    public void createKey()
    {
        key_time = TimeUtils.GetTime().ToString();
        m_key = $"{m_serverId}#{m_roleId}#{key_time}";
        m_sign = UtilsGame.MD5Encrypt($"{m_key}#{CMD_KEY}");
    }

    /// <summary>Sends the first batch if it is due. Returns whether it was sent.</summary>
    public bool updateSend()
    {
        if (m_delaySendTime > 0 || m_curRequest is not null || m_msgSendList is not [{ p_sendTag: true } head, ..]) return false;
        m_curRequest = WebCall.Post(m_url, head.p_data).SetMaxLength(MaxResponseBytes).Send();
        curSn = head.p_sn;
        head.p_sendTag = false;
        postedAt = World.Clock.RealTime;
        return true;
    }

    public void deleteMsg(uint sn)
    {
        if (m_msgSendList.RemoveAll(batch => batch.p_sn == sn) > 0 && m_curRequest is null) postedAt = null;
    }

    public void reTrySend()
    {
        if (m_msgSendList.Count == 0) return;
        m_msgSendList[0].p_sendTag = true;
        m_delaySendTime = HTTP_RETRY_DELAY_TIME;
    }

    /// <summary>Asks for new messages at regular intervals while the player is in the game, except during a change of scene.</summary>
    public void heartBeat()
    {
        if (Global.gameState != GameState.GAMING || GameInterface.netHost!.IsChangingScene) return;
        m_heartBeatTime += World.Clock.Delta;
        if (m_heartBeatTime < m_heartBeatInverval) return;
        m_heartBeatTime = 0;
        ForceHeartBeat();
    }

    /// <summary>
    /// Asks the server for new messages now. Does nothing if another batch is already waiting behind the current one, since the response to that
    /// batch will contain the new messages, too.
    /// </summary>
    public void ForceHeartBeat()
    {
        if (m_msgSendList.Count < 2) NetWorkManager.Instance.SendMsg(null, false, true);
    }

    /// <summary>Sets the seconds between two heartbeats. NaN restores the default.</summary>
    public void SetHttpHeartTime(float time) => m_heartBeatInverval = float.IsNaN(time) ? HTTP_DEFAULT_HEARTBEAT_TIME_S : time;

    /// <summary>
    /// Sends all queued batches, but does not wait for the responses. A request that is already under way continues in the background.
    /// </summary>
    public void clearAll()
    {
        var last = m_curRequest?.SetTimeout(TIME_OUT);
        m_curRequest = null;
        postedAt = null;
        // Sends the batches one after the other, so that they arrive in the correct order. The last batch often contains the player's logout, and the
        // server would ignore any batch that arrives after it.
        foreach (var batch in m_msgSendList.Where(batch => batch.p_sendTag)) last = WebCall.Post(m_url, batch.p_data).SetTimeout(TIME_OUT).After(last).Send();
        m_msgSendList.Clear();
        m_heartBeatTime = 0;
    }

    protected override void OnUpdate()
    {
        if (m_delaySendTime > 0) m_delaySendTime -= World.Clock.Delta;
        if (m_msgSendList.Count == 0) heartBeat();
        else if (!updateSend()) CheckRequest();
    }

    void CheckRequest()
    {
        if (postedAt is not { } since) return;
        var now = World.Clock.RealTime;
        // If the last check was long ago, the computer was asleep, and maybe the servers, too. They get the full time again.
        if (now - checkedAt > TIME_OUT) postedAt = since = now;
        checkedAt = now;
        // The request may end at any moment, so IsDone is only read once. If it changed between two reads, the code below would treat the response as
        // lost.
        var isDone = m_curRequest is { IsDone: true };
        if (isDone && m_curRequest!.Error is null && m_msgReader.Read(m_curRequest.Bytes, curSn))
        {
            // Ends the request, but keeps the batch until its response has been handled. If this takes longer than TIME_OUT, the batch counts as
            // failed.
            EndRequest();
            return;
        }
        if (!isDone && now - since <= TIME_OUT) return;
        StorageError = isDone ? FullDisk.ErrorTextOf(m_curRequest!) : null;
        EndRequest();
        postedAt = null;
        NetWorkManager.Instance.onHttpRequestError();
    }

    void EndRequest()
    {
        m_curRequest?.Dispose();
        m_curRequest = null;
    }
}
