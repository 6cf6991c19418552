using System.Numerics;
using static Shared.AttrKeyDefine;
using static Client.BattleCore;

namespace Client.Tests.Battle;

public class WholeBattleTests : BattleFixture
{
    [Fact]
    public void One_on_one_fight_has_the_same_outcome_on_every_run()
    {
        var first = BattleRun.Fight(Data([Hero(1, (ATTR_HP, 6000), (ATTR_HPMAX, 6000))], [Monster(1)]), BattleType.MAIN_QUEST);
        var second = BattleRun.Fight(Data([Hero(1, (ATTR_HP, 6000), (ATTR_HPMAX, 6000))], [Monster(1)]), BattleType.MAIN_QUEST);

        Assert.Equal(AttackStatu.FACTION_ATTACK, first.winner);
        Assert.InRange(first.rounds, 3, 15);
        Assert.Equal((first.winner, first.rounds, first.steps, first.checksum), (second.winner, second.rounds, second.steps, second.checksum));
        Assert.Equal(0, first.Core.getCreatureById(101)!.p_data.getCurHp());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Steps_without_actions_allocate_no_memory()
    {
        var core = Begin(Data([Hero(1), Hero(2)], [Monster(1), Monster(2)]));
        for (var i = 0; i < 1000 && !core.IsWaitingForChoice; i++) Step(core);
        Assert.True(core.IsWaitingForChoice);
        Step(core, 10);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(core, 100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Report_with_a_different_outcome_is_detected()
    {
        var outcome = BattleRun.Fight(Data([Hero(1, (ATTR_HP, 6000), (ATTR_HPMAX, 6000))], [Monster(1)]), BattleType.MAIN_QUEST);
        var left = outcome.Core.getCreatureById(1)!.p_data.getCurFixHp();
        Assert.Equal("", outcome.DifferenceFrom([new(1, left, 0, []), new(101, 0, 0, [])]));
        Assert.Equal($"1 has 5 instead of {left}", outcome.DifferenceFrom([new(1, 5, 0, []), new(101, 0, 0, [])]));
        Assert.Contains($"1 has {left}, 101 has 0", outcome.Core.LastRounds);
    }

    /// <summary>
    /// Replays must give the same result as the battle, even if heroes fall before their turn, if there are several waves, or if the computer
    /// controls another player's heroes.
    /// </summary>
    [Theory]
    [InlineData(BattleType.MAIN_QUEST, 4)]
    [InlineData(BattleType.EXPEDITION, 1)]
    [InlineData(BattleType.MIRROR, 4)]
    public void Replay_matches_the_battle(BattleType type, int heroes)
    {
        var isDuel = type == BattleType.MIRROR;
        for (var seed = 1; seed <= 8; seed++)
        {
            hero_bdata[] own = [.. Enumerable.Range(1, heroes).Select(position => Fighter(position, false, [5010101, 5040102, 5010103], (ATTR_HP, 900 + 300 * position), (ATTR_HPMAX, 3000)))];
            hero_bdata[] others = [.. Enumerable.Range(1, 3).Select(position => Fighter(position, !isDuel, [5010101, 5010102, 5010103], (ATTR_HP, 2000), (ATTR_HPMAX, 2000)))];
            foreach (var other in others) other.hero_info.objectid = 100 + other.location;
            var data = isDuel ? Data(own, others) : Data(own, others, [Monster(2), Monster(1)]);
            if (isDuel) data.p_defense[0].roleid = 8;
            data.p_random_key[0] = (byte)seed;

            var fought = BattleRun.Fight(data, type);
            var replayed = BattleRun.Replay(data, type);

            Assert.Equal((seed, fought.winner, fought.rounds, fought.checksum), (seed, replayed.winner, replayed.rounds, replayed.checksum));
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// All three heroes have received commands. The first hero then kills the second one, whose command is therefore never carried out.
    /// </summary>
    [Fact]
    public void Command_of_a_hero_who_fell_before_acting_is_not_recorded()
    {
        const int friends = 5, enemies = 2;
        LoadRows(new skill_proto(), new skill_protoItem { id = "1", type = 1 }, new skill_protoItem { id = "2", type = 1 });
        LoadRows(new active_skill_proto(), Strike(1, friends), Strike(2, enemies));
        LoadRows(new active_skill_frame_proto(), new active_skill_frame_protoItem { id = "1_1", damage_type = 2, damage_percent = 100 },
            new active_skill_frame_protoItem { id = "2_1", damage_type = 2, damage_percent = 100 });
        var data = Data([Fighter(1, false, [1]), Fighter(2, false, [2], (ATTR_HP, 100)), Fighter(3, false, [2], (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Fighter(1, true, [2])]);
        var core = Begin(data);
        while (!core.GetIsCanChooseUnit) Step(core);
        var team = core.getSelfTeamInfo();
        foreach (var hero in team.getMembers().ToArray())
        {
            var unit = team.GetAllActionUnits().FindIndex(each => each.P_IsControllerUnit(hero.p_id));
            team.AddCommandByChooseUnit(hero, hero.getNormalSkillData(), unit, unit, null);
        }
        core.setIsAuto(true);
        for (var step = 0; step < 100_000 && core.p_statu != BattleCore.BattleStatu.END; step++) Step(core);

        Assert.DoesNotContain(data.p_roundactions, command => command.casterid == 2);
        Assert.Equal([1, 3], data.p_roundactions.Take(2).Select(command => command.casterid));
        var again = BattleRun.Replay(data, BattleType.MAIN_QUEST);
        Assert.Equal((AttackStatu.FACTION_ATTACK, core.p_roundNum, core.Checksum), (again.winner, again.rounds, again.checksum));

        static active_skill_protoItem Strike(int id, int whom) => new()
        {
            id = $"{id}", type = 1, effect_type = 1, cost_magic = 1, choose_type = 1, target_type = [whom], target_effect_num = 1, target_priority = SkillDefine.SKILL_TARGET_TYPE_HPMIN,
            damage_rate = 1000, bufftype = 1, full_frame = 10, frame_list = [5], frameid_list = [1],
        };
    }

    [Fact]
    public void Rounds_restart_with_each_wave()
    {
        (int, int, int)? atNext = null;
        var data = Data([Hero(1, (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Monster(1, (ATTR_HP, 1400))], [Monster(1)], [Monster(1)]);
        var core = Begin(data);
        core.setIsAuto(true);
        core.OnNextWave = () =>
        {
            var before = core.p_roundNum;
            NextWave(core);
            atNext ??= (before, core.p_roundNum, core.p_currentWaveroundNum);
        };
        for (var i = 0; i < 100000 && core.p_statu != BattleCore.BattleStatu.END; i++) Step(core);

        Assert.Equal((3, 4, 1), atNext);
        Assert.Equal(AttackStatu.FACTION_ATTACK, core.WinFaction);
        Assert.Equal(3, data.p_currentdefendwave);

        var again = BattleRun.Replay(data, BattleType.MAIN_QUEST);
        Assert.Equal((core.WinFaction, core.p_roundNum, core.Checksum, 3), (again.winner, again.rounds, again.checksum, data.p_currentdefendwave));
    }

    [Fact]
    public void Heroes_start_behind_their_positions_in_wild_battles()
    {
        var (usual, wild) = (Begin(Data([Hero(1)], [Monster(1)])), Begin(Data([Hero(1)], [Monster(1)]), BattleType.MAIN_WILD));
        Assert.Equal([7, 0], new[] { 1, 101 }.Select(id => (int)MathF.Round(Vector3.Distance(Place(usual, id), Place(wild, id)))));

        static Vector3 Place(BattleCore core, int id) => core.getCreatureById(id)!.getLogicLocation().toVector3();
    }

    [Fact]
    public void Attackers_win_when_the_last_of_both_sides_fall_together()
    {
        var core = Begin(Data([Hero(1)], [Monster(1)]));
        foreach (var id in new[] { 1, 101 }) core.getCreatureById(id)!.addSpellReflectEffect(SpellReflectType.KILL_HP, 5000, core.getCreatureById(102 - id));
        for (var i = 0; i < 1000 && core.p_statu != BattleCore.BattleStatu.END; i++) Step(core);
        Assert.Equal((AttackStatu.FACTION_ATTACK, 0), (core.WinFaction, core.getTeamAliveNum(TEAM_INDEX_NULL)));
    }

    [Fact]
    public void Attackers_win_a_double_knockout_although_the_defenders_have_a_substitute()
    {
        var second = Monster(1);
        (second.hero_info.objectid, second.substitute_sign) = (150, 1);
        var core = Begin(Data([Hero(1)], [Monster(1), second]));
        foreach (var id in new[] { 1, 101 }) core.getCreatureById(id)!.addSpellReflectEffect(SpellReflectType.KILL_HP, 5000, core.getCreatureById(102 - id));
        for (var i = 0; i < 1000 && core.p_statu != BattleCore.BattleStatu.END; i++) Step(core);
        Assert.Equal(AttackStatu.FACTION_ATTACK, core.WinFaction);
    }

    [Fact]
    public void Battle_waits_until_a_revival_has_been_shown()
    {
        var core = Begin(Data([Hero(1), Hero(2)], [Monster(1)]));
        var fallen = core.getCreatureById(2)!;
        fallen.RecoredReliveShow(1, 1);
        fallen.ChangeHp(-5000, true);
        for (var i = 0; i < 20; i++) Step(core);
        Assert.True(fallen.isDead);
        for (; !fallen.p_isDeadEnd; Step(core)) Assert.False(core.isNoActionNow(false));
        Assert.True(core.isNoActionNow(false));
    }

    [Fact]
    public void Counterattack_of_a_fallen_enemy_does_not_block_the_next_command()
    {
        var core = Begin(Data([Hero(1, (ATTR_HIT, 9000))], [Monster(1), Monster(2)]));
        while (!core.GetIsCanChooseUnit) Step(core);
        var (hero, fallen, other) = (core.getCreatureById(1)!, core.getCreatureById(101)!, core.getCreatureById(102)!);
        core.pushJoinCommand(new BattleActionCommand(fallen, fallen.getNormalSkillData(), hero));
        fallen.ChangeHp(-5000, true);
        fallen.updateDeadStatu();
        SetBeads(core.getSelfTeamInfo(), "A");
        core.getSelfTeamInfo().AddCommandByChooseUnit(hero, hero.getNormalSkillData(), 0, 0, null);
        for (var step = 0; step < 1000 && !core.IsInEnemyAction; step++) Step(core);
        Assert.InRange(other.p_data.getCurHp(), 0, 4999);
    }

    [Theory]
    [InlineData(BattleType.MAIN_QUEST, 101)]
    [InlineData(BattleType.ZOMBIEBOSS, 11)]
    public void Defenders_win_when_time_is_up(BattleType type, int rounds)
    {
        var outcome = BattleRun.Fight(Data([Hero(1, (ATTR_ATTACK, 1))], [Monster(1, (ATTR_ATTACK, 1))]), type);
        Assert.Equal((AttackStatu.FACTION_DEFENCE, rounds), (outcome.winner, outcome.rounds));
    }

    [Fact]
    public void Substitute_replaces_a_fallen_fighter()
    {
        var second = Monster(1);
        (second.hero_info.objectid, second.substitute_sign) = (150, 1);
        var outcome = BattleRun.Fight(Data([Hero(1, (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Monster(1), second]), BattleType.MAIN_QUEST);

        Assert.Equal(AttackStatu.FACTION_ATTACK, outcome.winner);
        Assert.Equal(150, outcome.Core.getTeamInfo(2)!.getMember(1)!.p_id);
        Assert.Equal(0, outcome.Core.getCreatureById(150)!.p_data.getCurHp());
    }
}
