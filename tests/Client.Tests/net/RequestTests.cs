using Engine;

namespace Client.Tests.Net;

public class RequestTests : GameFixture
{
    /// <summary>The real time, which advances with each frame.</summary>
    static double time;

    readonly FaultyServer server = new();
    readonly List<uint> responses = [];

    public RequestTests() : base(new Clock(static () => time += Clock.SecondsPerFrame))
    {
        WebCall.Transport = new SocketsHttpHandler();
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, "1");
        NetWorkManager.Instance.SetHttpServer("127.0.0.1", server.Port);
        // The server answers each request with one message, which contains the request's number.
        server.Answer = request => request is tcp_serial_number_ack_c2s numbered ? [new heart_beat_s2c(numbered.sn, 0)] : [];
        NetWorkManager.Instance.AddHandler(heart_beat_s2c.MSG_ID, message => responses.Add(((heart_beat_s2c)message).time));
        Global.gameState = GameState.LOGIN;
        LoadTable(new localization(), """
            { "NetWork_RECONNECT_TIP_STR": { "word": "Connection lost" }, "NetWork_RECONNECT_CONTINUE": { "word": "Try again" }, "DIALOG_RETURN_LOGIN": { "word": "Leave" } }
            """);
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    static void Send(uint number, bool isLock = false, bool needKey = true) =>
        NetWorkManager.Instance.SendMsg(new tcp_serial_number_ack_c2s(number), isLock, needKey);

    /// <summary>
    /// Runs the game until a condition is true. Before each frame, waits for the response to a pending request, unless the test's server is holding
    /// back this response.
    /// </summary>
    void RunUntil(Func<bool> isDone, int seconds = 60)
    {
        for (var frame = 0; frame < seconds * Clock.FramesPerSecond && !isDone(); frame++)
        {
            SpinWait.SpinUntil(() => !Global.httpClietnMgr.IsWaiting || server.IsSilent, TimeSpan.FromSeconds(10));
            if (!Global.httpClietnMgr.IsWaiting) server.IsSilent = false;
            World.Step();
        }
        Assert.True(isDone(), $"timed out after {responses.Count} responses and {server.RequestBodies.Count} attempts: {string.Join("\n", Errors)}");
    }

    [Fact]
    public void Thousand_requests_with_many_faults_count_exactly_once()
    {
        var dice = new Random(7);
        var faults = Enum.GetValues<Fault>();
        server.NextFault = () => dice.Next(20) == 0 ? faults[dice.Next(1, faults.Length)] : Fault.None;
        for (uint i = 1; i <= 1000; i++) Send(i);
        RunUntil(() => responses.Count >= 1000, seconds: 3600);
        RunSeconds(5);
        Assert.Equal(Enumerable.Range(1, 1000), responses.Select(number => (int)number));
        Assert.Equal(responses, server.Done.Cast<tcp_serial_number_ack_c2s>().Select(request => request.sn));
        Assert.InRange(server.RequestBodies.Count, 1030, 1080);
    }

    [Theory]
    [InlineData(Fault.DropRequest)]
    [InlineData(Fault.DropReply)]
    [InlineData(Fault.TruncateReply)]
    [InlineData(Fault.TruncateFrame)]
    [InlineData(Fault.WrongLength)]
    [InlineData(Fault.EmptyReply)]
    [InlineData(Fault.NoReply)]
    [InlineData(Fault.WebError)]
    internal void A_failed_request_goes_out_again_as_it_was(Fault fault)
    {
        Queue<Fault> faults = new([fault]);
        server.NextFault = () => faults.TryDequeue(out var next) ? next : Fault.None;
        Send(1);
        Send(2);
        RunUntil(() => responses.Count == 2);
        Assert.Equal([1u, 2], responses);
        Assert.Equal(3, server.RequestBodies.Count);
        Assert.Equal(server.RequestBodies[0], server.RequestBodies[1]);
        Assert.Equal([1u, 2], server.Trailers.Select(trailer => trailer.sn));
        Assert.InRange(World.Clock.Time, HttpClientManager.HTTP_RETRY_DELAY_TIME, fault == Fault.NoReply ? 15 : 5);
    }

