using System.Text.Json;

namespace Shared;

/// <summary>Generates the positions of heroes in the town, and the words that they say there, from greetings.json.</summary>
[NotForScripts]
public sealed class GreetingRows : IRowGenerator
{
    public string File => "greetings.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var (free, lines) = (new List<int>(), file.GetProperty("lines").GetInt32());
        foreach (var hero in file.GetProperty("icons").EnumerateObject())
        {
            var proto = int.Parse(hero.Name);
            for (var line = 1; line <= lines; line++)
                rows.Add("hero_interaction_proto", LineIdOf(proto, line), new { tip_icon = $"glyph_{hero.Value.GetString()}_petrol", dialogstr = $"GREETING_{proto}" + (line == 1 ? "" : $"_{line}") });
            free.Add(proto);
        }
        foreach (var building in file.GetProperty("buildings").EnumerateObject())
        {
            int[] heroes = building.Value.Numbers("heroes");
            rows.Add("building_interaction_proto", building.Name, new
            {
                hero_protoIds = ForEachLine(heroes), hero_pos = ForEachLine(building.Value.Numbers("at")), interactionIds = Interactions(heroes),
                action_name = building.Value.GetProperty("action").GetString(),
            });
            free.RemoveAll(heroes.Contains);
        }
        for (var spot = 1; spot <= file.GetProperty("places").GetInt32(); spot++)
            rows.Add("buildingcity_interaction_proto", spot, new { hero_protoIds = ForEachLine(free), interactionIds = Interactions(free), action_name = file.GetProperty("action").GetString() });

        // Repeats a list with one value per hero, once for each line that the heroes can say. Interactions creates its IDs in the same order, so
        // equal indexes belong to the same hero.
        int[] ForEachLine(IEnumerable<int> each) => [.. Enumerable.Repeat(each, lines).SelectMany(static each => each)];
        int[] Interactions(IReadOnlyCollection<int> heroes) => [.. Enumerable.Range(1, lines).SelectMany(line => heroes.Select(hero => LineIdOf(hero, line)))];
    }

    static int LineIdOf(int hero, int line) => line == 1 ? hero : hero * 10 + line;
}
