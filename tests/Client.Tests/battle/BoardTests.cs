using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public class BoardTests : BattleFixture
{
    /// <summary>
    /// On the boards, "A" is a unit of the first hero, "B" one of the second, and so on. "w" is a unit that fits any hero. A "*" marks the unit
    /// before it as joined with its neighbour. The numbers are the positions of the first and the last unit that automatic play must choose.
    /// </summary>
    [Theory]
    [InlineData("AABBB", 2, 4)]
    [InlineData("ABBAC", 1, 2)]
    [InlineData("A*A*BB", 0, 1)]
    [InlineData("AwBB", 1, 3)]
    [InlineData("ABC", 0, 0)]
    public void Automatic_choice_takes_the_best_run(string board, int from, int to)
    {
        var team = Board(board);
        Assert.True(team.GetMaxConnectRange(out var bestFrom, out var bestTo));
        Assert.Equal((from, to), (bestFrom, bestTo));
    }

    [Fact]
    public void Run_without_a_target_is_skipped()
    {
        // The first hero's only skill heals fighters with less than half of their health. At the start of the battle, there are no such fighters.
        LoadRows(new skill_proto(), new skill_protoItem { id = "1", type = 1 }, new skill_protoItem { id = "2", type = 1 });
        LoadRows(new active_skill_proto(), new active_skill_protoItem { id = "1", target_type = [1, 6] }, new active_skill_protoItem { id = "2", target_type = [2] });
        var team = Begin(Data([Fighter(1, false, [1]), Fighter(2, false, [2])], [Fighter(1, true, [2])])).getSelfTeamInfo();
        SetBeads(team, "AAAB");
        Assert.True(team.GetMaxConnectRange(out var from, out var to));
        Assert.Equal((3, 3), (from, to));
    }

    [Theory]
    [InlineData("AAABB", 5000, 3, 4)]
    [InlineData("AAABB", 4999, 0, 2)]
    [InlineData("AAA", 5000, 0, 2)]
    public void Healing_is_chosen_only_when_health_is_missing(string board, int health, int from, int to)
    {
        LoadRows(new skill_proto(), new skill_protoItem { id = "1", type = 1 }, new skill_protoItem { id = "2", type = 1 });
        LoadRows(new active_skill_proto(), new active_skill_protoItem { id = "1", type = SkillDefine.SKILL_TYPE_CURESKILL, target_type = [1] }, new active_skill_protoItem { id = "2", target_type = [2] });
        var team = Begin(Data([Fighter(1, false, [1]), Fighter(2, false, [2], (ATTR_HP, health))], [Fighter(1, true, [2])])).getSelfTeamInfo();
        SetBeads(team, board);
        Assert.True(team.GetMaxConnectRange(out var bestFrom, out var bestTo));
        Assert.Equal((from, to), (bestFrom, bestTo));
    }

    /// <summary>
    /// Each case has the board, the position of the selected unit, the position to which the selection is extended, and whether this is possible. On
    /// the board, each letter is a unit of one hero, and "w" is a unit that fits any hero.
    /// </summary>
    [Theory]
    [InlineData("ABB", 0, 1, false)]
    [InlineData("BBA", 1, 2, false)]
    [InlineData("BBA", 1, 0, true)]
    [InlineData("AAB", 0, 1, true)]
    [InlineData("wAB", 0, 1, true)]
    [InlineData("wAB", 0, 2, false)]
    [InlineData("AwB", 1, 0, true)]
    public void Run_can_only_extend_over_units_of_its_hero(string board, int from, int to, bool expected) => Assert.Equal(expected, Board(board).CheckUnitCanConnectToTheArea(from, from, to));

    [Theory]
    [InlineData("AABC", false)]
    [InlineData("ABCA", true)]
    [InlineData("ABAB", false)]
    public void Board_can_be_shuffled_only_if_no_units_match(string board, bool expected) => Assert.Equal(expected, Board(board).GetIsCanRestUnits());

    [Fact]
    public void Scripts_are_called_when_the_player_has_chosen_units()
    {
        Entry.luaenv!.DoString("choices = 0; patch(BattleCore, 'SetSelfChooseSkillEnd', function() choices = choices + 1 end)", "test");
        var core = Begin(Data([Hero(1), Hero(2)], [Monster(1)]));
        while (!core.IsInSelfChooseSkillCommand) Step(core);
        core.getSelfTeamInfo().OnUIChooseUnit(0, 0, false);
        Step(core);
        Assert.Equal(1, Entry.luaenv.DoString("return choices", "test")[0]);
    }

    /// <summary>
    /// Once no enemy is left, automatic play must not add new beads (units) to the board. The record of a battle does not say when automatic play was
    /// turned on. A replay would therefore not add these beads, and would reject all later commands.
    /// </summary>
    [Fact]
    public void Automatic_play_after_the_last_enemy_deals_no_new_units()
    {
        var data = Data([Hero(1), Hero(2)], [Monster(1)], [Monster(1)]);
        var core = Begin(data);
        while (!core.IsInSelfChooseSkillCommand) Step(core);
        var team = core.getSelfTeamInfo();
        core.getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX)[0].procHpChange(BattleDefine.HP_EFFECT_TYPE_KILL, 99999, null, true, true, null);
        Step(core);
        BattleActionUnit[] before = [.. team.GetAllActionUnits()];
        core.setIsAuto(true);
        Assert.Equal(before, team.GetAllActionUnits());
    }

    [Fact]
    public void Used_units_and_fallen_fighters_give_energy_up_to_the_limit()
    {
        var core = Begin(Data([Hero(1), Hero(2), Hero(3)], [Monster(1)]));
        var team = core.getSelfTeamInfo();
        team.p_summoner.AddEnergyNum(10);
        SetBeads(team, "AABBB");
        core.setIsAuto(true);
        team.DoAutoChooseUnit();
        Step(core);
        Assert.Equal(13, team.p_summoner.GetCurEnergyNums());
        Assert.Equal(7, team.GetAllActionUnits().Count);

        var third = core.getCreatureById(3)!;
        third.procHpChange(BattleDefine.HP_EFFECT_TYPE_KILL, 99999, null, true, true, null);
        Assert.Equal(17, team.p_summoner.GetCurEnergyNums());
        Assert.DoesNotContain(team.GetAllActionUnits(), unit => unit.P_IsControllerUnit(3));
        Assert.Equal(5, team.GetAllActionUnits().Count);

        team.p_summoner.OnCostUnits(2);
        Assert.Equal(18, team.p_summoner.GetCurEnergyNums());

        // All units on the board belong to the second hero. When this hero dies, the first hero must get new units.
        SetBeads(team, "BBBBB");
        core.getCreatureById(2)!.procHpChange(BattleDefine.HP_EFFECT_TYPE_KILL, 99999, null, true, true, null);
        Assert.InRange(team.GetAllActionUnits().Count(unit => unit.P_IsControllerUnit(1)), 1, 3);
    }

    [Fact]
    public void Joined_units_earn_a_point_when_the_next_command_uses_them()
    {
        var core = new BattleCore(Data([Hero(1), Hero(2), Hero(3)], [Monster(1, (ATTR_HP, 99999), (ATTR_HPMAX, 99999))]), BattleType.MAIN_QUEST) { p_isBreakSchemeOpen = true };
        core.prepareBattle(core.p_battledata.p_attack[0], core.p_battledata.p_defense[0], [1, 2, 3]);
        core.OnTeamsReady();
        core.startWorld();
        var team = core.getSelfTeamInfo();
        SetBeads(team, "BAABC");
        Use(1, 2);
        Assert.Equal([true, true, false], team.GetAllActionUnits().Take(3).Select(unit => unit.GetIsBreakSchemeState));
        Use(0, 0);
        Assert.Equal(1, team.GetBreakSchemePoint());
        Assert.DoesNotContain(team.GetAllActionUnits(), unit => unit.GetIsBreakSchemeState);

        void Use(int from, int to)
        {
            var hero = core.getCreatureById(team.GetAllActionUnits()[from].P_ControllerId)!;
            team.AddCommandByChooseUnit(hero, hero.getNormalSkillData(), from, to, null);
        }
    }

    BattleTeamInfo Board(string units)
    {
        var team = Begin(Data([Hero(1), Hero(2), Hero(3)], [Monster(1)])).getSelfTeamInfo();
        SetBeads(team, units);
        return team;
    }
}
