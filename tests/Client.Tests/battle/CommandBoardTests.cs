using System.Numerics;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;
using static Client.Tests.Battle.BattleFixture;

namespace Client.Tests.Battle;

public sealed class CommandBoardTests : WatchedBattleFixture
{
    /// <summary>
    /// The battle screen pauses the battle for cut-ins, close-ups, deaths and breakthroughs. The result of each step must be the same as without a
    /// screen.
    /// </summary>
    [Theory]
    [InlineData(900, 100)]
    [InlineData(60, 9000)]
    public void Battle_runs_the_same_with_and_without_a_screen(int heroHp, int power)
    {
        var data = Weighted();
        var unseen = BattleFixture.Begin(data, new BattleCore(data, BattleType.MAIN_QUEST) { p_isBreakSchemeOpen = true });
        unseen.getSelfTeamInfo().AddBreakSchemePoint(5, 0, 0);
        unseen.setIsAuto(true);
        List<ulong> steps = [];
        while (unseen.p_statu != BattleCore.BattleStatu.END)
        {
            unseen.onUpdate(BattleDefine.FRAME_TIME);
            steps.Add(unseen.Checksum);
        }

        Begin(Weighted(), hasFigures: true);
        core.getSelfTeamInfo().AddBreakSchemePoint(5, 0, 0);
        core.setIsAuto(true);
        var (taken, time) = (0, 0);
        Run(() =>
        {
            if (core.BattleTime == time) return core.p_statu == BattleCore.BattleStatu.END;
            time = core.BattleTime;
            Assert.Equal((taken, steps[taken]), (taken, core.Checksum));
            taken++;
            return core.p_statu == BattleCore.BattleStatu.END;
        }, "the battle does not continue");

        Assert.Equal((steps.Count, unseen.WinFaction), (taken, core.WinFaction));
        Assert.Equal("", string.Join('\n', Errors));

        BattleData Weighted()
        {
            var data = Fight(6000);
            foreach (var hero in data.p_attack[0].members) Set(hero, (ATTR_HP, heroHp), (ATTR_HPMAX, heroHp));
            foreach (var foe in data.p_defense[0].members) Set(foe, (ATTR_ATTACK, power));
            return data;
        }

        static void Set(hero_bdata fighter, params (int Key, long Value)[] attrs)
        {
            foreach (var (key, value) in attrs)
            {
                foreach (var attr in fighter.hero_info.attrs)
                    if (attr.key == key) attr.value = value;
            }
        }
    }

    /// <summary>The pointers are hidden while beads move. If they stayed hidden, the lesson would not notice that its target is missing.</summary>
    [Fact]
    public void Lesson_about_a_closed_window_ends_during_a_battle()
    {
        Begin(Fight(90_000), hasFigures: true);
        core.setIsAuto(true);
        Run(() => core.IsInSelfAction, "the team does not act");
        StartLesson(new guide_show_configItem { id = "1", type = 1, pos_type = (int)GuideDefine.GuideAreaType.FROMWIGIT, widgit_path = "WndLayer/ClosedWnd/closeBtn" });
        var started = World.Clock.Frame;
        Run(() => !GuideManager.Instance.getIsGuiding(), "the lesson does not end");
        Assert.InRange(World.Clock.Frame - started, 0, 8 * Clock.FramesPerSecond);
    }

