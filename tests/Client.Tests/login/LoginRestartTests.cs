using Client.Tests.Launcher;
using Engine;
using static Client.WndNameDefine;

namespace Client.Tests.Login;

/// <summary>Tests restarts of the game during a login. The response that the login was waiting for then arrives too late.</summary>
public sealed class LoginRestartTests : LauncherFixture
{
    readonly List<string> requests = [];
    HeldServer server = null!;

    public LoginRestartTests()
    {
        CopyContent();
        Configure($"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={WebAddress}servers?v=1;", $"CONFIG_OF_GET_LAST_SERVER_URL={WebAddress}last?v=1;", $"CONFIG_OF_INHERITINFO_URL={WebAddress};");
    }

    void HoldRequests(string urlPart) => WebCall.Transport = server = new HeldServer(address =>
    {
        requests.Add(address);
        return address.Contains("servers?") ? ServerListJson : address.Contains("web_cmd") ? "request_get_method_not_open" : address.Contains("usecode") ? """{"result":"ok","content":""}""" : "[]";
    }, address => address.Contains(urlPart));

    static bool IsStartScreenOpen => Windows?.IsFullyOpen(LOGIN) == true;

    static PopWindowManager? Windows => Global.popWndMgr;

    void Restart()
    {
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
    }

    [Fact]
    public void Start_screen_ignores_responses_to_the_previous_session()
    {
        HoldRequests("last?");
        Start();
        RunUntil(() => server.Count == 1);
        Restart();
        RunUntil(() => server.Count == 2);
        server.Release(0);
        World.Run(60);
        Assert.False(IsStartScreenOpen);
        server.Release(1);
        WaitForLogin();
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Late_response_from_before_a_restart_does_not_log_in()
    {
        HoldRequests("web_cmd");
        RunToLogin();
        new Hand(World).Click(Windows!.getWndByname(LOGIN)!.Node.Child("main/clickbg"));
        RunUntil(() => server.Count == 1);
        Restart();
        WaitForLogin();
        server.Release(0);
        World.Run(60);
        Assert.Equal((1, false), (server.Count, NetWorkManager.Instance.IsInit));
        Assert.True(IsStartScreenOpen);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Late_account_transfer_does_not_disturb_the_next_session()
    {
        HoldRequests("usecode");
        RunToLogin();
        SettingManager.Instance.GetInheritDate("lamplight", "CODE");
        RunUntil(() => server.Count == 1);
        Restart();
        WaitForLogin();
        var managers = Global.m_managerList;
        server.Release(0);
        World.Run(60);
        Assert.Same(managers, Global.m_managerList);
        Assert.Empty(FlyWordManager.Instance.SystemTips);
    }

    [Theory]
    [InlineData(TERMLOOKINFO_WND)]
    [InlineData(LOGINRegist)]
    [InlineData(SERVER_LIST)]
    [InlineData(ENTERGAMEQUEUEWND)]
    [InlineData(CREATE_ROLE)]
    public void Restart_at_any_login_step_returns_to_the_first_screen(string stop)
    {
        HoldRequests("nothing");
        if (stop == TERMLOOKINFO_WND) Preferences.SetInt(SettingDefine.TERMTITLE, 0);
        if (stop == LOGINRegist) LoginData.Instance.setCurAccount("");
        var first = stop is TERMLOOKINFO_WND or LOGINRegist ? stop : LOGIN;
        Start();
        See(first);
        if (stop == SERVER_LIST) new Hand(World).Click(Windows!.getWndByname(LOGIN)!.Node.Child("main/infobgsp"));
        if (stop == ENTERGAMEQUEUEWND) LoginManager.Instance.recv_join_game_wait_queue_s2c(new join_game_wait_queue_s2c(5));
        if (stop == CREATE_ROLE) LoginManager.Instance.onReceivePlayerList(new player_role_list_s2c([]));
        See(stop);
        Restart();
        See(first);
        World.Run(40);
        Assert.Equal([LOGINBG, first], Windows!.OpenWindowNames);
        Assert.Equal([], Errors);

        void See(string window) => RunUntil(() => Windows?.IsFullyOpen(window) == true && !LoadingManager.Instance.ActiveTypes.Any());
    }

    [Fact]
    public void Late_server_list_opens_no_window()
    {
        HoldRequests("servers?");
        Start();
        RunUntil(() => server.Count == 1);
        server.Release(0);
        WaitForLogin();
        new Hand(World).Click(Windows!.getWndByname(LOGIN)!.Node.Child("main/infobgsp"));
        RunUntil(() => server.Count == 2);
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList != managers && server.Count == 3);
        server.Release(2);
        WaitForLogin();
        server.Release(1);
        World.Run(60);
        Assert.False(Windows!.isOpen(SERVER_LIST));
    }
}
