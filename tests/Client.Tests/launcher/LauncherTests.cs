using Engine;

namespace Client.Tests.Launcher;

public class LauncherTests : LauncherFixture
{
    [Fact]
    public void Launcher_passes_all_states_from_the_splash_to_the_game()
    {
        SceneFiles.Open(SceneFiles.Login);
        List<LauncherState> states = [];
        var bar = 0f;
        for (var frame = 0; frame < 200 && (states.Count == 0 || states[^1] != LauncherState.EGameRunning); frame++)
        {
            World.Step();
            if (states.Count == 0 || states[^1] != Launcher.State) states.Add(Launcher.State);
            Assert.True(Launcher.getLoadPercent() >= bar);
            bar = Launcher.getLoadPercent();
        }
        Assert.Equal(
            [LauncherState.PlayMovie, LauncherState.ECfgFileParser, LauncherState.ESdkInit, LauncherState.ECheckVersion,
                LauncherState.EVersionUpdate, LauncherState.ELoadAssembly, LauncherState.EGameStart, LauncherState.EGameRunning], states);
        Assert.Equal("Test", GameLauncher.platformName);
        Assert.True(World.Find("AudioLoad/Audio/SceneSoundSource")!.Get<SoundSource>()!.IsPlaying);
        Assert.NotNull(Launcher.Node.Get<GameStart>());
        LoggerHelper.Flush();
        Assert.Single(Directory.GetFiles(Path.Combine(App.DataFolder, "log"), $"log_{DateTime.Now:yyyyMMdd}.txt"));
    }

    [Theory]
    [InlineData(null, 6, "http://usual/")]
    [InlineData("nonsense", 1, "http://usual/")]
    [InlineData("http://cdn", 1, "http://cdn/files")]
    public void Content_servers_address_comes_from_the_first_host_that_responds(string? answer, int requests, string address)
    {
        Configure("CONFIG_OF_GET_CDN_URL=http://one.example/cdn;", "CONFIG_OF_DEFAULT_CDN_URL=http://usual/;", "CONFIG_OF_DEFAULT_CDN_PATH=/files;",
            "[HOST]", "group=one.example,two.example;");
        Answer = _ => answer;
        Start();
        RunTo(LauncherState.EGameStart);
        Assert.Equal(address, GameLauncher.cdnUrl);
        Assert.Equal(Enumerable.Range(0, requests).Select(i => $"http://{(i % 2 == 0 ? "one" : "two")}.example/cdn"), Requests);
    }

    [Theory]
    [InlineData("yes", true)]
    [InlineData("Yes", false)]
    [InlineData("yes\n", false)]
    [InlineData("no", false)]
    public void Store_reviewers_see_no_updates(string answer, bool isReview)
    {
        Configure("CONFIG_OF_REVIEW_FLAG_URL=http://one.example/review;", "NEED_UPDATE=1;");
        var isDown = true;
        Answer = url => url.Contains("review") ? isDown ? null : answer : "";
        Start();
        RunUntil(() => Requests.Count > 3);
        Assert.Equal(LauncherState.EWaitReviewCheck, Launcher.State);
        isDown = false;
        RunTo(LauncherState.EVersionUpdate);
        Assert.Equal((isReview, !isReview), (GameLauncher.isIOSReview, AppConfig.IS_NEED_UPDATE));
        Assert.Equal("http://one.example/review?type=android&build=1.0.0", Requests[0]);
        Assert.Equal(Requests[0], Requests[1]);
    }

    [Theory]
    [InlineData("config.ini", null)]
    [InlineData("config.ini", "[SETTING] \nNEED_UPDATE = 0;\n")]
    [InlineData("config_extend_en.ini", "")]
    public void Damaged_package_is_reported_and_can_be_repaired(string name, string? content)
    {
        var file = Path.Combine(App.PackageFolder, name);
        var sound = File.ReadAllText(file);
        if (content is null) File.Delete(file);
        else File.WriteAllText(file, content);
        Start();
        RunUntil(() => Launcher.isAlertShow());
        Assert.Contains(name, AlertText);
        File.WriteAllText(file, '\uFEFF' + sound);
        Click("Bottom/BtnOK");
        RunTo(LauncherState.EGameRunning);
    }

