namespace Client;

/// <summary>A batch of requests on its way. Its bytes stay the same however often it is posted.</summary>
public sealed class MSG_SEND(uint sn, byte[] data)
{
    public readonly uint p_sn = sn;
    public readonly byte[] p_data = data;

    /// <summary>Whether the batch waits to be posted.</summary>
    public bool p_sendTag = true;
}
