namespace Client;

/// <summary>Through here features register their handlers and get their messages.</summary>
public sealed partial class NetWorkManager : BaseManager<NetWorkManager>
{
    /// <param name="msgIdList">The requests that the message answers.</param>
    public void AddHandler(uint msgId, NetMsgDispatch.NetMsgHandler handler, uint[]? msgIdList = null) => NetMsgDispatch.Instance.AddHandler(msgId, handler);

    public void RemoveHandler(uint msgId, NetMsgDispatch.NetMsgHandler handler) => NetMsgDispatch.Instance.RemoveHandler(msgId, handler);

    public bool ReceiveMsg(base_message msg) => Global.gameState != GameState.STOP && NetMsgDispatch.Instance.DispatchEvnet(msg);
}
