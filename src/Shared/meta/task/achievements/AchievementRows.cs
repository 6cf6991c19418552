using System.Text.Json;

namespace Shared;

/// <summary>Generates the achievements from achievements.json. Each series has several achievements, whose goals become larger and larger.</summary>
[NotForScripts]
public sealed class AchievementRows : IRowGenerator
{
    const int First = 400_000, GradeCount = 3;

    /// <summary>The reward for each grade (counted from 1). The value is both the amount of gold and the number of achievement points.</summary>
    static readonly int[] pay = [0, 10, 20, 50];

    public string File => "achievements.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var series in file.EnumerateObject())
        {
            int[] goals = [.. series.Value.GetProperty("goals").EnumerateArray().Select(goal => goal.GetInt32())];
            foreach (var (step, goal) in goals.Index()) rows.Add("quest_proto", First + int.Parse(series.Name) * 100 + step + 1, Row(series, goal, 1 + step * GradeCount / goals.Length));
        }
    }

    static object Row(JsonProperty series, int goal, int grade)
    {
        var about = series.Value;
        return new
        {
            type = (int)TASK_TYPE.ACHIEVEMENT,
            collect_name = $"ACHIEVEMENT_{series.Name}_NAME",
            word_description = $"ACHIEVEMENT_{series.Name}_DES",
            icon = about.GetProperty("icon").GetString(),
            desType = about.GetProperty("deed").GetInt32(),
            param = about.TryGetProperty("of", out var of) ? new[] { of.GetInt32() } : [],
            maxval = goal,
            achievetype = about.GetProperty("tab").GetInt32() * 10 + grade,
            reward = new int[][] { [ResourceTypeDefine.GOLD, pay[grade]], [ResourceTypeDefine.ACHIEVEPOINT, pay[grade]] },
            achievereward = grade == GradeCount && about.TryGetProperty("prize", out var prize) ? new int[][] { [prize.GetInt32(), 1] } : [],
            is_special = about.TryGetProperty("hidden", out _) ? 1 : 0,
        };
    }
}
