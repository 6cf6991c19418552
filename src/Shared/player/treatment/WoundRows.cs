using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the table rows for each level of each wound. A level has a passive skill that weakens the hero. The skill's ID is 2000 + 10 × the
/// wound's number + the level.
/// </summary>
[NotForScripts]
public sealed class WoundRows : IRowGenerator
{
    /// <summary>The highest level of a wound.</summary>
    public const int Levels = 3;

    const int FirstSkill = 2_000, WoundSkillType = 3;

    /// <summary>When the duration of a treatment is calculated, each level of a wound counts as much as this amount of lost health.</summary>
    const int HealthPerWoundLevel = 300;

    public string File => "wounds.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var wound in file.EnumerateObject())
        {
            var first = FirstSkill + 10 * int.Parse(wound.Name, CultureInfo.InvariantCulture);
            var takes = wound.Value.GetProperty("takes");
            for (var level = 1; level <= Levels; level++)
            {
                var id = first + level;
                rows.Add("unusual_level_proto", $"{wound.Name}_{level}", new { skillId = id, hpval = HealthPerWoundLevel * level });
                rows.Add("skill_proto", id, new { name = $"WOUND_{wound.Name}_NAME", desc = $"WOUND_{wound.Name}_DES", type = 2, icon = $"buff_{wound.Value.GetProperty("icon").GetString()}_tomato" });
                rows.Add("passive_skill_proto", id, new { type = WoundSkillType, effecttype = SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE, effectid = id * 10 + 1 });
                rows.Add("effect_proto", id * 10 + 1, new { type_1 = 1, args_1 = new[] { takes[0].GetInt32(), -level * takes[1].GetInt32() } });
            }
        }
    }
}
