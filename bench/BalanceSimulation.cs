using System.Globalization;
using Client;

namespace Bench;

/// <summary>
/// Simulates battles to check the game's balance. docs/balance.md lists the expected results. Each result shows how often the team wins, the average
/// number of rounds or moves, and the team's remaining health.
/// </summary>
static class BalanceSimulation
{
    const int BossStageNumber = 99, Chapters = 8, Difficulties = 3, MaxLevels = 5, PlainStageCount = 2, HardStage = 3, LevelGap = 5, FirstModeStageId = 5_000_000, IdsPerMode = 1_000_000;

    /// <summary>The IDs of the heroes who fight alongside the player's own hero in the first chapter.</summary>
    static readonly int[] companions = [20201, 20101];
    /// <summary>The IDs of the heroes who fight in all later chapters. Every player gets them from the tavern.</summary>
    static readonly int[] laterTeam = [50101, 30401, 30101, 40101];

    static readonly int[] breakThroughLevels = [20, 30, 40, 50, 65];

    static bool isBeginner;

    static readonly (string Name, int[] Heroes)[] teams =
    [
        ("the usual team", laterTeam),
        ("a different team: Sir Aldous, Morwen, Kestrel, Ilse", [50201, 40201, 50501, 30501]),
        ("two healers: Dag, Juniper, Ilse, Rowan", [30401, 40101, 30501, 50101]),
        ("two tanks: Dag, Bette, Linnet, Juniper", [30401, 30801, 30101, 40101]),
        ("no healer: Dag, Rowan, Linnet, Zuri", [30401, 50101, 30101, 30201]),
        ("no tank: Rowan, Linnet, Zuri, Juniper", [50101, 30101, 30201, 40101]),
        ("attackers only: Rowan, Linnet, Zuri, Fenn", [50101, 30101, 30201, 30601]),
        ("tanks only: Dag, Bette, Old Bram, Marta", [30401, 30801, 20201, 20601]),
        ("two-star heroes: Old Bram, Nell, Toby, Wick", [20201, 20301, 20401, 20501]),
        ("five-star heroes: Rowan, Sir Aldous, Vesper, Ottilie", [50101, 50201, 50301, 50401]),
    ];

    public static int RunTeams(int count)
    {
        int[] levels = [2003, 3004, 4003, 5003, 6003, 8003];
        Battles.LoadTables();
        Console.WriteLine($"| team | {string.Join(" | ", levels.Select(static level => $"{level}: hard; boss of the chapter"))} |\n|---|{string.Concat(levels.Select(static _ => "---|"))}");
        foreach (var (name, heroes) in teams)
            Console.WriteLine($"| {name} | {string.Join(" | ", levels.Select(level => $"{Try(heroes, level, HardStage)}; {Try(heroes, level / 1000 * 1000 + MaxLevels, BossStageNumber)}"))} |");
        return 0;

        string Try(int[] heroes, int level, int stage)
        {
            var row = Stage(level, stage)!;
            return Fight(Team(heroes, creature_proto.Instance.Find($"{StandIn.Stage.WavesOf(row)[0][0]}")!.level, 0), [row], count, 1000);
        }
    }

    public static int RunBeginner(int count)
    {
        Battles.LoadTables();
        isBeginner = true;
        Console.WriteLine("""
            | level | monsters | heroes | plain: won, moves, health | hard | boss |
            |---|---|---|---|---|---|
            """);
        for (var number = 1; number <= Road.LevelsOf(1); number++)
            foreach (var team in TeamsOf(0, 1)) Show(0, 1, number, count, team);
        return 0;
    }

    public static int Run(int count, bool isRoadOnly)
    {
        Battles.LoadTables();
        Console.WriteLine("""
            | level | monsters | heroes | plain: won, rounds, health | hard | boss |
            |---|---|---|---|---|---|
            """);
        for (var difficulty = 0; difficulty < Difficulties; difficulty++)
        {
            for (var chapter = 1; chapter <= Chapters; chapter++)
            {
                for (var number = 1; number <= MaxLevels; number++)
                    foreach (var team in TeamsOf(difficulty, chapter)) Show(difficulty, chapter, number, count, team);
            }
        }
        if (!isRoadOnly) ShowModes(count);
        return 0;
    }

