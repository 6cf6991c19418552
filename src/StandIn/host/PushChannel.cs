using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;

namespace StandIn;

/// <summary>The way to one client. Nobody waits for a slow one.</summary>
public sealed class PushChannel(ConnectionContext connection)
{
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });

    /// <summary>Who listens; 0 until the client has logged in.</summary>
    public long Role { get; set; }

    public void Send(byte[] frames) => outgoing.Writer.TryWrite(frames);

    /// <summary>Ends the connection once everything has been sent.</summary>
    public void Close(base_message? lastWord = null)
    {
        if (lastWord is not null) Send(Frames.Encode(lastWord));
        outgoing.Writer.TryComplete();
    }

    public async Task WriteAll()
    {
        await foreach (var frames in outgoing.Reader.ReadAllAsync(connection.ConnectionClosed)) await connection.Transport.Output.WriteAsync(frames);
        await connection.Transport.Output.CompleteAsync();
        connection.Transport.Input.CancelPendingRead();
    }
}
