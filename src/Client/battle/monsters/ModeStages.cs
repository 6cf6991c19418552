using BattleType = Client.BattleManager.BattleType;

namespace Client;

/// <summary>
/// Stages of modes away from the road: battle type × 1000000 + the mode's own row. Rules call it in their <see cref="IRowGenerator.Finish"/>, when
/// the monsters are there.
/// </summary>
[NotForScripts]
public static class ModeStages
{
    const int OfMode = 1_000_000, OfKind = 1000, Cousin = 121, Boss = 151;
    const int PlainStage = 1, EliteStage = 2, BossStage = 3;

    /// <summary>The difficulty of fights that a good team may lose. The player is told so beforehand.</summary>
    public const int DangerousStage = 4;

    public static int IdOf(BattleType type, int row) => (int)type * OfMode + row;

    /// <param name="level">Of all monsters.</param>
    /// <param name="kinds">Each comes once, and the last again until there are enough. The first leads them.</param>
    public static void Add(GeneratedRows rows, BattleType type, int row, int level, int monsternum, params int[] kinds) =>
        Add(rows, IdOf(type, row), kinds[0] >= Boss ? BossStage : kinds[0] >= Cousin ? EliteStage : PlainStage, level, monsternum, kinds);

    /// <param name="kinds">All who are there.</param>
    public static void AddDangerous(GeneratedRows rows, BattleType type, int row, int level, int[] kinds) => Add(rows, IdOf(type, row), DangerousStage, level, kinds.Length, kinds);

    static void Add(GeneratedRows rows, int id, int difficulty, int level, int monsternum, int[] kinds) =>
        rows.Add("battle_outpost_proto", id, Row(difficulty, monsternum, [.. kinds.Select(kind => Monster(rows, kind * OfKind + level))]));

    /// <param name="monsters">Each with its traits.</param>
    internal static object Row(int difficulty, int monsternum, params int[][] monsters) =>
        new { difficulty, monter_pre = monsters, maxnum = 4, skillcloseup_rate = 200, bg_sound = "0", monsternum };

    static int[] Monster(GeneratedRows rows, int id) => [id, .. rows.Find("creature_proto", id).GetProperty("passiveskills").EnumerateArray().Select(static trait => trait.GetInt32())];
}
