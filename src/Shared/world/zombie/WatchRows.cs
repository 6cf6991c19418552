using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the table rows for bosses outside the wall and for zombie groups in the town, with their battles. Each level has one boss and several
/// groups. A boss's ID is its level.
/// </summary>
[NotForScripts]
public sealed class WatchRows : IRowGenerator
{
    public const int BossKind = 153, BossHealthFactor = 3;

    const int GroupStageBase = (int)BattleType.ZOMBIE_TIDE * 1_000_000, BossStageBase = (int)BattleType.ZOMBIEBOSS * 1_000_000;
    const int IdsPerKind = 1000, PlainStage = 1, GroupSize = 4;
    const int MinGearsLevel = 25, LevelsPerStone = 10;
    /// <summary>Dangerous zombie groups leave boxes behind. Adding a fifth of a group's level to this number gives the ID of its box.</summary>
    const int LuggageBaseId = 7101;
    const int LevelsPerLuggage = 5, HeroLevelsPerBox = 2, PowerPerLevel = 40;
    /// <summary>The highest level that a hero can reach without awakenings.</summary>
    const int MaxTrainedLevel = 80;

    /// <summary>
    /// The materials for a hero's first breakthrough, which raises the hero's level limit. There is one material for each class. The two IDs that
    /// follow each material are its finer grades.
    /// </summary>
    static readonly int[] materials = [Things.Whetstone, Things.Rivet, Things.LampBead];

    /// <summary>The minimum level of a zombie group for fine materials in its reward box, and the minimum level for the finest materials.</summary>
    const int MinFineMaterialLevel = 60, MinFinestMaterialLevel = 130;

    JsonElement dangerousGroups;

    public string File => "watch.json";

    public static int StageOfBoss(int row) => BossStageBase + row;
    public static int StageOfGroup(int row) => GroupStageBase + row;

    public void Make(JsonElement file, GeneratedRows rows)
    {
        dangerousGroups = file.GetProperty("dangers").Clone();
        var levels = file.Numbers("levels");
        for (var level = levels[0]; level <= levels[1]; level++)
        {
            AddBoss(rows, file.GetProperty("boss"), level);
            foreach (var group in file.GetProperty("groups").EnumerateArray()) AddGroup(rows, group, level);
        }
    }

    /// <summary>
    /// Adds the rows for dangerous zombie groups, and for the boxes that these groups leave behind. The groups consist of monsters that the player
    /// also meets during explorations.
    /// </summary>
    public void Finish(GeneratedRows rows)
    {
        if (dangerousGroups.ValueKind == JsonValueKind.Undefined) return;
        var first = dangerousGroups.GetProperty("first").GetInt32();
        for (var level = first; level < MonsterRows.LevelsForStrongTeams(first).Max() + LevelsPerLuggage; level += LevelsPerLuggage)
            AddLuggage(rows, level / LevelsPerLuggage);
        foreach (var kinds in dangerousGroups.GetProperty("monsters").Deserialize<int[][]>()!)
        {
            foreach (var level in MonsterRows.LevelsForStrongTeams(first))
            {
                var row = kinds[0] * IdsPerKind + level;
                ModeStages.AddDangerousStage(rows, BattleType.ZOMBIE_TIDE, row, level, kinds);
                rows.Add("zombie_tide_group_proto", row, new { showresId = kinds[0], rewards = LuggageOf(level) });
            }
        }
    }

    static void AddBoss(GeneratedRows rows, JsonElement boss, int level)
    {
        rows.Add("battle_outpost_proto", StageOfBoss(level), ModeStages.Row(ModeStages.BossStage, 1, [BossKind * IdsPerKind + level, .. boss.Numbers("traits")]));
        rows.Add("zombie_boss_proto", level, new
        {
            outpostId = StageOfBoss(level), max_hp = BossHealthFactor * MonsterRows.HealthOfBoss(level), level,
            // The box of a dangerous zombie group of the same level. As bosses have lower levels than these groups, it holds enough Essence for about one
            // hero level. A better box would be too generous: a boss can come every day, and many players fight it together.
            finder_rewards = LuggageOf(level), aid_rewards = boss.GetProperty("helpers"),
        });
    }

    static void AddGroup(GeneratedRows rows, JsonElement group, int level)
    {
        var leader = group.GetProperty("leader").GetInt32();
        var row = leader * IdsPerKind + level;
        var follower = group.GetProperty("follower").GetInt32() * IdsPerKind + level;
        rows.Add("battle_outpost_proto", StageOfGroup(row), ModeStages.Row(PlainStage, GroupSize, [row, .. group.Numbers("traits")], [follower]));
        rows.Add("zombie_tide_group_proto", row, new { showresId = leader, rewards = RewardsOf(level) });
    }

    static int[][] LuggageOf(int level) => [[LuggageBaseId + Math.Max(1, level / LevelsPerLuggage), 1]];

    /// <summary>
    /// Adds the box that dangerous groups leave behind. The player chooses one of its contents: enough Essence for several hero levels, Power, or
    /// materials for breakthroughs.
    /// </summary>
    static void AddLuggage(GeneratedRows rows, int size)
    {
        var level = size * LevelsPerLuggage;
        var (grade, count) = level < MinFineMaterialLevel ? (0, 8) : level < MinFinestMaterialLevel ? (1, 3) : (2, 2);
        // Estimates the level of the heroes who fight a group of this level, to calculate the amount of Essence in the group's box. Levels from awakenings
        // do not count, since the cost of a level does not depend on them.
        var heroLevel = Math.Min(level * 2 / 3, MaxTrainedLevel);
        rows.Add("item_proto", LuggageBaseId + size, new
        {
            name = "ZOMBIETIDE_LUGGAGE_NAME", simple_des = "ZOMBIETIDE_LUGGAGE_DES", des = "ZOMBIETIDE_LUGGAGE_DES",
            type = (int)ItemDefine.ItemType.CHOOSEBOX, quality = 4, starlevel = 4, icon = "thing_sack_leaf", iscanuse = 1,
            use_param = (int[][])
            [
                [ResourceTypeDefine.ESSENCE, HeroLevelsPerBox * rows.Find("level_proto", heroLevel).GetProperty("hero_exp").GetInt32()],
                [ResourceTypeDefine.ELECTOR, PowerPerLevel * level],
                .. materials.Select(material => new[] { material + grade, count }),
            ],
        });
    }

    /// <summary>
    /// Returns the materials that a group leaves behind. Strong groups also leave Fine Gears, which are necessary for repairing large buildings.
    /// </summary>
    static int[][] RewardsOf(int level) =>
    [
        [ResourceTypeDefine.ITEM_PROTO_ID_STONE, 1 + level / LevelsPerStone], [ResourceTypeDefine.ITEM_PROTO_ID_STEEL, 1],
        .. level >= MinGearsLevel ? (int[][])[[ResourceTypeDefine.ITEM_PROTO_ID_NANO, 1]] : [],
    ];
}
