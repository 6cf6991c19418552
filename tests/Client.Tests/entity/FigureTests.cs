/*
 * Tests the figures of a battle: loading, destruction, health bars, replacement models, scales and
 * buff icons. A test calls Stand, after which the first hero has the id 1 and the first monster
 * 101, and runs frames until the models are there. Tests about loading hold the assets back before
 * they call Stand, because creating the figures already requests them, and deliver them later.
 * Results are read from the model's nodes, from the event list, or from the nameplates through the
 * small helpers at the end.
 */
using System.Numerics;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Entity;

public sealed class FigureTests : FigureFixture
{
    [Fact]
    public void Changes_made_while_a_figure_loads_are_applied_afterwards()
    {
        Assets.IsHoldingBack = true;
        Stand([Hero(1)], Monster(1));
        var (hero, events) = (Figure(1), new List<string>());
        // Read while the model is still missing. The figure knows its place already, and the node
        // must be put there once it is loaded.
        var position = hero.getLocation();
        hero.setAction("skill_1", events.Add);
        hero.addModelScale(GOBaseCreature.MODEL_SCALE_KEY_SCALE_EFFECT, 2);
        hero.setShowInBlackCamera(true);
        hero.setVisible(false);
        Assert.True(hero.isCreating);
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        World.Run(2);

        var node = hero.p_Model!.p_ModelNode!;
        Assert.Equal((false, position, Layer.Black_Character), (hero.isCreating, node.Position, node.Layer));
        Assert.NotEqual(Vector3.Zero, position);
        Assert.Equal(hero.getRoationY(), node.WorldAngles.Y, 2);
        // The table gives the height in thousandths, and the scale of 2 set during loading doubles
        // it.
        Assert.Equal(2 * model_config.Instance.Find("50101")!.height / 1000f, hero.p_Model.p_height, 3);
        Assert.True(hero.isAction("skill_1"));
        Assert.False(hero.p_Model.p_BoneRoot!.Active);
        World.Run(40);
        // The hidden figure plays its action to the end and reports it exactly once.
        Assert.Equal(["skill_1"], events);
    }

    [Fact]
    public void Figures_destroyed_while_loading_leave_nothing()
    {
        Assets.IsHoldingBack = true;
        Stand([Hero(1)], Monster(1));
        var hero = Figure(1);
        hero.createHead();
        hero.createMapLine(1, Vector3.One);
        // A copy of the requests made so far. Comparing it at the end shows that the calls after
        // the destruction requested nothing more.
        var requested = Assets.Held.ToArray();
        hero.onDestroy();
        // Destroying a figure twice must do no harm.
        hero.onDestroy();
        Figure(101).onDestroy();
        hero.setPositionAcc(Vector3.One);
        hero.setAction("hurt", _ => Assert.Fail("nobody plays"));
        hero.setTeamHeadShow(true);
        // Counted after the destruction but before the delivery, so a head or map line that
        // appears late would change the number.
        var nodes = UIManager.Instance.mainUILayer!.Children.Count;
        Assets.Deliver();
        World.Run(2);
        Assert.Equal(nodes, UIManager.Instance.mainUILayer.Children.Count);
        Assert.Empty(HeadManager.Instance.getAllhead());
        Assert.Empty(MapLineManager.Instance.getAllMapLine());
        Assert.Equal(requested, Assets.Held);
        var data = hero.p_Data;
        hero.onEnterBattle(new BaseData());
        // A destroyed figure keeps its old data and does not join a new battle.
        Assert.Same(data, hero.p_Data);
    }