    /// <summary>
    /// Simulates the stages of all game modes except the exploration. The team has the same level as its enemies. Every fight starts with a fresh
    /// team, so losses in one fight do not affect the next.
    /// </summary>
    static void ShowModes(int count)
    {
        Console.WriteLine("""

            | mode, row | leader | monsters | won, rounds, health |
            |---|---|---|---|
            """);
        // Skips stages whose enemies are not in the table, such as fights against another player's team.
        foreach (var row in battle_outpost_proto.Instance._table.Where(static row => int.Parse(row.id, CultureInfo.InvariantCulture) >= FirstModeStageId && row.monter_pre.Count > 0))
        {
            var (mode, number) = Math.DivRem(int.Parse(row.id, CultureInfo.InvariantCulture), IdsPerMode);
            var leader = creature_proto.Instance.FindById(row.monter_pre[0].list[0])!;
            Console.WriteLine($"| {(BattleType)mode}, {number} | {LanguageManager.Instance.getLanStr(leader.namekey)} | {leader.level} | {Fight(Team(laterTeam, leader.level, 0), [row], count, 1000)} |");
        }
    }

    static IEnumerable<int[]> TeamsOf(int difficulty, int chapter) =>
        chapter == 1 && difficulty == 0 ? class_proto.Instance._table.Select(static row => (int[])[row.model_id, .. companions]) : [laterTeam];

    static void Show(int difficulty, int chapter, int number, int count, int[] heroesOf)
    {
        var level = difficulty * 10_000 + chapter * 1_000 + number;
        battle_outpost_protoItem[] plain = [.. Enumerable.Range(1, PlainStageCount).Select(stage => Stage(level, stage)).OfType<battle_outpost_protoItem>()];
        if (plain.Length == 0) return;
        var monsters = creature_proto.Instance.Find($"{StandIn.Stage.WavesOf(plain[0])[0][0]}")!.level;
        // On the harder difficulties, players' heroes have a lower level than the enemies.
        var heroes = monsters - LevelGap * difficulty;
        var team = Team(heroesOf, heroes, awakenings: difficulty);
        Console.WriteLine($"| {level}{(heroesOf == laterTeam ? "" : $", {LanguageManager.Instance.getLanStr($"HERO_{heroesOf[0]}_NAME")}")} | {monsters} | {heroes} | {Fight(team, plain, count, HealthOn(plain[0]))} | {Against(HardStage)} | {Against(BossStageNumber)} |");

        string Against(int stage) => Stage(level, stage) is { } row ? Fight(team, [row], count, HealthOn(row)) : "";

        int HealthOn(battle_outpost_protoItem stage) =>
            StandIn.Stage.MonsterHealthPerMille(explore_section_proto.Instance.Find($"{level}")!, stage, heroesOf.Select(static hero => servant_hero_proto.Instance.Find($"{hero}")!));
    }

    static battle_outpost_protoItem? Stage(int level, int number) => battle_outpost_proto.Instance.Find($"{level * 100 + number}");

    static hero_bdata[] Team(int[] heroes, int level, int awakenings) =>
        [.. heroes.Select((hero, i) => Hero(servant_hero_proto.Instance.Find($"{hero}")!, level, awakenings, i + 1))];

    static hero_bdata Hero(servant_hero_protoItem row, int level, int awakenings, int position)
    {
        var first = int.Parse(row.id, CultureInfo.InvariantCulture) * 100;
        return Lineups.Member(row, level, 1000 + position, position, CreatureDefine.TYPE_PLAYER, [first + 1, first + 2, first + 3, first + 10],
            1000 + 50 * breakThroughLevels.Count(limit => level > limit) + 100 * awakenings);
    }

    static (BattleCore Core, int Rounds) FightAutomatically(BattleData data)
    {
        var outcome = BattleRun.Fight(data, BattleType.MAIN_QUEST);
        return (outcome.Core, outcome.rounds);
    }

    static string Fight(hero_bdata[] team, battle_outpost_protoItem[] stages, int count, int health)
    {
        var (won, rounds, left) = (0, 0, 0.0);
        for (var i = 0; i < count; i++)
        {
            var waves = StandIn.Stage.WavesOf(stages[i % stages.Length]).Select((wave, number) =>
                Lineups.Team(2, 0, wave.Select((row, index) => BattleMember.Of(creature_proto.Instance.Find($"{row}")!, 1000 * (number + 2) + index, index + 1, health))));
            var data = new BattleData();
            data.initBattle(1, [Lineups.Team(1, 1, team)], [.. waves], [(byte)i, (byte)(i >> 8), 7], null, null, null, null, 0, 0, null);
            var (core, length) = isBeginner ? Beginner.Fight(data) : FightAutomatically(data);
            if (core.WinFaction == BattleCore.AttackStatu.FACTION_ATTACK) won++;
            rounds += length;
            var members = core.getTeamInfo(1)!.getWithBeSubstituteMembers();
            left += members.Sum(member => (double)member.p_data.getCurFixHp()) / members.Sum(member => member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX));
        }
        return string.Create(CultureInfo.InvariantCulture, $"{100.0 * won / count:0} %, {(double)rounds / count:0.0}, {100 * left / count:0} %");
    }
}
