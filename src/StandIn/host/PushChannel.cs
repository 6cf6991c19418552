using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;

namespace StandIn;

/// <summary>
/// Pushes messages to one client. Responses use another connection, so an older value could arrive after a newer one. To prevent this, the two
/// connections take turns: a response is only sent once the client has confirmed all pushed messages, and messages are only pushed once the client
/// has confirmed the response (see <see cref="ResponseDelivery"/>). A slow client does not delay others.
/// </summary>
public sealed class PushChannel(ConnectionContext connection)
{
    /// <summary>The maximum time to wait for a confirmation. A client that needs longer may have lost the connection without noticing.</summary>
    static readonly TimeSpan confirmationTimeout = TimeSpan.FromSeconds(5);

    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });

    /// <summary>Completes when the client has confirmed all pushed messages.</summary>
    TaskCompletionSource? confirmation;

    /// <summary>The ID of the role that receives the messages; 0 until the client has logged in.</summary>
    public long Role { get; set; }

    public void Send(byte[] frames) => outgoing.Writer.TryWrite(frames);

    public void Push(byte[] frames)
    {
        if (frames.Length == 0) return;
        if (confirmation is not { Task.IsCompleted: false }) confirmation = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Send(frames);
    }

    public void Signal() => confirmation?.TrySetResult();

    /// <summary>Waits until the client has confirmed all pushed messages. Gives up after a few seconds.</summary>
    public async Task WaitForConfirmation()
    {
        if (confirmation is not { } pushed) return;
        await Task.WhenAny(pushed.Task, Task.Delay(confirmationTimeout));
        // Marks the messages as confirmed even if the client did not answer in time. Otherwise, each later response would wait for them again.
        pushed.TrySetResult();
    }

    /// <summary>Closes the connection after everything has been sent.</summary>
    public void Close(base_message? lastMessage = null)
    {
        if (lastMessage is not null) Send(MessageFraming.Encode(lastMessage));
        outgoing.Writer.TryComplete();
        Signal();
    }

    public async Task WriteAll()
    {
        await foreach (var frames in outgoing.Reader.ReadAllAsync(connection.ConnectionClosed)) await connection.Transport.Output.WriteAsync(frames);
        await connection.Transport.Output.CompleteAsync();
        connection.Transport.Input.CancelPendingRead();
    }
}
