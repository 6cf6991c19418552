using System.Numerics;
using Engine;
using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client.Tests.Places;

public sealed class CameraTests : PlaceFixture
{
    const int TickMilliseconds = 34;
    const int GuildTown = 10003;

    static readonly Vector3 start = new(0, 3, -10);

    readonly Camera camera;
    readonly List<EffectType> endedEffects = [];

    public CameraTests()
    {
        World.Ui.View.SetPixels(UiView.DesignWidth, UiView.DesignHeight);
        UIManager.Instance.start();
        Cameras.start();
        camera = new Node("MainCamera").Add(new Camera { FieldOfView = 30 });
        camera.Node.Position = start;
        Cameras.setWorldCamera(camera, true);
        Cameras.InitCameraAfterSceneLoad(false);
    }

    /// <summary>
    /// Makes the window narrower. All fields of view must grow, so that the same width of the scene stays visible. Returns the factor by which they
    /// grow.
    /// </summary>
    static float NarrowWindow()
    {
        World.Current.Ui.View.SetPixels(1000, 750);
        return 1334f / 1000;
    }

    void Run(int ticks, int length = TickMilliseconds)
    {
        for (var i = 0; i < ticks; i++) Cameras.onUpdate(length, 0);
    }

    void AssertCameraAt(Vector3 position) =>
        Assert.True(Vector3.Distance(position, camera.Node.Position) < 1e-3f, $"the camera is at {camera.Node.Position}, not {position}");

    [Fact]
    public void Camera_glides_to_its_target_and_stays()
    {
        var there = new Vector3(4, 3, -10);
        Cameras.setMoveTo(there, new Vector3(0, 350, 0), 0.2f, endedEffects.Add);
        Run(3);
        AssertCameraAt(Vector3.Lerp(start, there, 0.51f));
        Assert.InRange(camera.Node.WorldAngles.Y, 354, 356);
        Run(2);
        Assert.Empty(endedEffects);
        Run(1);
        Assert.Equal([EffectType.MOVE_TO], endedEffects);
        AssertCameraAt(there);
        Assert.Equal(there, Cameras.getCurCameraData().m_kCameraPos);
    }

    [Fact]
    public void Camera_moves_follow_the_size_of_the_window()
    {
        var creature = new Node("creature");
        new Node("camera", creature).Add(new Camera { FieldOfView = 50 });
        Cameras.setMoveByCreatureController(creature, creature.Add<ActionController>(), "", 0, null, needback: true);
        Run(1);
        var growth = NarrowWindow();
        Run(1);
        Assert.Equal(50 * growth, camera.FieldOfView, 0.01f);
        Cameras.setMoveTo(new Vector3(4, 3, -10), Vector3.Zero, 0.2f, null);
        Run(8);
        Assert.Equal(30 * growth, camera.FieldOfView, 0.01f);
    }

    [Theory]
    [InlineData(City, 30)]
    [InlineData(GuildTown, 14)]
    public void Scene_sets_the_field_of_view(int scene, float fieldOfView)
    {
        Go(scene);
        Assert.Equal(fieldOfView, Cameras.GetWorldCamera()!.FieldOfView);
        var growth = NarrowWindow();
        Cameras.ResetToInit();
        Assert.Equal(fieldOfView * growth, Cameras.GetWorldCamera()!.FieldOfView, 0.01f);
    }

    [Theory]
    [InlineData(CameraShakeEffect.ShakeType.UPANDDOWN, 0.0125f, 0.05f, 0)]
    [InlineData(CameraShakeEffect.ShakeType.LEFTANDRIGHT, 0.05f, 0.0125f, 0)]
    [InlineData(CameraShakeEffect.ShakeType.FORWARD, 0.0125f, 0, 0.05f)]
    public void Camera_shake_stays_within_its_range_and_returns(CameraShakeEffect.ShakeType type, float x, float y, float z)
    {
        Cameras.ShakeScreen(type, 100, 50, 40);
        var max = Vector3.Zero;
        while (Cameras.hasShakeEffect())
        {
            Run(1, 11);
            max = Vector3.Max(max, Vector3.Abs(camera.Node.Position - start));
        }
        Assert.True(Vector3.LessThanOrEqualAll(max, new Vector3(x, y, z) + new Vector3(1e-4f)) && max.Length() > 0.01f, $"{max}");
        Assert.Equal(start, camera.Node.Position);
    }

