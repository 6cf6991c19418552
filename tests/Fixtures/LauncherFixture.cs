using System.Net;
using System.Reflection;
using Engine;

namespace Client.Tests.Launcher;

/// <summary>
/// The base class for tests that start the whole program with its first scene. Each test has its own package folder, and provides the responses to
/// web requests.
/// </summary>
public abstract class LauncherFixture : IDisposable
{
    protected const string WebAddress = "http://one.example/";

    readonly string folder = Directory.CreateTempSubdirectory("launcher").FullName;

    protected LauncherFixture()
    {
        App.Reset();
        (GameLauncher.Servers, GameLauncher.StartServers) = (null, null);
        App.DataFolder = folder;
        App.PackageFolder = Directory.CreateDirectory(Path.Combine(folder, "package")).FullName;
        Preferences.Load();
        FileUtils.Restore();
        ResourceManager.Restore();
        GameLanguageInternal.Reset();
        GameLanguageManager.Reset();
        ConfigFileParser.Restore();
        VersionManagerV2.ForceDestroy();
        SetReturningPlayer();
        Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)ELanguage.EN);
        Global.gameProtoMgr = null!;
        Global.isSessionOpen = true;
        Log.ToConsole = false;
        Log.Received += CollectError;
        foreach (var file in Directory.EnumerateFiles(BuiltContent.Package, "*.ini"))
            File.Copy(file, Path.Combine(App.PackageFolder, Path.GetFileName(file)));
        Configure("NEED_UPDATE=0;");
        File.WriteAllText(Path.Combine(App.PackageFolder, VersionManagerV2.m_cfgVersionFileName), App.Version);
        Configure("NEED_UPDATE=0;");
        WebCall.Transport = new FakeWebServer(request =>
        {
            Requests.Add(request.RequestUri!.AbsoluteUri);
            if (request.Content is not null) RequestBodies.Add(request.Content.ReadAsByteArrayAsync().Result);
            return Answer(Requests[^1]) is { } text
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(text) }
                : new HttpResponseMessage(HttpStatusCode.BadGateway);
        });
        World = new World();
    }

    /// <summary>Pretends that the player has played before, so that no questions appear before the start screen.</summary>
    static void SetReturningPlayer()
    {
        LoginData.Instance.doClean();
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "Lamplighter", uid = "u1" });
        LoginData.Instance.setCurAccount("Lamplighter");
    }

    protected const string ServerListJson = """
        {"server":[{"groupname":"Tinholm","index":1,"serverlist":[{"platform":"","domain":"one.example","server":"1",
        "servername":"Lantern Hill","uniqueserverid":1,"state":4,"maintained_str":"","game_port":"80"}]}]}
        """;

    protected World World { get; }
    protected static GameLauncher Launcher => GameLauncher.Instance!;
    protected static Node Screen => World.Current.Find("DefalutLoad")!;
    protected List<string> Errors { get; } = [];

    /// <summary>All requested addresses, in order.</summary>
    protected List<string> Requests { get; } = [];

    protected List<byte[]> RequestBodies { get; } = [];

    /// <summary>Returns the response for an address, or null for a failure.</summary>
    protected Func<string, string?> Answer { get; set; } = _ => null;

    protected static void Configure(params string[] records) =>
        File.AppendAllLines(Path.Combine(App.PackageFolder, "config.ini"), ["[SETTING]", .. records]);

    protected static void CopyContent() => BuiltContent.CopyTo(App.PackageFolder);

    protected static bool IsLoginOpen => Global.popWndMgr?.getWndByname("LoginBg") is not null;

    protected void Start()
    {
        SceneFiles.Open(SceneFiles.Login);
        World.Step();
    }

    protected void RunTo(LauncherState state) => RunUntil(() => Launcher.State == state);

    protected void RunUntil(Func<bool> isReached, int frames = 600)
    {
        for (var frame = 0; frame < frames && !isReached(); frame++) World.Step();
        Assert.True(isReached(), $"timed out in state {Launcher.State}: {string.Join('\n', Errors)}");
    }

    /// <summary>Starts the program and waits for the login. The test must provide the game's content and a server list.</summary>
    protected void RunToLogin()
    {
        Start();
        WaitForLogin();
    }

    protected void WaitForLogin()
    {
        RunUntil(() => IsLoginOpen && Global.popWndMgr.IsFullyOpen(WndNameDefine.LOGIN) && !LoadingManager.Instance.ActiveTypes.Any());
        World.Run(10);
    }

    /// <summary>
    /// Returns a text that lists all nodes with their components and all assets, and counts the managers, jobs, events and listeners. Tests compare
    /// such texts to find leaks.
    /// </summary>
    protected string Count()
    {
        var nodes = World.RootNodes.SelectMany(DescribeNodes).Order();
        // Leaves out the images of the start screen, which shows a different hero each time.
        var assets = AssetManager.AssetsInUse.Values.Where(info => !info.Name.Contains("/denglu/")).Select(info => $"{info.Name} {info.count}").Order();
        var messages = KtNetLib.NetMsgDispatch.Instance.Events.Sum(e => e.Value?.GetInvocationList().Length ?? 0);
        return string.Join('\n', [.. nodes, .. assets, $"{Global.m_managerList!.Count} managers", $"{Global.schedulerMgr.Count} jobs",
            $"{Global.eventcenterMgr.Count} events", $"{messages} messages", .. ListenerCounts(typeof(App)), .. ListenerCounts(typeof(Log))]);
    }

    static IEnumerable<string> ListenerCounts(Type type) =>
        from field in type.GetFields(BindingFlags.Static | BindingFlags.NonPublic)
        where field.FieldType.IsSubclassOf(typeof(Delegate))
        select $"{field.Name} {(field.GetValue(null) as Delegate)?.GetInvocationList().Length}";

    static IEnumerable<string> DescribeNodes(Node node) =>
        node.Children.SelectMany(DescribeNodes).Prepend($"{node.Path} {string.Join(' ', node.Components.Where(c => c is not SoundSource).Select(c => c.GetType().Name).Order())}");

    protected void PressBack()
    {
        World.Ui.Input.ReportBack();
        World.Step();
    }

    protected void Click(string node) => new Hand(World).Click(Screen.Child("Alert/MessageBox/actionnode/shownode/" + node));

    protected static string AlertText => Screen.Child("Alert/MessageBox/actionnode/shownode/contentnode/Label").Get<UILabel>()!.Text;

    public virtual void Dispose()
    {
        if (Global.m_managerList is not null)
        {
            GameStart.Instance.CleanScripts();
            GameHook.doClean();
            Global.popWndMgr = null!;
        }
        World.Dispose();
        App.Reset();
        Log.Received -= CollectError;
        Log.Received -= LoggerHelper.ProcessExceptionReport;
        LoggerHelper.CurrentLogLevels = (LogLevel)63;
        AppConfig.IS_NEED_UPDATE = true;
        ConfigFileParser.Restore();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    void CollectError(string message, string stack, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception) Errors.Add(message);
    }
}
