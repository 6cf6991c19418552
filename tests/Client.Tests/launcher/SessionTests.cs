using Engine;

namespace Client.Tests.Launcher;

/// <summary>Whole sessions with the game's own content, from the splash screen to the login and back.</summary>
public class SessionTests : LauncherFixture
{
    const string ServerList = WebAddress + "servers?v=1";

    public SessionTests()
    {
        CopyContent();
        Configure($"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={ServerList};");
        Answer = _ => ServerListJson;
    }

    void RunSeconds(float seconds) => World.Run((int)(seconds * Clock.FramesPerSecond) + 1);

    [Fact]
    public void Startup_ends_at_the_login()
    {
        RunToLogin();
        Assert.Equal((GameState.LOGIN, true), (Global.gameState, GameStart.isInitComplete));
        Assert.Equal([], LoadingManager.Instance.ActiveTypes);
        Assert.Null(World.Find("DefalutLoad"));
        Assert.StartsWith(ServerList, Requests[0]);
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"bundle\":[")]
    public void Damaged_registry_is_replaced_by_the_included_one(string text)
    {
        FileUtils.saveFile(FileUtils.getSaveFilePath() + ResourceManager.metaFileName, text);
        RunToLogin();
    }

    [Fact]
    public void Damaged_tables_are_downloaded_again()
    {
        var path = FileUtils.getSaveFilePath() + GameTables.Bundle;
        byte[] bytes = [.. BuiltContent.Files[GameTables.Bundle]];
        // Damages the end of the last table.
        bytes.AsSpan(bytes.Length - 4).Fill(1);
        FileUtils.saveFile(path, bytes);
        RunToLogin();
        Assert.Null(DialogManager.Instance.TopDialog);
        Assert.Equal(BuiltContent.Files[GameTables.Bundle], File.ReadAllBytes(path));
    }

    [Fact]
    public void Player_can_retry_or_quit_without_a_server_list()
    {
        Answer = _ => null;
        Start();
        RunUntil(() => DialogManager.Instance.TopDialog is not null);
        var question = DialogManager.Instance.TopDialog!.Args.info;
        TryAgain();
        // The back key asks whether to quit. The question about the failed download is more urgent, so it replaces the one about quitting.
        Assert.True(OpensDialogOnBack());
        RunUntil(() => DialogManager.Instance.TopDialog?.Args.info == question);
        // Waits, since a new dialog ignores clicks for a moment.
        RunSeconds(1);
        Answer = _ => ServerListJson;
        TryAgain();
        RunSeconds(4);
        Assert.False(IsLoginOpen);
        RunSeconds(2);
        Assert.True(IsLoginOpen);

        void TryAgain()
        {
            new Hand(World).Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/Bottom/BtnCancel"));
            World.Run(12);
        }
    }

    [Fact]
    public void Late_response_to_the_previous_session_opens_nothing()
    {
        var server = new HeldServer(_ => ServerListJson, _ => true);
        WebCall.Transport = server;
        Start();
        RunUntil(() => server.Count == 1);
        GameStart.Instance.restartGame(false);
        RunUntil(() => server.Count == 2);
        server.Release(0);
        RunSeconds(3);
        Assert.False(IsLoginOpen);
        server.Release(1);
        RunUntil(() => IsLoginOpen);
    }

    /// <summary>Downloads continue between two sessions, and may fail there. At that time, there is no interface for a message.</summary>
    [Fact]
    public void Failed_download_between_two_sessions_shows_nothing()
    {
        RunToLogin();
        GameStart.Instance.restartGame(false);
        RunUntil(() => !Global.isSessionOpen);
        GameInterface.tell!("The download failed");
        Assert.False(GameInterface.netHost!.AskToReconnect(static () => { }, static () => { }, null));
        RunUntil(() => IsLoginOpen);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Purchase_of_the_previous_session_is_not_reported_to_the_next()
    {
        RunToLogin();
        var (request, answerCount) = (new KitRequest(GameStart.Instance, "PLATFORM_NO_ANSWER_STR"), 0);
        request.Ask(static () => { }, (_, _) => answerCount++);
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
        Assert.True(request.End(true));
        Assert.Equal(0, answerCount);
    }

    [Fact]
    public void Restarts_leave_no_objects_behind()
    {
        RunToLogin();
        var first = Count();
        for (var round = 0; round < 2; round++)
        {
            var managers = Global.m_managerList;
            GameStart.Instance.restartGame(false);
            RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
            WaitForLogin();
            Assert.Equal(first, Count());
        }
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Each_session_uses_the_text_direction_of_its_language()
    {
        RunToLogin();
        foreach (var language in (ELanguage[])[ELanguage.AR, ELanguage.AR, ELanguage.DE])
        {
            var managers = Global.m_managerList;
            GameLanguageInternal.Instance.forceSetLan(language);
            GameStart.Instance.restartGame(false);
            RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
            WaitForLogin();
            Assert.Equal((language, language == ELanguage.AR), (GameLanguageManager.Instance.Lan, World.Ui.View.IsMirrored));
        }
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Paused_or_fast_battle_does_not_delay_the_next_session()
    {
        RunToLogin();
        var managers = Global.m_managerList;
        Global.schedulerMgr.setGameScale(2, true);
        Global.schedulerMgr.pauseGame(this);
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
        Assert.Equal(1, World.Clock.TimeScale);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(6)]
    [InlineData(12)]
    // In these cases, the second restart is requested while the interface, the tables or the server list is still loading.
    [InlineData(15)]
    [InlineData(16)]
    [InlineData(20)]
    public void Restart_can_be_requested_again_at_any_time(int frames)
    {
        RunToLogin();
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        World.Run(frames);
        Requests.Clear();
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
        Assert.Single(Requests);
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// During a restart, the loading screen must be able to show its message even before the tables with the game's texts are loaded.
    /// </summary>
    [Fact]
    public void Restart_can_be_requested_before_the_first_table_is_loaded()
    {
        RunToLogin();
        GameLanguageInternal.Instance.forceSetLan(ELanguage.DE);
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.gameState == GameState.LOADING && !GameStart.isInitComplete);
        RunUntil(() => GameStart.isInitComplete);
        var managers = Global.m_managerList;
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Game_can_quit_at_any_time_during_a_restart()
    {
        RunToLogin();
        GameStart.Instance.restartGame(false);
        RunUntil(() => Screen is not null);
        World.Step();
        Assert.Null(Screen.Find("Texture"));
        Assert.True(Screen.Child("logotexture").Active);
        Assert.Null(Global.schedulerMgr);
        App.Quit();
        Assert.Equal((GameState.STOP, 0), (Global.gameState, Errors.Count));
    }

    [Fact]
    public void Back_key_closes_the_topmost_element_first()
    {
        RunToLogin();
        Assert.True(OpensDialogOnBack());
        Assert.False(OpensDialogOnBack());

        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        UICenterManager.Instance.changeMainUI(3, null);
        RunUntil(() => UICenterManager.Instance.m_battleWnd is not null);
        Assert.False(OpensDialogOnBack());
        Assert.True(Global.schedulerMgr.GetIsPause());
        Assert.False(OpensDialogOnBack());
        Assert.False(Global.schedulerMgr.GetIsPause());
        BuildingCityManager.Instance.ChangeIsInBuildingEditor(true);
        Assert.False(OpensDialogOnBack());
        Assert.False(BuildingCityManager.Instance.GetIsInBuildingEditor());
        TipsManager.Instance.DirecOpenGoldTips(default);
        RunUntil(TipsManager.Instance.GetIsHadTip);
        Assert.False(OpensDialogOnBack());
        Assert.False(TipsManager.Instance.GetIsHadTip());

        // A tutorial step blocks the back key, unless it is a plain dialogue or only hints at the next task.
        guide_show_config.Instance.LoadFromJson(Samples.TableText([new guide_show_configItem { id = "1", type = 3, mask_type = 1 },
            new guide_show_configItem { id = "2", type = 3, mask_type = 1, trigger_event = 2 }]));
        GuideManager.Instance.execute(1);
        Assert.False(OpensDialogOnBack());
        GuideManager.Instance.execute(2);
        Assert.True(OpensDialogOnBack());
        Assert.False(OpensDialogOnBack());
        DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Go on?", IsShowcloseBtn = false });
        Assert.True(OpensDialogOnBack());
        Assert.False(App.IsQuitting);
    }

    bool OpensDialogOnBack()
    {
        PressBack();
        World.Run(12);
        return DialogManager.Instance.TopDialog is not null;
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void Server_is_told_when_the_player_logs_out(bool isProactive, int farewells)
    {
        RunToLogin();
        NetWorkManager.Instance.SetHttpServer("one.example", "80");
        RequestBodies.Clear();
        GameStart.Instance.exit(isProactive);
        Assert.Equal((farewells, GameState.STOP), (CountSent(user_exit_c2s.MSG_ID), Global.gameState));
    }

    [Fact]
    public void Server_is_told_whenever_the_game_returns_to_the_foreground()
    {
        RunToLogin();
        NetWorkManager.Instance.SetHttpServer("one.example", "80");
        ComeBack();
        RunSeconds(2);
        Assert.Equal(0, CountSent(client_goto_foreground_c2s.MSG_ID));
        Global.gameState = GameState.GAMING;
        ComeBack();
        RunSeconds(0.5f);
        ComeBack();
        RunSeconds(2);
        Assert.True(CountSent(client_goto_foreground_c2s.MSG_ID) >= 1);

        static void ComeBack()
        {
            App.SetPaused(true);
            App.SetPaused(false);
        }
    }

    /// <summary>Returns how many request bodies contain the two bytes of this message ID.</summary>
    int CountSent(uint id)
    {
        // Waits for the requests, which are sent in the background.
        GameFixture.WaitForWebCalls();
        return RequestBodies.Count(body => body.AsSpan().IndexOf([(byte)(id >> 8), (byte)id]) >= 0);
    }
}
