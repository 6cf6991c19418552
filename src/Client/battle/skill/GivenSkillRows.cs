using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>The rows of skills that are simply there for a while: from a hero's robot, or from the road for the whole team.</summary>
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
