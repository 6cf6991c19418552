using Client.Tests.Launcher;

namespace Client.Tests.Places;

public sealed class PlaceSessionTests : LauncherFixture
{
    const int City = SceneDefine.SCENE_ID_MAINCITY;
    const int Arena = 20001;

    public PlaceSessionTests()
    {
        CopyContent();
        Configure($"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={WebAddress}servers?v=1;");
        Answer = _ => ServerListJson;
        RunToLogin();
    }

    void Go(int sceneId)
    {
        var isThere = false;
        SceneManager.Instance.showScene(sceneId, _ => isThere = true, null, true, true);
        RunUntil(() => isThere);
        CameraManager.Instance.startEffects(0);
        World.Run(10);
    }

    [Fact]
    public void Repeated_scene_changes_leave_no_objects_behind()
    {
        Go(City);
        var first = CountWithoutLoading();
        for (var round = 0; round < 10; round++)
        {
            Go(Arena);
            Go(City);
            Assert.Equal(first, CountWithoutLoading());
        }
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Returns all existing objects except the loading screen's images. The loading screen always keeps two images, but not always the same ones.
    /// </summary>
    string CountWithoutLoading() => string.Join('\n', Count().Split('\n').Where(line => !line.Contains("/loading/")));

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    public void Restart_replaces_a_running_scene_change(int frames)
    {
        var managers = Global.m_managerList;
        SceneManager.Instance.showScene(City, _ => Assert.Fail("the cancelled scene change still called its callback"), null, true, true);
        World.Run(frames);
        GameStart.Instance.restartGame(false);
        RunUntil(() => Global.m_managerList is { } now && now != managers && IsLoginOpen);
        World.Run(10);
        Assert.Equal([], LoadingManager.Instance.ActiveTypes);
        Assert.Null(World.Find("city"));
        Assert.Equal([], Errors);
    }
}
