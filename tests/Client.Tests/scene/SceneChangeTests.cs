using Engine;

namespace Client.Tests.Places;

public sealed class SceneChangeTests : PlaceFixture
{
    static Atmosphere Light => World.Current.Service<RenderScene>().DefaultAtmosphere;

    [Fact]
    public void Scene_change_reports_its_progress_and_sets_camera_and_light()
    {
        var progress = Go(City);
        Assert.Equal((1, 100), (progress[0], progress[^1]));
        Assert.Equal(progress.Order(), progress);
        Assert.Contains(50, progress);
        Assert.Contains(80, progress);
        Assert.True(Scenes.P_IsInMainCity);
        Assert.Equal("city", Scenes.SceneName);
        Assert.Equal(Scenes.m_mapDetail!.CameraPos, Cameras.GetWorldCamera()!.Node.Position);
        Assert.Equal(Atmospheres.Get("city"), Light);
        Assert.Equal(Scenes.m_mapDetail.FocusPoint, Cameras.getCameraLookAt());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void City_camera_shows_signs_but_no_models_of_windows()
    {
        Go(City);
        var sight = new VisibilityFilter(Cameras.GetWorldCamera()!.CullingMask);
        var window = new Node("window") { Layer = Layer.UI };
        window.Add<UIPanel>();
        Assert.False(sight.Includes(new Node("hero", window)));
        Assert.True(sight.Includes(new Node("sign") { Layer = Layer.UI }));
        Go(Arena);
        Assert.False(new VisibilityFilter(Cameras.GetWorldCamera()!.CullingMask).Includes(new Node("sign") { Layer = Layer.UI }));
    }

    [Fact]
    public void Scene_below_another_one_stays_loaded()
    {
        Go(City);
        var city = Scenes.m_root!;
        Go(Arena, destroys: false);
        Assert.False(city.Active);
        Assert.Equal(Atmospheres.Get("battle"), Light);
        Assert.DoesNotContain(1, Go(City, destroys: false));
        Assert.Same(city, Scenes.m_root);
        Assert.True(city.Active);
    }

    [Fact]
    public void Newer_scene_change_replaces_the_current_one_at_any_time()
    {
        for (var frames = 0; frames < 8; frames++)
        {
            Go(Arena);
            var events = new List<string>();
            Scenes.showScene(City, _ => events.Add("city"), null, true, true);
            World.Run(frames);
            var isLate = events.Count > 0;
            Scenes.showScene(Arena, _ => events.Add("battle"), _ => { }, true, true);
            RunUntil(() => events.Contains("battle"));
            World.Run(10);
            Assert.Equal(isLate ? ["city", "battle"] : ["battle"], events);
            Assert.Equal([], LoadingManager.Instance.ActiveTypes);
            Assert.Equal("battle", Scenes.m_root!.Name);
            Assert.Null(World.Find("city"));
            Assert.Single(World.RootNodes, node => node.Name == "MainCamera");
        }
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Scene_closed_while_loading_leaves_no_loading_screen_and_no_light()
    {
        Go(City);
        Assets.IsHoldingBack = true;
        var isTold = false;
        var stage = new BaseScene(10004);
        stage.showScene(() => isTold = true, null, false);
        Assert.Contains(LoadingDefine.LoadingType.BUILDING_LOAD, LoadingManager.Instance.ActiveTypes);
        stage.Destroy();
        // Code that closes a scene always restores the previous light. Here, the scene was closed before it had changed the light, so there is
        // nothing to restore.
        stage.popRender();
        Assets.Released.Clear();
        Assets.Deliver();
        World.Run(3);
        Assert.Equal([], LoadingManager.Instance.ActiveTypes);
        Assert.False(isTold);
        Assert.Equal(2, Assets.Released.OfType<Template>().Count());
        Assert.Null(World.Find("doorstep"));
        Assert.Equal(Atmospheres.Get("city"), Light);
    }

    [Fact]
    public void Stage_uses_its_own_light_until_it_is_closed()
    {
        Go(City);
        var stage = new BaseScene(10004);
        stage.showScene(null, null, false);
        stage.pushRender();
        Assert.Equal(Atmospheres.Get("doorstep"), Light);
        stage.Destroy();
        Assert.Equal(Atmospheres.Get("city"), Light);
    }

    [Fact]
    public void Missing_map_is_logged_and_does_not_block()
    {
        Go(29999);
        Assert.Equal([], LoadingManager.Instance.ActiveTypes);
        Assert.Contains("There is no map 29999", Errors);
        Errors.Clear();
        Go(City);
        Assert.Equal([], Errors);
    }
}
