using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// What people say, from files like this: by paragraph, one { speaker: text } after the other. The text may name its languages; nobody speaks
/// what has "" for its speaker. "cast" has the hero or monster of each name.
/// </summary>
[NotForScripts]
public sealed class TalkRows : IRowRule
{
    const string Cast = "cast", SameMusic = "1";
    const int LinesOfParagraph = 100, FirstMonster = 100_000, Hero = 1, Monster = 2, Shown = 1;
    const int Left = 1, Right = 2, Aside = 3;

    public string File => "talks.json";

    public void Make(JsonElement file, RuledRows rows)
    {
        var cast = file.GetProperty(Cast).EnumerateObject().ToDictionary(static member => member.Name, static member => member.Value.GetInt32());
        cast.Add("", 0);
        foreach (var talk in file.EnumerateObject().Where(static talk => talk.Name != Cast)) AddTalk(rows, cast, int.Parse(talk.Name, CultureInfo.InvariantCulture), talk.Value);
    }

    static void AddTalk(RuledRows rows, Dictionary<string, int> cast, int group, JsonElement talk)
    {
        JsonProperty[] lines = [.. talk.EnumerateArray().SelectMany(static line => line.EnumerateObject())];
        if (lines.Length is 0 or >= LinesOfParagraph) throw new InvalidDataException($"talk {group} has {lines.Length} lines");
        int[] speakers = [.. lines.Select(line => cast.TryGetValue(line.Name, out var who) ? who : throw new InvalidDataException($"talk {group}: \"{line.Name}\" is not in the cast"))];
        int[] first = [.. speakers.Where(static who => who > 0).Distinct().Take(2)];
        var (left, right, wasLeft) = (first.ElementAtOrDefault(0), first.ElementAtOrDefault(1), false);
        foreach (var (index, line) in lines.Index())
        {
            var speaker = speakers[index];
            // Who is new takes the place of the one who did not speak last.
            if (speaker > 0 && speaker != left && speaker != right) (left, right) = wasLeft ? (left, speaker) : (speaker, right);
            if (speaker > 0) wasLeft = speaker == left;
            var id = group * LinesOfParagraph + index + 1;
            rows.Add("scenario_localization", $"TALK_{id}", line.Value);
            rows.Add("talk_show_config", id, new
            {
                next_talkid = index == lines.Length - 1 ? 0 : id + 1, group = $"{group}", word = $"TALK_{id}", who_say = speaker == 0 ? Aside : wasLeft ? Left : Right,
                type = Kind(left), modetype = left > 0 ? Shown : 0, actor_id = left,
                right_type = Kind(right), right_modetype = right > 0 ? Shown : 0, right_actor_id = right, bg_music_name = SameMusic,
            });
        }
    }

    static int Kind(int who) => who < FirstMonster ? Hero : Monster;
}