    [Fact]
    public void Camera_pull_calls_back_once_and_returns_to_the_main_view()
    {
        var calls = 0;
        Cameras.setMoveByPull(Vector3.Zero, Vector3.Zero, () => calls++, 0.1f);
        Run(3);
        AssertCameraAt(Vector3.Zero);
        Run(5);
        Assert.Equal((1, EffectType.PULL_TO), (calls, Cameras.MainMoveType));
        AssertCameraAt(start);
        Cameras.setMoveCircle(EffectType.PULL_TO);
        Assert.Equal(EffectType.CIRCLE_ROUND, Cameras.MainMoveType);
    }

    [Fact]
    public void Each_drag_rotates_the_camera_once_around_its_target()
    {
        Cameras.setConstentCameraPos(new Vector3(0, 5, -10), Vector3.Zero, float.NaN);
        Cameras.setMoveCircle(EffectType.NULL);
        Run(1);
        var (angles, distance) = (camera.Node.WorldAngles, camera.Node.Position.Length());
        Cameras.setMoveCircleAngle(5, 30);
        Run(3);
        Assert.Equal(angles.X + 5, camera.Node.WorldAngles.X, 0.01f);
        Assert.Equal(30, camera.Node.WorldAngles.Y, 0.01f);
        Assert.Equal(distance, camera.Node.Position.Length(), 0.01f);
        Cameras.setMoveCircleAngle(90, 0);
        Run(1);
        Assert.Equal(40, camera.Node.WorldAngles.X, 0.01f);
    }

    [Fact]
    public void Following_camera_moves_with_its_target()
    {
        var hero = new Node("hero");
        Cameras.setMoveFollow(hero, false, false);
        hero.Position = new Vector3(2, 0, 1);
        Run(1);
        AssertCameraAt(start + hero.Position);
        Assert.Equal(hero.Position, Cameras.getCameraLookAt());
    }

    [Fact]
    public void Skill_camera_moves_play_in_order_and_the_view_returns()
    {
        var (caster, target) = (new Node("caster") { Position = new Vector3(5, 0, 0) }, new Node("target"));
        Cameras.setMoveBySkill([1, 4, 99], caster, target, endedEffects.Add);
        Assert.True(Cameras.getCamearIsSkillMoving());
        Run(10);
        Assert.True(Vector3.Distance(camera.Node.Position, caster.Position) < 4);
        for (var i = 0; i < 200 && endedEffects.Count == 0; i++) Run(1);
        Assert.Equal([EffectType.SKILLCONTROLL], endedEffects);
        Assert.Contains("Not Find CameraEffect id:99", Errors);
        AssertCameraAt(start);
        World.Step();
        Assert.Null(World.Find("CameraSkillPrefab"));
    }

    [Theory]
    [InlineData(50, 40, 50)]
    [InlineData(0, 40, 40)]
    [InlineData(0, 0, 30)]
    public void Creature_view_uses_the_field_of_view_of_its_own_camera(float own, float otherwise, float seen)
    {
        var creature = new Node("creature");
        if (own > 0) new Node("camera", creature).Add(new Camera { FieldOfView = own });
        Cameras.setMoveByCreatureController(creature, creature.Add<ActionController>(), "", otherwise, null, needback: true);
        Run(1);
        Assert.Equal(seen, camera.FieldOfView);
    }

