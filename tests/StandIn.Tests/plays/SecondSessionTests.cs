using Client;
using Client.Tests.Launcher;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Two players take turns with the same client. The server logs each of them out in the middle of something, as if the account had logged in on
/// another device. Nothing of the ended session may remain for the next player. Run with "--long".
/// </summary>
public sealed class SecondSessionTests : LauncherFixture
{
    const int TimeoutFrames = 100 * Clock.FramesPerSecond, MaxOpeningFrames = 10 * Clock.FramesPerSecond, MinTimeoutMilliseconds = 20_000;

    static readonly string[] names = ["Ida", "Ottokar"];

    /// <summary>
    /// The scenes in which a logout is tested, in addition to all windows. Some scenes have arguments, such as "auto" for an automatic battle.
    /// </summary>
    static readonly string[] scenes = ["battle", "battle auto", "battle boss", "battle entrance", "battle story", "land", "hunt", "siege", "lesson 30"];

    readonly Servers servers = StandIn.Tests.Servers.Start().Result;
    readonly long[] roles;
    int player;
    string screen = "";

    public SecondSessionTests()
    {
        CopyContent();
        var file = Path.Combine(App.PackageFolder, "config.ini");
        LaunchConfiguration.Write(file, File.ReadAllText(file), servers.Host.Ports.WebAddress, servers.Host.Server.Secrets);
        WebCall.Transport = new SocketsHttpHandler();
        // Frames run as fast as possible in this test, so each one must wait for the server's responses.
        World.Input += static () => SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        Start();
        WaitUntil(static () => IsLoginOpen, "the login window did not open");
        // Keeps the announcements from opening above the login window.
        SettingManager.Instance.SetNoticeShowChoose(true);
        roles = [.. names.Select(name => servers.Host.Server.Run(game => SampleLogin.PlayerOf(game, name, name)))];
    }

    void WaitUntil(Func<bool> isSo, string otherwise)
    {
        // Frames do not wait for the push channel, which can take longer than all of them on a busy computer.
        var end = Environment.TickCount64 + MinTimeoutMilliseconds;
        for (var frame = 0; (frame < TimeoutFrames || Environment.TickCount64 < end) && !isSo(); frame++) World.Step();
        Assert.True(isSo(), $"{screen}: {otherwise}; {Global.gameState}; masks: {string.Join(' ', Global.loadingMgr?.ActiveTypes ?? [])}; windows: {string.Join(' ', Global.popWndMgr?.OpenWindowNames ?? [])}; "
            + string.Join('\n', Errors));
    }

    void LogIn()
    {
        SampleLogin.Enter(names[player], roles[player], servers.Host.Ports.Web, servers.Host.Server.Secrets.LoginPassword);
        WaitUntil(static () => SampleLogin.IsDone && !LoadingManager.Instance.ActiveTypes.Any() && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        Assert.Equal(roles[player], MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID));
    }

    void KickPlayer()
    {
        servers.Host.Server.Run(game => game.EndSession(game.Store.Get<Account>(Account.DocumentOf(names[player]))));
        WaitUntil(static () => DialogManager.Instance.TopDialog?.Args.info == LanguageManager.Instance.getLanStr("USER_EXIT_ERRNO_2"), "no logout notice appeared");
        World.Run(Clock.FramesPerSecond);
        var (button, managers) = (DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/BtnMid"), Global.m_managerList);
        // Closes the question about the graphics quality, which can cover the dialog.
        if (World.Ui.Touch.Pick(Hand.Middle(button)) is { } above && above.GetInParents<PerformanceSettingWnd>() is not null) Tap(above);
        Tap(button);
        // The game ignores the first click if a battle's banner has just disappeared.
        if (!button.IsDestroyed && button.ActiveInHierarchy) Tap(button);
        WaitUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen, "the login window did not open again");
        WaitForLogin();
    }

    void Tap(Node button)
    {
        Assert.Equal(button, World.Ui.Touch.Pick(Hand.Middle(button)));
        new Hand(World).Click(button);
        World.Run(Clock.FramesPerSecond);
    }

    /// <summary>Lists all objects that exist. Leaves out cached models, and also templates and sounds, whose use counts may differ.</summary>
    string[] ListObjects() =>
        [.. Count().Split('\n').Where(static line => !line.Contains(".prefab") && !line.Contains(".mp3") && !line.Contains("/CacheModels"))];

    /// <summary>
    /// Opens the next window or scene. If this fails because the player has not made enough progress, the test continues with the logout.
    /// </summary>
    void Go()
    {
        var (name, arguments) = screen.Split(' ', 2) is [var first, var rest] ? (first, rest) : (screen, "");
        if (WindowSetups.Of(name) is not { } trial) return;
        try
        {
            servers.Host.Server.Run(game => trial.Prepare(game.Role(roles[player])));
            trial.Open(servers.Host, name, arguments);
            for (var frame = 0; frame < MaxOpeningFrames && !trial.Advance(name, arguments); frame++) World.Step();
        }
        catch (Exception fault) when (fault is Refusal or InvalidDataException or InvalidOperationException)
        {
            World.Run(Clock.FramesPerSecond);
        }
    }

    [Fact(Explicit = true)]
    public void Logout_in_any_place_leaves_no_objects_of_the_player()
    {
        LogIn();
        KickPlayer();
        var atLogin = ListObjects();
        LogIn();
        List<string> faults = [];
        foreach (var next in scenes.Concat(PopWindowManager.Instance.Names.Except(Interface.EntryWindows).Order()).ToArray())
        {
            screen = next;
            Go();
            Errors.Clear();
            KickPlayer();
            if (!ListObjects().SequenceEqual(atLogin))
                faults.Add($"{screen} leaves objects behind: {string.Join(", ", ListObjects().Except(atLogin).Take(5))}");
            player = 1 - player;
            LogIn();
            if (Errors.Count > 0) faults.Add($"{screen}: {string.Join(", ", Errors)}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public override void Dispose()
    {
        base.Dispose();
        servers.DisposeAsync().AsTask().Wait();
    }
}
