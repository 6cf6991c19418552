using System.Buffers.Binary;

namespace KtNetLib;

/// <summary>
/// Collects the bytes that arrive from one source, splits them into frames, and passes the frames to the message pump. A frame can arrive in several
/// pieces.
/// </summary>
/// <param name="pump">Receives the messages. If null, MessagePump.Instance is used. A source that reads on its own thread must set the pump, since
/// Instance may already belong to the next session.</param>
public sealed class NetMsgReader(MessagePump? pump = null)
{
    /// <summary>Larger than any frame, so that a full buffer always contains at least one complete frame.</summary>
    public const int MAX_BUFFER_SIZE = NetMsgWriter.MaxFrameBytes + 1;

    readonly byte[] m_buffer = new byte[MAX_BUFFER_SIZE];
    /// <summary>The stream for the current frame. All frames share it, so that not every frame needs a new one.</summary>
    readonly PacketStream frame = new([]);
    readonly List<base_message> complete = [];
    int m_curLen;

    public void Read(byte[] recvBuff, int buffLen, int offset)
    {
        while (buffLen > 0)
        {
            var taken = Math.Min(MAX_BUFFER_SIZE - m_curLen, buffLen);
            recvBuff.AsSpan(offset, taken).CopyTo(m_buffer.AsSpan(m_curLen));
            m_curLen += taken;
            offset += taken;
            buffLen -= taken;
            proMsg();
        }
    }

    /// <summary>Drops the bytes of an incomplete frame, for example after the connection was lost.</summary>
    public void Reset() => m_curLen = 0;

    public int getPackLen(ReadOnlySpan<byte> buff) => BinaryPrimitives.ReadUInt16BigEndian(buff);

    void proMsg()
    {
        var to = pump ?? MessagePump.Instance;
        var read = 0;
        while (m_curLen - read >= NetMsgWriter.LengthSize)
        {
            var start = read + NetMsgWriter.LengthSize;
            var end = start + getPackLen(m_buffer.AsSpan(read));
            if (end > m_curLen) break;
            frame.MemStream.Attach(m_buffer, start, end - start);
            if (to.decode(frame) is { } message) complete.Add(message);
            read = end;
        }
        if (read == 0) return;
        to.add(complete, read);
        complete.Clear();
        m_curLen -= read;
        m_buffer.AsSpan(read, m_curLen).CopyTo(m_buffer);
    }
}
