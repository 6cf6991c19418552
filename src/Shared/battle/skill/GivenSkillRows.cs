using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the rows of passive skills that heroes only have for a time. Heroes get these skills from robots, from items found during explorations,
/// or between two waves of a battle.
/// </summary>
[NotForScripts]
public sealed class GivenSkillRows : IRowGenerator
{
    const int FirstTeamSkillId = 5_001;

    public string File => "given_skills.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var skill in file.EnumerateObject())
        {
            var id = int.Parse(skill.Name, CultureInfo.InvariantCulture);
            HeroSkillRows.AddTalent(rows, id, skill.Value, id < FirstTeamSkillId ? "_petrol" : "_ember");
        }
    }
}
