using Client.Tests.Launcher;
using Engine;
using static Client.WndNameDefine;

namespace Client.Tests.Login;

public sealed class PublisherGateTests : LauncherFixture
{
    /// <summary>Messages that a publisher's SDK could send at any time: logins with different accounts, refusals, logouts and invalid data.</summary>
    static readonly string[] sdkMessages =
    [
        "{ oops", "[]", "null", "{}", """{"action":5}""", """{"action":null}""", """{"action":"logout"}""", """{"action":"showlogin"}""",
        """{"action":"login"}""", """{"action":"login","ret":{},"id":[],"account":{},"type":1}""",
        """{"action":"login","ret":1,"id":"a","account":"a","type":"google"}""", """{"action":"login","ret":1,"id":"b","account":"b","type":"guest"}""",
        """{"action":"login","ret":0,"id":"-7","account":""}""", """{"action":"linked","ret":1,"data":""}""", """{"action":"delmember","ret":1,"data":""}""",
        """{"action":"purchase","ret":0,"data":"no"}""", """{"NeskCBType":0,"uuid":"a","username":"A","signature":"s"}""",
        """{"NeskCBType":0,"uuid":"b","username":"B","signature":"s"}""", """{"NeskCBType":0}""", """{"NeskCBType":1}""", """{"NeskCBType":6}""", """{"NeskCBType":3}""",
        """{"NeskCBType":7,"data":"{}"}""", """{"NeskCBType":1e99}""",
    ];

    [Theory]
    [InlineData("Marl", 1)]
    [InlineData("Brindle", 2)]
    [InlineData("Orrin", 3)]
    [InlineData("Marl", 4)]
    [InlineData("Brindle", 5)]
    public void Random_SDK_messages_never_block_the_login(string edition, int seed)
    {
        StartEdition(edition);
        var chance = new Random(seed);
        for (var frame = 0; frame < 1500; frame++)
        {
            if (frame > 20 && chance.Next(12) == 0)
                for (var i = chance.Next(1, 4); i > 0; i--)
                    JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", sdkMessages[chance.Next(sdkMessages.Length)]);
            if (chance.Next(60) == 0) ClickRandomButton(chance);
            World.Step();
        }
        for (var frame = 0; frame < 3000 && !IsLoginReady; frame++)
        {
            if (frame % 60 == 59) ClickRandomButton(chance);
            World.Step();
        }
        Assert.True(IsLoginReady, $"the login window is not ready: state {Global.gameState}, open windows {string.Join(' ', Global.popWndMgr?.OpenWindowNames ?? [])}, loading {string.Join(' ', Global.loadingMgr?.ActiveTypes ?? [])}\n{string.Join('\n', Errors)}");
        Assert.Equal("", string.Join('\n', Errors.Where(static error => !error.Contains("SDK cannot be read") && !error.Contains("PlatForm Faild") && !error.Contains("onPurchase"))));
    }

    /// <summary>
    /// Players must be able to choose a different account at the login. Otherwise, they would first have to play until the game offers a way to log
    /// out.
    /// </summary>
    [Theory]
    [InlineData("Marl", LOGIN_Marl)]
    [InlineData("Brindle", LOGIN_ThirdParty)]
    // The SDK ignores the logout, so the player is still logged in there.
    [InlineData("Marl", LOGIN_Marl, "com.marl.lib.GameMiscSingleton.logout")]
    [InlineData("Brindle", LOGIN_ThirdParty, "com.brindle.lib.GameMiscSingleton.logout")]
    public void Player_can_choose_another_login_method(string edition, string choice, string? silence = null)
    {
        StartEdition(edition);
        RunUntil(() => Global.popWndMgr?.IsFullyOpen(choice) == true);
        var hand = new Hand(World);
        hand.Click(Global.popWndMgr.getWndByname(choice)!.Node.Child("Btn1"));
        WaitForLogin();
        if (silence is not null) JavaBridge.SetHandler(silence, static _ => null);
        hand.Click(Global.popWndMgr.getWndByname(LOGIN)!.Node.Child("main/topleft/accountBtn"));
        World.Run(2);
        RunUntil(() => Global.popWndMgr?.IsFullyOpen(choice) == true);
    }

    void StartEdition(string edition)
    {
        CopyContent();
        Configure($"CONFIG_OF_PLATFORM_NAME={edition};", $"CONFIG_OF_INHERITINFO_URL={WebAddress}account;", $"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={WebAddress}servers?v=1;",
            $"CONFIG_OF_GET_LAST_SERVER_URL={WebAddress}last?v=1;", "LOGIN_PASSWORD=abcdefghij;");
        Answer = static address => address.Contains("ucenter/login") ? address.Contains("username=b&") ? """{ "result": "ok", "content": "u8" }""" : """{ "result": "ok", "content": "u7" }""" : address.Contains("servers?") ? ServerListJson : "[]";
        // Resets the state, since an earlier test may have ended at the login.
        Global.gameState = GameState.LOADING;
        Start();
    }

    static bool IsLoginReady => Global.popWndMgr?.IsFullyOpen(LOGIN) == true && !Global.loadingMgr.ActiveTypes.Any() && Global.dialogMgr.TopDialog is null;

    /// <summary>Clicks a button of the open dialog, or a random login method if no dialog is open.</summary>
    void ClickRandomButton(Random chance)
    {
        if (Global.gameState != GameState.LOGIN) return;
        Node?[] buttons =
        [
            .. ((string[])["BtnMid", "BtnCancel"]).Select(static button => Global.dialogMgr.TopDialog?.Node.Find("actionnode/shownode/Bottom/" + button)),
            Global.dialogMgr.CommonDialog?.Node.Find("actionnode/shownode/Bottom/BtnOK"),
            .. ((string[])[LOGIN_Marl, LOGIN_ThirdParty]).Select(name => Global.popWndMgr.getWndByname(name)?.Node.Find($"Btn{chance.Next(1, 4)}")),
        ];
        if (buttons.FirstOrDefault(static node => node is { ActiveInHierarchy: true }) is { } found) new Hand(World).Click(found);
    }

    public override void Dispose()
    {
        JavaBridge.Reset();
        ConfigFileParser.Restore();
        GameLauncher.platformName = "";
        OrrinSDK.AllowInitRetry();
        // Restores the default platform, since the platform outlives the test and other tests expect the default one.
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
