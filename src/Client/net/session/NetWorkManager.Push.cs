namespace Client;

// Manages the push channel: the connection on which the server sends messages without a request.
public sealed partial class NetWorkManager
{
    const byte NormalConnection = 1;
    const byte PvpConnection = 2;

    public delegate void TcpDisconnect();
    public delegate void TcpReconnected();

    /// <summary>
    /// Callbacks for scripts. m_tcpLoseFunc is called when the push channel is lost, and m_tcpReconnectFunc when it is connected again.
    /// </summary>
    public TcpDisconnect? m_tcpLoseFunc;
    public TcpReconnected? m_tcpReconnectFunc;

    CSocket? m_nor_socket;

    /// <summary>
    /// The serial number of the last message that the server has pushed. It is sent when the client logs in to the push channel, so that the server
    /// continues with the next message.
    /// </summary>
    uint m_tcpSn;

    string m_serverIp = "";
    ushort m_serverPort;

    /// <summary>
    /// Whether the push channel is connected, but the client has not logged in to it yet. The connecting thread only sets this flag. The main thread
    /// then sends the login message, because only the main thread may read the player's data for it.
    /// </summary>
    volatile bool isLoginDue;

    internal bool IsLoginDue => isLoginDue;

    /// <summary>Stores an address for scripts. The game itself does not use it.</summary>
    public void SetTcpServer(string serverIp, ushort serverPort) => (m_serverIp, m_serverPort) = (serverIp, serverPort);

    [NotForScripts]
    public void NorTcpConnect(string serverIp, ushort serverPort) => m_nor_socket?.StartConnect(serverIp, serverPort);

    public void NorTcpDisConnect()
    {
        m_nor_socket?.UnRegistNetWorkStateListener();
        m_nor_socket?.ReleaseSocket();
        m_nor_socket = null;
    }

    public void SendNorTcpMsg(base_message msg)
    {
        if (m_nor_socket is { } socket && socket.IsConnected()) socket.SendMsg(msg);
    }

    public void ForceHeartBeat()
    {
        if (m_nor_socket is { } socket && socket.IsConnected()) socket.sendHeartBeat((float)World.Current.Clock.RealTime);
    }

    // These methods are empty unless a script replaces them.
    public void PvpTcpConnect(string serverIp, ushort serverPort) { }
    public void PvpTcpDisConnect() { }
    [ForScripts] public void SendPvpTcpMsg(base_message msg, bool isLock, int lockTime) { }

    /// <summary>
    /// Handles a new state of the push channel. Called on the connecting thread when the connection is made, and on the main thread when it is lost.
    /// </summary>
    public void onTcpNetStatu(NetWorkState state, string ip, ushort port)
    {
        LoggerHelper.Debug($"NetWork Tcp onState{state}");
        if (state == NetWorkState.NETWORK_STATE_CONNECTED) isLoginDue = true;
        else if (state == NetWorkState.NETWORK_STATE_DISCONNECT) onTcpDisConnect();
    }

    public void trySendTcpConnect()
    {
        isLoginDue = false;
        LoggerHelper.Debug("NetWork Tcp trySendTcpConnect");
        SendNorTcpMsg(new tcp_connect_c2s(NormalConnection, Host.Role, Host.Account, "", Global.httpClietnMgr.CMD_KEY, m_tcpSn));
    }

    public void onTcpDisConnect()
    {
        m_tcpLoseFunc?.Invoke();
        m_nor_socket?.startReConnect();
    }

    public void onTcpCennect()
    {
        m_tcpReconnectFunc?.Invoke();
        Host.EndPushWait();
    }

    public void recv_tcp_connect_s2c(tcp_connect_s2c msg)
    {
        if (msg.conn_type == NormalConnection) NorTcpConnect(msg.server_ip, msg.server_port);
        else if (msg.conn_type == PvpConnection) PvpTcpConnect(msg.server_ip, msg.server_port);
    }

    public void recv_tcp_connect_success_s2c(tcp_connect_success_s2c msg) => onTcpCennect();

    public void recv_tcp_server_disconnect_s2c(tcp_server_disconnect_s2c msg)
    {
        LoggerHelper.Info($"tcp_server_disconnect_s2c reason = {msg.reason}");
        m_nor_socket?.ReleaseSocket();
    }

    /// <summary>Confirms that the message with this serial number has arrived. Otherwise, the server would send the message again.</summary>
    public void recv_tcp_serial_number_s2c(tcp_serial_number_s2c msg)
    {
        SendNorTcpMsg(new tcp_serial_number_ack_c2s(msg.sn));
        m_tcpSn = msg.sn;
    }

    public void recv_heart_beat_s2c(heart_beat_s2c msg) => m_nor_socket?.onHeartBeatRecv();
}
