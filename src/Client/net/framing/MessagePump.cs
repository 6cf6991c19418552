using System.IO.Compression;
using Client;

namespace KtNetLib;

/// <summary>Decodes frames on the thread that received them and keeps the messages until the main thread takes them.</summary>
public sealed class MessagePump : BaseManager<MessagePump>
{
    /// <summary>Far more than any message needs. A small frame could otherwise fill the memory.</summary>
    const int LargestMessage = 16 * 1024 * 1024;

    public delegate void PrintFunc(string text);

    /// <summary>Told of every message that was decoded.</summary>
    public PrintFunc? msgPrintFunc;

    /// <summary>What a server may send before the main thread has taken it. Beyond that it only fills the memory.</summary>
    const long MaxWaiting = 64 * 1024 * 1024;

    /// <summary>What a decoded message takes besides its content.</summary>
    const int MessageSize = 64;

    readonly Lock m_msgLocker = new();

    /// <summary>Bytes decoded since the main thread last took all messages.</summary>
    long waitingBytes;

    /// <summary>More has come than the game can take.</summary>
    public bool IsFlooded => Interlocked.Read(ref waitingBytes) > MaxWaiting;

    Queue<base_message> msgQueue = new();

    /// <summary>What the main thread has taken over and not handed out yet.</summary>
    Queue<base_message> taken = new();

    /// <summary>Takes what stands behind a frame's length.</summary>
    public void receive(byte[] bytes)
    {
        if (decode(new PacketStream(bytes)) is { } message) add([message], bytes.Length);
    }

    /// <summary>The message of a frame; one that cannot be read is logged and dropped.</summary>
    public base_message? decode(PacketStream frame)
    {
        uint msgid = 0;
        try
        {
            var pack = frame.readBoolean() ? Inflated(frame) : frame;
            msgid = pack.readUnsignedShort();
            var decoder = MessageTable.GetDecoder(msgid) ?? throw new InvalidDataException("No message has this id");
            var message = decoder(pack);
            msgPrintFunc?.Invoke($"receive:{message}");
            return message;
        }
        catch (Exception e)
        {
            LoggerHelper.Except(e, $" msgID={msgid}");
            return null;
        }
    }

    public void add(params List<base_message> messages) => add(messages, 0);

    /// <param name="bytes">What they took on the wire.</param>
    public void add(List<base_message> messages, int bytes)
    {
        Interlocked.Add(ref waitingBytes, bytes + messages.Count * MessageSize);
        lock (m_msgLocker)
        {
            foreach (var message in messages) msgQueue.Enqueue(message);
        }
    }

    /// <summary>Hands out everything that waits, and what arrives meanwhile. For the main thread only.</summary>
    public void proMsg()
    {
        var manager = NetWorkManager.Instance;
        while (taken.Count > 0 || TakeOver()) HandOut(manager, taken.Dequeue());
    }

    /// <summary>A handler's failure costs its message, not those behind it.</summary>
    static void HandOut(NetWorkManager manager, base_message message)
    {
        try
        {
            manager.ReceiveMsg(message);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"handler of {message}");
        }
    }

    /// <summary>One lock for all that waits, in place of one for each message.</summary>
    bool TakeOver()
    {
        lock (m_msgLocker) (taken, msgQueue) = (msgQueue, taken);
        Interlocked.Exchange(ref waitingBytes, 0);
        return taken.Count > 0;
    }

    /// <summary>The inflated rest of a frame, or that rest as it stands when it is not compressed after all.</summary>
    PacketStream Inflated(PacketStream frame)
    {
        var packed = frame.take(frame.MemStream.Left).ToArray();
        try
        {
            var inflated = Inflate(packed);
            Interlocked.Add(ref waitingBytes, inflated.Length);
            return new PacketStream(inflated);
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            LoggerHelper.Except(e, "A compressed frame does not inflate");
            return new PacketStream(packed);
        }
    }

    static byte[] Inflate(byte[] bytes)
    {
        using var packed = new ZLibStream(new MemoryStream(bytes), CompressionMode.Decompress);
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
