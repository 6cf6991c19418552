using Client;
using Client.Tests;
using Engine;
using SQLitePCL;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Tests errors and misuse during login. The player must always learn what is wrong, and be able to enter the game afterwards.</summary>
public sealed class LoginScreenTests : LoginScreenFixture
{
    const string EnterButton = "main/clickbg", Name = "bottomMiddle/NameInput", Create = "bottomMiddle/CreateBtn";

    static string LastTip => FlyWordManager.Instance.SystemTips[^1];

    /// <summary>Simulates a player who has played on this device before, and returns the role's ID.</summary>
    long AddReturningPlayer(string uid = "captain-uid", int firstHero = 1)
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = uid, password = Password });
        LoginData.Instance.setCurAccount("captain");
        return CreateRole(uid, firstHero);
    }

    long CreateRole(string uid, int firstHero = 1) => Servers.Host.Server.Run(game =>
    {
        var role = game.NewRole(game.NewAccount(uid), "Wren", firstHero);
        role.State<RoleRecord>().HasFinishedPrologue = true;
        role[RoleKey.Level] = 5;
        return role.Id;
    });

    void WaitForGame() => RunUntil(() => Global.gameState == GameState.GAMING && !Windows.isOpen(LOGIN), "the player did not get into the game");

    void WaitForCity()
    {
        WaitForGame();
        RunUntil(() => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), "the city did not load");
    }

    [Theory]
    [InlineData(true, true, "The disk is full, so the game cannot save here")]
    [InlineData(false, true, "The disk is full, so the game cannot save here")]
    [InlineData(true, false, "The host's computer cannot save the game here")]
    public void Full_disk_is_reported_and_the_login_continues_once_there_is_space(bool isKnown, bool isHost, string message)
    {
        if (!isHost) App.ConfigurationFile = Path.Combine(DataFolder, StandInProcess.ConfigurationFile);
        ConfigFileParser.Instance.parseWithFilePath(Path.Combine(BuiltContent.Package, "config_extend_en.ini"));
        if (isKnown) AddReturningPlayer();
        OpenLoginScreen();
        WaitForWindow(isKnown ? LOGIN : LOGINRegist);
        Servers.BlockSaving(raw.SQLITE_FULL);
        if (isKnown) Touch(LOGIN, EnterButton);
        else Register("new_captain");
        Assert.StartsWith($"{message}:\n{Servers.Folder}\n", AnswerDialog(isKnown ? "BtnCancel" : "BtnMid"));
        Servers.AllowSaving();
        if (isKnown)
        {
            WaitForGame();
            return;
        }
        Touch(LOGINRegist, "con/login_regist/btnRegist");
        WaitForWindow(LOGIN);
    }

    /// <summary>Operating systems make a faulty disk read-only, even while somebody is playing.</summary>
    [Fact]
    public void Read_only_folder_is_reported_and_the_login_continues_once_it_is_writable()
    {
        ConfigFileParser.Instance.parseWithFilePath(Path.Combine(BuiltContent.Package, "config_extend_en.ini"));
        AddReturningPlayer();
        OpenLoginScreen();
        WaitForWindow(LOGIN);
        Servers.BlockSaving(raw.SQLITE_IOERR);
        Touch(LOGIN, EnterButton);
        Assert.StartsWith($"The game cannot write to its own folder:\n{Servers.Folder}\n", AnswerDialog("BtnCancel"));
        Servers.AllowSaving();
        WaitForGame();
    }

    [Fact]
    public void Player_is_told_why_the_servers_do_not_restart()
    {
        ConfigFileParser.Instance.parseWithFilePath(Path.Combine(BuiltContent.Package, "config_extend_en.ini"));
        AddReturningPlayer();
        OpenLoginScreen();
        WaitForWindow(LOGIN);
        GameLauncher.GetServerError = static () => "No space left";
        try
        {
            NetWorkManager.Instance.showReconnectDialog();
            Assert.Equal("The game's own servers will not start:\nNo space left\nTry again?", AnswerDialog("BtnCancel"));
        }
        finally
        {
            GameLauncher.GetServerError = null;
        }
    }

    [Fact]
    public void Every_mistake_during_the_login_shows_a_message()
    {
        Servers.Host.Server.Run(game => game.NewRole(game.NewAccount("rival-uid"), "Rival", 1));
        Preferences.SetInt(SettingDefine.TERMTITLE, 0);
        OpenLoginScreen();
        WaitForWindow(TERMLOOKINFO_WND);
        GoBack();
        Touch(TERMLOOKINFO_WND, "comfirmGo");
        Assert.Equal(2, FlyWordManager.Instance.SystemTips.Distinct().Count());
        foreach (var node in (string[])["Node1/ChooseBg", "Node2/ChooseBg", "comfirmGo"]) Touch(TERMLOOKINFO_WND, node);

        Write(LOGINRegist, "con/login_login/account/Editor", "nobody");
        Write(LOGINRegist, "con/login_login/password/Editor", "guessed");
        Touch(LOGINRegist, "con/login_login/btnLogin");
        Assert.StartsWith("There is no account", AnswerDialog("BtnMid"));
        // On a new device, the Enter key opens the registration form, which keeps the account name.
        WaitForWindow(LOGINRegist);
        Hand.Key(EditKey.Enter);
        Assert.Equal("nobody", WaitForWindow(LOGINRegist).Child("con/login_regist/account/Editor").Get<UIInput>()!.Value);
        GoBack();
        // If there is no window left to close, the back key asks whether to leave the game.
        GoBack();
        Assert.True(Windows.IsFullyOpen(LOGINRegist));
        AnswerDialog("BtnCancel");
        // The name ends with a space. Players do not see this, so the space must be ignored.
        Register("new_captain ");

        Touch(LOGIN, EnterButton);
        Touch(CREATE_ROLE, Create);
        Assert.Equal(LanguageManager.Instance.getLanStr("CREATE_ROLE_DEFAULT_NAME_STR"), LastTip);
        Write(CREATE_ROLE, Name, "Rival");
        Touch(CREATE_ROLE, Create);
        Assert.Equal(LanguageManager.Instance.getLanStr("Error_4"), WaitForWindow(CREATE_ROLE).Child("bottomMiddle/tipform/tipLb").Get<UILabel>()!.Text);
        RunUntil(static () => !Windows.getWndByname(CREATE_ROLE)!.Node.Child("bottomMiddle/tipform").Active, "the message about the name did not disappear");
        // The reason for the refusal also stays visible below the name. Players who were looking at their keyboard may have missed the message.
        Assert.True(WaitForWindow(CREATE_ROLE).Child("bottomMiddle/refusalLb").ActiveInHierarchy);
        Write(CREATE_ROLE, Name, "Rivals");
        Assert.False(WaitForWindow(CREATE_ROLE).Child("bottomMiddle/refusalLb").ActiveInHierarchy);
        Assert.Empty(Errors);
        // After a return to the login screen, the earlier attempts must have no effect.
        GoBack();
        Touch(LOGIN, EnterButton);
        Write(CREATE_ROLE, Name, "Newcomer");
        Touch(CREATE_ROLE, Create);
        WaitForGame();
        Servers.Host.Server.Run(game => Assert.Equal(["rival", "newcomer"], game.Registry.Roles.Keys.TakeLast(2)));
    }

    [Fact]
    public void Login_window_keeps_the_account_name_after_an_error()
    {
        Finish(Player.CreateRegistered(Servers, "taken_name"));
        OpenLoginScreen();
        Register("taken_name");
        Assert.StartsWith("This name is already taken", AnswerDialog("BtnMid"));
        GoBack();
        Write(LOGINRegist, "con/login_login/account/Editor", "taken_name");
        Write(LOGINRegist, "con/login_login/password/Editor", "guessed");
        Touch(LOGINRegist, "con/login_login/btnLogin");
        Assert.StartsWith("Wrong password", AnswerDialog("BtnMid"));
        Assert.Equal("taken_name", WaitForWindow(LOGINRegist).Child("con/login_login/account/Editor").Get<UIInput>()!.Value);
    }

    [Fact]
    public void Double_clicks_log_in_once()
    {
        ClicksTwice = true;
        Preferences.SetInt(SettingDefine.TERMTITLE, 0);
        OpenLoginScreen();
        foreach (var node in (string[])["Node1/ChooseBg", "Node2/ChooseBg", "Node1/ChooseBg", "Node2/ChooseBg"])
            Hand.Click(WaitForWindow(TERMLOOKINFO_WND).Child(node));
        Assert.False(WaitForWindow(TERMLOOKINFO_WND).Child("Node1/ChooseBg/chooseIcon").Active);
        foreach (var node in (string[])["Node1/ChooseBg", "Node2/ChooseBg"]) Hand.Click(WaitForWindow(TERMLOOKINFO_WND).Child(node));
        Touch(TERMLOOKINFO_WND, "comfirmGo");
        Register("new_captain");
        Touch(LOGIN, EnterButton);
        Write(CREATE_ROLE, Name, "Newcomer");
        Touch(CREATE_ROLE, Create);
        WaitForGame();
        Servers.Host.Server.Run(game => Assert.Equal(("new_captain", 1), (game.Registry.Accounts.Keys.Single(), game.Registry.Roles.Keys.Count(static name => name == "newcomer"))));
        Assert.Empty(FlyWordManager.Instance.SystemTips);
    }

    [Fact]
    public void New_player_has_no_last_server()
    {
        OpenLoginScreen();
        Register("new_captain");
        Touch(LOGIN, "main/infobgsp");
        var label = WaitForWindow(SERVER_LIST).Child("con/top/laststrLb").Get<UILabel>()!;
        Assert.NotEqual(LanguageManager.Instance.getLanStr("Last_Login_Server"), label.Text);
        RunUntil(static () => !WebCall.HasActiveRequests, "the list of roles did not load");
        World.Run(5);
        Assert.Equal(LanguageManager.Instance.getLanStr("SERVER_STATE_RECOMENT_STR"), label.Text);
    }

    [Fact]
    public void Last_server_is_named_if_the_role_service_fails()
    {
        AddReturningPlayer();
        OpenLoginScreen();
        LoginData.Instance.getCurAccountData()!.last_serverid = ServerListManager.Instance.getDefaultServer()!.uniqueServerid;
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL, "http://127.0.0.1:9/?v=1");
        Touch(LOGIN, "main/infobgsp");
        var label = WaitForWindow(SERVER_LIST).Child("con/top/laststrLb").Get<UILabel>()!;
        RunUntil(static () => !WebCall.HasActiveRequests, "the request to the role service did not fail");
        World.Run(5);
        Assert.Equal(LanguageManager.Instance.getLanStr("Last_Login_Server"), label.Text);
    }

    [Fact]
    public void List_of_servers_shows_the_players_own_hero()
    {
        const int Morwen = 3;
        AddReturningPlayer(firstHero: Morwen);
        // Earlier versions could save the hero under the default server's ID.
        Preferences.SetInt("ownhero_0", 50201);
        OpenLoginScreen();
        Touch(LOGIN, "main/infobgsp");
        Assert.Equal("face_bulwark", Face());
        Windows.hide(SERVER_LIST, false);
        Touch(LOGIN, EnterButton);
        WaitForCity();
        Windows.open(SERVER_LIST);
        Assert.Equal("face_ember", Face());

        string Face() => WaitForWindow(SERVER_LIST).Child("con/serverCon/serverview/content/ServerCell/normalbgSp/accountsp").Get<UISprite>()!.SpriteName;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Full_server_admits_the_player_once_there_is_room(bool hasRole)
    {
        AddReturningPlayer();
        if (!hasRole) Change(game => game.Store.Get<Account>(Account.DocumentOf("captain-uid")).Roles.Clear());
        Change(game => game.LoginQueue.MaxPlayers = 0);
        OpenLoginScreen();
        Touch(LOGIN, EnterButton);
        WaitForWindow(ENTERGAMEQUEUEWND);
        GoBack();
        Assert.False(Windows.isOpen(ENTERGAMEQUEUEWND));
        Touch(LOGIN, EnterButton);
        WaitForWindow(ENTERGAMEQUEUEWND);
        Change(game => game.LoginQueue.MaxPlayers = 10);
        if (hasRole) WaitForCity();
        else WaitForWindow(CREATE_ROLE);
        Assert.False(Windows.isOpen(ENTERGAMEQUEUEWND));
    }

    [Fact]
    public void Closed_server_explains_why_and_its_reopening_is_noticed()
    {
        AddReturningPlayer();
        OpenLoginScreen();
        WaitForWindow(LOGIN);
        // The server closes for maintenance after the client has loaded the list of servers. The client therefore still shows the server as open.
        Change(game => (game.LoginQueue.State, game.LoginQueue.Notice) = (2, "New roofs"));
        Touch(LOGIN, EnterButton);
        RunUntil(() => FlyWordManager.Instance.SystemTips.Count > 0, "the reason did not appear");
        Assert.Equal("This town has just closed for maintenance", LastTip);
        Touch(LOGIN, "main/infobgsp");
        Touch(SERVER_LIST, "con/serverCon/serverview/content/ServerCell/normalbgSp");
        Assert.Contains("New roofs", AnswerDialog("BtnOK"));
        GoBack();
        var lamp = WaitForWindow(LOGIN).Child("main/infobgsp/stateIcon").Get<UISprite>()!;
        Assert.Equal("weihu_1", lamp.SpriteName);
        Touch(LOGIN, EnterButton);
        Change(game => game.LoginQueue.State = 1);
        Assert.Contains("New roofs", AnswerDialog("BtnMid"));
        RunUntil(() => lamp.SpriteName != "weihu_1", "the server is still shown as closed");
        Touch(LOGIN, EnterButton);
        WaitForCity();
    }

    [Fact]
    public void Connection_is_restored_after_a_server_failure_during_the_login()
    {
        AddReturningPlayer();
        OpenLoginScreen();
        WaitForWindow(LOGIN);
        Finish(Servers.WhileDown(() =>
        {
            Touch(LOGIN, EnterButton);
            // The player tries again. This fails, too, since the servers are still down.
            AnswerDialog("BtnCancel");
            RunUntil(() => DialogManager.Instance.TopDialog is not null, "the connection error did not appear again");
        }));
        AnswerDialog("BtnCancel");
        WaitForCity();
    }

    [Fact]
    public void Player_who_logged_in_elsewhere_is_logged_out_and_can_return()
    {
        AddReturningPlayer();
        OpenLoginScreen();
        Touch(LOGIN, EnterButton);
        WaitForCity();
        SpinUntil(() => Servers.Host.Server.Run(game => game.Channels.Count) > 0, "the push channel did not open", pause: 20);
        Change(game => game.EndSession(game.Store.Get<Account>(Account.DocumentOf("captain-uid"))));
        RunUntil(static () => DialogManager.Instance.TopDialog is not null, "the message about the logout did not appear");
        // Sends a further request, as the client does automatically. Its refusal must not open a second dialog.
        var dialog = DialogManager.Instance.TopDialog;
        Global.httpClietnMgr.ForceHeartBeat();
        World.Run(60);
        Assert.Same(dialog, DialogManager.Instance.TopDialog);
        Assert.Equal(LanguageManager.Instance.getLanStr("USER_EXIT_ERRNO_2"), AnswerDialog("BtnMid"));
        Assert.NotEqual(GameState.GAMING, Global.gameState);
    }

    [Fact]
    public void Missing_account_can_be_registered_again_without_a_restart()
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = "gone-for-good", password = Password });
        LoginData.Instance.setCurAccount("captain");
        OpenLoginScreen();
        Touch(LOGIN, EnterButton);
        RunUntil(() => FlyWordManager.Instance.SystemTips.Count > 0, "the login was not refused");
        // The registration form opens automatically after the refusal.
        Register("captain");
        RunUntil(() => !Windows.isOpen(LOGINRegist), "the account was not created");
        World.Run(30);
        Touch(LOGIN, EnterButton);
        WaitForWindow(CREATE_ROLE);
    }

    [Theory]
    [InlineData("GPTest")]
    [InlineData("GooglePlay")]
    [InlineData("Marl", LOGIN_Marl)]
    [InlineData("Brindle", LOGIN_ThirdParty)]
    [InlineData("Orrin")]
    public void Players_of_every_publisher_can_log_in(string edition, string? choice = null)
    {
        OpenLoginScreen(edition);
        if (choice is not null) Touch(choice, "Btn1");
        Touch(LOGIN, EnterButton);
        Write(CREATE_ROLE, Name, "Newcomer");
        Touch(CREATE_ROLE, Create);
        WaitForGame();
    }

    [Fact]
    public void Guest_who_registers_continues_with_the_new_account()
    {
        OpenLoginScreen("GPTest");
        Touch(LOGIN, "main/topleft/accountBtn");
        Register("captain");
        RunUntil(() => Global.gameState == GameState.RESTART, "the game did not restart with the new account");
        var edition = CreateEdition("GPTest");
        edition.login(static _ => { });
        Assert.Equal("captain", edition.Account);
    }

    /// <summary>
    /// The account has no name that the player could type in. The game itself must remember the account, or the player would lose access to it.
    /// </summary>
    [Theory]
    [InlineData("GPTest")]
    [InlineData("Orrin")]
    public void Unnamed_account_is_found_again_after_an_update_and_a_logout(string previous)
    {
        OpenLoginScreen(previous);
        WaitForWindow(LOGIN);
        var account = PlatformManager.Instance.CurPlatform.Account;
        LoginData.Instance.setCurAccount("");
        var (edition, isIn) = (CreateEdition("Test"), false);
        edition.login(_ => isIn = true);
        Touch(LOGINRegist, "con/login_login/btnQuickPlay");
        RunUntil(() => isIn, "the login did not finish");
        Assert.Equal(account, edition.Account);
    }

    [Fact]
    public void Several_unnamed_accounts_are_offered_in_turn()
    {
        foreach (var (account, time) in new[] { ("last", 3), ("first", 1), ("second", 2) })
            LoginData.Instance.addAccountToHistoryData(new AccountData { account = account, uid = account, lasttime = time });
        LoginData.Instance.setCurAccount("last");
        OpenLoginScreen();
        Touch(LOGIN, "main/topleft/accountBtn");
        Touch(LOGINRegist, "con/login_login/btnQuickPlay");
        RunUntil(() => Global.gameState == GameState.RESTART, "the game did not restart with the other account");
        Assert.Equal("first", LoginData.Instance.getCurAccount());
    }

    /// <summary>Publishers' login tokens expire after some hours, but the login screen may be open for longer.</summary>
    [Theory]
    [InlineData("GooglePlay")]
    [InlineData("Orrin")]
    public void Expired_login_token_is_renewed(string edition)
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, "LOGIN_PASSWORD", "yesterday");
        OpenLoginScreen(edition);
        Touch(LOGIN, EnterButton);
        RunUntil(() => Global.gameState == GameState.RESTART, "the game did not restart to renew the login token");
        // If a new token does not help, the game must show the reason instead of restarting in a loop.
        Global.gameState = GameState.LOGIN;
        PlatformManager.Instance.CurPlatform.OnLoginRejected();
        Assert.Equal(GameState.LOGIN, Global.gameState);
    }

    /// <summary>
    /// The role must be deleted together with the publisher's account. The publisher deletes the account immediately, so the player could not repeat
    /// a lost request.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Role_is_deleted_with_the_publishers_account(bool areServersAway, bool isDeleted)
    {
        if (!isDeleted) JavaBridge.SetHandler("com.brindle.lib.GameMiscSingleton.deleteMember", static _ =>
        {
            JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", """{ "action": "delmember", "ret": 0, "data": "not today" }""");
            return null;
        });
        var role = CreateRole(UtilsGame.MD5Encrypt("google-" + SystemInfo.DeviceId));
        Change(game => Lessons.SkipAll(game.Role(role)));
        OpenLoginScreen("Brindle");
        Touch(LOGIN_ThirdParty, "Btn1");
        Touch(LOGIN, EnterButton);
        WaitForCity();
        Windows.open(ACCOUNT_LOGOUT_WND);
        Write(ACCOUNT_LOGOUT_WND, "shownode/contentnode/inputnode/InputLb", LanguageManager.Instance.getLanStr("ACCOUNT_LOGOUT_SURE_STR"));
        if (areServersAway)
        {
            Finish(Servers.WhileDown(() =>
            {
                Confirm();
                RunUntil(() => DialogManager.Instance.TopDialog is not null, "the connection error did not appear");
            }));
            AnswerDialog("BtnCancel");
        }
        else Confirm();
        RunUntil(() => Global.gameState == GameState.RESTART, "the game did not restart");
        SpinUntil(() => Servers.Host.Server.Run(game => game.Role(role).State<DeletionRequest>().DeletionTime != 0) == isDeleted, "the role's deletion does not match the account's");

        void Confirm() => Hand.Click(Windows.getWndByname(ACCOUNT_LOGOUT_WND)!.Node.Child("shownode/Bottom/BtnOK"));
    }

    [Fact]
    public void Brindle_is_told_when_the_city_is_first_shown()
    {
        const string kit = "com.brindle.lib.GameMiscSingleton.";
        CreateRole(UtilsGame.MD5Encrypt("google-" + SystemInfo.DeviceId));
        var calls = new List<string>();
        foreach (var method in (string[])["tapjoy_track_event", "tapjoy_show_placement", "adjust_track_event", "showForum"])
            JavaBridge.SetHandler(kit + method, arguments =>
            {
                calls.Add($"{method} {string.Join(' ', arguments)}".Trim());
                return null;
            });
        OpenLoginScreen("Brindle");
        Touch(LOGIN_ThirdParty, "Btn1");
        WaitForWindow(LOGIN);
        Assert.Equal(["tapjoy_show_placement App Launch", "tapjoy_track_event login", "adjust_track_event login1"], calls);
        calls.Clear();
        Touch(LOGIN, EnterButton);
        WaitForCity();
        Assert.Equal(["tapjoy_track_event Main Menu", "tapjoy_show_placement Main Menu", "adjust_track_event mncity", "showForum"], calls);
    }
}
