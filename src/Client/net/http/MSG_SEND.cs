namespace Client;

/// <summary>
/// A batch of messages that is sent to the server as one request. It is encoded only once, so that it stays the same if it has to be sent again.
/// </summary>
public sealed class MSG_SEND(uint sn, byte[] data)
{
    public readonly uint p_sn = sn;
    public readonly byte[] p_data = data;

    /// <summary>Whether the batch is waiting to be sent.</summary>
    public bool p_sendTag = true;
}