    [Fact]
    public void Launcher_shows_that_it_waits_for_the_servers_and_can_restart_failed_ones()
    {
        var faults = new Queue<string?>(["still in use", null]);
        var first = new TaskCompletionSource<string?>();
        (GameLauncher.Servers, GameLauncher.StartServers) = (first.Task, faults.Dequeue);
        Start();
        Await(() => Screen.Child("par/parBg/LoadingTextLable").Get<UILabel>()!.Text == "The game's own servers are starting…");
        World.Run(60);
        Assert.Equal((LauncherState.EWaitCfgParser, false), (Launcher.State, Launcher.isAlertShow()));
        first.SetResult("in use");
        foreach (var fault in (string[])["in use", "still in use"])
        {
            // Waits for the text of this particular error. The next error may appear in the same frame in which the previous one closes, so an open
            // dialog is not enough.
            Await(() => Launcher.isAlertShow() && AlertText.Contains($"\n{fault}\n"));
            Click("Bottom/BtnOK");
        }
        Await(() => Launcher.State == LauncherState.EGameRunning);

        // The timeout is in real time, since starting the servers takes real time.
        void Await(Func<bool> isReached) => Assert.True(SpinWait.SpinUntil(() =>
        {
            World.Step();
            return isReached();
        }, TimeSpan.FromMinutes(1)));
    }

    [Theory]
    [InlineData("Bottom/BtnOK")]
    [InlineData("closeBtn")]
    public void Game_that_cannot_start_explains_why_and_quits(string button)
    {
        StartErrorScreen.Open("Another game runs.");
        World.Run(10);
        Assert.Equal(("Another game runs.", false), (AlertText, App.IsQuitting));
        Click(button);
        Assert.True(App.IsQuitting);
    }