    [Fact]
    public void Request_can_fail_during_a_pause_but_is_not_repeated_until_it_ends()
    {
        Queue<Fault> faults = new([Fault.WebError]);
        server.NextFault = () => faults.TryDequeue(out var next) ? next : Fault.None;
        Global.schedulerMgr.pauseGame();
        Send(1);
        RunUntil(() => server.RequestBodies.Count == 1);
        RunSeconds(30);
        Assert.Single(server.RequestBodies);
        Global.schedulerMgr.resumeGame();
        RunUntil(() => responses.Count == 1, seconds: 4);
    }

    [Fact]
    public void Screen_is_locked_until_the_last_locking_request_is_answered()
    {
        Queue<Fault> faults = new([Fault.None, Fault.None, Fault.NoReply]);
        server.NextFault = () => faults.TryDequeue(out var next) ? next : Fault.None;
        Send(1, isLock: true);
        Send(2, isLock: true);
        Send(3);
        Assert.Equal([LoadingType.MSG], LoadingManager.Instance.ActiveTypes);
        RunUntil(() => responses.Count == 1);
        Assert.Equal([LoadingType.MSG], LoadingManager.Instance.ActiveTypes);
        RunUntil(() => responses.Count == 2);
        World.Step();
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        RunUntil(() => responses.Count == 3);
        Assert.Null(DialogManager.Instance.TopDialog);
    }

    [Fact]
    public void Player_is_asked_what_to_do_after_a_long_connection_loss()
    {
        server.NextFault = () => Fault.WebError;
        Send(1);
        Send(2, isLock: true);
        RunUntil(() => DialogManager.Instance.TopDialog is not null);
        var args = DialogManager.Instance.TopDialog!.Args;
        Assert.Equal(("Connection lost", "Try again", "Leave", false), (args.info, args.btnRightstr, args.btnLeftstr, args.IsshowcloseBtn));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        RunSeconds(30);
        Assert.Single(server.RequestBodies);

        server.NextFault = () => Fault.None;
        Press("BtnCancel");
        Assert.Equal([LoadingType.MSG], LoadingManager.Instance.ActiveTypes);
        RunUntil(() => responses.Count == 2);
        Assert.Equal(server.RequestBodies[0], server.RequestBodies[1]);
        World.Step();
        Assert.Null(DialogManager.Instance.TopDialog);
    }

    [Fact]
    public void Servers_have_time_to_answer_after_the_computer_has_slept()
    {
        server.NextFault = () => Fault.NoReply;
        Send(1, isLock: true);
        RunSeconds(1);
        time += 8 * 3600;
        RunSeconds(9);
        Assert.Null(DialogManager.Instance.TopDialog);
        RunSeconds(2);
        Assert.NotNull(DialogManager.Instance.TopDialog);
    }

    [Fact]
    public void Player_can_leave_after_a_connection_loss()
    {
        // Disables the entry component. It would start the next session before the test could check the state.
        Entry.Enabled = false;
        server.NextFault = () => Fault.WebError;
        Send(1, isLock: true);
        RunUntil(() => DialogManager.Instance.TopDialog is not null);
        Press("BtnOK");
        Assert.Equal(GameState.RESTART, Global.gameState);
    }

    [Fact]
    public void Request_is_repeated_automatically_while_another_dialog_is_open()
    {
        DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Sure?" });
        Queue<Fault> faults = new([Fault.WebError]);
        server.NextFault = () => faults.TryDequeue(out var next) ? next : Fault.None;
        Send(1, isLock: true);
        RunUntil(() => responses.Count == 1);
        Assert.Equal("Sure?", DialogManager.Instance.TopDialog!.Args.info);
    }

