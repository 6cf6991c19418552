using System.Collections.Concurrent;
using Bench;
using static Client.Tests.Battle.RandomPlayer;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client.Tests.Battle;

/// <summary>
/// Tests battles of random teams, which have amulets, skills from robots and skills learnt between waves. They fight the monsters of a level, or
/// another player's team.
/// </summary>
public class RandomBattleTests : BattleFixture
{
    const int Count = 3000, ManualCount = 10_000;

    readonly int[] robotSkills, teamSkills, amulets;
    readonly ILookup<int, creature_protoItem> monsters;

    public RandomBattleTests()
    {
        (robotSkills, teamSkills) = (SkillIdsFrom(FirstRobotSkill), SkillIdsFrom(FirstTeamSkill));
        amulets = [.. amulet_proto.Instance._table.Select(static row => row.mainskill)];
        monsters = creature_proto.Instance._table.ToLookup(static row => row.level);
    }

    /// <summary>Fights all battles a second time, in reverse order. If earlier battles influenced later ones, the results would differ.</summary>
    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST)]
    [InlineData(BattleType.MIRROR)]
    public void Random_battles_have_the_same_outcome_in_two_runs_and_in_replays(BattleType type)
    {
        var seeds = Enumerable.Range(1, Count).ToArray();
        var first = seeds.Select(seed =>
        {
            var data = Draw(new Random(seed), type);
            var result = ResultOf(BattleRun.Fight(data, type));
            Assert.Equal((seed, result), (seed, ResultOf(BattleRun.Replay(data, type))));
            return result;
        }).ToArray();
        foreach (var seed in seeds.Reverse()) Assert.Equal((seed, first[seed - 1]), (seed, ResultOf(BattleRun.Fight(Draw(new Random(seed), type), type))));
        Assert.Empty(Errors);
    }

    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST, CommandType.TEAM_SKILL, CommandType.BREAK_THROUGH)]
    [InlineData(BattleType.MIRROR, CommandType.TEAM_SKILL)]
    public void Random_manual_battles_end_as_recorded(BattleType type, params CommandType[] special)
    {
        ConcurrentDictionary<byte, int> kinds = [];
        // Converts all table rows in advance, since converting them on first use is not thread-safe.
        foreach (var name in TablesConfig.tableNames) ((dynamic)TablesConfig.getTable(name)).preparefull();
        Parallel.For(1, ManualCount + 1, seed =>
        {
            using var isolation = BattleRandom.IsolateThread();
            var dice = new Random(seed);
            var data = Draw(dice, type);
            var core = Play(data, type, dice);
            foreach (var command in data.p_roundactions) kinds.TryAdd(command.command_type, seed);
            Assert.Equal((seed, ResultOf(core)), (seed, ResultOf(BattleRun.Replay(data, type))));
        });
        Assert.Superset(special.Select(static kind => (byte)kind).ToHashSet(), kinds.Keys.ToHashSet());
        Assert.Empty(Errors);
    }

    BattleData Draw(Random dice, BattleType type)
    {
        var isDuel = type == BattleType.MIRROR;
        var data = Lineups.Draw(dice, isDuel);
        foreach (var team in data.p_attack.Concat(isDuel ? data.p_defense : []))
        {
            (team.amulet_skillid, team.team_skillids) = (One(amulets), [One(teamSkills), One(teamSkills)]);
            foreach (var member in team.members) member.skillids = [.. member.skillids, One(robotSkills)];
        }
        if (isDuel) return data;
        var pack = monsters[dice.Next(1, 50)].ToArray();
        foreach (var (wave, team) in data.p_defense.Index())
        {
            team.members = [.. Enumerable.Range(1, dice.Next(1, 6)).Select(position => BattleMember.Of(One(pack), 1_000_000 + 1000 * wave + position, Math.Min(position, 4)))];
            // Makes the fifth monster a substitute, which waits behind the fourth.
            foreach (var last in team.members.Skip(4)) last.substitute_sign = 1;
        }
        return data;

        T One<T>(T[] all) => all[dice.Next(all.Length)];
    }
}
