/*
 * Make only stores the JSON, and Finish turns it into rows, so Finish adds nothing unless Make ran
 * first. Each door becomes an entrance, and each outpost gets one stage per door, at that door's
 * level. The order of the doors in the file ties levels, stages and leaders together.
 */
using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows for the entrances and outposts of Undertown from undertown.json.</summary>
[NotForScripts]
public sealed class UndertownRows : IRowGenerator
{
    const int IdsPerOutpost = 10, Monsters = 5;

    JsonElement source;

    public string File => "undertown.json";

    /// <summary>
    /// The clone stays readable after the JsonDocument behind the file is disposed.
    /// </summary>
    public void Make(JsonElement file, GeneratedRows rows) => source = file.Clone();

    public void Finish(GeneratedRows rows)
    {
        if (source.ValueKind == JsonValueKind.Undefined) return;
        JsonProperty[] doors = [.. source.GetProperty("doors").EnumerateObject()];
        foreach (var (i, door) in doors.Index())
        {
            rows.Add("group_challenge_entrance_proto", Number(door), new
            {
                name = $"UNDERTOWN_{door.Name}", icon = $"land_{door.Value.GetProperty("icon").GetString()}", need_steptask = door.Value.GetProperty("stage").GetInt32(),
                need_phy = source.GetProperty("stamina").GetInt32(), drop_rewards = source.GetProperty("finds"), order = i + 1,
            });
        }
        foreach (var outpost in source.GetProperty("outposts").EnumerateObject())
            AddOutpost(rows, outpost, [.. doors.Select(static door => door.Value.GetProperty("level").GetInt32())]);
    }

    static void AddOutpost(GeneratedRows rows, JsonProperty outpost, int[] levels)
    {
        var (leaders, others) = (outpost.Value.Numbers("leaders"), outpost.Value.Numbers("others"));
        // Outpost 3 gets the stages 31, 32 and so on, one per door. An eleventh door would collide
        // with the first stage of outpost 4.
        int[] stages = [.. levels.Select((_, door) => Number(outpost) * IdsPerOutpost + door + 1)];
        // Leaders are matched to doors by position, so the list needs an entry for each door.
        foreach (var (door, level) in levels.Index()) ModeStages.Add(rows, BattleType.GROUP_CHALLENGE, stages[door], level, Monsters, [leaders[door], .. others]);
        rows.Add("group_challenge_outpost_proto", Number(outpost), new { levelids = stages.Select(static stage => ModeStages.IdOf(BattleType.GROUP_CHALLENGE, stage)), showbossIds = leaders });
    }

    static int Number(JsonProperty row) => int.Parse(row.Name, CultureInfo.InvariantCulture);
}
