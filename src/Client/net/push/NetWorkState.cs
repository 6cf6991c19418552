namespace KtNetLib;

public enum NetWorkState
{
    NETWORK_STATE_CLOSED = 0,
    NETWORK_STATE_CONNECTING = 1,
    NETWORK_STATE_CONNECTED = 2,
    /// <summary>The connection has failed, but the main thread has not handled that yet.</summary>
    NETWORK_STATE_DISCONNECT = 3,
}

public enum SocketFunctionType
{
    /// <summary>The channel on which the server pushes messages.</summary>
    E_NOR_TCP = 1,
    E_PVP_TCP = 2,
}

public delegate void NetWorkStateCallBack(NetWorkState state, string ip, ushort port);