    [Fact]
    public void Languages_without_launcher_texts_use_English()
    {
        Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)ELanguage.KO);
        File.Delete(Path.Combine(App.PackageFolder, "config_extend_ko.ini"));
        Start();
        RunTo(LauncherState.EGameRunning);
        Assert.Equal("Leave the game?", ConfigFileParser.Instance.getValue("MESSAGE", AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE));
    }

    [Fact]
    public void Every_language_has_every_launcher_text_with_its_placeholders()
    {
        var keys = typeof(AppConfig).GetFields().Select(field => field.Name)
            .Where(name => name.StartsWith("VERSION") || name.Contains("_DIALOG_") || name.EndsWith("_MSG")).ToArray();
        var english = Read(ELanguage.EN);
        foreach (var language in Enum.GetValues<ELanguage>())
        {
            var texts = Read(language);
            foreach (var key in keys)
            {
                var text = texts.getValue("MESSAGE", key);
                Assert.True(text.Length > 0, $"{language} has no text for {key}");
                foreach (var placeholder in new[] { "{0}", "{1}", "\\n" })
                    Assert.True(text.Contains(placeholder) == english.getValue("MESSAGE", key).Contains(placeholder), $"{language}: {key} differs from English in {placeholder}");
            }
        }

        static ConfigFileParser Read(ELanguage language)
        {
            var texts = new ConfigFileParser();
            texts.parseWithFileContent(File.ReadAllText(FileUtils.getAppFilePath(FileUtils.getConfigExtPath(language))));
            return texts;
        }
    }

    [Fact]
    public void Back_key_asks_whether_to_quit()
    {
        Configure("CONFIG_OF_REVIEW_FLAG_URL=http://one.example/review;", "NEED_UPDATE=1;");
        Start();
        RunTo(LauncherState.EWaitReviewCheck);
        PressBack();
        Assert.False(Launcher.isAlertShow());

        // The check for new content fails, and the dialog about this waits for the player.
        Answer = url => url.Contains("review") ? "no" : null;
        RunUntil(() => Launcher.isAlertShow());
        PressBack();
        Assert.Equal("Leave the game?", AlertText);
        PressBack();
        Assert.False(Launcher.isAlertShow());
        PressBack();
        Click("Bottom/BtnCancel");
        PressBack();
        Assert.True(Launcher.isAlertShow());
        Assert.False(App.IsQuitting);
        Click("Bottom/BtnOK");
        Assert.True(App.IsQuitting);
    }

    [Fact]
    public void Replaced_question_counts_as_declined()
    {
        Start();
        List<string> events = [];
        foreach (var name in new[] { "first", "second" })
            Launcher.showAlert(name, "Yes", "No", () => events.Add(name + " yes"), () => events.Add(name + " no"));
        Assert.Equal(("second", "first no"), (AlertText, string.Join(',', events)));
        Click("Bottom/BtnOK");
        Launcher.showAlertOneBtn("third", "Yes", "No", null, () => events.Add("third no"));
        Assert.False(Screen.Child("Alert/MessageBox/actionnode/shownode/Bottom/BtnCancel").Active);
        Click("closeBtn");
        Assert.Equal("first no,second yes,third no", string.Join(',', events));
    }

    /// <summary>Some editions cannot start without the player's answer, and offer only to try again or to quit.</summary>
    [Fact]
    public void Replaced_question_whose_alternative_is_to_quit_is_asked_again()
    {
        Start();
        Launcher.showAlert("Try again?", "Yes", "Quit", null, App.Quit);
        Launcher.showAlert("Try again?", "Yes", "Quit", null, App.Quit);
        Launcher.showAlert("Leave?", "Yes", "No", App.Quit, null);
        Click("Bottom/BtnCancel");
        Assert.Equal(("Try again?", true, false), (AlertText, Launcher.isAlertShow(), App.IsQuitting));
        Click("Bottom/BtnOK");
        Assert.False(Launcher.isAlertShow());
    }

    [Fact]
    public void Three_clicks_on_the_logo_show_the_launchers_state()
    {
        Start();
        RunTo(LauncherState.ESdkInit);
        var label = Screen.Child("par/parBg/DebugLabel");
        for (var tap = 1; tap <= 3; tap++)
        {
            Assert.False(label.Active);
            new Hand(World).Click(Screen.Child("logotexture"));
        }
        Assert.True(label.Active);
    }

    [Fact]
    public void Debug_mode_reads_its_own_configuration()
    {
        DebugUtil.openDebugVersion();
        File.Copy(Path.Combine(App.PackageFolder, "config.ini"), Path.Combine(App.PackageFolder, "debug_config.ini"));
        File.AppendAllText(Path.Combine(App.PackageFolder, "debug_config.ini"), "[SETTING]\nCONFIG_OF_PLATFORM_NAME=Marl;\n");
        Start();
        RunTo(LauncherState.ESdkInit);
        Launcher.setVersion("1.2");
        Assert.Equal(("Marl", "v:1.2 Debug"), (GameLauncher.platformName, Screen.Child("version").Get<UILabel>()!.Text));
        DebugUtil.closeDebugVersion();
        Assert.False(DebugUtil.isDebug());
    }

    [Fact]
    public void Debug_mode_reads_the_usual_configuration_if_there_is_no_other()
    {
        DebugUtil.openDebugVersion();
        Start();
        RunTo(LauncherState.ESdkInit);
        Assert.Equal("Test", GameLauncher.platformName);
    }

    [Theory]
    [InlineData(ELanguage.ZH_CN, "12", ELanguage.ZH_CN)]
    [InlineData(ELanguage.ZH_TW, "11", ELanguage.ZH_TW)]
    [InlineData(ELanguage.DE, "11", ELanguage.ZH_CN)]
    [InlineData(ELanguage.ZH_TW, "3", ELanguage.KO)]
    public void Edition_sets_the_language_but_keeps_the_players_choice_of_Chinese(ELanguage stored, string edition, ELanguage expected)
    {
        Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)stored);
        Configure("CONFIG_OF_MUTIL_LANGUAGE_OFF=1;", $"CONFIG_OF_DEFAULT_LANGUAGE={edition};");
        Start();
        RunTo(LauncherState.ESdkInit);
        Assert.Equal(expected, AppConfig.Language);
    }

    [Theory]
    [InlineData("ok", "True")]
    [InlineData("no", "")]
    [InlineData(null, "False")]
    public void Web_service_grants_devices_access_to_debug_mode(string? answer, string results)
    {
        Configure("DEBUG_ADMISSION_URL=http://one.example/ip/show;");
        Start();
        RunTo(LauncherState.ESdkInit);
        Answer = _ => answer;
        List<bool> answers = [];
        DebugUtil.openDebugWnd(answers.Add);
        World.Run(30);
        Assert.Equal(results, string.Join(',', answers));
        DebugUtil.openDebugVersion();
        DebugUtil.openDebugWnd(answers.Add);
        Assert.True(answers[^1]);
        Assert.Single(Requests);
    }
}
