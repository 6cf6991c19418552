using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// The stages of the road: level × 100 + 1 and 2 for monsters, 3 for strong ones, 99 for the boss.
/// A chapter's battles take place in the row 10 + chapter of instance_proto.
/// </summary>
sealed class RoadRows(RuledRows rows, IReadOnlyDictionary<int, List<int>> traits)
{
    const int Boss = 99, FirstPlace = 10, FirstMap = 20_000, LevelsOfDifficulty = 20;
    const int PlainStage = 1, EliteStage = 2, BossStage = 3;

    /// <summary>The first chapter begins gently.</summary>
    static readonly int[] firstChapter = [1, 2, 4];

    /// <param name="road">By chapter.</param>
    public void Make(JsonElement road)
    {
        foreach (var row in road.EnumerateObject())
        {
            var chapter = int.Parse(row.Name, CultureInfo.InvariantCulture);
            rows.Add("instance_proto", FirstPlace + chapter, new { map_id = FirstMap + row.Value.GetProperty("place").GetInt32(), random_pos = new[] { 1 } });
            for (var difficulty = 1; difficulty <= Road.Difficulties; difficulty++) AddChapter(chapter, difficulty, row.Value);
        }
    }

    void AddChapter(int chapter, int difficulty, JsonElement source)
    {
        var (kinds, hard, end) = (source.Numbers("monsters"), source.Numbers("hard"), source.Numbers("end"));
        var last = Road.LevelsOf(chapter);
        // Harder roads send a hardened cousin ahead.
        var ahead = difficulty > 1 ? MonsterRows.Cousin : 0;
        for (var number = 1; number <= last; number++)
        {
            // A run has four fights or more, and what one has cost is missing in the next. Whoever goes out for the first time is still learning.
            var fewer = difficulty > 1 ? 0 : chapter == 1 && number == 1 ? 3 : 2;
            var first = Road.Level(difficulty, chapter, number) * 100;
            var level = (chapter == 1 ? firstChapter[number - 1] : 7 * chapter - 10 + number) + LevelsOfDifficulty * (difficulty - 1);
            AddStage(first + 1, PlainStage, 6 - fewer + number / 3, level, kinds[0] + ahead, kinds[1]);
            AddStage(first + 2, PlainStage, 6 - fewer + (number + 1) / 3, level, kinds[1] + ahead, kinds[2]);
            AddStage(first + 3, EliteStage, hard.Length, level, hard);
            if (number < last) AddStage(first + Boss, BossStage, end.Length, level + 1, end);
            else AddStage(first + Boss, BossStage, chapter == 1 && difficulty == 1 ? 2 : 3, level + 1, source.GetProperty("boss").GetInt32(), kinds[0]);
        }
    }

    /// <param name="kinds">Each comes once, and the last again until there are enough. The first leads them.</param>
    void AddStage(int id, int difficulty, int monsternum, int level, params int[] kinds) =>
        rows.Add("battle_outpost_proto", id, ModeStages.Row(difficulty, monsternum, [.. kinds.Select(kind => (int[])[kind * 1000 + level, .. traits[kind]])]));
}
