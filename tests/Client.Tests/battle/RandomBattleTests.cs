using Bench;
using static Client.BattleDefine;
using BattleType = Client.BattleManager.BattleType;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client.Tests.Battle;

/// <summary>Random teams with amulets, robots' skills and gifts of the road, against the monsters of a level or another player.</summary>
public class RandomBattleTests : BattleFixture
{
    const int Count = 3000, MostSteps = 1_000_000;

    readonly int[] robotSkills, gifts, amulets;
    readonly ILookup<int, creature_protoItem> monsters;

    public RandomBattleTests()
    {
        (robotSkills, gifts) = (GivenSkills(FirstRobotSkill), GivenSkills(FirstTeamSkill));
        amulets = [.. amulet_proto.Instance._table.Select(static row => row.mainskill)];
        monsters = creature_proto.Instance._table.ToLookup(static row => row.level);
    }

    /// <summary>The second time backwards, so that no battle can owe anything to the one before it.</summary>
    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST)]
    [InlineData(BattleType.MIRROR)]
    public void Thousands_end_alike_in_two_runs_and_in_their_replays(BattleType type)
    {
        var seeds = Enumerable.Range(1, Count).ToArray();
        var first = seeds.Select(seed =>
        {
            var data = Draw(new Random(seed), type);
            var way = WayOf(BattleRun.Fight(data, type));
            Assert.Equal((seed, way), (seed, WayOf(BattleRun.Replay(data, type))));
            return way;
        }).ToArray();
        foreach (var seed in seeds.Reverse()) Assert.Equal((seed, first[seed - 1]), (seed, WayOf(BattleRun.Fight(Draw(new Random(seed), type), type))));
        Assert.Empty(Errors);
    }

    /// <summary>Somebody chooses whatever can be chosen, whenever he may, and changes his mind about targets and automatic play.</summary>
    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST, CommandType.TEAM_SKILL, CommandType.BREAK_THROUGH)]
    [InlineData(BattleType.MIRROR, CommandType.TEAM_SKILL)]
    public void Thousands_that_are_played_by_hand_end_as_their_records_say(BattleType type, params CommandType[] special)
    {
        HashSet<byte> kinds = [];
        for (var seed = 1; seed <= Count; seed++)
        {
            var dice = new Random(seed);
            var data = Draw(dice, type);
            var core = Play(data, type, dice);
            kinds.UnionWith(data.p_roundactions.Select(static command => command.command_type));
            Assert.Equal((seed, (core.WinFaction, core.p_roundNum, core.Checksum)), (seed, WayOf(BattleRun.Replay(data, type))));
        }
        Assert.Superset(special.Select(static kind => (byte)kind).ToHashSet(), kinds);
        Assert.Empty(Errors);
    }

    static (BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) WayOf(BattleOutcome outcome) => (outcome.winner, outcome.rounds, outcome.checksum);

    BattleData Draw(Random dice, BattleType type)
    {
        var isDuel = type == BattleType.MIRROR;
        var data = Lineups.Draw(dice, isDuel);
        foreach (var team in data.p_attack.Concat(isDuel ? data.p_defense : []))
        {
            (team.amulet_skillid, team.team_skillids) = (One(amulets), [One(gifts), One(gifts)]);
            foreach (var member in team.members) member.skillids = [.. member.skillids, One(robotSkills)];
        }
        if (isDuel) return data;
        var pack = monsters[dice.Next(1, 50)].ToArray();
        foreach (var (wave, team) in data.p_defense.Index())
        {
            team.members = [.. Enumerable.Range(1, dice.Next(1, 6)).Select(place => BattleMember.Of(One(pack), 1_000_000 + 1000 * wave + place, Math.Min(place, 4)))];
            // The fifth waits behind the fourth.
            foreach (var last in team.members.Skip(4)) last.substitute_sign = 1;
        }
        return data;

        T One<T>(T[] all) => all[dice.Next(all.Length)];
    }

    static BattleCore Play(BattleData data, BattleType type, Random dice)
    {
        var core = new BattleCore(data, type) { p_isBreakSchemeOpen = true };
        core.OnNextWave = () => NextWave(data, core);
        Begin(data, core);
        var (team, isAuto) = (core.getSelfTeamInfo(), false);
        for (var step = 0; core.p_statu != BattleCore.BattleStatu.END; step++)
        {
            Assert.InRange(step, 0, MostSteps);
            switch (dice.Next(600))
            {
                case 0: core.setIsAuto(isAuto = !isAuto); break;
                case < 10 when core.GetIsCanChooseUnit && team.p_summoner.GetIsCanCastSummonerSkill(): team.AddTeamSkillCommand(); break;
                case < 20: core.SetTargetChooseController(core.getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).MinBy(_ => dice.Next())); break;
                case < 120 when core.GetIsCanChooseUnit && !isAuto: Choose(core, team, dice); break;
            }
            Step(core);
        }
        return core;
    }

    /// <summary>A run from anywhere, or the whole board once it is one.</summary>
    static void Choose(BattleCore core, BattleTeamInfo team, Random dice)
    {
        var units = team.GetAllActionUnits();
        var from = dice.Next(units.Count);
        var to = Math.Min(units.Count - 1, from + dice.Next(SkillDefine.SKILL_MAX_UNITS));
        if (team.GetBreakThroughCondition()) (from, to) = (0, units.Count - 1);
        if (team.GetChooseIndexState(from, to) != BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) return;
        var hero = units.GetRange(from, to - from + 1).Select(unit => core.getCreatureById(unit.P_ControllerId)).FirstOrDefault(static each => each is not null);
        team.OnUIChooseUnit(from, to, false);
        Step(core);
        // The screen confirms the skill.
        if (hero?.GetRealCastSkillDataByUnitNums(to - from + 1, out _) is { } skill) core.AddOneSelfCommandFromUIChoose(hero, skill.p_skillProto);
    }
}
