/*
 * Restarts the game while a web request is held back, then lets the old answer through and checks
 * that the new session ignores it. Hold puts a HeldServer in place of the web and must come before
 * the start, or the requests would not reach it. Each test waits for server.Count to know that a
 * request is held, and releases it by its index. An answer let go does not lower Count, so indices
 * stay valid across a restart.
 */
using Client.Tests.Launcher;
using Engine;

namespace Client.Tests.Login;

/// <summary>The game begins anew while the login waits for an answer, which then comes too late.</summary>
public sealed class LoginRestartTests : LauncherFixture
{
    readonly List<string> asked = [];
    HeldServer server = null!;

    public LoginRestartTests()
    {
        BringContent();
        Configure($"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={Web}servers?v=1;", $"CONFIG_OF_GET_LAST_SERVER_URL={Web}last?v=1;");
    }

    /// <summary>
    /// Addresses that contain part are held until Release; the others are answered at once. The
    /// texts looked for match the addresses set in the constructor, so the two must change
    /// together.
    /// </summary>
    void Hold(string part) => WebCall.Transport = server = new HeldServer(address =>
    {
        asked.Add(address);
        return address.Contains("servers?") ? Servers : address.Contains("web_cmd") ? "request_get_method_not_open" : "[]";
    }, address => address.Contains(part));

    /// <summary>
    /// False as well while there is no window manager.
    /// </summary>
    static bool IsStartScreenThere => Windows?.IsStanding(WndNameDefine.LOGIN) == true;

    static PopWindowManager? Windows => Global.popWndMgr;

    void Restart()
    {
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        // The old list of managers may still be there with its login open, so the wait asks for a
        // different list first.
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
    }

    [Fact]
    public void The_start_screen_waits_for_the_answer_of_its_own_session()
    {
        Hold("last?");
        Start();
        RunUntil(() => server.Count == 1);
        Restart();
        RunUntil(() => server.Count == 2);
        server.Release(0);
        World.Run(60);
        // Answer 0 belongs to the session that was left, so the new one must still be waiting for
        // its own, number 1.
        Assert.False(IsStartScreenThere);
        server.Release(1);
        Settle();
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Nobody_enters_because_a_host_answers_late()
    {
        Hold("web_cmd");
        RunToLogin();
        new Hand(World).Click(Windows!.getWndByname(WndNameDefine.LOGIN)!.Node.Child("main/clickbg"));
        RunUntil(() => server.Count == 1);
        Restart();
        Settle();
        server.Release(0);
        World.Run(60);
        // Still one request: the new session has sent no web_cmd of its own, and the late answer
        // has not started the network.
        Assert.Equal((1, false), (server.Count, NetWorkManager.Instance.IsInit));
        Assert.True(IsStartScreenThere);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void A_list_of_servers_that_comes_late_opens_nothing()
    {
        Hold("servers?");
        Start();
        RunUntil(() => server.Count == 1);
        server.Release(0);
        Settle();
        new Hand(World).Click(Windows!.getWndByname(WndNameDefine.LOGIN)!.Node.Child("main/infobgsp"));
        RunUntil(() => server.Count == 2);
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        // Restart is not used here because the new session's own list is held too; the wait is for
        // that third request.
        RunUntil(() => Global.m_managerList != managers && server.Count == 3);
        server.Release(2);
        Settle();
        // The answer to the old click comes last, when the new session already has its list and
        // could show it.
        server.Release(1);
        World.Run(60);
        Assert.False(Windows!.isOpen(WndNameDefine.SERVER_LIST));
    }
}
