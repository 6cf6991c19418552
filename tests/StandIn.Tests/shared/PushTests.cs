using System.Buffers.Binary;
using System.Net.Sockets;
using SQLitePCL;

namespace StandIn.Tests;

public sealed class PushTests
{
    [Fact]
    public async Task Pushed_messages_are_repeated_until_they_are_confirmed()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using (var first = new Listener(servers, player, lastSn: 0))
        {
            Assert.IsType<tcp_connect_success_s2c>(first.Next());
            Assert.True(IsOnline());
            Give();
            Assert.IsType<object_update_s2c>(first.Next());
            Assert.Equal(1u, Assert.IsType<tcp_serial_number_s2c>(first.Next()).sn);
        }
        // The player still counts as playing, but is no longer connected.
        Assert.True(SpinWait.SpinUntil(() => !IsOnline(), TimeSpan.FromSeconds(10)));
        Assert.True(servers.Host.Server.Run(game => game.Role(player.RoleId).IsPlaying));
        // Unconfirmed messages are sent again, even after a restart of the servers.
        await servers.Restart();
        using (var second = new Listener(servers, player, lastSn: 0))
        {
            Assert.IsType<tcp_connect_success_s2c>(second.Next());
            Assert.IsType<object_update_s2c>(second.Next());
            // After a restart, the servers do not know which responses the client has yet to receive. They therefore also send the current values.
            Assert.IsType<object_update_s2c>(second.Next());
            Assert.Equal(2u, second.NextNumber());
            second.Send(new heart_beat_c2s(1234));
            Assert.Equal(1234u, Assert.IsType<heart_beat_s2c>(second.Next()).time);
        }
        // The third connection confirms the messages that the second one has received.
        using var third = new Listener(servers, player, lastSn: 2);
        Assert.IsType<tcp_connect_success_s2c>(third.Next());
        Give();
        Assert.Equal(520, (int)Assert.IsType<object_update_s2c>(third.Next()).attrs[0].value!);

