using System.Numerics;
using Engine;
using static Shared.AttrKeyDefine;
using static Client.Tests.Battle.BattleFixture;

namespace Client.Tests.Battle;

public sealed class HudTests : WatchedBattleFixture
{
    const string Right = "BattleUINode/TopRight/", Amulets = "BattleCommandUnitSetWnd/RightBottom/teamskill/";

    readonly Hand hand;

    public HudTests()
    {
        hand = new Hand(World);
        LoadTable(new funcopen_proto(), Samples.TableText([new funcopen_protoItem { id = $"{FunctionOpenDefine.FUNC_AUTOBATTLE}", open_type = 1, open_condition = [1] }]));
        MainCharManager.Instance.initBaseData(new o(1, [new kvobject { key = ATTR_LEVEL, value = (short)5 }]));
    }

    static string TextOf(string path) => Screen.Child(path).Get<UILabel>()!.Text;

    /// <summary>
    /// Each case has the type of battle, the expected speed (with "auto" if the team fights automatically), and the visible buttons.
    /// </summary>
    [Theory]
    [InlineData(BattleType.MAIN_QUEST, "×3 auto", "speed auto cog")]
    [InlineData(BattleType.MIRROR, "×3", "speed auto cog")]
    [InlineData(BattleType.GUIDE_FIGHT, "×2 auto", "speed auto cog")]
    [InlineData(BattleType.PLOAT, "", "")]
    public void Speed_and_automatic_play_follow_the_settings_unless_the_mode_forces_them(BattleType type, string state, string buttons)
    {
        SettingManager.Instance.setBattleSpeedTag(7);
        SettingManager.Instance.setAutoBattleTag(SettingDefine.SettingOpenTag.OPEN);
        Begin(Fight(), type);
        string[] shown = [.. new[] { ("speed", Right + "speedBtn"), ("auto", Right + "autoBtn"),
            ("cog", "BattleUINode/toppanel/TopRight/settingBtn") }.Where(button => Screen.Child(button.Item2).Active).Select(static button => button.Item1)];
        Assert.Equal(buttons, string.Join(' ', shown));
        if (shown.Length > 0) Assert.Equal(state, TextOf(Right + "speedBtn/speedLb") + (core.GetIsNeedAutoChooseAction ? " auto" : ""));
    }

    [Fact]
    public void Speed_button_cycles_and_is_remembered()
    {
        Begin(Fight());
        List<string> seen = [TextOf(Right + "speedBtn/speedLb")];
        for (var i = 0; i < 3; i++)
        {
            hand.Click(Screen.Child(Right + "speedBtn"));
            seen.Add($"{TextOf(Right + "speedBtn/speedLb")} {World.Clock.TimeScale} {SettingManager.Instance.getBattleSpeed()}");
        }
        Assert.Equal(["×1", "×2 1.5 2", "×3 2 3", "×1 1 1"], seen);
    }

