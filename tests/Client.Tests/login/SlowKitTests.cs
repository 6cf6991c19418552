using Client.Tests.Platform;
using Engine;

namespace Client.Tests.Login;

/// <summary>Logins with publishers' editions whose SDKs are slow or refuse.</summary>
public sealed class SlowKitTests : EditionFixture
{
    const string Refusal = """{ "result": "no" }""";

    public SlowKitTests()
    {
        ServerListFixture.Give();
        Set(AppConfig.CONFIG_OF_GET_LAST_SERVER_URL, "http://account.example/last?v=1");
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
    }

    [Fact]
    public void A_question_goes_when_the_answer_comes_after_all()
    {
        Choose("Brindle");
        JavaBridge.Answer(Brindle + "autologin", _ => null);
        LoginManager.Instance.autoLogin();
        RunSeconds(61);
        Assert.NotNull(DialogManager.Instance.TopDialog);
        Say("""{ "action": "login", "ret": 1, "id": "a", "type": "google" }""");
        RunSeconds(2);
        Assert.Null(DialogManager.Instance.TopDialog);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
    }

    [Fact]
    public void Who_chooses_how_to_log_in_is_not_disturbed()
    {
        Choose("Marl");
        Web = Refusal;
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
        // The next attempt is already running when the first one would be repeated automatically.
        var calls = Listen(Marl + "login");
        Hand.Click(button);
        RunSeconds(3);
        Assert.Single(calls);
        Assert.Equal([LoadingType.MSG], LoadingManager.Instance.ActiveTypes);
        Web = """{ "result": "ok", "content": "u1" }""";
        Say("""{ "action": "login", "ret": "1", "account": "m1" }""");
        RunSeconds(2);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
    }

    [Fact]
    public void Who_goes_on_as_a_guest_is_not_thrown_out_by_a_late_answer()
    {
        var edition = Choose("Marl");
        var calls = Listen(Marl + "login");
        LoginManager.Instance.autoLogin();
        Settle();
        var window = Windows.getWndByname(WndNameDefine.LOGIN_Marl)!.Node;
        Hand.Click(window.Child("Btn1"));
        RunSeconds(61);
        Hand.Click(window.Child("Btn3"));
        RunSeconds(2);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.LOGIN));
        Web = """{ "result": "ok", "content": "another game" }""";
        Say("""{ "action": "login", "ret": "1", "account": "m1" }""");
        World.Run(5);
        Assert.Single(calls);
        Assert.Equal(("u1", GameState.LOADING), (edition.Account, Global.gameState));
    }

    /// <summary>The publisher may have closed the account, and its SDK tries to log in with it at each start.</summary>
    [Theory]
    [InlineData("Marl", Marl, WndNameDefine.LOGIN_Marl)]
    [InlineData("Brindle", Brindle, WndNameDefine.LOGIN_ThirdParty)]
    public void Whom_the_publisher_refuses_for_good_chooses_another_way_in(string edition, string kit, string choice)
    {
        Preferences.SetString(PlatformMarl.PREF_SAVE_MARL_LOGIN_TYPE, PlatformMarl.LOGIN_TYPE_TWITTER);
        Choose(edition);
        JavaBridge.Answer(kit + "autologin", _ =>
        {
            Say("""{ "action": "login", "ret": "0", "id": "closed", "account": "" }""");
            return null;
        });
        LoginManager.Instance.autoLogin();
        RunSeconds(13);
        Hand.Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/BtnCancel"));
        RunSeconds(15);
        Assert.True(Windows.IsFullyOpen(choice), string.Join(' ', Windows.Showing));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Assert.Null(DialogManager.Instance.TopDialog);
    }
}
