/*
 * Turns greetings.json into rows of three tables: what each hero says, who can stand at each
 * building, and who can stand in the streets. The order of the steps matters, because the heroes
 * left over from the first two form the list for the streets.
 */
using System.Text.Json;

namespace Client;

/// <summary>Who stands where in the city, and what the heroes say there, from greetings.json.</summary>
[NotForScripts]
public sealed class GreetingRows : IRowRule
{
    public string File => "greetings.json";

    public void Make(JsonElement file, RuledRows rows)
    {
        var free = new List<int>();
        foreach (var hero in file.GetProperty("icons").EnumerateObject())
        {
            // The hero's number is also the ID of the greeting, so the rows below can use one list
            // for both heroes and interactions.
            rows.Add("hero_interaction_proto", hero.Name, new { tip_icon = $"glyph_{hero.Value.GetString()}_petrol", dialogstr = $"GREETING_{hero.Name}" });
            free.Add(int.Parse(hero.Name));
        }
        foreach (var building in file.GetProperty("buildings").EnumerateObject())
        {
            int[] heroes = Numbers(building.Value, "heroes");
            rows.Add("building_interaction_proto", building.Name, new
            {
                hero_protoIds = heroes, hero_pos = Numbers(building.Value, "at"), interactionIds = heroes, action_name = building.Value.GetProperty("action").GetString(),
            });
            // A hero listed for a building is not offered a place in the streets.
            free.RemoveAll(heroes.Contains);
        }
        // Places count from 1, so a value of 3 gives the rows 1, 2 and 3, which share the same
        // candidates.
        for (var place = 1; place <= file.GetProperty("places").GetInt32(); place++)
            rows.Add("buildingcity_interaction_proto", place, new { hero_protoIds = free, interactionIds = free, action_name = file.GetProperty("action").GetString() });
    }

    static int[] Numbers(JsonElement owner, string name) => [.. owner.GetProperty(name).EnumerateArray().Select(number => number.GetInt32())];
}
