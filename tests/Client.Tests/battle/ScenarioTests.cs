using System.Numerics;
using Client.Tests.Entity;
using Engine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests scripted scenes within a battle. In the scripts, "23" is the third monster of team 2, and "Gate" is a point on the battlefield.
/// </summary>
public sealed class ScenarioTests : FigureFixture
{
    const int ActorId = 103;

    static readonly Vector3 gate = new(5, 0, 3);

    readonly ScenarioManager scripts;
    bool isOver;

    public ScenarioTests()
    {
        Stand([Hero(1)], Monster(1), Monster(3));
        World.Run(5);
        scripts = BattleManager.Instance.p_ScenarioMgr = new ScenarioManager();
        BattleManager.Instance.p_battleposGo = new Node("Points");
        _ = new Node("Gate", BattleManager.Instance.p_battleposGo) { Position = gate, WorldAngles = new Vector3(0, 10, 0) };
    }

    void Play(int pause, params string[] steps)
    {
        LoadRows(new scenario_proto(), [.. steps.Select((step, i) => new scenario_protoItem { id = $"{i + 1}", optcode = step, nexttime = pause, nextid = i + 1 == steps.Length ? 0 : i + 2 })]);
        scripts.TriggerScenario(1, () => isOver = true);
    }

    int StepsToEnd()
    {
        var steps = 0;
        for (; !isOver && steps < 200; steps++)
        {
            scripts.onUpdate(BattleDefine.FRAME_TIME);
            World.Step();
        }
        return steps;
    }

    [Theory]
    [InlineData(-1, 0, "TALK(12)", "talk(13)")]
    [InlineData(0, 1, "TALK(12)", "TALK(13)")]
    [InlineData(500, 16, "TALK(12)", "BOSS_TIP(0)")]
    [InlineData(-1, 4, "BOSS_TIP(100)", "GUIDE(lesson)")]
    [InlineData(-1, 0, "DANCE(1)", "CREATURE_MOVE(23,soon,Gate)", "CREATURE_MOVE(23)", "CREATURE_MOVE(23,0,Nowhere)", "CREATURE_MOVE(29,10,Gate)")]
    public void Script_steps_run_one_after_another(int pause, int steps, params string[] script)
    {
        Play(pause, script);
        Assert.Equal(steps, StepsToEnd());
        Assert.True(isOver);
    }

    [Theory]
    [InlineData("CREATURE_MOVE(23,0,Gate)", 0)]
    [InlineData("CREATURE_MOVE(23,330,Gate)", 11)]
    public void Scripted_creature_moves_to_a_point(string step, int steps)
    {
        Play(-1, step);
        Assert.Equal(steps, StepsToEnd());
        Assert.Equal(gate, Figure(ActorId).p_Model!.p_ModelNode!.Position);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(330)]
    public void Scripted_team_keeps_its_formation_while_moving(int time)
    {
        var before = Figure(ActorId).getLocation() - Figure(101).getLocation();
        var middle = BattleFormation.CenterOf(2).toVector3();
        var way = Figure(ActorId).getLocation() - middle;
        Play(-1, $"TEAM_MOVE({time},2,Gate,1)");
        StepsToEnd();
        Assert.Equal(0, Vector3.Distance(gate + way, Figure(ActorId).getLocation()), 3);
        Assert.Equal(0, Vector3.Distance(before, Figure(ActorId).getLocation() - Figure(101).getLocation()), 3);
    }

    [Fact]
    public void Scripted_creatures_are_removed_at_the_end_of_the_battle()
    {
        Play(-1, $"CREATURE_CREATE(1001,{Rowan},Gate)", "CREATURE_ACTION(1001,win,0)");
        StepsToEnd();
        Assert.True(isOver);
        var made = scripts.getCreature(1001)!;
        Assert.Equal(gate, made.p_ModelNode!.Position);
        Assert.Same(Figure(ActorId).p_Model, scripts.getCreature(23));
        scripts.End();
        Assert.True(made.IsDestroyed);
    }

    [Fact]
    public void Camera_turns_in_the_shorter_direction()
    {
        var camera = new Node("Eye");
        CameraManager.Instance.setWorldCamera(camera.Add<Camera>(), cullingUI: false);
        (camera.Position, camera.WorldAngles) = (Vector3.Zero, new Vector3(0, 350, 0));
        Play(-1, "CAMERA_MOVE(66,Gate)");
        scripts.onUpdate(33);
        Assert.Equal(1, camera.Forward.Z, 3);
        Assert.Equal(gate / 2, camera.Position);
        Assert.Equal(1, StepsToEnd());
        Assert.Equal(10, camera.WorldAngles.Y, 2);
    }

    [Fact]
    public void Scripted_scene_waits_while_its_actors_load()
    {
        ActionEvent Event(int frame, SADirectorController.ActionEventType what, string text) =>
            new(0, 0, ScenarioDirectorActor.EventKind) { Args = [frame, (int)what], Text = text };
        var stage = new Node("Stage");
        stage.Add(new Animator
        {
            States = new StateSet("scene", [new State("play",
                "") { Events = [Event(0, SADirectorController.ActionEventType.LOAD_THINGS, $"1,rowan,{Rowan},Place"), Event(2, SADirectorController.ActionEventType.PLAY_ANIMATION, "1,rowan,win")] }]),
        });
        _ = new Node("Place", stage) { Position = gate };
        var scene = stage.Add<SADirectorController>();
        World.Run(30);
        var rowan = scene.getBaseModel("rowan")!;
        Assert.Equal(gate, rowan.p_ModelNode!.Position);
        Assert.True(rowan.isAction("win"));
        Assert.True(scene.IsOver);
        stage.Destroy();
        World.Run(2);
        Assert.True(rowan.IsDestroyed);
        Assert.Empty(Errors);
    }
}
