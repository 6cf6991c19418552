using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// What people say, from files like this: by paragraph, one { speaker: text } after the other. Nobody speaks what
/// has "" for its speaker. "cast" has the hero or monster of each name. What "Pim?" says, somebody else of the team says when Pim has stayed at home.
/// Between what is said may stand
/// <code>
/// { "title": "Lamp Road" }    a title card
/// { "place": "camp" }         another picture behind those who speak; see scenario.assets
/// { "scene": 10002 }          a map in its stead
/// { "eyes": "close" }         or "open"
/// { "music": "BGM_Talk_Sad" }
/// { "?": "\"Yes.\" \"No.\"", "answers": [[…], […]] }    what the player may answer to the line above, and what follows from it
/// { "own": [[…], […], […], […]] }    what is said when the captain began with Rowan, Sir Aldous, Morwen or Juniper
/// </code>
/// </summary>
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
