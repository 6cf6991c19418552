using System.Text.Json;
using static Shared.ModeStages;

namespace Shared;

/// <summary>
/// Generates the battles on the road, which is the game's main story. A battle's ID is the ID of its road level × 100, plus 1 or 2 for ordinary
/// monsters, 3 for strong monsters, or 99 for the boss.
/// </summary>
sealed class RoadRows(GeneratedRows rows, IReadOnlyDictionary<int, List<int>> traits)
{
    const string PlaceKey = "place";
    const int BossStageNumber = 99, FirstMapId = 20_000;

    /// <summary>
    /// Players are warned before a boss fight on the road if the monsters' level is higher than this. Even the best teams often lose such a fight
    /// when the heroes act automatically.
    /// </summary>
    const int MaxSafeLevel = 90;

    /// <summary>
    /// For each stage of the first chapter, the difference between the level of its monsters and the level of the first stage's monsters.
    /// </summary>
    static readonly int[] firstChapterOffsets = [0, 1, 3];

    /// <summary>
    /// The level of the first monsters of each chapter, with one list per difficulty. This is roughly the level of a team that reaches the chapter if
    /// the player plays every day. From the third week on, monsters are about ten levels higher, since heroes then also have awakenings and robots.
    /// </summary>
    static readonly int[][] levels = [[1, 5, 12, 19, 26, 36, 43, 50], [21, 25, 32, 45, 64, 78, 87, 91], [41, 50, 70, 80, 84, 85, 91, 93]];

    /// <param name="road">The chapters of the main story, by chapter number.</param>
    public void Make(JsonElement road)
    {
        foreach (var row in road.EnumerateObject())
        {
            var chapter = int.Parse(row.Name, CultureInfo.InvariantCulture);
            AddPlace(Road.SceneOf(chapter), row.Value);
            for (var number = 1; number <= Road.LevelsOf(chapter); number++)
                if (OverridesOf(row.Value, number) is { } overrides && overrides.TryGetProperty(PlaceKey, out _))
                    AddPlace(Road.Level(1, chapter, number), overrides);
            for (var difficulty = 1; difficulty <= Road.Difficulties; difficulty++) AddChapter(chapter, difficulty, row.Value);
        }
    }

    void AddPlace(int id, JsonElement source) =>
        rows.Add("instance_proto", id, new { map_id = FirstMapId + source.GetProperty(PlaceKey).GetInt32(), random_pos = new[] { 1 } });

    /// <summary>Returns the values with which a road level overrides those of its chapter, or null if there are none.</summary>
    static JsonElement? OverridesOf(JsonElement chapter, int number) =>
        chapter.TryGetProperty("levels", out var levels) && levels.TryGetProperty($"{number}", out var overrides) ? overrides : null;

    void AddChapter(int chapter, int difficulty, JsonElement source)
    {
        var last = Road.LevelsOf(chapter);
        // On higher difficulties, replaces the first kind of monster with its elite variant.
        var ahead = difficulty > 1 ? MonsterRows.EliteOffset : 0;
        int[] tame = difficulty == 1 && source.TryGetProperty("tame", out _) ? source.Numbers("tame") : [];
        for (var number = 1; number <= last; number++)
        {
            var overrides = difficulty == 1 ? OverridesOf(source, number) : null;
            var kinds = Of("monsters");
            var hard = Of("hard");
            var end = Of("end");
            // Uses fewer monsters on the lowest difficulty, where players are still learning. Each road level has at least four fights, and a team
            // with losses in one fight is weaker in the next.
            var fewer = difficulty > 1 ? 0 : chapter > 1 ? 2 : number > 1 ? 3 : 4;
            var first = Road.Level(difficulty, chapter, number) * 100;
            var level = levels[difficulty - 1][chapter - 1] + (chapter == 1 ? firstChapterOffsets[number - 1] : number - 1);
            AddStage(first + 1, PlainStage, 6 - fewer + number / 3, level, tame, kinds[0] + ahead, kinds[1]);
            AddStage(first + 2, PlainStage, 6 - fewer + (number + 1) / 3, level, tame, kinds[1] + ahead, kinds[2]);
            AddStage(first + 3, EliteStage, hard.Length, level, tame, hard);
            // The road's source file can give the leader a lower level than usual, so that the strong attacks that leaders announce do not frighten
            // new players.
            var leader = overrides?.Number("leader", level + 1) ?? level + 1;
            if (number < last) AddLastFight(first + BossStageNumber, end.Length, leader, level + 1, tame, end);
            else AddLastFight(first + BossStageNumber, chapter == 1 && difficulty == 1 ? 2 : 3, leader, level + 1, tame, [source.GetProperty("boss").GetInt32(), kinds[0]]);

            int[] Of(string what) => (overrides is { } row && row.TryGetProperty(what, out _) ? row : source).Numbers(what);
        }
    }

    /// <param name="kinds">The kinds of monsters. Each kind appears once, and the last one is repeated until there are enough monsters. The first
    /// monster is the leader.</param>
    /// <param name="tame">Traits that the monsters of this stage do not have, although their kind normally has them.</param>
    void AddStage(int id, int difficulty, int monsternum, int level, int[] tame, params int[] kinds) =>
        rows.Add("battle_outpost_proto", id, Row(difficulty, monsternum, [.. kinds.Select(kind => Monster(kind, level, tame))]));

    /// <param name="leader">The level of the first monster, which leads the others.</param>
    /// <param name="level">The level of all other monsters.</param>
    void AddLastFight(int id, int monsternum, int leader, int level, int[] tame, int[] kinds)
    {
        int[][] monsters = [.. kinds.Select((kind, index) => Monster(kind, index == 0 ? leader : level, tame))];
        rows.Add("battle_outpost_proto", id, Row(level > MaxSafeLevel ? DangerousStage : BossStage, monsternum, monsters));
    }

    int[] Monster(int kind, int level, int[] tame) => [kind * 1000 + level, .. traits[kind].Except(tame)];
}
