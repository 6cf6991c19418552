using Engine;
using Pictures;

namespace Client.Tests.Places;

public abstract class PlaceFixture : GameFixture
{
    protected const int City = SceneDefine.SCENE_ID_MAINCITY;
    protected const int Arena = 20001;

    protected PlaceFixture()
    {
        LoadGameTables();
        ModelCacheManager.Instance.start();
    }

    protected static SceneManager Scenes => SceneManager.Instance;
    protected static CameraManager Cameras => CameraManager.Instance;

    /// <summary>Switches to a scene and waits until it is ready. Returns the progress reports, in percent.</summary>
    protected List<int> Go(int sceneId, bool destroys = true, bool releases = true)
    {
        var (progress, isThere) = (new List<int>(), false);
        Scenes.showScene(sceneId, _ => isThere = true, progress.Add, destroys, releases);
        RunUntil(() => isThere);
        return progress;
    }

    /// <summary>Takes a screenshot. Sets up the scene before the program's window opens, since frames take much longer with a window.</summary>
    protected void Draw(string name, Action setUp) => PictureTest.Run(() =>
    {
        World.Enter();
        GamePerformance.Instance.setLevel(GamePerformance.HIGH_LEVEL, false);
        setUp();
        using var window = PictureTest.Open(World);
        window.Run(2, PictureTest.FileOf(name));
        Assert.Equal([], Errors);
    });

    protected void RunUntil(Func<bool> isReached, int frames = 60)
    {
        for (var frame = 0; frame < frames && !isReached(); frame++) World.Step();
        Assert.True(isReached(), $"the condition was not met within {frames} frames: {string.Join('\n', Errors)}");
    }

    public override void Dispose()
    {
        ModelCacheManager.Instance.clearAll();
        base.Dispose();
    }
}
