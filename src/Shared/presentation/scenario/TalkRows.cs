using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the talks. The file has a list of { speaker: text } for each talk. Text with "" as its speaker is a thought or a narration. "cast" maps
/// names to heroes and monsters. If a name ends with a question mark, such as "Pim?", another member of the team speaks when Pim is not in it. A talk
/// can also contain the entries below.
/// </summary>
/// <remarks>
/// <code>
/// { "title": "Lamp Road" }    a title card
/// { "place": "camp" }         another background image, see scenario.assets
/// { "scene": 10002 }          a 3D scene as the background
/// { "eyes": "close" }         or "open"
/// { "music": "BGM_Talk_Sad" }
/// { "?": "\"Yes.\" \"No.\"", "answers": [[…], […]] }    answers to the previous line, and the lines that follow each of them
/// { "own": [[…], […], […], […]] }    lines for players whose first hero was Rowan, Sir Aldous, Morwen or Juniper
/// </code>
/// </remarks>
[NotForScripts]
public sealed class TalkRows : IRowGenerator
{
    const string Cast = "cast";

    public string File => "talks.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var cast = file.GetProperty(Cast).EnumerateObject().ToDictionary(static member => member.Name, static member => member.Value.GetInt32());
        foreach (var talk in file.EnumerateObject().Where(static talk => talk.Name != Cast))
            new TalkWriter(rows, cast, int.Parse(talk.Name, CultureInfo.InvariantCulture)).Write(talk.Value);
    }
}
