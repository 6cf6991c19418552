using System.Text;
using Client.Tests.Update;
using Engine;

namespace Client.Tests.Launcher;

/// <summary>Tests the check for new content, and what the player sees of it.</summary>
public class VersionUpTests : UpdateFixture
{
    void PublishVersion(string version) => Server.Put("version", Encoding.UTF8.GetBytes(version));

    int VersionRequestCount => Server.Requests.Count(path => path == "/version");

    void RunSeconds(float seconds) => World.Run((int)(seconds * Clock.FramesPerSecond) + 2);

    static string Message(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);

    [Theory]
    [InlineData(1_300_000, 20_800_000, "Downloading: 1.24 of 19.84 MB")]
    [InlineData(1_000, 5_000, "Downloading")]
    public void Download_message_includes_a_known_size(int done, int all, string expected)
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, AppConfig.VERSION_MSG_VERSION_LOADING, "Downloading: {0} of {1} MB");
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, AppConfig.VERSION_MSG_DOWNLOADING, "Downloading");
        Assert.Equal(expected, ConfigValues.DownloadMessage(done, all));
    }

    [Fact]
    public void Outdated_program_is_sent_to_the_store_until_it_is_updated()
    {
        List<string> opened = [];
        Browser.Opener = opened.Add;
        InstallContent("10");
        PublishVersion("big=9.0.0;small=11;url=http://store.example/game");
        Start();
        for (var round = 1; round <= 2; round++)
        {
            WaitFor(() => Launcher.isAlertShow());
            Assert.Equal(Message(AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE), AlertText);
            Click("Bottom/BtnOK");
            RunSeconds(1);
            Assert.Equal(round, opened.Count);
            Assert.Equal(round, VersionRequestCount);
            RunSeconds(4.5f);
        }
        Assert.Equal("http://store.example/game", opened[0]);
    }

    [Fact]
    public void Outdated_server_is_checked_every_minute()
    {
        InstallContent("10");
        PublishVersion($"big={App.Version};small=09");
        Start();
        WaitFor(() => Manager.State == VersionState.WAIT_SERVER_UPDATE);
        RunSeconds(1);
        Assert.Equal(Message(AppConfig.VERSION_MSG_GAME_SERVER_UPDATING), Screen.Child("par/parBg/LoadingTextLable").Get<UILabel>()!.Text);
        RunSeconds(58);
        Assert.Equal(1, VersionRequestCount);
        RunSeconds(3);
        Assert.Equal(2, VersionRequestCount);
    }

    [Fact]
    public void Failed_update_check_can_be_retried()
    {
        InstallContent("10");
        Server.IsMissing = _ => true;
        Start();
        WaitFor(() => Launcher.isAlertShow());
        Assert.Equal(Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY), AlertText);
        Server.IsMissing = _ => false;
        Server.Publish("11", ("ui/new+", "new"));
        Click("closeBtn");
        // A restart is already pending, so this call changes nothing.
        Launcher.Node.Get<VersionUpBehaviour>()!.ReUpdate();
        var requestCount = VersionRequestCount;
        RunSeconds(4);
        Assert.Equal((requestCount, 0f), (VersionRequestCount, Launcher.getLoadPercent()));
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("ui/new=new", Content);
        Assert.Null(Launcher.Node.Get<VersionUpBehaviour>());
    }

    [Fact]
    public void Restart_checks_for_new_content_first()
    {
        PlayToLogin();
        PublishVersion($"big={App.Version};small=09");
        GameStart.Instance.restartGame(false);
        WaitFor(() => Manager.State == VersionState.WAIT_SERVER_UPDATE);
        Assert.True(Launcher.isVersionUpInternal());
        PressBack();
        Assert.Equal(Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE), AlertText);
        PressBack();

        AppConfig.IS_NEED_UPDATE = false;
        RunSeconds(61);
        WaitFor(() => IsLoginOpen);
        Assert.Equal(LauncherState.EGameRunning, Launcher.State);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    [Fact]
    public void Restart_without_a_connection_offers_a_retry()
    {
        PlayToLogin();
        Server.IsMissing = _ => true;
        GameStart.Instance.restartGame(false);
        WaitFor(() => Launcher.isAlertShow());
        Assert.Equal(Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY), AlertText);
        Server.IsMissing = _ => false;
        AppConfig.IS_NEED_UPDATE = false;
        Click("Bottom/BtnOK");
        Assert.False(Launcher.isAlertShow());
        WaitFor(() => IsLoginOpen);
    }

    /// <summary>Starts the game without a check for new content, and waits for the login. The check takes place in the next session.</summary>
    void PlayToLogin()
    {
        CopyContent();
        InstallContent("10");
        Server.Put("servers", Encoding.UTF8.GetBytes(ServerListJson));
        Configure("NEED_UPDATE=0;", $"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={ContentServer.Address}/servers?v=1;");
        Start();
        WaitFor(() => IsLoginOpen);
        AppConfig.IS_NEED_UPDATE = true;
    }
}
