using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Login;

/// <summary>Tests errors during the login, and how the player can continue after them.</summary>
public sealed class LoginFlowTests : WindowFixture
{
    const string Password = "lamplight";

    Func<string, string?> webResponse = _ => null;

    public LoginFlowTests()
    {
        foreach (var (key, value) in ((string, string)[])
        [
            (AppConfig.CONFIG_OF_ACCOUNT_SERVER, "http://one.example"), (AppConfig.CONFIG_OF_INHERITINFO_URL, "http://one.example"),
            (AppConfig.CONFIG_OF_GET_LAST_SERVER_URL, "http://one.example/last?v=1"), (AppConfig.CONFIG_OF_SEND_ACCOUNT_SELECT_SERVER_URL, "http://one.example/chosen?v=1"),
            ("LOGIN_PASSWORD", "abcdefghij"), (AppConfig.IS_DEBUG, "0"),
        ]) Set(key, value);
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
        Entry.Node.GetOrAdd<WebLoader>();
        WebCall.Transport = new FakeWebServer(request => webResponse(request.RequestUri!.AbsolutePath) is { } text
            ? new HttpResponseMessage { Content = new StringContent(text) }
            : new HttpResponseMessage(System.Net.HttpStatusCode.BadGateway));
        ServerListFixture.Install();
    }