    /// <summary>The expected text has one character per step: "+" if the health bar was visible after the step, and "-" if not.</summary>
    [Fact]
    public void Health_bar_is_shown_to_allowed_viewers_and_for_a_while_after_a_hit()
    {
        Stand([Hero(1)], Monster(1));
        World.Run(3);
        var (hero, shown) = (Figure(1), "");
        hero.createHead();
        World.Run(3);
        var head = (BaseCreatureHead)HeadManager.Instance.getAllhead().Single();
        void Then(Action step)
        {
            step();
            shown += head.p_head!.Active ? "+" : "-";
        }
        // Records the state before anything is allowed: a new head is hidden.
        Then(() => { });
        Then(() => hero.setTeamHeadShow(true));
        Then(() => hero.setHideInCamera(true));
        Then(() => hero.setHideInCamera(false));
        Then(() => hero.setVisible(false));
        Then(() => hero.setVisible(true));
        Then(() => hero.setHeadSelfShow(false, false));
        // Hiding for the camera and hiding the figure are separate from the permission: once they
        // are undone, the bar returns without a new setTeamHeadShow.
        Assert.Equal("-+-+-+-", shown);

        shown = "";
        Then(() => hero.p_Data.ChangeHp(-100, 5000));
        // The hit shows the bar although the permission was withdrawn above. It is still visible
        // after three updates of 1000 and gone after the fourth.
        for (var i = 0; i < 4; i++) Then(() => hero.onUpdate(1000));
        Then(hero.setHureHeadShow);
        // With false as the second argument, the time after a hit goes on and the bar stays. With
        // true, that time ends as well.
        Then(() => hero.setHeadSelfShow(false, false));
        Then(() => hero.setHeadSelfShow(false, true));
        Assert.Equal("++++-++-", shown);
    }

    /// <summary>The plate above the head must follow the figure when it leaps forward and back, but must not move when the figure breathes.</summary>
    [Fact]
    public void Plate_stays_above_a_head_that_moves_by_itself()
    {
        Stand([Hero(1)], Monster(1));
        World.Run(3);
        var hero = Figure(1);
        CameraManager.Instance.setWorldCamera(new Node("camera") { Position = hero.getLocation() + new System.Numerics.Vector3(0, 1, -10) }.Add<Camera>(), false);
        hero.createHead();
        hero.setTeamHeadShow(true);
        World.Run(3);
        var (plate, head) = (NameplateOf(0), hero.p_Model!.p_HeadTop!);
        var (position, above) = (head.Position, plate.Position);
        // The distances count from the starting position and do not add up. The last one, 0, shows
        // that the plate returns with the head.
        Assert.Equal([false, true, false], [IsMovedBy(0.01f), IsMovedBy(1.5f), IsMovedBy(0)]);

        bool IsMovedBy(float distance)
        {
            head.Position = position + new System.Numerics.Vector3(0, distance, 0);
            // The plate follows only during an update of the figure, so moving the head node alone
            // is not enough.
            hero.onUpdate(BattleDefine.FRAME_TIME);
            return System.Numerics.Vector3.Distance(plate.Position, above) > 1;
        }
    }

    [Fact]
    public void Replacement_model_continues_the_figures_action()
    {
        Stand([Hero(1)], Monster(1));
        World.Run(3);
        var (hero, events) = (Figure(1), new List<string>());
        var wolf = ModelCacheManager.Instance.loadFromCacheOrCreate(110, float.NaN, BaseModel.ModelType.BATTLE, 0, 0);
        wolf.asyncCreateModel(() => { });
        World.Run(3);
        var height = hero.p_Model!.p_height;
        // Started two frames before the model is replaced, so the new model has to take over an
        // action that is already running.
        hero.setAction("skill_1", events.Add);
        World.Run(2);

        hero.setModelAvatar(wolf);
        World.Run(2);
        Assert.Equal((false, true, hero.getLocation()), (hero.p_Model.p_BoneRoot!.Active, wolf.p_BoneRoot!.Active, wolf.p_ModelNode!.Position));
        // The local scales of both models multiply to the wolf's own scale, so the scale of the
        // hidden model must not enlarge or shrink the wolf.
        Assert.Equal(wolf.getScale(), wolf.p_ModelNode.LocalScale.X * hero.p_Model.p_ModelNode!.LocalScale.X, 3);
        Assert.Same(wolf.p_Billboard, hero.getBillBord());
        Assert.Equal((true, false), (wolf.isAction("skill_1"), wolf.isPauseAnimator()));

        hero.removeAvatarModel(wolf);
        // A repeated removal must change nothing.
        hero.removeAvatarModel(wolf);
        Assert.Equal((true, true, height), (wolf.IsDestroyed, hero.p_Model.p_BoneRoot.Active, hero.p_Model.p_height));
        World.Run(40);
        // The action passed through two models, but its end is reported once.
        Assert.Equal(["skill_1"], events);
    }

