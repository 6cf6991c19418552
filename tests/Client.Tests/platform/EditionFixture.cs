using System.Net;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Platform;

/// <summary>
/// Base class for tests of the editions of the game that publishers distribute. A stand-in replaces the publisher's SDK, and the test provides the
/// responses to web requests.
/// </summary>
public abstract class EditionFixture : WindowFixture
{
    protected const string Luvia = "com.luvia.sdk.LuviaGame.", Marl = "com.marl.lib.GameMiscSingleton.",
        Brindle = "com.brindle.lib.GameMiscSingleton.", Orrin = "com.uvet.lib.GameMiscSingleton.";

    protected EditionFixture()
    {
        KitAnswers.Install();
        Entry.Node.GetOrAdd<WebLoader>();
        Set("LOGIN_PASSWORD", "abcdefghij");
        Set(AppConfig.CONFIG_OF_CHARGE_SERVER, "http://pay.example/");
        Set(AppConfig.CONFIG_OF_INHERITINFO_URL, "http://account.example");
        LoginManager.Instance.CurServerVo = new ServerZoneVO { serverID = "s1" };
        WebCall.Transport = new FakeWebServer(request =>
        {
            Requests.Add(request.RequestUri!.AbsoluteUri);
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(WebResponse) };
        });
    }

    protected string WebResponse { get; set; } = """{ "result": "ok", "content": "u1", "contents": "pack", "orderid": "o1" }""";
    protected List<string> Requests { get; } = [];

    /// <summary>The result of each login, as reported by the edition. True if the login succeeded.</summary>
    protected List<bool> Logins { get; } = [];

    protected static void Set(string key, string value) => ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, key, value);

    protected PlatformBase CreateEdition(string edition)
    {
        World.Find(AndroidBridge.NodeName)?.DestroyNow();
        Set(AppConfig.CONFIG_OF_PLATFORM_NAME, edition);
        GameLauncher.platformName = edition;
        Prepare();
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        World.Run(2);
        return PlatformManager.Instance.CurPlatform;
    }

    /// <summary>Called before the edition is created, so that a test can change the SDK's answers.</summary>
    protected Action Prepare { get; set; } = () => { };

    /// <summary>Starts a login, and chooses the first method if the edition asks for one.</summary>
    protected void LogIn(PlatformBase edition)
    {
        edition.login(Logins.Add);
        Settle();
        foreach (var name in new[] { WndNameDefine.LOGIN_Marl, WndNameDefine.LOGIN_ThirdParty })
            if (Windows.getWndByname(name) is { } window) Hand.Click(window.Node.Child("Btn1"));
        Settle();
    }

    /// <summary>Replaces an SDK method with one that does nothing. Returns a list to which each call is added.</summary>
    protected static List<string> RecordCalls(string method)
    {
        var calls = new List<string>();
        JavaBridge.SetHandler(method, arguments =>
        {
            calls.Add(string.Join(' ', arguments));
            return null;
        });
        return calls;
    }

    protected static void Say(string text) => JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", text);

    public override void Dispose()
    {
        JavaBridge.Reset();
        // Removes the SDK's listener, which can only be set once, so that the next test can set its own.
        OrrinSDK.AllowInitRetry();
        ConfigFileParser.Restore();
        GameLauncher.platformName = "";
        // Restores the default platform, since the platform outlives the test and other tests need the default one.
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
