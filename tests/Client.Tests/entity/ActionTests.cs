using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Entity;

public class ActionTests : ModelFixture
{
    /// <summary>Records the requests that a creature's action sends to the battle.</summary>
    sealed class Diary : IActionStage
    {
        public List<string> Lines { get; } = [];

        public void SetSkillSelfMove(GOBase actor, Vector3 position) => Lines.Add($"move {position.X:0.0}");
        public void SetSkillSelfMoveStop(GOBase actor) => Lines.Add("stop");
        public void setSkillTargetsOffset(GOBase actor, Vector3 offset) => Lines.Add($"offset {offset.Y:0.0}");
        public void setSkillTargetsRotation(GOBase actor, Vector3 angles) => Lines.Add($"turn {angles.Y:0}");
        public void setSkillTargetsScale(GOBase actor, Vector3 scale) => Lines.Add($"scale {scale.Y:0.0}");
        public void setSkillTargetsPause(GOBase actor) => Lines.Add("pause");
        public void setSkillTargetsResumePause(GOBase actor) => Lines.Add("resume");
        public void SetSkillTargetsSpeed(GOBase actor, float speed) => Lines.Add($"speed {speed:0.0}");
        public void SetSkillTargetsSpeedResume(GOBase actor) => Lines.Add("usual speed");
        public void setSkill2CameraMove(GOBase actor) => Lines.Add("close-up");
        public void setSelfVisible(GOBase actor, bool isVisible) => Lines.Add($"visible {isVisible}");
        public void setSelfHeadVisible(GOBase actor, bool isVisible) => Lines.Add($"head {isVisible}");
        public void SetBattleTimeScale(float scale) => Lines.Add($"time {scale:0.0}");
        public void SetBattleTimeScaleResume() => Lines.Add("usual time");
    }

    readonly List<string> ended = [];

    GOBase Stand(int modelId = Rowan)
    {
        var data = new BaseData();
        data.init(AttrKeyDefine.ATTR_ID, 7L);
        data.init(AttrKeyDefine.ATTR_CLOTH_DISPLAYID, modelId);
        var actor = new GOBase(data, BaseModel.ModelType.BATTLE);
        actor.create(null);
        World.Step();
        Assert.False(actor.isCreating);
        return actor;
    }

    [Fact]
    public void End_callback_is_called_once_after_the_actions_length_or_a_given_time()
    {
        var actions = Stand().p_actionController!;
        actions.setAction("nonsense", ended.Add);
        Assert.Equal(["nonsense"], ended);

        // The action takes 0.8 seconds. The argument 0.5 means that the callback is called after half of this time.
        actions.setAction("skill_1", ended.Add, 0.5f);
        World.Run(11);
        Assert.Single(ended);
        World.Run(10);
        Assert.Equal(["nonsense", "skill_1"], ended);

        actions.setAction("skill_1", ended.Add, 0.5f, false, 2);
        World.Run(55);
        Assert.Equal(2, ended.Count);
        World.Run(10);
        Assert.Equal(3, ended.Count);

        // The action takes 1.6 seconds and repeats. With the argument 3, the callback is called once the action has been played three times, which
        // takes 144 frames.
        actions.setAction("idle_battle", ended.Add, 3);
        World.Run(140);
        Assert.Equal(3, ended.Count);
        World.Run(10);
        Assert.Equal("idle_battle", ended[^1]);

        actions.setAction("hurt", ended.Add);
        actions.pauseAction(isClear: true);
        Assert.True(actions.isPauseAnimator());
        actions.resumeAction();
        World.Run(60);
        Assert.Equal(4, ended.Count);
    }

    /// <summary>Battles wait for the end of an action. An action must therefore end in the same frame whether or not the game has a window.</summary>
    [Fact]
    public void Actions_end_in_the_same_frames_with_and_without_a_window()
    {
        var headless = Fight(frames => World.Run(frames));
        var drawn = new List<string>();
        PictureTest.Run(() =>
        {
            using var window = Open();
            drawn = Fight(frames => window.Run(frames));
        });
        Assert.Equal(headless, drawn);
        Assert.Equal(9, headless.Count);
    }

    List<string> Fight(Action<int> run)
    {
        var lines = new List<string>();
        foreach (var id in new[] { Rowan, 104, 153 })
        {
            var actions = Stand(id).p_actionController!;
            var begun = World.Clock.Frame;
            void Next(string ended)
            {
                lines.Add($"{id} {ended} after {World.Clock.Frame - begun}");
                if (ended == "born") actions.setAction("skill_1", Next, crossFade: true);
                if (ended == "skill_1") actions.setAction("dead", Next);
            }
            actions.setAction("born", Next);
        }
        run(85);
        return [.. lines.Order()];
    }

