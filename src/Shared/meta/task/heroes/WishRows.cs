/*
 * Numbers the wishes of each hero in file order and passes them to Add, which writes two texts and
 * a quest_proto row that refers to them by key. A wish supplies its own texts, count and reward,
 * while its kind, looked up in "kinds", supplies the settings that similar wishes share.
 */
using System.Text.Json;

namespace Shared;

/// <summary>Generates the heroes' requests from wishes.json. The parameter of each request is the ID of the hero.</summary>
[NotForScripts]
public sealed class WishRows : IRowGenerator
{
    const int FirstTaskId = (int)TASK_TYPE.HEROTASK * 100_000;

    public string File => "wishes.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var kinds = file.GetProperty("kinds");
        foreach (var hero in file.GetProperty("heroes").EnumerateObject())
        {
            var proto = int.Parse(hero.Name, CultureInfo.InvariantCulture);
            // The hero's ID is part of the task ID, so hero IDs need gaps at least as large as the
            // number of wishes: with three wishes, hero 1200 takes the offsets 1200 to 1202.
            foreach (var (i, wish) in hero.Value.EnumerateArray().Index()) Add(FirstTaskId + proto + i, proto, wish, kinds, rows);
        }
    }

    static void Add(int id, int hero, JsonElement wish, JsonElement kinds, GeneratedRows rows)
    {
        var kind = kinds.GetProperty(wish.GetProperty("kind").GetString()!);
        rows.Add("localization", $"QUEST_{id}_NAME", wish.GetProperty("name"));
        rows.Add("localization", $"QUEST_{id}_DES", wish.GetProperty("says"));
        rows.Add("quest_proto", id, new
        {
            type = (int)TASK_TYPE.HEROTASK, desType = Number(kind, "desType"), jump_id = Number(kind, "jump_id"), param = new[] { hero }, maxval = Number(wish, "times"),
            collect_name = $"QUEST_{id}_NAME", word_description = $"QUEST_{id}_DES", icon = "thing_heart_tomato", reward = new[] { wish.GetProperty("gives") },
            addfavor = Number(kind, "addfavor"), subfavor = Number(kind, "subfavor"), limittime = Number(kind, "limittime"),
        });
    }

    /// <summary>
    /// Throws if the property is missing, so the file must spell out even zeros.
    /// </summary>
    static int Number(JsonElement owner, string name) => owner.GetProperty(name).GetInt32();
}
