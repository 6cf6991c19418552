namespace Shared;

/// <summary>
/// Generates the stages of all game modes except explorations, whose stages come from <see cref="RoadRows"/>. A stage's ID is battle type × 1000000 +
/// the ID of the mode's own row. The methods must be called from <see cref="IRowGenerator.Finish"/>, because the monsters do not exist earlier.
/// </summary>
[NotForScripts]
public static class ModeStages
{
    const int IdsPerMode = 1_000_000, IdsPerKind = 1000, FirstElite = 121, FirstBoss = 151;
    internal const int PlainStage = 1, EliteStage = 2;

    /// <summary>The difficulty of fights against a boss, and of the last fight of each exploration level.</summary>
    public const int BossStage = 3;

    /// <summary>The difficulty of fights that even a good team may lose, and for which the player gets a warning.</summary>
    public const int DangerousStage = 4;

    public static int IdOf(BattleType type, int row) => (int)type * IdsPerMode + row;

    /// <param name="level">The level of all monsters.</param>
    /// <param name="kinds">The kinds of monsters. Each kind appears once, and the last one is repeated until there are enough monsters. The first
    /// monster is the leader.</param>
    public static void Add(GeneratedRows rows, BattleType type, int row, int level, int monsternum, params int[] kinds) =>
        Add(rows, IdOf(type, row), kinds[0] >= FirstBoss ? BossStage : kinds[0] >= FirstElite ? EliteStage : PlainStage, level, monsternum, kinds);

    /// <param name="kinds">The kind of each monster of the stage.</param>
    public static void AddDangerousStage(GeneratedRows rows, BattleType type, int row, int level, int[] kinds) =>
        Add(rows, IdOf(type, row), DangerousStage, level, kinds.Length, kinds);

    static void Add(GeneratedRows rows, int id, int difficulty, int level, int monsternum, int[] kinds) =>
        rows.Add("battle_outpost_proto", id, Row(difficulty, monsternum, [.. kinds.Select(kind => Monster(rows, kind * IdsPerKind + level))]));

    /// <param name="monsters">Each monster's ID, followed by its traits.</param>
    internal static object Row(int difficulty, int monsternum, params int[][] monsters) =>
        new { difficulty, monter_pre = monsters, maxnum = 4, skillcloseup_rate = 200, bg_sound = "0", monsternum };

    static int[] Monster(GeneratedRows rows, int id) =>
        [id, .. rows.Find("creature_proto", id).GetProperty("passiveskills").EnumerateArray().Select(static trait => trait.GetInt32())];
}
