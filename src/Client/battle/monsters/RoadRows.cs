using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// The stages of the road: level × 100 + 1 and 2 for monsters, 3 for strong ones, 99 for the boss.
/// Where a level's battles take place tells <see cref="Road.PlaceOf(int)"/>.
/// </summary>
sealed class RoadRows(GeneratedRows rows, IReadOnlyDictionary<int, List<int>> traits)
{
    const string Place = "place";
    const int Boss = 99, FirstMap = 20_000;
    const int PlainStage = 1, EliteStage = 2, BossStage = 3;

    /// <summary>The first monster level at which the best teams often lose the end of a level when they fight on their own.</summary>
    const int FirstDangerous = 90;

    /// <summary>The first chapter begins gently.</summary>
    static readonly int[] firstChapter = [0, 1, 3];

    /// <summary>The level of each chapter's first monsters, by road: about that of a team that plays every day when the chapter opens to it, a little less where the story goes on.</summary>
    static readonly int[][] levels = [[1, 5, 12, 19, 26, 36, 43, 50], [21, 25, 32, 45, 55, 66, 76, 84], [41, 50, 61, 71, 79, 84, 87, 90]];

    /// <param name="road">By chapter.</param>
    public void Make(JsonElement road)
    {
        foreach (var row in road.EnumerateObject())
        {
            var chapter = int.Parse(row.Name, CultureInfo.InvariantCulture);
            AddPlace(Road.PlaceOf(chapter), row.Value);
            for (var number = 1; number <= Road.LevelsOf(chapter); number++)
                if (OwnOf(row.Value, number) is { } own && own.TryGetProperty(Place, out _)) AddPlace(Road.Level(1, chapter, number), own);
            for (var difficulty = 1; difficulty <= Road.Difficulties; difficulty++) AddChapter(chapter, difficulty, row.Value);
        }
    }

    void AddPlace(int id, JsonElement source) => rows.Add("instance_proto", id, new { map_id = FirstMap + source.GetProperty(Place).GetInt32(), random_pos = new[] { 1 } });

    /// <summary>What is different in a level.</summary>
    static JsonElement? OwnOf(JsonElement chapter, int number) => chapter.TryGetProperty("levels", out var levels) && levels.TryGetProperty($"{number}", out var own) ? own : null;

    void AddChapter(int chapter, int difficulty, JsonElement source)
    {
        var last = Road.LevelsOf(chapter);
        // Harder roads send a hardened cousin ahead.
        var ahead = difficulty > 1 ? MonsterRows.Cousin : 0;
        int[] tame = difficulty == 1 && source.TryGetProperty("tame", out _) ? source.Numbers("tame") : [];
        for (var number = 1; number <= last; number++)
        {
            var own = difficulty == 1 ? OwnOf(source, number) : null;
            var (kinds, hard, end) = (Of("monsters"), Of("hard"), Of("end"));
            // A run has four fights or more, and what one has cost is missing in the next. Whoever is on the road for the first time is still learning.
            var fewer = difficulty > 1 ? 0 : chapter > 1 ? 2 : number > 1 ? 3 : 4;
            var first = Road.Level(difficulty, chapter, number) * 100;
            var level = levels[difficulty - 1][chapter - 1] + (chapter == 1 ? firstChapter[number - 1] : number - 1);
            AddStage(first + 1, PlainStage, 6 - fewer + number / 3, level, tame, kinds[0] + ahead, kinds[1]);
            AddStage(first + 2, PlainStage, 6 - fewer + (number + 1) / 3, level, tame, kinds[1] + ahead, kinds[2]);
            AddStage(first + 3, EliteStage, hard.Length, level, tame, hard);
            var endStage = level >= FirstDangerous ? ModeStages.DangerousStage : BossStage;
            if (number < last) AddStage(first + Boss, endStage, end.Length, level + 1, tame, end);
            else AddStage(first + Boss, endStage, chapter == 1 && difficulty == 1 ? 2 : 3, level + 1, tame, source.GetProperty("boss").GetInt32(), kinds[0]);

            int[] Of(string what) => (own is { } row && row.TryGetProperty(what, out _) ? row : source).Numbers(what);
        }
    }

    /// <param name="kinds">Each comes once, and the last again until there are enough. The first leads them.</param>
    /// <param name="tame">Traits that nobody there has.</param>
    void AddStage(int id, int difficulty, int monsternum, int level, int[] tame, params int[] kinds) =>
        rows.Add("battle_outpost_proto", id, ModeStages.Row(difficulty, monsternum, [.. kinds.Select(kind => (int[])[kind * 1000 + level, .. traits[kind].Except(tame)])]));
}