    [Fact]
    public void Requests_are_signed_with_account_server_and_role()
    {
        LoginData.Instance.uid = "uid";
        var http = Global.httpClietnMgr;
        http.SetSession("session");
        Send(1, needKey: false);
        http.SetServerInfo("3", "77");
        Send(2);
        Send(3, needKey: false);
        RunUntil(() => responses.Count == 3);
        Assert.Equal(("", ""), (server.Trailers[0].key, server.Trailers[0].sign));
        var key = $"3#77#{http.key_time}";
        foreach (var trailer in server.Trailers[1..])
            Assert.Equal(("uid", key, UtilsGame.MD5Encrypt(key + "#session")), (trailer.account, trailer.key, trailer.sign));
    }

    [Theory]
    [InlineData("1", null, "http://10.0.0.1:81/web_cmd")]
    [InlineData("0", null, "https://10.0.0.1:81/web_cmd")]
    [InlineData("0", "https://gate.example/relay", "https://gate.example/relay?host=10.0.0.1&port=81")]
    public void Requests_go_to_the_server_or_through_a_gate(string isDebug, string? gate, string address)
    {
        var seen = "";
        WebCall.Transport = new FakeWebServer(request =>
        {
            seen = request.RequestUri!.ToString();
            return new HttpResponseMessage();
        });
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, isDebug);
        ServerGateMgr.Instance.SetGates(gate is null ? [] : [gate]);
        NetWorkManager.Instance.SetHttpServer("10.0.0.1", "81");
        Send(1);
        ServerGateMgr.Instance.SetGates();
        Assert.Equal(address, seen);
    }

    [Fact]
    public void Idle_client_polls_for_messages()
    {
        Global.httpClietnMgr.SetHttpHeartTime(2);
        RunSeconds(5);
        Assert.Empty(server.RequestBodies);
        Global.gameState = GameState.GAMING;
        RunUntil(() => server.Trailers.Count == 2);
        Assert.InRange(World.Clock.Time, 9, 10);
        Assert.Empty(server.Done);
        Assert.All(server.Trailers, trailer => Assert.NotEmpty(trailer.sign));
    }

    [Fact]
    public void Poll_during_a_request_is_sent_afterwards()
    {
        Send(1);
        for (var i = 0; i < 3; i++) Global.httpClietnMgr.ForceHeartBeat();
        RunUntil(() => server.Trailers.Count == 2);
        RunSeconds(1);
        Assert.Equal((2, 1), (server.Trailers.Count, server.Done.Count));
    }

    [Fact]
    public void Request_that_cannot_be_sent_uses_no_number_and_locks_nothing()
    {
        Global.gameState = GameState.STOP;
        Send(1, isLock: true);
        Global.gameState = GameState.LOGIN;
        Assert.ThrowsAny<Exception>(() => NetWorkManager.Instance.SendMsg(new user_reconnect_c2s(1, null!), true, true));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Send(2);
        RunUntil(() => responses.Count == 1);
        Assert.Equal([2u], server.Trailers.Select(trailer => trailer.sn));
    }

    [Fact]
    public void Pending_requests_are_sent_at_the_end_of_the_session()
    {
        Send(1);
        Send(2);
        Send(3);
        NetWorkManager.Instance.clear();
        Assert.True(SpinWait.SpinUntil(() => server.Done.Count == 3, TimeSpan.FromSeconds(10)));
        RunSeconds(20);
        Assert.Equal(3, server.RequestBodies.Count);
        Assert.Empty(responses);
    }

    /// <summary>Pending requests must be sent before the logout, since the servers ignore requests that arrive after it.</summary>
    [Fact]
    public void Pending_requests_arrive_in_order_at_logout()
    {
        const int often = 30, waiting = 5;
        for (uint number = 1; number <= often * waiting; number++)
        {
            Send(number);
            if (number % waiting != 0) continue;
            NetWorkManager.Instance.clear();
            Assert.True(SpinWait.SpinUntil(() => server.Done.Count == number, TimeSpan.FromSeconds(10)));
        }
        Assert.Equal(Enumerable.Range(1, often * waiting), server.Done.Cast<tcp_serial_number_ack_c2s>().Select(static request => (int)request.sn));
    }

    void Press(string button)
    {
        new Hand(World).Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/" + button));
        World.Step();
    }
}
