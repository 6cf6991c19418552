using Client;
using System.IO.Compression;

namespace KtNetLib;

/// <summary>Decodes frames on the thread that received them and keeps the messages until the main thread takes them.</summary>
public sealed class MessagePump : BaseManager<MessagePump>
{
    /// <summary>Far more than any message needs. A small frame could otherwise fill the memory.</summary>
    const int LargestMessage = 16 * 1024 * 1024;

    public delegate void PrintFunc(string text);

    /// <summary>Told of every message that was decoded.</summary>
    public PrintFunc? msgPrintFunc;

    readonly Lock m_msgLocker = new();
    readonly Queue<base_message> msgQueue = new();

    /// <summary>Takes what stands behind a frame's length.</summary>
    public void receive(byte[] bytes)
    {
        if (decode(bytes) is { } message) add(message);
    }

    /// <summary>The message of a frame; one that cannot be read is logged and dropped.</summary>
    public base_message? decode(byte[] bytes)
    {
        uint msgid = 0;
        try
        {
            var pack = Open(bytes);
            msgid = pack.readUnsignedShort();
            var decoder = MessageTable.GetDecoder(msgid) ?? throw new InvalidDataException("No message has this id");
            var message = decoder(pack);
            pack.clear();
            msgPrintFunc?.Invoke($"receive:{message}");
            return message;
        }
        catch (Exception e)
        {
            LoggerHelper.Except(e, $" msgID={msgid}");
            return null;
        }
    }

    public void add(base_message message)
    {
        lock (m_msgLocker) msgQueue.Enqueue(message);
    }

    /// <summary>Hands out everything that waits, and what arrives meanwhile. For the main thread only.</summary>
    public void proMsg()
    {
        while (Take() is { } message) NetWorkManager.Instance.ReceiveMsg(message);
    }

    base_message? Take()
    {
        lock (m_msgLocker) return msgQueue.TryDequeue(out var message) ? message : null;
    }

    /// <summary>The stream behind the flag, inflated when the flag asks for it.</summary>
    static PacketStream Open(byte[] bytes)
    {
        var plain = new PacketStream(bytes);
        if (!plain.readBoolean()) return plain;
        try
        {
            return new PacketStream(Inflate(bytes));
        }
        catch (InvalidDataException e)
        {
            LoggerHelper.Except(e, "A compressed frame does not inflate");
            return plain;
        }
    }

    static byte[] Inflate(byte[] bytes)
    {
        using var packed = new ZLibStream(new MemoryStream(bytes, 1, bytes.Length - 1), CompressionMode.Decompress);
        using var inflated = new MemoryStream();
        var block = new byte[16 * 1024];
        int count;
        while ((count = packed.Read(block)) > 0)
        {
            if (inflated.Length + count > LargestMessage) throw new InvalidDataException($"It holds more than {LargestMessage} bytes");
            inflated.Write(block, 0, count);
        }
        return inflated.ToArray();
    }
}