    [Fact]
    public void Model_scales_multiply_and_an_action_resets_only_its_own()
    {
        Stand([Hero(1)], Monster(1));
        World.Run(3);
        var hero = Figure(1);
        var height = hero.p_Model!.p_height;
        hero.addModelScale(GOBaseCreature.MODEL_SCALE_KEY_ACTION_ACTOR, 1.2f);
        hero.addModelScale(GOBaseCreature.MODEL_SCALE_KEY_SCALE_EFFECT, new Vector3(1, 2, 1));
        // The factors multiply per axis: 1.2 * (1, 2, 1) = (1.2, 2.4, 1.2). The height follows the
        // Y axis.
        Assert.Equal((new Vector3(1.2f, 2.4f, 1.2f), height * 2.4f), (hero.p_Model.getScaleVec3(), hero.p_Model.p_height));
        // Drops the factor 1.2 of the action and leaves the one of the effect.
        hero.resetModelFromAction();
        Assert.Equal((new Vector3(1, 2, 1), height * 2), (hero.p_Model.getScaleVec3(), hero.p_Model.p_height));
    }

    [Fact]
    public void Head_display_shows_health_states_and_rounds_until_the_next_skill()
    {
        Stand([Hero(1, (ATTR_HPMAX, 1000), (ATTR_HP, 800))], Monster(1));
        World.Run(3);
        var hero = Core.getCreatureById(1)!;
        hero.p_data.init(ATTR_TEMP_HP, 300L);
        hero.p_data.init(ATTR_SELF_ABNORMALS, Enumerable.Range(1, 4).Select(type => new Pair<byte> { first = (byte)type, second = 1 }).ToArray());
        foreach (var figure in new[] { hero.p_creature!, Figure(101) })
        {
            figure.createHead();
            figure.setTeamHeadShow(true);
        }
        World.Run(3);
        var (plate, foe) = (NameplateOf(0), NameplateOf(1));
        // The front bar shows the health without its temporary part, (800 - 300) / 1000 = 0.5. The
        // bar for temporary health shows the total, 800 / 1000 = 0.8.
        Assert.Equal((0.5f, 0.8f, "800"), (Bar(plate, "BloodSp"), Bar(plate, "TemBloodSp"), plate.Child("hpLb").Get<UILabel>()!.Text));
        Assert.Equal((true, false), (plate.Child("attrtype").Active, plate.Child("cooltime").Active));
        Assert.Equal((false, true), (foe.Child("attrtype").Active, foe.Child("cooltime").Active));
        Assert.True(plate.Child("abnormal/moreLb").Active);
        Assert.Equal("jiugongge_difang_xueliang", foe.Child("BloodBg/BloodSp").Get<UISprite>()!.SpriteName);

        // A row of buff icons has space for four. When one buff is removed, the icons after it move up.
        foreach (var id in new[] { 101, 102, 103, 104, 105 }) hero.p_creature!.onBeAddBuff(Buff(hero, id));
        var second = Buff(hero, 102);
        hero.p_creature!.onBeAddBuff(second);
        // Six buffs were added but five icons appear, because 102 came twice and shares one. The
        // fifth icon starts a second row at 32.
        Assert.Equal("0,0 30,0 60,0 90,0 0,32", States(plate));
        hero.p_creature.onBuffRemoved(second);
        Assert.Equal("0,0 30,0 60,0 90,0", States(plate));
    }

    internal static BattleBuff Buff(BattleBaseController fighter, int id)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(id, 1);
        return new BattleBaseControllerBuff(fighter, fighter, data, false, null);
    }

    /// <summary>
    /// The index follows the order in which the heads were created.
    /// </summary>
    static Node NameplateOf(int index) => ((BaseCreatureHead)HeadManager.Instance.getAllhead()[index]).p_head!.Child("pos");
    static float Bar(Node plate, string name) => plate.Child("BloodBg/" + name).Get<UIProgressBar>()!.Value;
    /// <summary>
    /// Sorts by row first: a Y of 32 counts as 320, which is more than the largest X of 90 in a
    /// row.
    /// </summary>
    static string States(Node plate) => string.Join(' ', plate.Child("buff").Children.Where(cell => cell.Active).OrderBy(cell => cell.LocalPosition.Y * 10 + cell.LocalPosition.X)
        .Select(cell => $"{cell.LocalPosition.X},{cell.LocalPosition.Y}"));
}
