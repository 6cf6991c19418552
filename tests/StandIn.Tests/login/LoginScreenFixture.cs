using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// A client at the login screen, with its own servers. The tests can close the servers for maintenance, limit the number of players, or shut the
/// servers down.
/// </summary>
public abstract class LoginScreenFixture : ServedFixture
{
    protected const string Password = "lamplight";

    protected LoginScreenFixture()
    {
        Interface.Build();
        Hand = new Hand(World);
        Entry.Node.GetOrAdd<WebLoader>();
        App.ConfigurationFile = Path.Combine(Servers.Folder, StandInProcess.ConfigurationFile);
        LaunchConfiguration.Write(App.ConfigurationFile, "", Servers.Host.Ports.WebAddress, Servers.Host.Server.Secrets);
        ConfigFileParser.Instance.parseWithFilePath(App.ConfigurationFile);
        KitAnswers.Install();
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
        // Marks today's announcements as read, so that they do not open.
        SettingManager.Instance.SetNoticeShowChoose(true);
        Global.gameState = GameState.LOGIN;
        GameStart.isInitComplete = true;
    }

    protected Hand Hand { get; }
    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected void OpenLoginScreen(string edition = "Test")
    {
        CreateEdition(edition);
        var isListed = false;
        ServerListManager.Instance.startLoadServer(() => isListed = true, null);
        RunUntil(() => isListed, "the list of servers did not load");
        Windows.open(WndNameDefine.LOGINBG);
    }

    protected static PlatformBase CreateEdition(string edition)
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_PLATFORM_NAME, edition);
        GameLauncher.platformName = edition;
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        return PlatformManager.Instance.CurPlatform;
    }

    protected void Change(Action<Game> change) => Servers.Host.Server.Run(change);

    protected Node WaitForWindow(string window)
    {
        RunUntil(() => Windows.IsFullyOpen(window) && !LoadingManager.Instance.ActiveTypes.Any(), $"{window} did not open");
        World.Run(20);
        return Windows.getWndByname(window)!.Node;
    }

    protected void Touch(string window, string path)
    {
        var node = WaitForWindow(window).Child(path);
        var hit = World.Ui.Touch.Pick(Hand.Middle(node));
        Assert.True(hit == node, $"a click on {path} hits {hit?.Path}");
        var point = Hand.Middle(node);
        Hand.Click(point);
        if (ClicksTwice) Hand.Click(point);
    }

    protected bool ClicksTwice { get; set; }

    protected void Write(string window, string path, string text)
    {
        Touch(window, path);
        Hand.Key(EditKey.SelectAll);
        Hand.Type(text);
    }

    protected void Register(string name)
    {
        const string form = "con/login_regist/";
        Touch(WndNameDefine.LOGINRegist, "con/login_login/btnRegist");
        Write(WndNameDefine.LOGINRegist, form + "account/Editor", name);
        Write(WndNameDefine.LOGINRegist, form + "password/Editor", Password);
        Write(WndNameDefine.LOGINRegist, form + "password_confirm/Editor", Password);
        Touch(WndNameDefine.LOGINRegist, form + "btnRegist");
    }

    protected string AnswerDialog(string button)
    {
        RunUntil(() => OpenDialog is not null, "no dialog opened");
        World.Run(20);
        var (text, node) = (OpenDialog!.Args.info!, OpenDialog.Node.Child("actionnode/shownode/Bottom/" + button));
        Assert.Equal(node, World.Ui.Touch.Pick(Hand.Middle(node)));
        Hand.Click(node);
        World.Run(20);
        return text;
    }

    static MessageBox? OpenDialog => DialogManager.Instance.TopDialog ?? DialogManager.Instance.CommonDialog;

    protected void GoBack()
    {
        World.Ui.Input.ReportBack();
        World.Run(20);
    }

    protected void RunUntil(Func<bool> isReached, string otherwise) => SpinUntil(isReached, otherwise, seconds: 60, pause: 0);

    /// <summary>Checks that the log contains no passwords or session keys, with which its readers could log in as the player.</summary>
    void AssertNoSecretsLogged()
    {
        LoggerHelper.Flush();
        var log = string.Concat(Directory.EnumerateFiles(Path.Combine(DataFolder, "log")).Select(File.ReadAllText));
        var accounts = Servers.Host.Server.Run(static game => game.Store.FindNames(Account.DocumentOf("")).Select(game.Store.Get<Account>).ToArray());
        string[] secrets = [Password, UtilsGame.MD5Encrypt(Password), Servers.Host.Server.Secrets.LoginPassword, PlatformManager.Instance.CurPlatform.LoginSign,
            .. accounts.SelectMany(account => (string[])[account.Uid, account.Session, account.PreviousSession])];
        Assert.DoesNotContain(secrets, secret => secret.Length > 0 && log.Contains(secret));
    }

    public override void Dispose()
    {
        try
        {
            AssertNoSecretsLogged();
        }
        finally
        {
            base.Dispose();
            JavaBridge.Reset();
            OrrinSDK.AllowInitRetry();
            ConfigFileParser.Restore();
            GameLauncher.platformName = "";
            GameStart.isInitComplete = false;
        }
        GC.SuppressFinalize(this);
    }
}