        void Give() => servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
        bool IsOnline() => servers.Host.Server.Run(game => game.Role(player.RoleId).IsOnline);
    }

    [Fact]
    public async Task Confirmation_covers_all_earlier_messages()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using (var first = new Listener(servers, player, lastSn: 0))
        {
            Assert.IsType<tcp_connect_success_s2c>(first.Next());
            for (var sn = 1u; sn <= 2; sn++)
            {
                servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
                Assert.IsType<object_update_s2c>(first.Next());
                Assert.Equal(sn, Assert.IsType<tcp_serial_number_s2c>(first.Next()).sn);
            }
            // Confirms only the second message.
            first.Send(new tcp_serial_number_ack_c2s(2));
            first.Send(new heart_beat_c2s(1));
            Assert.IsType<heart_beat_s2c>(first.Next());
        }
        using var second = new Listener(servers, player, lastSn: 0);
        Assert.IsType<tcp_connect_success_s2c>(second.Next());
        second.Send(new heart_beat_c2s(2));
        Assert.IsType<heart_beat_s2c>(second.Next());
    }

    /// <summary>A public chat message is confirmed by all players at once. On a slow disk, each save would delay their next requests.</summary>
    [Fact]
    public async Task Confirmations_are_saved_together()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using var listener = new Listener(servers, player, lastSn: 0);
        const uint count = 5;
        for (var sn = 1u; sn <= count; sn++)
        {
            servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
            Assert.Equal(sn, listener.NextNumber());
        }
        var saves = 0;
        servers.Host.Server.Run(game => raw.sqlite3_commit_hook(game.Store.Database.Connection.Handle, _ => { saves++; return 0; }, null));
        for (var sn = 1u; sn <= count; sn++) listener.Send(new tcp_serial_number_ack_c2s(sn));
        listener.Send(new heart_beat_c2s(1));
        Assert.IsType<heart_beat_s2c>(listener.Next());
        Assert.Equal(1, saves);
    }

    [Fact]
    public async Task Late_old_update_does_not_overwrite_newer_values()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using (var first = new Listener(servers, player, lastSn: 0))
        {
            Assert.IsType<tcp_connect_success_s2c>(first.Next());
            servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
            Assert.IsType<object_update_s2c>(first.Next());
        }
        // The player spends gold before the client has confirmed the message about the gift. The server must repeat that message, and send the
        // current amount after it.
        await player.Ask(new bar_draw_c2s(1, 0));
        using var second = new Listener(servers, player, lastSn: 0);
        Assert.IsType<tcp_connect_success_s2c>(second.Next());
        List<int> gold = [];
        for (var numbers = 0; numbers < 2;)
        {
            if (second.Next() is not object_update_s2c update) continue;
            gold.Add((int)Array.Find(update.attrs, static attribute => attribute.key == RoleKey.Gold)!.value!);
            numbers++;
        }
        Assert.Equal([510, 360], gold);
    }

    [Fact]
    public async Task Update_sent_before_a_response_does_not_overwrite_newer_values()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Sleeper");
        using var listener = new Listener(servers, player, lastSn: 0);
        Assert.IsType<tcp_connect_success_s2c>(listener.Next());
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
        await player.Ask(new bar_draw_c2s(1, 0));
        // The client receives the message about the gift after the response to the draw. This message still contains the amount of gold from before
        // the draw, so the server must send the current amount after it.
        listener.Send(new tcp_serial_number_ack_c2s(player.LastNumber));
        Assert.Equal([510, 360], [NextGold(), NextGold()]);

        int NextGold()
        {
            while (true)
                if (listener.Next() is object_update_s2c update && Array.Find(update.attrs, static attribute => attribute.key == RoleKey.Gold) is { } gold)
                    return (int)gold.value!;
        }
    }

    /// <summary>
    /// The client does not receive the response to a request. The player is given gold, the servers restart, and the client repeats the request.
    /// </summary>
    [Fact]
    public async Task Response_from_before_a_restart_does_not_overwrite_newer_values()
    {
        const int ticket = 3101;
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Patient");
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(ticket, 5));
        await player.Ask(new bar_draw_c2s(1, 0));
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 1000));
        await servers.Restart();
        await player.Post(player.LastBatch);
        using var listener = new Listener(servers, player, lastSn: 0);
        Assert.IsType<tcp_connect_success_s2c>(listener.Next());
        List<base_message> messages = [];
        while (messages is not [.., tcp_serial_number_s2c]) messages.Add(listener.Next()!);
        var (gold, tickets) = servers.Host.Server.Run(game => (game.Role(player.RoleId)[RoleKey.Gold], game.Role(player.RoleId).Count(ticket)));
        Assert.Equal(gold, (int)messages.OfType<object_update_s2c>().SelectMany(static update => update.attrs).Last(static attribute => attribute.key == RoleKey.Gold).value!);
        Assert.Contains(messages.OfType<update_item_list_s2c>().Single().item_attrs, each => (int)each.attrs[0].value! == tickets);
    }

    [Fact]
    public async Task Pending_changes_are_sent_before_the_response()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Buyer");
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
        var gold = (await player.Ask(new bar_draw_c2s(1, 0))).OfType<object_update_s2c>()
            .SelectMany(static update => update.attrs).Where(static attribute => attribute.key == RoleKey.Gold).Select(static attribute => (int)attribute.value!);
        Assert.Equal([510, 360], gold);
    }

    [Fact]
    public async Task Push_channel_needs_the_session()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using var stranger = new Listener(servers, player.OnAnotherDevice(), lastSn: 0);
        Assert.IsType<tcp_server_disconnect_s2c>(stranger.Next());
        Assert.Null(stranger.Next());
    }

    [Fact]
    public async Task Login_on_another_device_is_reported_at_once()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Listener");
        using var listener = new Listener(servers, player, lastSn: 0);
        Assert.IsType<tcp_connect_success_s2c>(listener.Next());
        await player.OnAnotherDevice().LogIn();
        Assert.Equal(2, Assert.IsType<user_exit_s2c>(listener.Next()).errno);
        Assert.Null(listener.Next());
        using var late = new Listener(servers, player, lastSn: 0);
        Assert.Equal(2, Assert.IsType<user_exit_s2c>(late.Next()).errno);
    }

    [Fact]
    public async Task Pushed_updates_wait_until_the_latest_response_has_arrived()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Buyer");
        var previous = player.LastNumber;
        await player.Ask(new bar_draw_c2s(1, 0));
        // Connects as a client that has not received the response to its last request yet.
        using var listener = new Listener(servers, player, previous);
        Assert.IsType<tcp_connect_success_s2c>(listener.Next());
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
        listener.Send(new tcp_serial_number_ack_c2s(previous));
        listener.Send(new heart_beat_c2s(1));
        Assert.IsType<heart_beat_s2c>(listener.Next());
        listener.Send(new tcp_serial_number_ack_c2s(player.LastNumber));
        Assert.IsType<object_update_s2c>(listener.Next());
        Assert.IsType<tcp_serial_number_s2c>(listener.Next());
        // Repeats a request whose response was already confirmed. The server must send push messages without waiting for a second confirmation.
        await player.Post(player.LastBatch);
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(2, 10));
        Assert.IsType<object_update_s2c>(listener.Next());
    }

    [Fact]
    public async Task Client_can_confirm_messages_before_its_login()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Hasty");
        using var listener = new Listener(servers, player, player.LastNumber, new tcp_serial_number_ack_c2s(player.LastNumber));
        Assert.IsType<tcp_connect_success_s2c>(listener.Next());
    }

    sealed class Listener : IDisposable
    {
        readonly TcpClient client;
        readonly NetworkStream stream;

        /// <param name="lastSn">The number of the last message that the client has received. If it is 0, the number of the latest response is used.</param>
        public Listener(Servers servers, Player player, uint lastSn, params base_message[] firstWords)
        {
            client = new TcpClient("127.0.0.1", servers.Host.Ports.Push) { ReceiveTimeout = 10_000 };
            stream = client.GetStream();
            foreach (var message in firstWords) Send(message);
            Send(new tcp_connect_c2s(1, player.RoleId, player.Uid, "", player.Session, lastSn == 0 ? player.LastNumber : lastSn));
        }

        public void Send(base_message message) => stream.Write(MessageFraming.Encode(message));

        /// <summary>Returns the next message. Null if the connection has ended.</summary>
        public base_message? Next()
        {
            var length = new byte[2];
            if (stream.ReadAtLeast(length, length.Length, throwOnEndOfStream: false) < length.Length) return null;
            var frame = new byte[BinaryPrimitives.ReadUInt16BigEndian(length)];
            stream.ReadExactly(frame);
            return Player.Decode(frame);
        }

        public uint NextNumber()
        {
            while (true)
                if (Next() is tcp_serial_number_s2c number) return number.sn;
        }

        public void Dispose() => client.Dispose();
    }
}
