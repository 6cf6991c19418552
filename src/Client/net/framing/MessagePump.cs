using System.IO.Compression;
using Client;

namespace KtNetLib;

/// <summary>Decodes frames on the thread that received them and keeps the messages until the main thread takes them.</summary>
public sealed class MessagePump : BaseManager<MessagePump>
{
    /// <summary>
    /// The maximum size of a decompressed message, in bytes. All real messages are much smaller. Without this limit, a small compressed frame could
    /// fill the memory.
    /// </summary>
    const int MaxMessageBytes = 16 * 1024 * 1024;

    public delegate void PrintFunc(string text);

    public PrintFunc? msgPrintFunc;

    /// <summary>If more bytes are waiting for the main thread, the push channel is disconnected.</summary>
    const long MaxWaitingBytes = 64 * 1024 * 1024;

    /// <summary>An estimate of the memory that a decoded message needs in addition to its content.</summary>
    const int MessageOverheadBytes = 64;

    readonly Lock m_msgLocker = new();

    /// <summary>The approximate size, in bytes, of the messages that the main thread has not taken yet.</summary>
    long waitingBytes;

    public bool IsFlooded => Interlocked.Read(ref waitingBytes) > MaxWaitingBytes;

    Queue<base_message> msgQueue = new();

    /// <summary>Messages that the main thread has taken but not handled yet.</summary>
    Queue<base_message> unhandledMessages = new();

    /// <summary>Decodes a frame and adds its message to the queue. The bytes must not include the frame's length.</summary>
    public void receive(byte[] bytes)
    {
        if (decode(new PacketStream(bytes)) is { } message) add([message], bytes.Length);
    }

    /// <summary>Decodes a frame and returns its message. If the frame cannot be read, logs the error and returns null.</summary>
    public base_message? decode(PacketStream frame)
    {
        uint msgid = 0;
        try
        {
            var pack = frame.readBoolean() ? InflateRest(frame) : frame;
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

    /// <param name="bytes">The total size of the frames that contained the messages.</param>
    public void add(List<base_message> messages, int bytes)
    {
        Interlocked.Add(ref waitingBytes, bytes + messages.Count * MessageOverheadBytes);
        lock (m_msgLocker)
        {
            foreach (var message in messages) msgQueue.Enqueue(message);
        }
    }

    /// <summary>Handles all waiting messages, including those that arrive while it runs. Must only be called on the main thread.</summary>
    public void proMsg()
    {
        var manager = NetWorkManager.Instance;
        while (unhandledMessages.Count > 0 || SwapQueues()) Dispatch(manager, unhandledMessages.Dequeue());
    }

    /// <summary>Calls the handlers of a message. Catches their exceptions, so that the messages after it are still handled.</summary>
    static void Dispatch(NetWorkManager manager, base_message message)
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

    /// <summary>Takes all waiting messages with a single lock, instead of one lock for each message.</summary>
    bool SwapQueues()
    {
        lock (m_msgLocker) (unhandledMessages, msgQueue) = (msgQueue, unhandledMessages);
        Interlocked.Exchange(ref waitingBytes, 0);
        return unhandledMessages.Count > 0;
    }

    /// <summary>Decompresses the rest of a frame. Returns the rest unchanged if it turns out not to be compressed.</summary>
    PacketStream InflateRest(PacketStream frame)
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
            LoggerHelper.Except(e, "A compressed frame cannot be decompressed");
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
            if (inflated.Length + count > MaxMessageBytes) throw new InvalidDataException($"The decompressed frame has more than {MaxMessageBytes} bytes");
            inflated.Write(block, 0, count);
        }
        return inflated.ToArray();
    }
}
