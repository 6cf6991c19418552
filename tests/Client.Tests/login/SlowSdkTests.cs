using Client.Tests.Platform;
using Engine;

namespace Client.Tests.Login;

/// <summary>Tests publishers' editions whose SDKs respond slowly or refuse the login.</summary>
public sealed class SlowSdkTests : EditionFixture
{
    const string Refusal = """{ "result": "no" }""";

    public SlowSdkTests()
    {
        ServerListFixture.Install();
        Set(AppConfig.CONFIG_OF_GET_LAST_SERVER_URL, "http://account.example/last?v=1");
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
    }

    [Fact]
    public void Question_closes_when_the_SDK_responds_after_all()
    {
        CreateEdition("Brindle");
        JavaBridge.SetHandler(Brindle + "autologin", _ => null);
        LoginManager.Instance.autoLogin();
        RunSeconds(61);
        Assert.NotNull(DialogManager.Instance.TopDialog);
        Say("""{ "action": "login", "ret": 1, "id": "a", "type": "google" }""");
        RunSeconds(2);
        Assert.Null(DialogManager.Instance.TopDialog);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
    }

    [Fact]
    public void Choice_of_the_login_method_is_not_interrupted()
    {
        CreateEdition("Marl");
        WebResponse = Refusal;
        LoginManager.Instance.autoLogin();
        Settle();
        var button = Windows.getWndByname(WndNameDefine.LOGIN_Marl)!.Node.Child("Btn1");
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Hand.Click(button);
            RunSeconds(15);
            Assert.Empty(LoadingManager.Instance.ActiveTypes);
            Assert.Null(DialogManager.Instance.TopDialog);
        }
        Hand.Click(button);
        World.Run(10);
        // The game repeats a failed login automatically after a while. Here, the player tries again first. The game must then not start a second
        // login.
        var calls = RecordCalls(Marl + "login");
        Hand.Click(button);
        RunSeconds(3);
        Assert.Single(calls);
        Assert.Equal([LoadingType.MSG], LoadingManager.Instance.ActiveTypes);
        WebResponse = """{ "result": "ok", "content": "u1" }""";
        Say("""{ "action": "login", "ret": "1", "account": "m1" }""");
        RunSeconds(2);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
    }

    [Fact]
    public void Late_SDK_response_does_not_log_out_a_guest()
    {
        var edition = CreateEdition("Marl");
        var calls = RecordCalls(Marl + "login");
        LoginManager.Instance.autoLogin();
        Settle();
        var window = Windows.getWndByname(WndNameDefine.LOGIN_Marl)!.Node;
        Hand.Click(window.Child("Btn1"));
        RunSeconds(61);
        Hand.Click(window.Child("Btn3"));
        RunSeconds(2);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
        WebResponse = """{ "result": "ok", "content": "another game" }""";
        Say("""{ "action": "login", "ret": "1", "account": "m1" }""");
        World.Run(5);
        Assert.Single(calls);
        Assert.Equal(("u1", GameState.LOADING), (edition.Account, Global.gameState));
    }

    /// <summary>
    /// The publisher may have closed the player's account. The SDK would nevertheless try to log in with this account at each start.
    /// </summary>
    [Theory]
    [InlineData("Marl", Marl, WndNameDefine.LOGIN_Marl)]
    [InlineData("Brindle", Brindle, WndNameDefine.LOGIN_ThirdParty)]
    public void Player_whose_account_was_closed_can_choose_another_login_method(string edition, string kit, string choice)
    {
        Preferences.SetString(PlatformMarl.PREF_SAVE_MARL_LOGIN_TYPE, PlatformMarl.LOGIN_TYPE_TWITTER);
        CreateEdition(edition);
        JavaBridge.SetHandler(kit + "autologin", _ =>
        {
            Say("""{ "action": "login", "ret": "0", "id": "closed", "account": "" }""");
            return null;
        });
        LoginManager.Instance.autoLogin();
        RunSeconds(13);
        Hand.Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/BtnCancel"));
        RunSeconds(15);
        Assert.True(Windows.IsFullyOpen(choice), string.Join(' ', Windows.OpenWindowNames));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Assert.Null(DialogManager.Instance.TopDialog);
    }
}
