using System.Buffers;
using System.Buffers.Binary;
using System.IO.Pipelines;
using Microsoft.AspNetCore.Connections;

namespace StandIn;

sealed class PushServer(GameServer server) : ConnectionHandler
{
    public override async Task OnConnectedAsync(ConnectionContext connection)
    {
        var channel = new PushChannel(connection);
        var writing = channel.WriteAll();
        try
        {
            await ReadAll(connection.Transport.Input, channel);
            channel.Close();
            await writing;
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // Ignores the error. It means that the client has disconnected, and the client connects again if necessary.
        }
        finally
        {
            server.Run(game => RemoveChannel(game, channel));
        }
    }

    async Task ReadAll(PipeReader input, PushChannel channel)
    {
        while (true)
        {
            var read = await input.ReadAsync();
            var rest = read.Buffer;
            while (Next(ref rest) is { } frame)
            {
                if (MessageFraming.Decode(frame) is not { } message) return;
                // All players confirm a chat message at the same time. On a slow disk, saving each confirmation would delay all requests for seconds.
                server.Run(game => Answer(game, channel, message), canSaveLater: message is tcp_serial_number_ack_c2s);
            }
            input.AdvanceTo(rest.Start, rest.End);
            if (read.IsCompleted || read.IsCanceled) return;
        }
    }

    /// <summary>Removes and returns the first frame, or returns null if it is incomplete.</summary>
    static byte[]? Next(ref ReadOnlySequence<byte> bytes)
    {
        if (bytes.Length < sizeof(ushort)) return null;
        var length = BinaryPrimitives.ReadUInt16BigEndian(bytes.Slice(0, sizeof(ushort)).ToArray());
        if (bytes.Length < sizeof(ushort) + length) return null;
        var frame = bytes.Slice(sizeof(ushort), length).ToArray();
        bytes = bytes.Slice(sizeof(ushort) + length);
        return frame;
    }

    void Answer(Game game, PushChannel channel, base_message message)
    {
        switch (message)
        {
            case tcp_connect_c2s login when server.Logins.Find(login) is { } role: RegisterChannel(game, channel, role, login); break;
            case tcp_connect_c2s login when server.Logins.IsUsedElsewhere(login): channel.Close(new user_exit_s2c(LoginService.UsedElsewhere)); break;
            // Accepts heartbeats and confirmations at any time, since clients may send them before their login.
            case heart_beat_c2s beat: channel.Send(MessageFraming.Encode(new heart_beat_s2c(beat.time, (uint)game.Now))); break;
            case tcp_serial_number_ack_c2s confirmed: Confirm(game, channel, confirmed.sn); break;
            default: channel.Close(new tcp_server_disconnect_s2c("Invalid login, or a message that this channel does not accept")); break;
        }
    }

    static void Confirm(Game game, PushChannel channel, uint sn)
    {
        // Ignores confirmations before the login. They are not needed, since the login contains the number of the last message that the client has
        // received.
        if (game.Channels.GetValueOrDefault(channel.Role) != channel) return;
        if (ResponseDelivery.IsResponseNumber(sn))
        {
            game.AnswerTo(channel.Role).Confirm(sn);
            // Sends the current values again if necessary, since pushed messages with older values may have arrived after the response.
            ResendOutdatedValues(game, channel.Role);
            return;
        }
        var queue = game.PushQueueOf(channel.Role);
        queue.Confirm(sn);
        if (!queue.HasUnconfirmedMessages) channel.Signal();
    }

    /// <summary>Sends all current values again if an older value may have reached the client after a newer one.</summary>
    static void ResendOutdatedValues(Game game, long role)
    {
        var (queue, answer) = (game.PushQueueOf(role), game.AnswerTo(role));
        if (!queue.IsOvertaken && !answer.MayBeOutdated) return;
        queue.IsOvertaken = answer.MayBeOutdated = false;
        game.Role(role).SendNumbers();
    }

    static void RegisterChannel(Game game, PushChannel channel, Role role, tcp_connect_c2s login)
    {
        if (game.Channels.GetValueOrDefault(role.Id) is { } previous && previous != channel)
            previous.Close(new tcp_server_disconnect_s2c("The client has reconnected"));
        channel.Role = role.Id;
        game.Channels[role.Id] = channel;
        channel.Send(MessageFraming.Encode(new tcp_connect_success_s2c(login.conn_type)));
        Confirm(game, channel, login.sn);
        game.PushQueueOf(role.Id).Requeue();
        ResendOutdatedValues(game, role.Id);
    }

    static void RemoveChannel(Game game, PushChannel channel)
    {
        channel.Signal();
        if (game.Channels.GetValueOrDefault(channel.Role) == channel) game.Channels.Remove(channel.Role);
    }
}
