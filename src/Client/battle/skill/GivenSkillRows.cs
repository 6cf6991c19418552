using System.Text.Json;

namespace Client;

/// <summary>Generates the rows of temporary passive skills: those that robots give their heroes, and those that teams choose on the road.</summary>
[NotForScripts]
public sealed class GivenSkillRows : IRowGenerator
{
    const int FirstOfTeam = 5_001;

    public string File => "given_skills.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var skill in file.EnumerateObject())
        {
            var id = int.Parse(skill.Name, CultureInfo.InvariantCulture);
            HeroSkillRows.AddTalent(rows, id, skill.Value, id < FirstOfTeam ? "_petrol" : "_ember");
        }
    }
}
