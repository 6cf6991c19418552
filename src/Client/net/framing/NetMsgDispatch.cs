using Client;

namespace KtNetLib;

public sealed class NetMsgDispatch : BaseManager<NetMsgDispatch>
{
    public delegate void NetMsgHandler(base_message msg);

    public Dictionary<uint, NetMsgHandler?> Events { get; } = [];

    /// <summary>Adds a handler for a message ID. Handlers for the same ID run in the order in which they were added.</summary>
    public void AddHandler(uint msgId, NetMsgHandler handler) => Events[msgId] = Events.GetValueOrDefault(msgId) + handler;

    public void RemoveHandler(uint msgId, NetMsgHandler handler)
    {
        if (Events.TryGetValue(msgId, out var chain)) Events[msgId] = chain - handler;
    }

    public bool DispatchEvnet(base_message msg)
    {
        if (!Events.TryGetValue(msg.msgid, out var chain) || chain is null) return false;
        chain(msg);
        return true;
    }

    public void clear() => Events.Clear();
}
