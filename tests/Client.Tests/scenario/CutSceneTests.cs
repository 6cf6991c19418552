using System.Numerics;
using Client.Tests.Entity;
using Engine;
using What = Client.DirectorController.ActionEventType;

namespace Client.Tests.Scenario;

/// <summary>Tests for cut scenes. The test's scene has a camera on a rig and a position for actors.</summary>
public sealed class CutSceneTests : ModelFixture
{
    const string Show = "Prefabs/Scenes/show/show.prefab", Actor = "Prefabs/Scenes/show/actor.prefab", Parts = " CameraMan 3,4,5\n PlayActor 7,0,0\n  left";

    readonly Camera camera;
    int endCount;

    public CutSceneTests()
    {
        var library = new TemplateLibrary();
        library.ReadText($"Scenes/show/show +Animator(set=interface start=prologue_dark)\n{Parts}\nScenes/show/actor +Animator(set=camp)\n hat", "show.node");
        Assets.Add(Show, library.Find("Scenes/show/show")!);
        Assets.Add(Actor, library.Find("Scenes/show/actor")!);
        camera = new Node("Eye").Add<Camera>();
        CameraManager.Instance.setWorldCamera(camera, cullingUI: false);
    }

    static CutSceneManager CutScenes => CutSceneManager.Instance;

    static int StageCount => World.Current.RootNodes.Count(static node => node.Name == "show");

    void Start() => CutScenes.startCutScene("show/show", () => endCount++);

    [Fact]
    public void Cutscene_borrows_the_camera_and_restores_everything()
    {
        Start();
        World.Run(2);
        Assert.Equal(new Vector3(3, 4, 5), camera.Node.Position);
        RunSeconds(3);
        Assert.Equal((1, 1), (endCount, StageCount));
        CutScenes.stopCutScene();
        Assert.Equal((null, new Vector3(3, 4, 5), 0), (camera.Node.Parent, camera.Node.Position, StageCount));
        Assert.DoesNotContain(Assets.Held, static held => held.Contains("show", StringComparison.Ordinal));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Only_the_last_requested_cutscene_plays()
    {
        Assets.IsHoldingBack = true;
        Start();
        Start();
        CutScenes.stopCutScene();
        Assets.Deliver();
        RunSeconds(3);
        Assert.Equal((0, 0), (endCount, StageCount));
        Assets.IsHoldingBack = false;
        Start();
        World.Run(2);
        Start();
        World.Run(2);
        Assert.Equal((0, 1), (endCount, StageCount));
        CutScenes.stopCutScene();
        Assert.DoesNotContain(Assets.Held, static held => held.Contains("show", StringComparison.Ordinal));
    }

    [Fact]
    public void Cutscene_that_fails_to_load_ends_immediately_and_can_be_retried()
    {
        var sound = Assets.getResourceDirectly(Show)!;
        Assets.Add(Show, "no show");
        Start();
        Assert.Equal(1, endCount);
        Assets.Add(Show, sound);
        Start();
        World.Run(2);
        Assert.Equal(1, StageCount);
    }

    [Fact]
    public void Cutscene_events_wait_for_their_frame_and_for_loading_actors()
    {
        DirectorActor.Attach();
        var stage = ((Template)Assets.getResourceDirectly(Show)!).Create();
        stage.Get<Animator>()!.States = new StateSet("scene", [new State("play", "")
        {
            Events =
            [
                Event(0, What.LOAD_THINGS, $"ida,{Actor},left,camp.controller"), Event(0, What.PLAY_ANIMATION, "ida,win"), Event(0, What.PLAY_ANIMATION, "nobody,win"),
                Event(15, What.PLAY_ANIMATION, "ida,walk"), Event(20, What.HIDE_OR_SHOW, "ida,0,hat"), Event(21, What.HIDE_OR_SHOW, "ida,0"), Event(22, What.PLAY_EFFECT_ID, "2011,ida"),
                Event(22, What.PLAY_SOUND, "win.mp3"),
            ],
        }]);
        Assets.IsHoldingBack = true;
        stage.Add<DirectorController>().Play(() => endCount++);
        RunSeconds(2);
        Assert.Equal(0, endCount);
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        var ida = stage.Child("PlayActor/left/actor");
        Assert.Equal((false, Layer.Character, Layer.Character), (ida.Active, ida.Layer, ida.Child("hat").Layer));
        RunSeconds(0.4);
        Assert.False(ida.Active);
        RunSeconds(0.2);
        Assert.Equal((true, true, true), (ida.Active, ida.Get<Animator>()!.IsInState("walk"), ida.Child("hat").Active));
        RunSeconds(0.3);
        Assert.Equal((false, false, 1), (ida.Active, ida.Child("hat").Active, endCount));
        stage.Destroy();
        World.Run(2);
        Assert.Empty(Errors);

        static ActionEvent Event(int frame, What what, string text) => new(0, 0, DirectedState.EventKind) { Args = [frame, (int)what], Text = text };
    }

    [Fact]
    public void Time_clip_changes_the_game_speed_and_restores_it()
    {
        var clip = new Node("clip").Add(new TimePlayableAsset { mCurve = Curve.Parse("0:0.5"), start = 0.5f });
        RunSeconds(0.4);
        Assert.Equal(1, World.Clock.TimeScale);
        RunSeconds(0.5);
        Assert.Equal(0.5f, World.Clock.TimeScale);
        RunSeconds(1);
        Assert.Equal(1, World.Clock.TimeScale);
        clip.Node.Active = false;
        clip.Node.Active = true;
        RunSeconds(1);
        Assert.Equal(0.5f, World.Clock.TimeScale);
        clip.Node.Destroy();
        World.Run(2);
        Assert.Equal(1, World.Clock.TimeScale);
    }
}
