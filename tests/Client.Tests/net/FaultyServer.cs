using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Tests.Net;

enum Fault
{
    None,
    /// <summary>The connection closes before the request is processed.</summary>
    DropRequest,
    /// <summary>The request is processed, but the connection closes without a response.</summary>
    DropReply,
    /// <summary>The connection closes in the middle of the response.</summary>
    TruncateReply,
    /// <summary>The response has the correct length, but the last frame in it is incomplete.</summary>
    TruncateFrame,
    WrongLength,
    EmptyReply,
    /// <summary>The response is sent twice on one connection.</summary>
    RepeatReply,
    /// <summary>The request is processed, but the connection stays open without a response.</summary>
    NoReply,
    WebError,
    UnknownMessages,
}

/// <summary>A game server on a real port. It processes each request once, repeats its response to a repeated request, and fails on demand.</summary>
sealed class FaultyServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Lock requestLock = new();
    readonly CancellationTokenSource end = new();
    (uint Sn, byte[] Reply) last;

    public FaultyServer()
    {
        listener.Start();
        new Thread(Accept) { IsBackground = true }.Start();
    }

    public string Port => ((IPEndPoint)listener.LocalEndpoint).Port.ToString();

    public Func<Fault> NextFault { get; set; } = () => Fault.None;

    /// <summary>
    /// Returns the messages with which the server answers a request. The confirmation of the request's number is added automatically.
    /// </summary>
    public Func<base_message, IEnumerable<base_message>> Answer { get; set; } = _ => [];

    /// <summary>
    /// Whether the server is holding back a response. The test sets this to false when the client no longer waits for the response.
    /// </summary>
    public volatile bool IsSilent;

    /// <summary>All received batches, including repeated ones.</summary>
    public List<byte[]> RequestBodies { get; } = [];
    public List<user_request_info_c2s> Trailers { get; } = [];
    public List<base_message> Done { get; } = [];

    public void Dispose()
    {
        end.Cancel();
        listener.Stop();
    }

    void Accept()
    {
        try
        {
            while (true)
            {
                var client = listener.AcceptTcpClient();
                new Thread(() => Serve(client)) { IsBackground = true }.Start();
            }
        }
        catch (Exception e) when (end.IsCancellationRequested && e is (SocketException or InvalidOperationException))
        {
            return;
        }
    }

    void Serve(TcpClient client)
    {
        using (client)
        using (end.Token.Register(client.Dispose))
        {
            try
            {
                while (ReadBody(client.GetStream()) is { } body && Reply(client.GetStream(), body))
                {
                }
            }
            catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException)
            {
                // The client has disconnected, for example after a timeout.
                return;
            }
        }
    }

    static byte[]? ReadBody(NetworkStream stream)
    {
        var head = new StringBuilder();
        while (!head.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            var next = stream.ReadByte();
            if (next < 0) return null;
            head.Append((char)next);
        }
        Assert.StartsWith("POST /web_cmd ", head.ToString());
        var length = head.ToString().Split("\r\n").Single(line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase)).Split(':')[1];
        var body = new byte[int.Parse(length)];
        stream.ReadExactly(body);
        return body;
    }

    /// <summary>Answers a request. Returns false to close the connection.</summary>
    bool Reply(NetworkStream stream, byte[] body)
    {
        Fault fault;
        byte[] reply;
        lock (requestLock)
        {
            RequestBodies.Add(body);
            fault = NextFault();
            if (fault == Fault.DropRequest) return false;
            reply = Process(body);
        }
        if (fault == Fault.NoReply)
        {
            IsSilent = true;
            // Waits until the client gives up.
            stream.ReadByte();
            return false;
        }
        if (fault == Fault.DropReply) return false;
        if (fault == Fault.TruncateFrame) reply = reply[..^2];
        if (fault == Fault.WrongLength) reply = [.. reply[..4], 0xFF, .. reply[5..]];
        if (fault == Fault.EmptyReply) reply = [];
        if (fault == Fault.UnknownMessages) reply = [0, (byte)(reply[1] + 1), 0, 9, 0, 5, 0, 0xFF, 0xFF, 1, 2, .. reply[2..]];
        var status = fault == Fault.WebError ? "500 Internal Server Error" : "200 OK";
        byte[] sent = [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {reply.Length}\r\n\r\n"), .. reply];
        stream.Write(fault == Fault.TruncateReply ? sent[..^3] : sent);
        if (fault == Fault.RepeatReply) stream.Write(sent);
        return fault != Fault.TruncateReply;
    }

    byte[] Process(byte[] body)
    {
        var messages = ReadMessages(body);
        var trailer = (user_request_info_c2s)messages[^1];
        if (trailer.sn == last.Sn) return last.Reply;
        Trailers.Add(trailer);
        Done.AddRange(messages[..^1]);
        var reply = new HttpMsgWriter().Writer([.. messages[..^1].SelectMany(Answer), new user_request_info_s2c(trailer.sn)])!;
        last = (trailer.sn, reply);
        return reply;
    }

    static List<base_message> ReadMessages(byte[] body) => HttpFrames.getFrames(body)!.ConvertAll(frame =>
    {
        var pack = new PacketStream(frame);
        Assert.False(pack.readBoolean());
        return ClientMessageTable.GetDecoder(pack.readUnsignedShort())!(pack);
    });
}
