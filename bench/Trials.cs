using System.Globalization;
using Client;
using StandIn;

namespace Bench;

/// <summary>
/// "stages --count M" fights the plain stages and the bosses of the road M times for each level, with the team that a player has by then,
/// and prints how often the team wins, how many rounds it takes and what is left of its health. docs/balance.md says what should come out.
/// </summary>
static class Trials
{
    const int Boss = 99, Chapters = 8, Difficulties = 3, MostLevels = 5, MostStages = 3, LaterOpening = 5, FirstOfModes = 5_000_000, OfMode = 1_000_000;

    /// <summary>The captain's own first hero sets out with these two; who comes later is what the tavern gives to everybody.</summary>
    static readonly int[] companions = [20201, 20101], laterTeam = [50101, 30401, 30101, 40101];

    static readonly int[] breaks = [20, 30, 40, 50, 65];

    public static int Run(int count)
    {
        Battles.LoadTables();
        Console.WriteLine("""
            | level | monsters | heroes | stages: won, rounds, health | boss: won, rounds, health |
            |---|---|---|---|---|
            """);
        for (var difficulty = 0; difficulty < Difficulties; difficulty++)
        {
            for (var chapter = 1; chapter <= Chapters; chapter++)
            {
                for (var number = 1; number <= MostLevels; number++)
                    foreach (var team in TeamsOf(difficulty, chapter)) Show(difficulty, chapter, number, count, team);
            }
        }
        ShowModes(count);
        return 0;
    }

    /// <summary>Stages away from the road, with a team as high as its monsters. Each fight there is one by itself.</summary>
    static void ShowModes(int count)
    {
        Console.WriteLine("""

            | mode, row | leader | monsters | won, rounds, health |
            |---|---|---|---|
            """);
        foreach (var row in battle_outpost_proto.Instance._table.Where(static row => int.Parse(row.id, CultureInfo.InvariantCulture) >= FirstOfModes))
        {
            var (mode, number) = Math.DivRem(int.Parse(row.id, CultureInfo.InvariantCulture), OfMode);
            var leader = creature_proto.Instance.FindById(row.monter_pre[0].list[0])!;
            Console.WriteLine($"| {(BattleManager.BattleType)mode}, {number} | {LanguageManager.Instance.getLanStr(leader.namekey)} | {leader.level} | {Fight(Team(laterTeam, leader.level, 0), [row], count, 1000)} |");
        }
    }

    static IEnumerable<int[]> TeamsOf(int difficulty, int chapter) =>
        chapter == 1 && difficulty == 0 ? class_proto.Instance._table.Select(static row => (int[])[row.model_id, .. companions]) : [laterTeam];

    static void Show(int difficulty, int chapter, int number, int count, int[] heroesOf)
    {
        var level = difficulty * 10_000 + chapter * 1_000 + number;
        battle_outpost_protoItem[] plain = [.. Enumerable.Range(1, MostStages).Select(stage => Stage(level, stage)).OfType<battle_outpost_protoItem>()];
        if (plain.Length == 0) return;
        var monsters = creature_proto.Instance.Find($"{StandIn.Stage.WavesOf(plain[0])[0][0]}")!.level;
        // A harder road opens to a team that is behind its monsters.
        var heroes = monsters - LaterOpening * difficulty;
        var team = Team(heroesOf, heroes, awakenings: difficulty);
        var health = StandIn.Stage.HealthOn(explore_section_proto.Instance.Find($"{level}")!, heroesOf.Select(static hero => servant_hero_proto.Instance.Find($"{hero}")!));
        var boss = Stage(level, Boss) is { } last ? Fight(team, [last], count, health) : "";
        Console.WriteLine($"| {level}{(heroesOf == laterTeam ? "" : $", {LanguageManager.Instance.getLanStr($"HERO_{heroesOf[0]}_NAME")}")} | {monsters} | {heroes} | {Fight(team, plain, count, health)} | {boss} |");
    }

    static battle_outpost_protoItem? Stage(int level, int number) => battle_outpost_proto.Instance.Find($"{level * 100 + number}");

    static hero_bdata[] Team(int[] heroes, int level, int awakenings) => [.. heroes.Select((hero, i) => Hero(servant_hero_proto.Instance.Find($"{hero}")!, level, awakenings, i + 1))];

    static hero_bdata Hero(servant_hero_protoItem row, int level, int awakenings, int place)
    {
        var first = int.Parse(row.id, CultureInfo.InvariantCulture) * 100;
        return Lineups.Member(row, level, 1000 + place, place, CreatureDefine.TYPE_PLAYER, [first + 1, first + 2, first + 3, first + 10], 1000 + 50 * breaks.Count(limit => level > limit) + 100 * awakenings);
    }

    static string Fight(hero_bdata[] team, battle_outpost_protoItem[] stages, int count, int health)
    {
        var (won, rounds, left) = (0, 0, 0.0);
        for (var i = 0; i < count; i++)
        {
            var waves = StandIn.Stage.WavesOf(stages[i % stages.Length]).Select((wave, number) =>
                Lineups.Team(2, 0, wave.Select((row, place) => BattleMember.Of(creature_proto.Instance.Find($"{row}")!, 1000 * (number + 2) + place, place + 1, health))));
            var data = new BattleData();
            data.initBattle(1, [Lineups.Team(1, 1, team)], [.. waves], [(byte)i, (byte)(i >> 8), 7], null, null, null, null, 0, 0, null);
            var outcome = BattleRun.Fight(data, BattleManager.BattleType.MAIN_QUEST);
            if (outcome.winner == BattleCore.AttackStatu.FACTION_ATTACK) won++;
            rounds += outcome.rounds;
            var members = outcome.Core.getTeamInfo(1)!.getWithBeSubstituteMembers();
            left += members.Sum(member => (double)member.p_data.getCurFixHp()) / members.Sum(member => member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX));
        }
        return string.Create(CultureInfo.InvariantCulture, $"{100.0 * won / count:0} %, {(double)rounds / count:0.0}, {100 * left / count:0} %");
    }
}
