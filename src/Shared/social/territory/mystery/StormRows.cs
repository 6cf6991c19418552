using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows of the Storm Hunt: its levels, their battles and their chests.</summary>
[NotForScripts]
public sealed class StormRows : IRowGenerator
{
    const int FirstStage = 15_000_001, ScoreLimit = 150, Chests = 3;
    const int Stormwyrm = 153;

    /// <summary>The monsters in the battle against the boss's followers: the leader of the followers, and an ordinary one.</summary>
    const int Leader = 112, Friend = 105;

    public string File => "storms.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var storm in file.EnumerateObject())
        {
            var (id, level) = (int.Parse(storm.Name, CultureInfo.InvariantCulture), storm.Value.GetProperty("level").GetInt32());
            var boss = FirstStage + 2 * (id - 1);
            rows.Add("guild_mystery_level_proto", id, new
            {
                name = $"GUILDMYSTERY_LEVEL_{id}", index = id, preId = id - 1, score_limit = ScoreLimit, boss_outpostIds = new[] { boss }, monster_outpostIds = new[] { boss + 1 },
            });
            rows.Add("battle_outpost_proto", boss, ModeStages.Row(ModeStages.BossStage, 1, [Stormwyrm * 1000 + level, 1053]));
            rows.Add("battle_outpost_proto", boss + 1, ModeStages.Row(1, 4, [Leader * 1000 + level], [Friend * 1000 + level, 1005]));
            foreach (var (i, rewards) in storm.Value.GetProperty("chests").EnumerateArray().Index())
                rows.Add("guild_mystery_box_proto", id * 10 + i + 1, new { own_levelId = id, progress = ScoreLimit * (i + 1) / Chests, rewards });
        }
    }
}