    [Fact]
    public void Camera_flight_of_a_map_ends_at_the_normal_position()
    {
        Go(City);
        var home = Cameras.GetWorldCamera()!.Node.Position;
        Cameras.setMoveByAnimation(Scenes.m_mapDetail!.getClipByType(0)!, endedEffects.Add);
        Run(1);
        Assert.True(Vector3.Distance(home, Cameras.GetWorldCamera()!.Node.Position) > 10);
        Run(100);
        Assert.Equal([EffectType.ANIMATION], endedEffects);
        Assert.True(Vector3.Distance(home, Cameras.GetWorldCamera()!.Node.Position) < 1e-3f);
    }

    [Fact]
    public void Black_screen_shows_only_selected_figures()
    {
        var calls = 0;
        Cameras.ShowBlackScreen();
        Cameras.ShowBlackScreen();
        Cameras.BlackScreen((int)CameraBlackEffect.BlackType.SPECIAL, 100, 0, () => calls++);
        var black = Cameras.GetCharacterCamera()!;
        Assert.NotSame(camera, black);
        Assert.Equal(Layers.Mask(Layer.Black_Character, Layer.Black_CharacterEffect), black.CullingMask);
        Run(1);
        Assert.True(Board("jineng_teixie").Active);
        Run(3);
        Assert.Equal(1, calls);
        Assert.Equal((true, false), (Board("BlackEffect").Active, Board("jineng_teixie").Active));
        Cameras.setConstentCameraPos(Vector3.One, Vector3.Zero, float.NaN);
        Assert.Equal(Vector3.One, black.Node.Position);
        Cameras.StopBlackByType((int)CameraBlackEffect.BlackType.NORMAL);
        Assert.Same(camera, Cameras.GetCharacterCamera());
        Assert.False(Board("BlackEffect").Active);

        Node Board(string name) => camera.Node.FindDescendant(name)!;
    }

    [Fact]
    public void No_camera_job_runs_after_the_scene_is_cleared()
    {
        var jobs = Global.schedulerMgr.Count;
        Cameras.startEffects(0);
        Cameras.startEffects(0);
        Cameras.ShakeScreen(CameraShakeEffect.ShakeType.SQUARE, 1000, 100, 50);
        Cameras.setMoveTo(Vector3.One, Vector3.Zero, 5, endedEffects.Add);
        World.Run(2);
        Assert.Equal(jobs + 1, Global.schedulerMgr.Count);
        Cameras.clearAllAction();
        World.Run(2);
        Assert.Equal((jobs, EffectType.NULL, false), (Global.schedulerMgr.Count, Cameras.MainMoveType, Cameras.hasShakeEffect()));
        Assert.Empty(endedEffects);
    }

    [Fact]
    public void Finishing_blow_darkens_the_screen_again_after_a_scene_change()
    {
        camera.Background = Color.White;
        Cameras.ShowKillSkillCamera();
        var board = World.Current.Find("Special001")!;
        board.DestroyNow();
        camera.Background = Color.White;
        Cameras.ShowKillSkillCamera();
        Assert.Equal(Color.Black, camera.Background);
        Cameras.StopKillSkill();
        Assert.Equal(Color.White, camera.Background);
    }

    [Fact]
    public void Skill_camera_ends_when_the_followed_figure_is_destroyed()
    {
        var target = new Node("target");
        Cameras.setMoveBySkill([1], target, target, endedEffects.Add);
        Run(1);
        World.Current.Find("CameraSkillPrefab")?.SetParent(target);
        target.DestroyNow();
        Run(60);
        Assert.Equal([EffectType.SKILLCONTROLL], endedEffects);
    }

    /// <summary>The window can become narrower at any time, for example when the player resizes it during a battle.</summary>
    [Fact]
    public void Narrower_window_shows_the_same_width_of_the_scene()
    {
        var view = World.Ui.View;
        var edge = new Vector3(3, 3, 0);
        var before = camera.View.ToScreen(edge).X / view.PixelWidth;
        NarrowWindow();
        Assert.InRange(camera.View.ToScreen(edge).X / view.PixelWidth, before - 0.01f, before + 0.01f);
        view.SetPixels(UiView.DesignWidth, UiView.DesignHeight);
        Assert.Equal(30, camera.FieldOfView, 3);
    }
}
