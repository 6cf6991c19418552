using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace KtNetLib;

/// <summary>
/// A single connection with its queue and its two threads. Each reconnect creates a new object, so that the threads of the old connection cannot
/// change the data of the new one.
/// </summary>
sealed class Link(Action<Link> failed)
{
    const int MaxWriteBytes = 65_534;
    const int ReceiveSize = 65_535;
    const int SendPauseMs = 100;
    const int MaxUnsentMessages = 10_000;

    /// <summary>Set by tests, to decide when a connection is made or fails.</summary>
    internal static Func<Task>? ConnectHook { get; set; }

    volatile bool isReported;

    readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    // Set when the connection has ended. After each check of the queue, the sending thread waits up to 100 ms for this event. Spinning during that
    // time would waste processor time.
    readonly ManualResetEventSlim ended = new(initialState: false, spinCount: 0);
    readonly ConcurrentQueue<base_message> m_sendQueue = new();
    readonly MessagePump pump = MessagePump.Instance;
    readonly NetMsgReader m_msgReader = new(MessagePump.Instance);
    readonly NetMsgWriter m_msgWriter = new();

    /// <summary>
    /// Whether the listeners have been notified that the connection was made. They start the login, which must be the first message, so no heartbeat
    /// is sent before that.
    /// </summary>
    public bool IsReported { get => isReported; set => isReported = value; }

    /// <summary>Connects in the background. The callback runs on the background thread, and receives whether the connection was made.</summary>
    public async void Connect(IPEndPoint server, Action<Link, bool> done)
    {
        var isConnected = false;
        try
        {
            await (ConnectHook?.Invoke() ?? socket.ConnectAsync(server)).ConfigureAwait(false);
            socket.ReceiveBufferSize = ReceiveSize;
            socket.NoDelay = true;
            isConnected = true;
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            if (!ended.IsSet) LoggerHelper.Debug($"push channel: {e.Message}");
        }
        done(this, isConnected);
    }

    public void Start()
    {
        Start("Receive", Receive);
        Start("Send", Send);
    }

    /// <summary>
    /// Queues a message. If too many messages are already waiting, ends the connection, because the server has probably stopped reading them.
    /// </summary>
    public void Queue(base_message message)
    {
        if (m_sendQueue.Count < MaxUnsentMessages) m_sendQueue.Enqueue(message);
        else failed(this);
    }

    /// <summary>Ends the connection, which also ends both threads.</summary>
    public void Close()
    {
        ended.Set();
        try
        {
            if (socket.Connected) socket.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException e)
        {
            LoggerHelper.Debug($"push channel: {e.Message}");
        }
        socket.Dispose();
    }

    /// <summary>Starts a thread. An exception on it ends the connection, but not the game.</summary>
    void Start(string name, Action work) => new Thread(() =>
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            LoggerHelper.Except(e, "push channel");
            // Closes the connection immediately, because the main thread only checks it every few seconds.
            Close();
            failed(this);
        }
        LoggerHelper.Debug($"{name} Thread Exit");
    }) { IsBackground = true, Name = $"push {name}" }.Start();

    void Receive()
    {
        var received = new byte[ReceiveSize];
        while (Transfer(() => socket.Receive(received)) is > 0 and var count)
        {
            m_msgReader.Read(received, count, 0);
            if (pump.IsFlooded) throw new InvalidDataException("the server sends messages faster than the game can process them");
        }
    }

    void Send()
    {
        do
        {
            var frames = TakeFrames();
            if (frames.Count > 0 && Transfer(() => socket.Send(frames)) == 0) break;
        }
        while (!ended.Wait(SendPauseMs));
    }

    /// <summary>Runs a single read or write, and returns the number of bytes. If the connection has ended, reports this and returns 0.</summary>
    int Transfer(Func<int> work)
    {
        var count = 0;
        try
        {
            count = work();
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            if (!ended.IsSet) LoggerHelper.Debug($"push channel: {e.Message}");
        }
        if (count == 0) failed(this);
        return count;
    }

    /// <summary>Takes as many messages from the queue as fit into a single write, but always at least one if there are any.</summary>
    List<ArraySegment<byte>> TakeFrames()
    {
        var frames = new List<ArraySegment<byte>>();
        var size = 0;
        while (m_sendQueue.TryPeek(out var message))
        {
            var frame = EncodeFrame(message);
            size += frame.Length;
            if (frames.Count > 0 && size > MaxWriteBytes) break;
            m_sendQueue.TryDequeue(out _);
            if (frame.Length > 0) frames.Add(frame);
        }
        return frames;
    }

    /// <summary>
    /// Returns the frame of a message. If the message cannot be encoded, logs the error and returns an empty frame, so that the other messages are
    /// still sent.
    /// </summary>
    byte[] EncodeFrame(base_message message)
    {
        try
        {
            return m_msgWriter.MakeStream(message) ?? [];
        }
        catch (Exception e)
        {
            LoggerHelper.Except(e, $"{message} cannot be sent");
            return [];
        }
    }
}
