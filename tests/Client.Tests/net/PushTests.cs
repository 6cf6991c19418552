using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client.Tests.Net;

public class PushTests : GameFixture
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentQueue<base_message> received = [];
    readonly NetMsgWriter writer = new();
    Socket? channel;
    Thread? readerThread;

    public PushTests()
    {
        listener.Start();
        LoginData.Instance.uid = "uid";
        Global.httpClietnMgr.SetSession("session");
        Global.gameState = GameState.GAMING;
    }

    ushort Port => (ushort)((IPEndPoint)listener.LocalEndpoint).Port;

    public override void Dispose()
    {
        NetWorkManager.Instance.clear();
        Link.ConnectHook = null;
        channel?.Dispose();
        listener.Dispose();
        base.Dispose();
    }

    /// <summary>Runs the game until a condition is true, in step with real time so that the sockets keep up.</summary>
    void RunUntil(Func<bool> isDone)
    {
        for (var frame = 0; frame < 6000; frame++)
        {
            if (isDone()) return;
            World.Step();
            Thread.Sleep(1);
        }
        Assert.Fail($"the condition was not met within 6000 frames: {string.Join("\n", Errors)}");
    }

    void Accept()
    {
        RunUntil(listener.Pending);
        var accepted = channel = listener.AcceptSocket();
        received.Clear();
        readerThread = new Thread(() => Read(accepted)) { IsBackground = true };
        readerThread.Start();
    }

    void Read(Socket socket)
    {
        try
        {
            using var stream = new NetworkStream(socket);
            var head = new byte[2];
            while (stream.ReadAtLeast(head, 2, throwOnEndOfStream: false) == 2)
            {
                var frame = new byte[head[0] << 8 | head[1]];
                stream.ReadExactly(frame);
                var pack = new PacketStream(frame[1..]);
                received.Enqueue(ClientMessageTable.GetDecoder(pack.readUnsignedShort())!(pack));
            }
        }
        catch (IOException)
        {
            // The client or the test has closed the connection.
            return;
        }
    }

    void Push(params base_message[] messages) => channel!.Send([.. messages.SelectMany(message => writer.MakeStream(message)!)]);

    T Next<T>() where T : base_message
    {
        base_message? next = null;
        RunUntil(() => received.TryDequeue(out next));
        return Assert.IsType<T>(next);
    }

    void Open()
    {
        MessagePump.Instance.add(new tcp_connect_s2c("127.0.0.1", Port, 1));
        Accept();
    }

    [Fact]
    public void Push_channel_logs_in_again_from_the_last_message_number()
    {
        Open();
        var login = Next<tcp_connect_c2s>();
        Assert.Equal(((byte)1, "uid", "", "session", 0u), (login.conn_type, login.account, login.key, login.sign, login.sn));

        Push(new tcp_connect_success_s2c(1), new tcp_serial_number_s2c(41), new tcp_serial_number_s2c(42), new tcp_serial_number_s2c(42));
        foreach (var sn in new uint[] { 41, 42, 42 }) Assert.Equal(sn, Next<tcp_serial_number_ack_c2s>().sn);

        var lost = World.Clock.Time;
        channel!.Close();
        Accept();
        Assert.InRange(World.Clock.Time - lost, 3, 9);
        Assert.Equal(42u, Next<tcp_connect_c2s>().sn);
    }

    [Fact]
    public void Server_can_close_the_push_channel_permanently()
    {
        Open();
        Next<tcp_connect_c2s>();
        Push(new tcp_server_disconnect_s2c("maintenance"));
        RunUntil(() => !readerThread!.IsAlive);
        RunSeconds(30);
        Assert.False(listener.Pending());
        Open();
        Next<tcp_connect_c2s>();
    }

    [Fact]
    public void Heartbeats_wait_for_responses_and_silence_closes_the_channel()
    {
        RunSeconds(21);
        Open();
        Next<tcp_connect_c2s>();
        var first = Next<heart_beat_c2s>();
        Assert.InRange(first.time, 21_000u, 35_000u);
        Push(new heart_beat_s2c(first.time, 0));
        Assert.InRange(Next<heart_beat_c2s>().time - first.time, 20_000u, 26_000u);

        var start = World.Clock.Time;
        Accept();
        Assert.InRange(World.Clock.Time - start, 120, 135);
    }

    [Fact]
    public void Heartbeat_is_never_sent_before_the_login()
    {
        RunSeconds(21);
        NetWorkManager.Instance.StopTimer();
        NetWorkManager.Instance.StartTimer();
        // The channel opens in the same frame in which its first heartbeat is due.
        World.Run((int)(NetWorkManager.UPDATE_TIME_MS / 1000f * Clock.FramesPerSecond) - 1);
        NetWorkManager.Instance.NorTcpConnect("127.0.0.1", Port);
        Assert.True(SpinWait.SpinUntil(() => NetWorkManager.Instance.IsLoginDue, 60_000));
        Accept();
        Next<tcp_connect_c2s>();
        Next<heart_beat_c2s>();
    }

    [Fact]
    public void Connection_is_not_restored_after_a_shutdown()
    {
        Open();
        Next<tcp_connect_c2s>();
        var isLost = false;
        NetWorkManager.Instance.m_tcpLoseFunc = () => isLost = true;
        channel!.Close();
        RunUntil(() => isLost);
        NetWorkManager.Instance.clear();
        RunSeconds(10);
        Assert.False(listener.Pending());
    }

    [Fact]
    public void Failed_connection_attempt_times_out_and_is_repeated()
    {
        var attempts = 0;
        Link.ConnectHook = () =>
        {
            attempts++;
            return new TaskCompletionSource().Task;
        };
        NetWorkManager.Instance.NorTcpConnect("127.0.0.1", Port);
        RunSeconds(19);
        Assert.Equal(1, attempts);
        RunSeconds(10);
        Assert.Equal(2, attempts);
    }

    [Fact]
    public void Server_that_floods_the_client_is_disconnected()
    {
        Open();
        Next<tcp_connect_c2s>();
        var flood = writer.MakeStream(new client_log_fetch_s2c(new string('a', 65_000)))!;
        // The game does not run during this loop, so nothing reads the messages.
        Assert.ThrowsAny<SocketException>(() =>
        {
            for (var i = 0; i < 5000; i++) channel!.Send(flood);
        });
    }

    [Fact]
    public void Late_end_of_an_old_connection_does_not_affect_the_new_one()
    {
        var states = new List<NetWorkState>();
        var socket = new CSocket(SocketFunctionType.E_PVP_TCP);
        socket.RegistNetWorkStateListener((state, _, _) => states.Add(state));
        var attempts = new List<TaskCompletionSource>();
        Link.ConnectHook = () =>
        {
            attempts.Add(new TaskCompletionSource());
            return attempts[^1].Task;
        };
        // The second connection replaces the first one, which is still pending and fails later.
        socket.StartConnect("127.0.0.1", Port);
        socket.StartConnect("127.0.0.1", Port);
        attempts[0].SetException(new SocketException());
        socket.update();
        Assert.Empty(states);
        socket.ReleaseSocket();
    }

    /// <summary>
    /// The server names the host of the push channel in a message, and the client sends this host the account and the session's key. Since scripts
    /// can forge such a message, the client must check the host.
    /// </summary>
    [Fact]
    public void Push_channel_connects_only_to_the_games_services()
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_HOST, "PUSH", "10.1.1.1");
        AllowedServices.Restrict();
        var attempts = 0;
        Link.ConnectHook = () =>
        {
            attempts++;
            return new TaskCompletionSource().Task;
        };
        Entry.luaenv!.DoString($"NetWorkManager.Instance:recv_tcp_connect_s2c(tcp_connect_s2c('127.0.0.1', {Port}, 1))", "push");
        Assert.Equal(0, attempts);
        NetWorkManager.Instance.recv_tcp_connect_s2c(new tcp_connect_s2c("10.1.1.1", Port, 1));
        Assert.Equal(1, attempts);
        ConfigFileParser.Restore();
    }

    [Fact]
    public void Invalid_push_address_opens_no_connection()
    {
        NetWorkManager.Instance.NorTcpConnect("game.example", 80);
        RunSeconds(10);
        Assert.False(listener.Pending());
    }
}
