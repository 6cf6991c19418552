using System.Net;
using System.Net.Sockets;
using Client;

namespace KtNetLib;

/// <summary>
/// The connection on which the server pushes messages. Sends heartbeats, and notifies listeners when the connection is made or lost.
/// </summary>
public sealed class CSocket(SocketFunctionType type)
{
    public const float HEART_BEAT_TIME_S = 20f;
    public const float HEART_BEAT_TIMEOUT_TIME_S = 120f;
    public const float CONNECT_TIME_S = 20f;

    const float ReconnectSeconds = 3f;

    /// <summary>Protects the connection's state and the link, which several threads use.</summary>
    readonly Lock m_tcpStateLocker = new();

    volatile NetWorkState m_netWorkState;
    Link? link;
    NetWorkStateCallBack? m_socketStateCallBack;
    string m_serverIp = "";
    ushort m_serverPort;

    /// <summary>Whether a heartbeat may be sent. False while the response to the previous one is missing.</summary>
    volatile bool m_heartBeatTag;
    double m_lastSendHeartBeatTime;
    double m_startConnectTime;

    /// <summary>
    /// Increased each time the connection is opened or closed. A delayed reconnect does nothing if the value has changed in the meantime.
    /// </summary>
    int connectionVersion;

    public SocketFunctionType m_type { get; } = type;

    static double Now => World.Current.Clock.RealTime;

    public bool IsConnected() => m_netWorkState == NetWorkState.NETWORK_STATE_CONNECTED;

    /// <summary>
    /// Adds a listener for the connection's state. The listener is called on another thread when the connection is made, and on the main thread when
    /// the connection is lost.
    /// </summary>
    public void RegistNetWorkStateListener(NetWorkStateCallBack callBack) => m_socketStateCallBack += callBack;

    public void UnRegistNetWorkStateListener() => m_socketStateCallBack = null;

    [NotForScripts]
    public void StartConnect(string serverIp, ushort serverPort)
    {
        LoggerHelper.Debug($"StartConnect:{serverIp}:{serverPort}");
        ReleaseSocket();
        (m_serverIp, m_serverPort) = (serverIp, serverPort);
        applyConnect(false);
    }

    public void applyConnect(bool isRetry)
    {
        LoggerHelper.Debug($"applyConnect:{m_serverIp}:{m_serverPort}:retry={isRetry}");
        if (!IPAddress.TryParse(m_serverIp, out var address) || address.AddressFamily != AddressFamily.InterNetwork)
        {
            LoggerHelper.Error($"The push channel needs an IPv4 address, not \"{m_serverIp}\"");
            return;
        }
        if (!NetworkAccess.IsAllowed(m_serverIp))
        {
            LoggerHelper.Error($"The push channel cannot connect to {m_serverIp}, which is not a service of the game");
            return;
        }
        m_startConnectTime = Now;
        ReplaceLink(new Link(onSocketError), NetWorkState.NETWORK_STATE_CONNECTING)!.Connect(new IPEndPoint(address, m_serverPort), connectCallBack);
    }

    /// <summary>
    /// Reconnects after a few seconds, unless the channel has been opened or deliberately closed in the meantime. Must only be called while the
    /// channel is closed.
    /// </summary>
    public void startReConnect()
    {
        if (m_netWorkState != NetWorkState.NETWORK_STATE_CLOSED)
        {
            LoggerHelper.Error($"startReConnect but statu not closed:{m_netWorkState}");
            return;
        }
        var version = connectionVersion;
        GameInterface.entry!.DelayCall(ReconnectSeconds, () =>
        {
            if (version == connectionVersion) applyConnect(true);
        });
    }

    /// <summary>Queues a message. Drops it if there is no connection.</summary>
    public bool SendMsg(base_message msg)
    {
        link?.Queue(msg);
        return true;
    }

    /// <summary>Handles timeouts and lost connections, and sends heartbeats. Must be called on the main thread every few seconds.</summary>
    public void update()
    {
        if (m_netWorkState == NetWorkState.NETWORK_STATE_CONNECTING && Now - m_startConnectTime > CONNECT_TIME_S)
        {
            LoggerHelper.Debug("============TCP Connect Timeout=================");
            onDisConnect();
            return;
        }
        if (m_netWorkState == NetWorkState.NETWORK_STATE_CONNECTED && link is { IsReported: true }) CheckHeartBeat();
        if (m_netWorkState == NetWorkState.NETWORK_STATE_DISCONNECT) onDisConnect();
    }

    public void sendHeartBeat(float time)
    {
        if (!m_heartBeatTag) return;
        m_heartBeatTag = false;
        m_lastSendHeartBeatTime = Now;
        SendMsg(new heart_beat_c2s((uint)Math.Ceiling(time * 1000.0)));
    }

    public void onHeartBeatRecv() => m_heartBeatTag = true;

    /// <summary>Ends the connection and notifies the listeners.</summary>
    public void onDisConnect()
    {
        LoggerHelper.Debug("============TCP onDisConnect=================");
        ReleaseSocket();
        Report(NetWorkState.NETWORK_STATE_DISCONNECT);
    }

    /// <summary>Ends the connection without notifying the listeners.</summary>
    public void ReleaseSocket()
    {
        ReplaceLink(null, NetWorkState.NETWORK_STATE_CLOSED);
        m_heartBeatTag = false;
    }

    void CheckHeartBeat()
    {
        var silence = Now - m_lastSendHeartBeatTime;
        if (m_heartBeatTag && silence > HEART_BEAT_TIME_S)
        {
            sendHeartBeat((float)Now);
        }
        else if (!m_heartBeatTag && silence > HEART_BEAT_TIMEOUT_TIME_S)
        {
            LoggerHelper.Debug("============TCP Connect HeatBeat Timeout=================");
            onDisConnect();
        }
    }

    /// <summary>Closes the current connection and replaces it with the next one, or with none if "next" is null.</summary>
    Link? ReplaceLink(Link? next, NetWorkState state)
    {
        Link? last;
        lock (m_tcpStateLocker)
        {
            (last, link) = (link, next);
            m_netWorkState = state;
            connectionVersion++;
        }
        last?.Close();
        return next;
    }

    void connectCallBack(Link source, bool isConnected)
    {
        lock (m_tcpStateLocker)
        {
            // Ignores the result of an old connection. The channel may have been closed or opened again while that connection was still being made.
            if (source != link) return;
            // Allows heartbeats before the state is set to "connected", since the main thread checks this flag as soon as it sees that state.
            m_heartBeatTag = isConnected;
            m_netWorkState = isConnected ? NetWorkState.NETWORK_STATE_CONNECTED : NetWorkState.NETWORK_STATE_DISCONNECT;
        }
        if (!isConnected) return;
        source.Start();
        Report(NetWorkState.NETWORK_STATE_CONNECTED);
        source.IsReported = true;
    }

    void onSocketError(Link source)
    {
        lock (m_tcpStateLocker)
        {
            if (source == link && m_netWorkState == NetWorkState.NETWORK_STATE_CONNECTED) m_netWorkState = NetWorkState.NETWORK_STATE_DISCONNECT;
        }
    }

    void Report(NetWorkState state) => m_socketStateCallBack?.Invoke(state, m_serverIp, m_serverPort);
}