    /// <summary>
    /// Each case has the events of an action that lasts one second, the times at which the action is updated, and the requests that the battle must
    /// receive.
    /// </summary>
    [Theory]
    [InlineData("MOVE 0 1 0", "0.5 1", "move 2.0|move 4.0|stop")]
    [InlineData("MOVE 0.5 0.6 1", "0.2 0.7", "move 0.0|move 0.0|stop")]
    [InlineData("TIME_SCALE 0.5 0.5", "0.2 0.6 0.7", "time 1.0|usual time|time 1.0")]
    [InlineData("TARGET_MODEL_SCALE 0.2 0.4 1000 2000 1000", "0.3 0.5", "scale 2.0|scale 1.0")]
    [InlineData("TARGET_MODEL_SCALE 0.2 1 1000 2000 1000", "0.3 1.1", "scale 2.0")]
    [InlineData("TARGET_ANGLE_SET 0 0.4 0 0 0 0 90 0", "0.2 0.5", "turn 45")]
    [InlineData("TARGET_PAUSE 0.2 0.8", "0.5", "pause")]
    [InlineData("TARGET_PAUSE 0.2 0.8", "0.9", "pause|resume")]
    [InlineData("HIDE_OR_SHOW_2 0.1 0.2 0", "0.5 clear", "visible False|visible True")]
    [InlineData("HIDE_OR_SHOW_HEAD 0.1 0.2", "0.5", "")]
    public void Action_events_are_passed_to_the_battle(string events, string times, string expected)
    {
        var diary = new Diary();
        BattleManager.Instance.ActionStage = diary;
        var events2 = new ActorEventProc(Stand(), null) { targetPos = new Vector3(4, 0, 0) };
        var words = events.Split(' ');
        var actor = new ActionActor([new ActionEvent(float.Parse(words[1]), float.Parse(words[2]), words[0]) { Args = [.. words[3..].Select(int.Parse)] }]);
        events2.onAction("any", false);
        foreach (var time in times.Split(' '))
        {
            if (time == "clear") events2.onAction("other", false);
            else events2.ActorEventUpdate(new StateInfo("any", 1, 1, 1, false, float.Parse(time)), actor, float.Parse(time));
        }
        Assert.Equal(expected, string.Join("|", diary.Lines));
    }

    [Fact]
    public void Repeated_action_publishes_its_events_again()
    {
        var diary = new Diary();
        BattleManager.Instance.ActionStage = diary;
        var events = new ActorEventProc(Stand(), null);
        var actor = new ActionActor([new ActionEvent(0, 0.1f, "TARGET_PAUSE")]);
        foreach (var isSame in new[] { false, true })
        {
            events.onAction("any", isSame);
            // When an action repeats, the first update may still contain the time at which the previous repetition ended. The event must be published
            // again nevertheless.
            events.ActorEventUpdate(new StateInfo("any", 1, 1, 1, false, 0.9f), actor, isSame ? 0.9f : 0);
            events.ActorEventUpdate(new StateInfo("any", 1, 1, 1, false, 0), actor, 0.05f);
        }
        Assert.Equal(["pause", "pause"], diary.Lines);
    }

    [Fact]
    public void Fast_figure_leaves_afterimages()
    {
        var actor = Stand();
        var ghosts = new FlyGhostMesh();
        ghosts.addGhostGnerater(actor, 300, 100, 150);
        var counts = new List<int>();
        for (var time = 1000; time < 1600; time += 50)
        {
            actor.setPositionAcc(Vector3.UnitX);
            ghosts.update(time, 50);
            counts.Add(ghosts.Count);
        }
        Assert.Equal([1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0], counts);
        ghosts.destoryAll();
    }

    [Fact]
    public void Afterimage_has_the_position_and_size_of_the_figure()
    {
        var actor = Stand();
        actor.setPosition(new Vector3(3, 0, 5), true);
        actor.setRotationY(90);
        var ghost = new FlyGhostMesh.GhostMeshInstance();
        Assert.True(actor.backGhostMesh(ghost));
        Assert.Equal(new Vector3(3, 0, 5), ghost.position);
        Assert.InRange(ghost._bodyMesh.Bounds.Size.Y, 1.5f, 2);
        Assert.InRange(ghost._bodyMesh.Bounds.Center.Length(), 0.5f, 1.2f);
    }

    [Fact]
    public void Actor_keeps_logic_and_model_positions_in_sync()
    {
        var actor = Stand();
        actor.setPosition(new Vector3(1.5f, 2, -0.25f), true);
        Assert.Equal(new Vector3Ext(1500, 2000, -250), actor.getLogicLocation());
        actor.setPosition(new Vector3Ext(3000, 9000, -250), true);
        Assert.Equal(new Vector3(3, 2, -0.25f), actor.p_Model!.p_ModelNode!.Position);
        Assert.Equal(new Vector3(3, 2, -0.25f), actor.getLocation());

        actor.setActionPositionOffset(new Vector3(0, 1, 2));
        Assert.Equal((1f, 0f), (actor.p_Model.p_HeroNode!.LocalPosition.Y, actor.p_Model.p_shadow!.LocalPosition.Y));
        actor.resetPosistionFromAction();
        Assert.Equal(Vector3.Zero, actor.p_Model.p_HeroNode.LocalPosition);

        actor.setRotationY(30);
        actor.onDestroy();
        actor.onDestroy();
        actor.setPositionAcc(Vector3.One);
        Assert.Equal((3f, 30f), (actor.getLocation().X, actor.getRoationY()));
        var isTold = false;
        actor.playRoleSound("gone", () => isTold = true);
        World.Step();
        Assert.True(isTold);
    }
}