    [Fact]
    public void Lesson_about_an_enemy_is_hidden_while_the_team_acts()
    {
        Begin(Fight(90_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn does not come");
        StartLesson(new guide_show_configItem { id = "1", type = 1, pos_type = (int)GuideDefine.GuideAreaType.BATTLE_TARGET_POS, arrow_type = 2, arrow_scale = 1000 });
        Run(IsFingerVisible, "the lesson does not appear");
        World.Run(20);
        new Hand(World).Click(CentreOf(Row[0]));
        Run(() => !core.IsWaitingForChoice, "the team does not act");
        World.Run(2);
        var frames = 0;
        Run(() =>
        {
            if (IsFingerVisible()) frames++;
            return core.IsWaitingForChoice;
        }, "the turn does not end");
        Assert.Equal(0, frames);

        static bool IsFingerVisible() =>
            PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME)?.Node.Child("guidenode/fingernode").ActiveInHierarchy == true;
    }

    /// <summary>In the opening battle, the lamp above the gate is lit after the victory. The board of beads must be hidden by then.</summary>
    [Fact]
    public void Scene_events_after_the_victory_play_without_the_board()
    {
        const int Opening = 253_000_001;
        var data = Fight(1);
        Begin(data, BattleType.PLOAT);
        core.setIsAuto(true);
        Run(() => core.p_statu == BattleCore.BattleStatu.END, "the battle did not end");
        var session = BattleManager.Instance;
        session.p_data.initBattle(1, [.. data.p_attack], [.. data.p_defense], data.p_random_key, battle_outpostid: Opening);
        session.ShowBattleEnd();
        var board = Screen;
        session.p_endshowHandle!.onUpdate(BattleDefine.FRAME_TIME);
        Assert.False(board.Active);
    }

    [Fact]
    public void Deaths_of_great_heroes_are_shown_one_after_the_other()
    {
        hero_bdata[] great = [OwnHero(50101, 0), OwnHero(50201, 1), OwnHero(20101, 2)];
        Begin(BattleFixture.Data(great, [Monster(1, (ATTR_CLOTH_DISPLAYID, 30201))]), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        // Turns on automatic play, since the window that shows a hero's death would otherwise wait for a tap.
        core.setIsAuto(true);
        foreach (var id in new[] { 1, 2 }) core.getCreatureById(id)!.ChangeHp(-1_000_000, true);
        var time = core.BattleTime;
        var (leaves, wasThere) = (0, false);
        Run(() =>
        {
            var isThere = PopWindowManager.Instance.isOpen(WndNameDefine.BATTLE_HERO_DEAD_WND);
            if (isThere && !wasThere) leaves++;
            wasThere = isThere;
            return leaves == 2 && !core.IsHeld;
        }, "the battle does not continue");
        // Only a few frames may have passed in the battle, since its clock must stop while a death is shown.
        Assert.InRange(core.BattleTime - time, 5 * BattleDefine.FRAME_TIME, 8 * BattleDefine.FRAME_TIME);
        Assert.Equal("", string.Join('\n', Errors));
    }

    /// <summary>
    /// The time must not depend on when the fighter fell. Otherwise, a replay could revive the fighter at a different point of another fighter's turn.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2000)]
    public void Revived_hero_appears_in_place_one_second_later(int timeSinceDeath)
    {
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var fallen = core.getCreatureById(102)!;
        fallen.ChangeHp(-1_000_000, true);
        Run(() => fallen.isDead, "the enemy did not fall");
        var start = core.BattleTime + timeSinceDeath;
        Run(() => core.BattleTime >= start, "the battle does not continue");
        start = core.BattleTime;
        core.ReviveDynamicController(2, 2, 500);
        Run(() => core.getCreatureById(102) != fallen, "the enemy was not revived");
        Assert.InRange(core.BattleTime - start, 1000 - BattleDefine.FRAME_TIME, 1000 + BattleDefine.FRAME_TIME);
        var back = core.getCreatureById(102)!;
        Assert.True(fallen.DeadActionEnd);
        Assert.Equal((2000, true, fallen.getLogicLocation()), (back.p_data.getCurHp(), back.p_creature!.getIsVisible(), back.p_creature.getLogicLocation()));
        Run(() => fallen.p_creature!.isDesTroyed, "the body of the fallen enemy did not disappear");
        Assert.False(back.p_creature.isDesTroyed);
        Assert.Equal("", string.Join('\n', Errors));
    }

    /// <summary>
    /// When the player has chosen beads, the next beads move up long before the hero attacks. The lesson must not point at the new beads until the
    /// attack is over.
    /// </summary>
    [Fact]
    public void Lesson_is_not_repeated_while_the_hero_attacks()
    {
        const int beads = 4;
        LoadTable(new guide_show_config(), Samples.TableText([.. new[] { 1,
            2 }.Select(step => new guide_show_configItem { id = $"{step}", type = 1, pos_type = beads, widgit_path = "1,1", next_show = step == 1 ? 2 : 0 })]));
        Begin(Fight(400_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        var guide = GuideManager.Instance;
        guide.execuitGuide(1);
        Run(() => LessonTarget is not null, "the lesson did not point at a target");
        new Hand(World).Click(CentreOf(Row[0]));
        Run(() => LessonTarget is null, "the lesson did not react to the click");
        Run(() => LessonTarget is not null, "the lesson did not continue");
        Assert.Equal(2, guide.CurrentStep);
    }

    /// <summary>Lessons refer to parts of the screen by their path, so a renamed part would break its lesson.</summary>
    [Fact]
    public void Lessons_find_their_targets_on_the_battle_screen()
    {
        const string screen = "MainUILayer/BattleUI/";
        string[] paths = [.. guide_show_config.Instance._table.Select(static step => step.widgit_path).Where(static path => path.StartsWith(screen, StringComparison.Ordinal)).Distinct()];
        Assert.NotEmpty(paths);
        Begin(Fight(400_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        Assert.All(paths, static path => Assert.NotNull(path.Split('/').Aggregate(UIManager.Instance.uiRoot, static (node, name) => node?.Find(name) ?? node?.Find(name + "(Clone)"))));
    }

    static object? LessonTarget => (PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME) as GuideWnd)?.Wanted;

    [Fact]
    public void Battle_can_be_won_with_clicks_and_its_replay_has_the_same_result()
    {
        var data = Fight();
        Begin(data);
        var hand = new Hand(World);
        Run(() => IsMyTurn || core.p_statu == BattleCore.BattleStatu.END, "the player's turn did not begin");
        while (core.p_statu != BattleCore.BattleStatu.END)
        {
            var units = core.getSelfTeamInfo().GetAllActionUnits();
            Assert.Equal(units, Row.Select(cell => cell.GetData()));
            // Uses the first group of neighbouring beads that belong to the same hero.
            var length = units.TakeWhile(unit => unit.p_unit_param == units[0].p_unit_param).Count();
            hand.Drag(CentreOf(Row[0]), CentreOf(Row[length - 1]));
            Run(() => !IsMyTurn, "the selected beads were not used");
            Run(() => IsMyTurn || core.p_statu == BattleCore.BattleStatu.END, "the battle does not continue");
        }
        Assert.Equal(BattleCore.AttackStatu.FACTION_ATTACK, core.WinFaction);
        Assert.Equal("", string.Join('\n', Errors));
        Assert.Equal((core.WinFaction, core.p_roundNum, core.Checksum), BattleRun.Replay(data, BattleType.MAIN_QUEST) is var again ? (again.winner, again.rounds, again.checksum) : default);
    }

    /// <summary>
    /// Each case moves the finger to a unit. Units are numbered from the right, starting with 0. The expected text has one character per unit, in the
    /// same order: "+" if the unit is selected, and "." if not.
    /// </summary>
    [Fact]
    public void Dragging_extends_and_shrinks_a_run_and_leaving_the_board_drops_it()
    {
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        SetBeads(core.getSelfTeamInfo(), "BCCCCD");
        UICenterManager.Instance.StartNextBattle();
        World.Run(20);
        var hand = new Hand(World);
        hand.Press(CentreOf(Row[2]));
        Assert.Equal("..+...", Held());
        foreach (var (unit, held) in new[] { (3, "..++.."), (4, "..+++."), (5, "..+++."), (3, "..++.."), (1, ".+++.."), (0, ".+++.."), (2, "..+...") }) Move(CentreOf(Row[unit]), held);
        var callOff = Row[0].Node.Parent!.Child("calloff");
        Assert.False(callOff.Active);
        Move(CentreOf(Row[2]) + new Vector2(0, 150), "..+...");
        Assert.True(callOff.Active);
        Move(CentreOf(Row[2]), "..+...");
        Assert.False(callOff.Active);
        // Keeps the finger on the beads for a while. The hint that explains how to cancel must then appear.
        World.Run(20);
        Assert.True(callOff.Active);
        Move(CentreOf(Row[2]) + new Vector2(0, 330), "......");
        Move(CentreOf(Row[0]), "......");
        Move(CentreOf(Row[4]), "..+++.");
        Move(CentreOf(Row[2]) + new Vector2(0, 330), "......");
        hand.Release(CentreOf(Row[2]) + new Vector2(0, 330));
        World.Run(5);
        Assert.Equal((true, false), (IsMyTurn, callOff.Active));
        hand.Drag(CentreOf(Row[1]), CentreOf(Row[3]));
        Run(() => !IsMyTurn, "the selected beads were not used");
        Run(() => IsMyTurn, "the battle does not continue");
        Assert.Equal(core.getSelfTeamInfo().GetAllActionUnits(), Row.Select(static cell => cell.GetData()));
        Assert.Equal("", string.Join('\n', Errors));

        void Move(Vector2 point, string held)
        {
            hand.MoveTo(point);
            Assert.Equal(held, Held());
        }

        static string Held() => string.Concat(Row.Select(static cell => cell.Node.Child("choosewd/choosenode").Active ? '+' : '.'));
    }

    [Fact]
    public void Second_finger_on_the_beads_changes_nothing()
    {
        const int second = 2;
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        SetBeads(core.getSelfTeamInfo(), "BCCCCD");
        UICenterManager.Instance.StartNextBattle();
        World.Run(20);
        var hand = new Hand(World);
        hand.Press(CentreOf(Row[1]));
        World.Ui.Input.ReportPress(World.Ui.View.ToPixel(CentreOf(Row[2])), second);
        World.Step();
        World.Ui.Input.ReportMove(World.Ui.View.ToPixel(CentreOf(Row[3])), second);
        World.Step();
        World.Ui.Input.ReportRelease(World.Ui.View.ToPixel(CentreOf(Row[3])), second);
        World.Step();
        Assert.Equal([Row[1]], Row.Where(static cell => cell.Node.Child("choosewd/choosenode").Active));
        hand.Release(CentreOf(Row[1]));
        Run(() => !IsMyTurn, "the selected bead was not used");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Click_meant_for_a_dialogue_selects_no_bead(bool hasTalked)
    {
        Begin(Fight(100_000));
        if (hasTalked) DoubleTapGuard.IgnoreSecondTap();
        Run(() => IsMyTurn, "the player's turn did not begin");
        World.Run(20);
        var hand = new Hand(World);
        hand.Press(CentreOf(Row[0]));
        Assert.Equal(!hasTalked, IsHeld());
        hand.Release(CentreOf(Row[0]));
        World.Run(15);
        hand.Press(CentreOf(Row[0]));
        Assert.True(IsHeld() || !hasTalked);
        Assert.Empty(Errors);

        static bool IsHeld() => Row[0].Node.Child("choosewd/choosenode").Active;
    }

    /// <summary>The skill's name above a hero must disappear when a number appears above the same hero, since the number would cover it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Skill_name_disappears_when_a_number_appears_above_its_hero(bool isHimself)
    {
        const int Leaving = 12;
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var caster = Row[0].GetData().P_ControllerId;
        new Hand(World).Click(CentreOf(Row[0]));
        Run(IsNamed, "the skill's name did not appear");
        var words = FlyWordManager.Instance.p_newbattleFly;
        words.start();
        words.showBattleFly(new FlyBattleWordCellData(FlyBattleWordCellData.NewBattleFlyType.Damage, [BattleDefine.HP_EFFECT_TYPE_CURE, 40], isHimself ? caster : caster + 1));
        World.Run(Leaving);
        Assert.Equal(!isHimself, IsNamed());

        static bool IsNamed() => Screen.GetAll<BattleCommandCastSkillTipGo>().Any();
    }

    /// <summary>
    /// The hint explains that joined beads can be used together by dragging. It appears after three clicks on joined beads, unless the player has
    /// already dragged. Clicks on single beads do not count.
    /// </summary>
    [Theory]
    [InlineData("BCDBCD", false, false)]
    [InlineData("BBBCDA", false, true)]
    [InlineData("BBBCDA", true, false)]
    public void Drag_hint_appears_after_three_clicks_on_joined_beads(string units, bool hasDragged, bool isShown)
    {
        Preferences.Delete(BattleCommandDragHint.ShownKey);
        Begin(Fight(400_000));
        var hand = new Hand(World);
        if (hasDragged) Use(1);
        for (var i = 0; i < 3; i++)
        {
            Assert.False(IsHintShown);
            Use(0);
        }
        var patience = 30;
        Run(() => IsHintShown || patience-- <= 0, "the wait for the hint did not end");
        Assert.Equal(isShown, IsHintShown);
        hand.Press(CentreOf(Row[0]));
        Assert.False(IsHintShown);
        Assert.Empty(Errors);

        void Use(int last)
        {
            Run(() => IsMyTurn, "the player's turn did not begin");
            SetBeads(core.getSelfTeamInfo(), units);
            UICenterManager.Instance.StartNextBattle();
            World.Run(20);
            hand.Drag(CentreOf(Row[0]), CentreOf(Row[last]));
            Run(() => !IsMyTurn, "the selected beads were not used");
            Run(() => IsMyTurn, "the battle does not continue");
            SetBeads(core.getSelfTeamInfo(), units);
        }
    }

    [Fact]
    public void Drag_hint_for_all_beads_is_shown_until_the_first_such_drag()
    {
        Preferences.Delete(BattleCommandDragHint.ShownForAllKey);
        Begin(Fight(4_000_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        World.Run(20);
        Assert.False(IsHintShown);
        Ready();
        Assert.True(IsHintShown);
        new Hand(World).Drag(CentreOf(Row[0]), CentreOf(Row[^1]));
        Run(() => core.getSelfTeamInfo().GetBreakSchemePoint() == 0, "the breakthrough did not start");
        Run(() => IsMyTurn, "the battle does not continue");
        Assert.False(IsHintShown);
        Assert.Empty(Errors);

        void Ready()
        {
            core.getSelfTeamInfo().AddBreakSchemePoint(BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE, 0, 0);
            World.Run(20);
        }
    }

    static bool IsHintShown => Screen.Child("BattleCommandUnitSetWnd/RightBottom/unitpos/draghint/shownode").Active;

    /// <summary>The target is the only enemy that is not darkened.</summary>
    [Fact]
    public void Provoking_enemy_is_shown_as_the_target()
    {
        LoadTable(new effect_proto(), Samples.TableText([new effect_protoItem { id = "9", type_1 = SpellEffectDefine.SPELL_EFFECT_BEMOCK_ALL }]));
        LoadTable(new buff_proto(), Samples.TableText([new buff_protoItem { id = "1", type = 1, combintype = 1, duration_type = 1, duration_value = 100, max_level = 3, effectid = 9 }]));
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        Assert.Equal(101, core.GetChooseTarget()!.p_id);
        Put(core.getCreatureById(103)!, 1, 5);
        new Hand(World).Press(CentreOf(Row.First(static cell => cell.GetData().p_unit_param == 2)));
        World.Run(2);
        Assert.Equal([103], core.getTeamAllController(2).Where(static foe => IsLit(foe.p_creature!.p_Model!.p_ModelNode!)).Select(static foe => foe.p_id));

        static bool IsLit(Node node) => node.Layer is Layer.Black_Character || node.Children.Any(IsLit);
    }

    [Fact]
    public void Player_is_told_that_a_hero_is_frozen()
    {
        LoadTable(new effect_proto(), Samples.TableText([new effect_protoItem { id = "9", type_1 = SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS, args_1 = [1] }]));
        LoadTable(new buff_proto(), Samples.TableText([new buff_protoItem { id = "1", type = 1, combintype = 1, duration_type = 1, duration_value = 100, max_level = 3, effectid = 9 }]));
        Begin(Fight(100_000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        var hero = core.getCreatureById(2)!;
        Put(hero, 1, 2);
        var hand = new Hand(World);
        hand.Press(CentreOf(Row.First(static cell => cell.GetData().p_unit_param == 2)));
        World.Run(2);
        var panel = Screen.Child("BattleCommandUnitSetWnd/RightBottom/SkillInfo");
        Assert.True(panel.Active);
        Assert.Equal([LanguageManager.Instance.getLanStr("BATTLE_CANNOT_CAST_FROZEN"), LanguageManager.Instance.getLanStr("BATTLE_CAOMMAND_LEFT_ROUND_STR", 2)],
            new[] { "toppanel/skillnameLb", "toppanel/leftroundLb" }.Select(path => panel.Child(path).Get<UILabel>()!.Text));
    }

    /// <summary>Healing is wasted on healthy heroes. Damage from before the battle is back after it.</summary>
    [Theory]
    [InlineData(0, 0, "BATTLE_NOBODY_HURT_STR")]
    [InlineData(0, 100, null)]
    [InlineData(100, 0, "BATTLE_HEALED_FOR_NOW_STR")]
    public void Preview_of_a_healing_skill_warns_if_it_helps_little(long lostBefore, long lostNow, string? expected)
    {
        var data = Fight(100_000);
        var health = Array.Find(data.p_attack[0].members[0].hero_info.attrs, static attribute => attribute.key == AttrKeyDefine.ATTR_HP)!;
        health.value = Convert.ToInt64(health.value) - lostBefore;
        Begin(data);
        Run(() => IsMyTurn, "the player's turn did not begin");
        core.getCreatureById(1)!.ChangeHp(-lostNow, false);
        AssertHintOfFirstTwoBeads(expected, "BBACDAC");
    }

    /// <summary>Some heroes begin a battle hidden. Hiding again only helps once they have been hidden for a round.</summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(1, null)]
    [InlineData(2, "BATTLE_ALREADY_ACTIVE_STR")]
    public void Preview_of_a_buff_warns_if_the_hero_already_has_it(int rounds, string? expected)
    {
        Begin(BattleFixture.Data([OwnHero(40401, 0)], [Monster(1)]));
        Run(() => IsMyTurn, "the player's turn did not begin");
        if (rounds > 0) Put(core.getCreatureById(1)!, 115, rounds);
        AssertHintOfFirstTwoBeads(expected, "AAAAAAA");
    }

    void AssertHintOfFirstTwoBeads(string? expected, string beads)
    {
        BattleFixture.SetBeads(core.getSelfTeamInfo(), beads);
        UICenterManager.Instance.StartNextBattle();
        World.Run(20);
        var hand = new Hand(World);
        hand.Press(CentreOf(Row[0]));
        hand.MoveTo(CentreOf(Row[1]));
        World.Run(2);
        var panel = Screen.Child("BattleCommandUnitSetWnd/RightBottom/SkillInfo");
        var hint = panel.Child("toppanel/leftroundLb");
        Assert.Equal((true, expected is not null, expected is null ? "" : LanguageManager.Instance.getLanStr(expected)), (panel.Active, hint.Active, hint.Get<UILabel>()!.Text));
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_a_battle_turn() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        Begin(Fight(40000));
        Run(() => IsMyTurn, "the player's turn did not begin");
        window.Run(20, PictureTest.FileOf("battle-turn"));
        var hand = new Hand(World);
        hand.Press(CentreOf(Row[0]));
        window.Run(10, PictureTest.FileOf("battle-held"));
        hand.Release(CentreOf(Row[0]));
        Run(() => !IsMyTurn, "the selected beads were not used");
        for (var frame = 0; frame < 25; frame++)
        {
            core.onUpdate(BattleDefine.FRAME_TIME);
            window.Run(1);
        }
        window.Run(1, PictureTest.FileOf("battle-acts"));
        Run(() => IsMyTurn, "the player's next turn did not begin");
        SetBeads(core.getSelfTeamInfo(), "BCCCDDAB");
        UICenterManager.Instance.StartNextBattle();
        for (var tap = 0; tap < 3; tap++) Screen.GetAll<BattleCommandDragHint>().Single().OnTapped();
        for (var moment = 0; moment < 4; moment++) window.Run(moment == 0 ? 30 : 6, PictureTest.FileOf($"battle-hint-{moment}"));
        hand.Click(Screen.Child("BattleUINode/toppanel/TopRight/settingBtn"));
        window.Run(20, PictureTest.FileOf("battle-cog"));
        hand.Click(new Vector2(0, 0));
        Show("cutin", end => UICenterManager.Instance.setSkillCast(5010103, core.getCreatureById(1)!.p_data, BattleCore.Faction.ATTACK, end));
        Show("joint", end => UICenterManager.Instance.PlayJointSkillInAction(1, null, end));
        Show("through", end => UICenterManager.Instance.PlayBreakSchemeTip(end));
        Show("item", end => UICenterManager.Instance.ShowItemEffectTip(1, end));
        foreach (var name in new[] { WndNameDefine.BATTLE_PAUSE_WND, WndNameDefine.BATTLE_HERO_DEAD_WND, WndNameDefine.BATTLE_WAVEUI_WND, WndNameDefine.BATTLE_CHOOSE_SKILL_WND,
            WndNameDefine.BATTLE_ENDSHOW_WND })
        {
            PopWindowManager.Instance.open(name, Client.Tests.Assets.OpensAttribute.For(name));
            window.Run(25, PictureTest.FileOf("battle-" + name));
            PopWindowManager.Instance.hideAll();
            window.Run(20);
        }

        void Show(string name, Action<Action> play)
        {
            var isOver = false;
            play(() => isOver = true);
            window.Run(17, PictureTest.FileOf("battle-" + name));
            for (var frame = 0; frame < 300 && !isOver; frame++) window.Run(1);
            Assert.True(isOver, $"the animation \"{name}\" did not end");
        }
    });
}
