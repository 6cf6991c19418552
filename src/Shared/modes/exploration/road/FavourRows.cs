using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the rows for the events in favours.json. In such an event, the team's heroes react to the player's answer. The ID of an answer's result
/// is the event's ID × 10 + the number of the answer.
/// </summary>
[NotForScripts]
public sealed class FavourRows : IRowGenerator
{
    const string Texts = "localization";

    public string File => "favours.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var favour in file.EnumerateObject())
        {
            var (id, name) = (int.Parse(favour.Name, CultureInfo.InvariantCulture), $"FAVOUR_{favour.Name}");
            rows.Add(Texts, name + "_NAME", favour.Value.GetProperty("name"));
            rows.Add(Texts, name + "_DES", favour.Value.GetProperty("text"));
            var options = new List<string>();
            foreach (var answer in favour.Value.GetProperty("answers").EnumerateObject())
            {
                var result = AnswerReactions.ResultOf(id, options.Count + 1);
                options.Add($"FAVOUR_{result}_ANSWER");
                rows.Add(Texts, options[^1], answer.Name);
                rows.Add(Texts, $"FAVOUR_{result}_RESULT", answer.Value);
                rows.Add("explore_intimacy_result_proto", result, $"FAVOUR_{result}_RESULT");
            }
            rows.Add("explore_intimacy_proto", id, new { event_name_key = name + "_NAME", event_des_key = name + "_DES", options });
        }
    }
}
