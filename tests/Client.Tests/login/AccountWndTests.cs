using Client.Tests.Platform;
using Engine;

namespace Client.Tests.Login;

public sealed class AccountWndTests : EditionFixture
{
    Node Open(string name)
    {
        Windows.open(name);
        Settle();
        return Windows.getWndByname(name)!.Node;
    }

    [Fact]
    public void Only_one_external_account_can_be_linked()
    {
        CreateEdition("Brindle");
        // Logs in as a guest.
        JavaBridge.Call(Brindle + "login", 0);
        var wnd = Open(WndNameDefine.ACCOUNTINFO_WND);
        var links = wnd.Child("shownode/Linkagenode");
        string[] shown = [.. links.Children.Where(child => child.Active && child.Name.EndsWith("Btn")).Select(child => child.Name)];
        Assert.Equal(["googleBtn", "naverBtn", "facebookBtn"], shown);
        Hand.Click(links.Child("naverBtn"));
        Settle();
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Assert.Equal("Naver is linked", links.Child("naverBtn/btnLb").Get<UILabel>()!.Text);
        Hand.Click(links.Child("googleBtn"));
        Assert.Equal("An account is already linked", FlyWordManager.Instance.SystemTips[^1]);
    }

    [Fact]
    public void Missing_answer_to_a_link_is_explained_as_a_problem_with_the_account()
    {
        CreateEdition("Brindle");
        RecordCalls(Brindle + "createLinking");
        Hand.Click(Open(WndNameDefine.ACCOUNTINFO_WND).Child("shownode/Linkagenode/googleBtn"));
        RunSeconds(61);
        Assert.Equal("Error : The account service is not answering. Please try again.", FlyWordManager.Instance.SystemTips[^1]);
    }

    [Theory]
    [InlineData("function() answer = 'guest' end", "guest")]
    [InlineData("5", null)]
    public void Scripts_can_ask_about_playing_as_a_guest_with_and_without_a_callback(string argument, string? answer)
    {
        using var lua = new LuaEnv(static _ => null);
        lua.DoString($"PopWindowManager.Instance:open('LoginVisitBox', {{ {argument} }})", "test");
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.LOGIN_VISIT_BOX)!.Node.Child("bgsp/Bottom/BtnOk"));
        Settle();
        Assert.Equal((false, answer), (Windows.isOpen(WndNameDefine.LOGIN_VISIT_BOX), lua.Global["answer"]));
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData("12345678901", true)]
    [InlineData("1234567890", false)]
    [InlineData("123456789012", false)]
    public void Phone_numbers_must_have_a_length_that_the_account_service_accepts(string number, bool isOne) => Assert.Equal(isOne, LoginRegistWnd.checkMobile(number));

    [Fact]
    public void Account_is_deleted_only_after_the_player_has_typed_the_confirmation()
    {
        CreateEdition("Brindle");
        var wnd = Open(WndNameDefine.ACCOUNT_LOGOUT_WND);
        var input = wnd.Child("shownode/contentnode/inputnode/InputLb").Get<UIInput>()!;
        var (ok, deleted) = (wnd.Child("shownode/Bottom/BtnOK"), RecordCalls(Brindle + "deleteMember"));
        foreach (var text in new[] { "", "delete" })
        {
            input.Value = text;
            Hand.Click(ok);
            Assert.Equal("The word does not match", FlyWordManager.Instance.SystemTips[^1]);
        }
        input.Value = "[FF0000]Delete[-]";
        Hand.Click(ok);
        // The role must be deleted before the publisher's account, because only this account can delete the role.
        Assert.Empty(deleted);
        AccountManager.Instance.recv_role_deleting_s2c(new role_deleting_s2c());
        Assert.Single(deleted);
        Say("""{ "action": "delmember", "ret": 0, "data": "not today" }""");
        World.Run(1);
        Assert.Equal(("Error : not today", GameState.RESTART), (FlyWordManager.Instance.SystemTips[^1], Global.gameState));
    }

    /// <summary>Vietnamese keyboards write some accents as separate characters.</summary>
    [Fact]
    public void Confirmation_can_be_typed_on_every_keyboard()
    {
        CreateEdition("Test");
        localization.Instance.Find("ACCOUNT_LOGOUT_SURE_STR")!.word = "T\u1EA1m bi\u1EC7t";
        var wnd = Open(WndNameDefine.ACCOUNT_LOGOUT_WND);
        wnd.Child("shownode/contentnode/inputnode/InputLb").Get<UIInput>()!.Value = "Ta\u0323m bi\u00EA\u0323t";
        Hand.Click(wnd.Child("shownode/Bottom/BtnOK"));
        Assert.Equal("Your account stays. Your captain will be gone in a week.", FlyWordManager.Instance.SystemTips[^1]);
    }

    [Fact]
    public void Other_editions_cannot_link_or_delete_accounts()
    {
        CreateEdition("Test");
        var wnd = Open(WndNameDefine.ACCOUNTINFO_WND);
        Assert.False(wnd.Child("shownode/Linkagenode").Active);
        Hand.Click(wnd.Child("shownode/accountnode/copyBtn"));
        Assert.Equal("1000000", Clipboard.Text);
        Hand.Click(wnd.Child("shownode/accountnode/logoutBtn"));
        Settle();
        wnd = Windows.getWndByname(WndNameDefine.ACCOUNT_LOGOUT_WND)!.Node;
        wnd.Child("shownode/contentnode/inputnode/InputLb").Get<UIInput>()!.Value = "Delete";
        Hand.Click(wnd.Child("shownode/Bottom/BtnOK"));
        Assert.Equal("Your account stays. Your captain will be gone in a week.", FlyWordManager.Instance.SystemTips[^1]);
    }

    /// <summary>Players share screenshots of their settings, so the settings must not show any data that a login needs.</summary>
    [Fact]
    public void Settings_do_not_reveal_login_data()
    {
        LogIn(CreateEdition("Marl"));
        LoginManager.Instance.loginFromPlatform();
        Settle();
        Assert.Equal("u1", LoginData.Instance.getCurAccountData()!.uid);
        Assert.Equal("1000000", Open(WndNameDefine.SETTING_WND).Child("shownode/infonode/accountNode/curLb").Get<UILabel>()!.Text);
        // The form must not show an account of another edition that was used on this device.
        Assert.Equal("", Open(WndNameDefine.LOGINRegist).Child("con/login_login/account/Editor").Get<UIInput>()!.Value);
    }

    [Fact]
    public void Deletion_of_a_role_can_be_cancelled()
    {
        AccountManager.Instance.recv_role_deleting_s2c(new role_deleting_s2c(5, 60));
        Settle();
        Assert.Contains(DialogManager.Instance.CommonDialog!.Node.GetAll<UILabel>(), label => label.Text.Contains("Cancel the deletion?"));
    }
}
