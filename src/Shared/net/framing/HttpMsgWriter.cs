namespace KtNetLib;

/// <summary>Writes the body of a request: the number of messages, followed by the index and the frame of each message.</summary>
public sealed class HttpMsgWriter
{
    readonly NetMsgWriter m_msgWriter = new();

    /// <summary>Returns the body of a request with these messages. Leaves out any message that is too large for a frame.</summary>
    public byte[]? Writer(List<base_message>? msgList) =>
        msgList is null ? null : Join([.. msgList.Select(m_msgWriter.MakeStream).OfType<byte[]>()]);

    /// <summary>Builds the body of a request from frames that are already encoded.</summary>
    public static byte[] Join(IReadOnlyList<byte[]> frames)
    {
        var body = new PacketStream();
        body.write((ushort)frames.Count);
        for (var i = 0; i < frames.Count; i++)
        {
            body.write((ushort)(i + 1));
            body.write(frames[i], 0, frames[i].Length);
        }
        var bytes = body.getBuff();
        body.clear();
        return bytes;
    }
}