    [Fact]
    public void Back_key_closes_the_menu_before_it_asks_whether_to_leave()
    {
        Begin(Fight());
        var menu = Screen.Child("BattleUINode/toppanel/TopRight/settingAction");
        foreach (var isOpen in (bool[])[true, false, true])
        {
            hand.Click(Screen.Child("BattleUINode/toppanel/TopRight/settingBtn"));
            Assert.Equal(isOpen, menu.Active);
        }
        UICenterManager.Instance.ShowBattleExitTip();
        Assert.Equal((false, false), (menu.Active, PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)));
        UICenterManager.Instance.ShowBattleExitTip();
        Assert.True(PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG));
    }

    void BeginWithAmulet()
    {
        var data = Fight(100_000);
        data.p_attack[0].amulet_skillid = amulet_proto.Instance._table[0].mainskill;
        Begin(data);
        Run(() => IsMyTurn, "the player's turn did not begin");
    }

    [Fact]
    public void Surplus_energy_starts_a_second_layer_and_only_the_button_spends_it()
    {
        BeginWithAmulet();
        var commander = core.getSelfTeamInfo().p_summoner;
        commander.AddEnergyNum(10 - commander.GetCurEnergyNums());
        World.Run(80);
        Assert.Equal("++++++++++..", Cells());
        commander.AddEnergyNum(4);
        World.Run(80);
        Assert.Equal("++....xxxxxx", Cells());

        var button = Hand.Middle(Screen.Child(Amulets + "teanskillcell/choosewd"));
        hand.Drag(button, button - new Vector2(0, -160));
        Assert.Equal(14, commander.GetCurEnergyNums());
        hand.Drag(button, button - new Vector2(0, -159));
        Assert.Equal((2, "++.........."), (commander.GetCurEnergyNums(), Cells()));
        Assert.Empty(Errors);

        string Cells() => string.Concat(Screen.GetAll<BattleCommandTeamEnergyCell>().OrderBy(static cell => cell.Node.LocalPosition.X)
            .Select(static cell => cell.Node.Child("cannotsp").Active ? 'x' : cell.Node.Child("barsp").Active ? '+' : '.'));
    }

    /// <summary>Another window can take the focus while the player holds a bead or the amulet, and the touch ends then.</summary>
    [Fact]
    public void Cancelled_touch_uses_neither_beads_nor_the_amulet()
    {
        BeginWithAmulet();
        var commander = core.getSelfTeamInfo().p_summoner;
        commander.AddEnergyNum(12 - commander.GetCurEnergyNums());
        World.Run(80);
        foreach (var point in new[] { CentreOf(Row[0]), Hand.Middle(Screen.Child(Amulets + "teanskillcell/choosewd")) })
        {
            hand.Press(point);
            World.Ui.Touch.CancelClicks();
            hand.Release(point);
            for (var frame = 0; frame < 5; frame++)
            {
                core.onUpdate(BattleDefine.FRAME_TIME);
                World.Step();
            }
            Assert.Equal((12, true), (commander.GetCurEnergyNums(), IsMyTurn));
        }
    }

    /// <summary>The menu has an invisible area that covers the beads until the player touches it.</summary>
    [Fact]
    public void Dragging_over_the_beads_closes_the_menu()
    {
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        SetBeads(core.getSelfTeamInfo(), "BBCD");
        UICenterManager.Instance.StartNextBattle();
        World.Run(20);
        hand.Click(Screen.Child("BattleUINode/toppanel/TopRight/settingBtn"));
        hand.Drag(CentreOf(Row[0]), CentreOf(Row[1]));
        Assert.False(Screen.Child("BattleUINode/toppanel/TopRight/settingAction").Active);
        hand.Drag(CentreOf(Row[0]), CentreOf(Row[1]));
        Run(() => !IsMyTurn, "the selected beads were not used");
    }

    [Fact]
    public void Player_is_told_once_that_automatic_play_has_ended()
    {
        BeginWithAmulet();
        UICenterManager.Instance.SetIsAuto(true);
        var before = FlyWordManager.Instance.SystemTips.Count;
        hand.Click(Screen.Child(Amulets + "teanskillcell/choosewd"));
        Assert.False(core.GetIsNeedAutoChooseAction);
        Assert.Single(FlyWordManager.Instance.SystemTips.Skip(before), LanguageManager.Instance.getLanStr("UNAUTO_COMBAT_MODE"));
    }

    [Fact]
    public void Manual_control_is_kept_for_the_next_battle()
    {
        SettingManager.Instance.setAutoBattleTag(SettingDefine.SettingOpenTag.OPEN);
        BeginWithAmulet();
        UICenterManager.Instance.SetIsAuto(true);
        hand.Click(Screen.Child(Amulets + "teanskillcell/choosewd"));
        Begin(Fight());
        Assert.False(core.GetIsNeedAutoChooseAction);
    }

    [Theory]
    [InlineData(100_199, false)]
    [InlineData(100_399, false)]
    [InlineData(100_201, true)]
    [InlineData(200_199, true)]
    public void Bosses_of_the_first_chapter_never_begin_on_auto(int stage, bool isAuto)
    {
        SettingManager.Instance.setAutoBattleTag(SettingDefine.SettingOpenTag.OPEN);
        BattleManager.Instance.p_data.initBattle(1, [], [], [1, 2, 3], battle_outpostid: stage);
        Begin(Fight());
        Assert.Equal(isAuto, core.GetIsNeedAutoChooseAction);
    }

    /// <summary>Players who switch automatic play on in a boss fight would otherwise wait for it in the next wave.</summary>
    [Fact]
    public void Next_wave_of_a_boss_fight_keeps_automatic_play()
    {
        SettingManager.Instance.setAutoBattleTag(SettingDefine.SettingOpenTag.OPEN);
        BattleManager.Instance.p_data.initBattle(1, [], [], [1, 2, 3], battle_outpostid: 100_199);
        Begin(Fight());
        Run(() => IsMyTurn, "the player's turn did not begin");
        Assert.Single(FlyWordManager.Instance.SystemTips, static tip => tip.Contains("“Auto” is off."));
        UICenterManager.Instance.SetIsAuto(true);
        BattleManager.Instance.p_data.p_currentdefendwave = 2;
        UICenterManager.Instance.StartNextBattle();
        Assert.True(core.GetIsNeedAutoChooseAction);
    }

    /// <summary>Automatic play may choose beads while the animation that mixes them is still running. The row must stay filled even then.</summary>
    [Fact]
    public void Automatic_play_never_empties_the_bead_row()
    {
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        BattleFixture.SetBeads(core.getSelfTeamInfo(), "ABCDABCD");
        UICenterManager.Instance.SetIsAuto(true);
        for (var frame = 0; frame < 120; frame++)
        {
            core.onUpdate(BattleDefine.FRAME_TIME);
            World.Step();
            Assert.True(Row.Length > 4, $"frame {frame}: {Row.Length} beads");
        }
    }

    [Fact]
    public void Player_is_told_that_duels_have_no_automatic_play()
    {
        SettingManager.Instance.setAutoBattleTag(SettingDefine.SettingOpenTag.OPEN);
        var before = FlyWordManager.Instance.SystemTips.Count;
        Begin(Fight(), BattleType.MIRROR);
        Run(() => IsMyTurn, "the player's turn did not begin");
        Assert.EndsWith(LanguageManager.Instance.getLanStr("BATTLE_AUTO_OFF_STR"), Assert.Single(FlyWordManager.Instance.SystemTips.Skip(before)));
    }

    [Fact]
    public void Lights_show_the_actions_left_in_a_round()
    {
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        World.Run(30);
        Assert.Equal("++++", Lights());
        for (var i = 0; i < 2; i++)
        {
            hand.Click(CentreOf(Row[0]));
            Run(() => !IsMyTurn, "the selected beads were not used");
            Run(() => Moves() == $"Your turn. Moves: {3 - i}", "the number of moves did not change");
            Assert.False(IsMyTurn, "The number of moves only changed when the next turn began");
            Run(() => IsMyTurn, "the battle does not continue");
        }
        World.Run(30);
        Assert.Equal("++..", Lights());
        core.getSelfTeamInfo().RecoverHadRunActionTimes(1);
        World.Run(30);
        Assert.Equal("+++.", Lights());
        // Each light represents one remaining action. The test uses an action, and gets it back while its light is still fading out. The light must
        // come on again.
        core.getSelfTeamInfo().RecoverHadRunActionTimes(-1);
        UICenterManager.Instance.onSelfOneCommandRunFin();
        World.Run(2);
        core.getSelfTeamInfo().RecoverHadRunActionTimes(1);
        World.Run(30);
        Assert.Equal("+++.", Lights());

        static string Moves() => Screen.Child("BattleCommandUnitSetWnd/BottomCenter/turnSp/turnLb").Get<UILabel>()!.Text;
        static string Lights() => string.Concat(Screen.Child("BattleCommandUnitSetWnd/TopLeft/waveandround/roundnode/actiontimes/actiontimespos").Children.Where(static slot => slot.Active)
            .OrderBy(static slot => slot.LocalPosition.X)
                .Select(static slot => slot.Child("actiontimesp") is { Active: true } light && light.GetAll<UIWidget>().All(static widget => widget.Alpha > 0) && light.LocalScale.X > 0 ? '+' : '.'));
    }

    [Fact]
    public void Next_state_icon_fills_a_free_slot_beside_the_boss()
    {
        LoadTable(new buff_proto(), Samples.TableText([.. Enumerable.Range(1, 6)
            .Select(static id => new buff_protoItem
            {
                id = $"{id}", type = 1, combintype = 1, duration_type = 1, duration_value = 100, max_level = 3, needshowicon = id == 1 ? 0 : 1, showicon = $"{id}",
            })]));
        var data = BattleFixture.Data([OwnHero(50101, 0)], [BattleMember.Of(creature_proto.Instance.Find("151030")!, 1001, 1)]);
        Begin(data);
        var boss = core.p_bossController!;
        var states = Enumerable.Range(1, 6).Select(id => Put(boss, id, 5)).ToArray();
        Assert.Equal("2 3 4 5", Shown());
        boss.p_buffMgr.removeBuff(states[2], true, null, false);
        Assert.Equal("2 4 5", Shown());
        Put(boss, 6, 5);
        Assert.Equal("2 6 4 5", Shown());
        Assert.Equal(boss.GetMonsterLeftSkillCd(), int.Parse(TextOf("BattleUINode/TopCenter/BossHead/infonode/cooltime/cooltimeLb")));

        static string Shown() => string.Join(' ', Screen.Child("BattleUINode/TopCenter/BossHead/infonode/buff").GetAll<BattleBuffCell>().Where(static cell => cell.Node.Active)
            .OrderBy(static cell => cell.Node.LocalPosition.X).Select(static cell => cell.Node.Child("buffSp").Get<UISprite>()!.SpriteName));
    }

    [Fact]
    public void Frozen_hero_looks_frozen_until_the_buff_ends()
    {
        const int Frost = 118;
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var hero = core.getCreatureById(2)!;
        Put(hero, Frost, 2);
        Assert.Equal(RendererMaterialSetter.MATER_ICE_INDEX, Look());
        hero.p_buffMgr.removeBuffsByBuffIds([Frost]);
        Assert.Equal(RendererMaterialSetter.MATER_NORMAL_INDEX, Look());

        int Look() => hero.p_creature!.p_Model!.GetCurSetMaterialEffectIndex();
    }

    [Fact]
    public void Click_selects_an_enemy_and_a_long_press_explains_any_fighter()
    {
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var touch = Screen.Child("touchCollider").Get<BattleUITouch>()!;
        var (foe, friend) = (core.getCreatureById(102)!, core.getCreatureById(2)!);
        touch.onClick!(friend.p_creature!.p_Model!.p_ModelNode!);
        Assert.Equal(101, core.GetChooseTarget()!.p_id);
        touch.onClick(foe.p_creature!.p_Model!.p_ModelNode!);
        Assert.Equal(foe, core.GetChooseTarget());
        touch.onPress!(friend.p_creature.p_Model.p_ModelNode!, true);
        for (var i = 0; i < 100 && !PopWindowManager.Instance.isOpen(WndNameDefine.BATTLE_CHECKINFO_WND); i++)
        {
            Thread.Sleep(10);
            World.Step();
        }
        Assert.True(PopWindowManager.Instance.isOpen(WndNameDefine.BATTLE_CHECKINFO_WND));
    }

    [Fact]
    public void Total_damage_of_a_skill_is_shown_and_its_caption_stays()
    {
        Begin(Fight());
        const string Sum = "BattleCommandUnitSetWnd/TopRight/damage";
        var hub = UICenterManager.Instance;
        hub.OnBattleSkillEnd();
        Assert.False(Screen.Child(Sum).Active);
        hub.OnBattleAddDamage(50);
        hub.OnBattleAddDamage(-170);
        Assert.Equal((LanguageManager.Instance.getLanStr("BATTLE_ACC_CURE_STR_STR"), "lv_1lv_2lv_0"), (TextOf(Sum + "/damagestrLb"),
            string.Concat(Screen.Child(Sum + "/damageLb").GetAll<UISprite>().OrderBy(static digit => digit.Node.LocalPosition.X).Select(static digit => digit.SpriteName))));
        hub.OnBattleSkillEnd();
        World.Run(60);
        Assert.False(Screen.Child(Sum).Active);
    }

    [Theory]
    [InlineData(4, false, 0)]
    [InlineData(5, true, 1)]
    [InlineData(20, true, 4)]
    public void Five_points_enable_a_breakthrough(int points, bool isReady, float glow)
    {
        Begin(Fight());
        const string Gauge = "BattleCommandUnitSetWnd/RightBottom/unitpos/breakthrough/bgsp/";
        core.getSelfTeamInfo().AddBreakSchemePoint(points, 0, 1);
        World.Run(60);
        Assert.Equal(isReady, Screen.Child(Gauge + "cancasteffect").Active);
        Assert.Equal(isReady, Screen.Child(Gauge + "bar/effect").Active);
        if (isReady) Assert.Equal(glow, Screen.Child(Gauge + "bar/effect").LocalScale.X);
        Assert.Equal(points / 20f, Screen.Child(Gauge + "bar").Get<UIProgressBar>()!.Value, 0.01f);
    }

    [Fact]
    public void Command_queue_shows_four_entries_and_moves_on()
    {
        Begin(Fight());
        const string Queue = "BattleCommandUnitSetWnd/LeftBottom/commandnode";
        var hub = UICenterManager.Instance;
        hub.OnBattleWaveEnd();
        var commands = Enumerable.Range(0, 6).Select(static _ => new BattleTeamInfoActionCommand(BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.BREAK_THROUGH, 3, null)).ToList();
        commands.ForEach(hub.AddBattleCommand);
        Assert.Equal("0 1 2 3", Shown());
        hub.OnBattleCommandRunEnd(2);
        World.Run(20);
        Assert.Equal("1 2 3 4", Shown());
        hub.OnBattleCommandRemoveOnSomeDead([commands[2], commands[5]]);
        World.Run(20);
        Assert.Equal("1 3 4", Shown());
        hub.OnBattleWaveEnd();
        Assert.Equal((false, ""), (Screen.Child(Queue + "/currentnode").Active, Shown()));

        string Shown() => string.Join(' ', Screen.Child(Queue + "/pos").GetAll<BattleCommandRoleCell>().Where(static cell => cell.Node.Active).OrderBy(static cell => cell.Node.LocalPosition.Y)
            .Select((cell, i) => cell.Node.LocalPosition.Y == 68 * i ? $"{commands.IndexOf(cell.GetData())}" : "?"));
    }

    [Fact]
    public void Last_round_is_announced_with_a_banner()
    {
        Begin(Fight(), BattleType.ZOMBIEBOSS);
        var isOver = false;
        UICenterManager.Instance.OnBattleBigRoundIn(() => isOver = true);
        World.Run(3);
        var banner = Screen.Child("toppanel/roundchangenode");
        Assert.Contains("1/10", string.Concat(banner.GetAll<UILabel>().Select(static label => label.Text)));
        World.Run(120);
        Assert.Equal((true, false), (isOver, banner.Active));
    }
}