    static void Set(string key, string value) => ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, key, value);

    PlatformBase SelectEdition(string edition)
    {
        Set(AppConfig.CONFIG_OF_PLATFORM_NAME, edition);
        PlatformManager.Instance.initPF(new Node("edition"));
        return PlatformManager.Instance.CurPlatform;
    }

    void RunUntil(Func<bool> isReached, int seconds = 20)
    {
        for (var frame = 0; frame < seconds * Clock.FramesPerSecond && !isReached(); frame++) World.Step();
        Assert.True(isReached(), string.Join('\n', Errors));
    }

    [Theory]
    [InlineData("""{"result":"ok","info":"{\"sign\":\"s\",\"uid\":\"u7\",\"time\":\"9\"}"}""", LoginError.Ok)]
    [InlineData("""{"result":"ok","info":"{\"uid\":\"u7\"}"}""", LoginError.ServerError)]
    [InlineData("""{"result":"error","info":-1}""", LoginError.AccountError)]
    [InlineData("""{"result":"error","info":"-3"}""", LoginError.PasswordError)]
    [InlineData("""{"result":"error","info":-4}""", LoginError.ServerError)]
    [InlineData("""{"result":"error","info":"later"}""", LoginError.ServerError)]
    [InlineData("[]", LoginError.ServerError)]
    [InlineData("no service", LoginError.ServerError)]
    [InlineData(null, LoginError.ServerError)]
    public void Every_response_of_the_account_service_ends_the_call_once(string? answer, LoginError expected)
    {
        webResponse = _ => answer;
        List<(string[]?, LoginError)> results = [];
        Entry.StartCoroutine(LoginManager.Instance.loginToAccountCenter("captain", "digest", (_, login, error) => results.Add((login, error))));
        RunUntil(() => results.Count > 0);
        World.Run(30);
        var (found, result) = Assert.Single(results);
        Assert.Equal((expected, expected == LoginError.Ok ? "u7 9 s" : ""), (result, string.Join(' ', found ?? [])));
    }

    [Fact]
    public void Renewed_account_can_log_in_without_a_restart()
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = "lost", password = "old one" });
        LoginData.Instance.setCurAccount("captain");
        var edition = SelectEdition("Test");
        LoginManager.Instance.autoLogin();
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));

        edition.showAccoutInfo();
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGINRegist));
        Settle();
        webResponse = path => path == "/login/client" ? """{"result":"ok","info":"{\"uid\":\"new\",\"time\":\"9\",\"sign\":\"s\"}"}""" : null;
        var window = Windows.getWndByname(WndNameDefine.LOGINRegist)!.Node;
        window.Child("con/login_login/password/Editor").Get<UIInput>()!.Value = Password;
        Hand.Click(window.Child("con/login_login/btnLogin"));
        RunUntil(() => !Windows.IsFullyOpen(WndNameDefine.LOGINRegist));
        World.Run(30);
        var record = LoginData.Instance.getCurAccountData()!;
        Assert.Equal(("new", Password), (record.uid, record.password));
        Assert.Equal(UtilsGame.MD5Encrypt("new" + edition.LoginTime + "abcdefghij"), edition.LoginSign);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
    }

    [Theory]
    [InlineData("", "", "account")]
    [InlineData("captain", "", "password")]
    [InlineData("captain", Password, "password_confirm")]
    public void Registration_selects_the_field_that_is_missing(string name, string password, string expected)
    {
        SelectEdition("Test").showAccoutInfo();
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGINRegist));
        Settle();
        var forms = Windows.getWndByname(WndNameDefine.LOGINRegist)!.Node.Child("con");
        forms.Child("login_login/account/Editor").Get<UIInput>()!.Value = name;
        forms.Child("login_login/password/Editor").Get<UIInput>()!.Value = password;
        Hand.Click(forms.Child("login_login/btnRegist"));
        Assert.True(forms.Child($"login_regist/{expected}/Editor").Get<UIInput>()!.IsSelected);
    }

    [Fact]
    public void Player_is_asked_whether_to_continue_if_the_login_fails_for_long()
    {
        SelectEdition("GPTest");
        LoginManager.Instance.autoLogin();
        RunUntil(() => DialogManager.Instance.TopDialog is not null, seconds: 30);
        webResponse = path => path.EndsWith("/ucenter/login") ? """{"result":"ok","content":"guest7"}""" : null;
        Settle();
        Hand.Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/BtnCancel"));
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));
        Assert.Equal("guest7", LoginData.Instance.getCurAccount());
    }

    [Fact]
    public void Refused_player_returns_to_the_login_screen()
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = "u1" });
        LoginData.Instance.setCurAccount("captain");
        SelectEdition("Test");
        LoginManager.Instance.autoLogin();
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));
        LoginManager.Instance.onReceivePlayerList(new player_role_list_s2c([]));
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.CREATE_ROLE));
        Assert.False(Windows.IsFullyOpen(WndNameDefine.LOGIN));

        // The player returns to the login screen with the back button, or because the server refuses the new role.
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.CREATE_ROLE)!.Node.Child("lefttop/closeBtn"));
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));
        Assert.False(Windows.IsFullyOpen(WndNameDefine.CREATE_ROLE));
        LoginManager.Instance.onReceivePlayerList(new player_role_list_s2c([]));
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.CREATE_ROLE));
        CreateRoleManager.Instance.oncreateSuccese(7);
        LoginManager.Instance.onJoinGameFailed(new role_join_game_failed_s2c(2));
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));
        Assert.False(Windows.isOpen(WndNameDefine.CREATE_ROLE));
    }

    [Fact]
    public void Corner_elements_of_the_login_screen_stay_visible()
    {
        World.Ui.View.SetPixels(1024, 768);
        Windows.open(WndNameDefine.LOGIN);
        Settle();
        Look();
        World.Ui.View.SetPixels(800, 800);
        Look();

        void Look()
        {
            var screen = UiRectangle.Around(System.Numerics.Vector2.Zero, new(World.Ui.View.Width, World.Ui.View.Height));
            var main = Windows.getWndByname(WndNameDefine.LOGIN)!.Node.Child("main");
            Assert.All(["topleft/accountBtn", "topright/noticeBtn", "bottom/tipsLb", "rightbottom/version/versionLb"], path =>
            {
                var widget = main.Child(path).Get<UIWidget>()!;
                var area = widget.Area.Transform(widget.Node.Matrix);
                Assert.True(area.Left >= screen.Left && area.Right <= screen.Right && area.Bottom >= screen.Bottom && area.Top <= screen.Top, $"{area} of {screen}");
            });
        }
    }

    [Fact]
    public void Support_button_is_hidden_without_a_service()
    {
        Windows.open(WndNameDefine.LOGIN);
        Assert.False(Windows.getWndByname(WndNameDefine.LOGIN)!.Node.Child("main/topleft/gmBtn").Active);
    }

    [Fact]
    public void Login_is_refused_without_a_suitable_graphics_card()
    {
        SystemInfo.GraphicsType = "OpenGL ES 2.0";
        LoginManager.Instance.startEntryGame("1");
        SystemInfo.GraphicsType = "none";
        Assert.Equal("This device does not support the game's graphics", FlyWordManager.Instance.SystemTips[^1]);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
    }

    [Fact]
    public void Server_missing_from_the_list_is_no_longer_offered()
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = "u1", last_serverid = "30" });
        LoginData.Instance.setCurAccount("captain");
        SelectEdition("Test");
        Set(AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR, "http://one.example/servers?v=1");
        LoginManager.Instance.autoLogin();
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.LOGIN));
        Settle();
        var bar = Windows.getWndByname(WndNameDefine.LOGIN)!.Node.Child("main/infobgsp");
        Assert.Equal("Harbour 9", Name());

        // If the server list cannot be read, the game keeps the previous one.
        webResponse = _ => "no list";
        Hand.Click(bar);
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.SERVER_LIST), seconds: 10);
        Assert.Equal(("Harbour 9", 5), (Name(), ServerListManager.Instance.getAllServerList().Length));
        Windows.hide(WndNameDefine.SERVER_LIST, false);
        Settle();

        webResponse = path => path == "/servers" ? ServerListFixture.Text(("Old Forest", 2)) : null;
        Hand.Click(bar);
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.SERVER_LIST));
        Assert.Equal(("Old Forest 2", "2"), (Name(), LoginManager.Instance.CurServerVo!.uniqueServerid));

        string Name() => bar.Child("servernameLb").Get<UILabel>()!.Text;
    }

    [Fact]
    public void Displayed_queue_position_never_gets_worse()
    {
        Windows.open(WndNameDefine.ENTERGAMEQUEUEWND, [120]);
        RunUntil(() => Windows.IsFullyOpen(WndNameDefine.ENTERGAMEQUEUEWND));
        Assert.StartsWith("Position in the queue: 130", Text());
        RunSeconds(4);
        Assert.StartsWith("Position in the queue: 129", Text());
        Windows.open(WndNameDefine.ENTERGAMEQUEUEWND, [200]);
        Assert.StartsWith("Position in the queue: 129", Text());
        Windows.open(WndNameDefine.ENTERGAMEQUEUEWND, [3]);
        RunSeconds(10);
        Assert.StartsWith("Position in the queue: 3", Text());

        static string Text() => Windows.getWndByname(WndNameDefine.ENTERGAMEQUEUEWND)!.Node.Child("shownode/contentnode/leftnumLb").Get<UILabel>()!.Text;
    }

    [Theory]
    [InlineData("""{"isopen":"1","gates":[{"host":"https://slow.example"},{"host":"https://quick.example"}]}""", "https://quick.example")]
    [InlineData("""{"isopen":1,"gates":[{"host":"http://readable.example"}]}""", null)]
    [InlineData("""{"isopen":0,"gates":[{"host":"https://quick.example"}]}""", null)]
    [InlineData("""{"isopen":1,"gates":[]}""", null)]
    [InlineData("no list", null)]
    public void Fastest_gate_is_used_and_unsafe_ones_are_skipped(string list, string? best)
    {
        Set(AppConfig.CONFIG_OF_CHECK_SERVER_GATE, "https://one.example/gates");
        webResponse = path => path == "/gates" ? list : "ok";
        var gates = ServerGateMgr.Instance;
        var isReady = false;
        gates.init(() => isReady = true);
        RunUntil(() => isReady);
        Assert.Equal(best is not null, gates.isOpen);
        if (best is null) return;
        gates.setDomainDisconnect("https://slow.example");
        Assert.Equal(best, gates.getBestDomain());
        gates.SetGates();
    }

    /// <summary>
    /// After each failure, the game measures the response times of all relays again. The relays that have already failed are still the fastest, but
    /// the game must first try the others.
    /// </summary>
    [Fact]
    public void Failing_relay_is_replaced_by_another()
    {
        string[] relays = ["https://one.example", "https://two.example", "https://three.example"];
        var gates = ServerGateMgr.Instance;
        gates.SetGates(relays);
        List<string?> used = [];
        for (var attempt = 0; attempt < 4; attempt++)
        {
            foreach (var (i, relay) in relays.Index()) gates.setDomainConnectTime(relay, 10 * (i + 1));
            used.Add(gates.getBestDomain());
            gates.serverDiscountHook();
        }
        Assert.Equal([.. relays, relays[0]], used);
    }

    public override void Dispose()
    {
        ServerGateMgr.Instance.SetGates();
        ConfigFileParser.Restore();
        base.Dispose();
    }
}
