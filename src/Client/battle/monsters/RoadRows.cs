using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// The stages of the road: level × 100 + 1 and on, the boss 99, for levels (difficulty - 1) × 10000 + chapter × 1000 + number.
/// A chapter's battles take place in the row 10 + chapter of instance_proto.
/// </summary>
sealed class RoadRows(RuledRows rows, IReadOnlyDictionary<int, List<int>> traits)
{
    const int Difficulties = 3, Levels = 5, Stages = 3, Boss = 99, FirstPlace = 10, FirstMap = 20_000, Cousin = 20, LevelsOfDifficulty = 20;
    const int PlainStage = 1, BossStage = 3;

    /// <summary>The first chapter is short and begins gently.</summary>
    static readonly int[] firstChapter = [1, 2, 4];

    /// <param name="road">By chapter.</param>
    public void Make(JsonElement road)
    {
        foreach (var row in road.EnumerateObject())
        {
            var chapter = int.Parse(row.Name, CultureInfo.InvariantCulture);
            rows.Add("instance_proto", FirstPlace + chapter, new { map_id = FirstMap + row.Value.GetProperty("place").GetInt32(), random_pos = new[] { 1 } });
            for (var difficulty = 0; difficulty < Difficulties; difficulty++) AddChapter(chapter, difficulty, row.Value);
        }
    }

    void AddChapter(int chapter, int difficulty, JsonElement source)
    {
        int[] kinds = [.. source.GetProperty("monsters").EnumerateArray().Select(kind => kind.GetInt32())];
        var last = chapter == 1 ? firstChapter.Length : Levels;
        for (var number = 1; number <= last; number++)
        {
            var first = (difficulty * 10_000 + chapter * 1_000 + number) * 100;
            var level = (chapter == 1 ? firstChapter[number - 1] : 7 * chapter - 10 + number) + LevelsOfDifficulty * difficulty;
            for (var stage = 0; stage < Stages; stage++)
            {
                // Harder roads send a hardened cousin ahead.
                var leader = kinds[stage % kinds.Length] + (difficulty > 0 ? Cousin : 0);
                AddStage(first + stage + 1, PlainStage, 6 + (number + stage) / 3, leader * 1000 + level, kinds[(stage + 1) % kinds.Length] * 1000 + level);
            }
            if (number == last) AddStage(first + Boss, BossStage, 3, source.GetProperty("boss").GetInt32() * 1000 + level + 1, kinds[0] * 1000 + level);
        }
    }

    /// <param name="monsternum">The first of the kinds comes once, the other fills the places that are left.</param>
    void AddStage(int id, int difficulty, int monsternum, params int[] kinds) =>
        rows.Add("battle_outpost_proto", id, new { difficulty, monter_pre = kinds.Select(kind => (int[])[kind, .. traits[kind / 1000]]), maxnum = 4, skillcloseup_rate = 200, bg_sound = "0", monsternum });
}
