using System.Text.Json;
using static Shared.ScenarioTalkDefine;

namespace Shared;

/// <summary>Converts a talk from its JSON file into rows of the talk tables.</summary>
sealed class TalkWriter(GeneratedRows rows, Dictionary<string, int> cast, int group)
{
    const int LineIdsPerTalk = 100, FirstMonster = 100_000, ShownMode = 1;
    const string Question = "?", Answers = "answers", OwnHero = "own", KeepCurrent = "1";
    const char ReplaceableMark = '?';

    int left, right;
    bool isLastSpeakerLeft;
    string music = KeepCurrent, picture = "";
    /// <summary>
    /// The IDs of heroes who may be missing from the player's team. If one of them is missing, another hero of the team speaks instead.
    /// </summary>
    HashSet<int> replaceableHeroes = [];

    public void Write(JsonElement talk)
    {
        var count = Count(talk);
        if (count is 0 or >= LineIdsPerTalk) throw new InvalidDataException($"talk {group} has {count} lines");
        replaceableHeroes = [.. Lines(talk).Where(static line => line.Name.Length > 1 && line.Name.EndsWith(ReplaceableMark)).Select(SpeakerOf)];
        // Finds the two speakers who are visible when the talk starts. Ignores all lines from the point where the talk first depends on the player's
        // starting hero.
        int[] first = [.. talk.EnumerateArray().TakeWhile(static entry => !entry.TryGetProperty(OwnHero, out _)).SelectMany(Speakers).Where(static speaker => speaker > 0).Distinct().Take(2)];
        (left, right) = (first.ElementAtOrDefault(0), first.ElementAtOrDefault(1));
        Write(talk, group * LineIdsPerTalk + 1, after: 0);
    }

    /// <summary>
    /// Writes the lines of a talk, or of an answer. Each line leads to the next one. The last line of an answer leads to the line after the question.
    /// </summary>
    /// <param name="after">The ID of the line that follows the last one. 0 if the talk ends there.</param>
    void Write(JsonElement talk, int id, int after)
    {
        JsonElement[] entries = [.. talk.EnumerateArray()];
        for (var i = 0; i < entries.Length; i++)
        {
            if (entries[i].TryGetProperty(OwnHero, out var ways))
            {
                var behind = id + Count(entries[i]);
                WriteHeroLines(id, ways, i + 1 < entries.Length ? behind : after);
                id = behind;
                continue;
            }
            var end = id + Count(entries[i]);
            var choice = i + 1 < entries.Length && entries[i + 1].TryGetProperty(Question, out _) ? entries[++i] : (JsonElement?)null;
            var following = end + (choice is { } element ? Count(element) : 0);
            var then = i + 1 < entries.Length ? following : after;
            foreach (var line in entries[choice is null ? i : i - 1].EnumerateObject())
                if (WriteLine(id, line, id + 1 < end ? id + 1 : choice is null ? then : -1)) id++;
            if (choice is { } question) WriteChoice(end - 1, question, then);
            id = following;
        }
    }

    void WriteChoice(int id, JsonElement choice, int after)
    {
        rows.Add("scenario_localization", $"ANSWERS_{id}", choice.GetProperty(Question));
        rows.Add("option_show_config", id, new { options = $"ANSWERS_{id}", next_talk_ids = WriteAnswers(id + 1, choice.GetProperty(Answers), after) });
    }

    /// <summary>
    /// Adds an entry without text, at which the dialogue branches. Each starting hero has different lines. If the player's starting hero is not in
    /// the team, the dialogue skips all of these lines.
    /// </summary>
    void WriteHeroLines(int id, JsonElement ways, int after)
    {
        Add(id, -1, TalkOpenType.NormalTalk, null);
        rows.Add("option_show_config", id, new { options = "", next_talk_ids = WriteAnswers(id + 1, ways, after).Append(NextLineId(after)) });
    }

    static int NextLineId(int line) => line > 0 ? line : -1;

    /// <summary>
    /// Writes the lines that follow each answer. Returns the ID of the first of these lines for each answer. Every answer starts with the two
    /// speakers who were visible during the question.
    /// </summary>
    List<int> WriteAnswers(int id, JsonElement answers, int after)
    {
        var before = (left, right, isLastSpeakerLeft);
        List<int> starts = [];
        foreach (var answer in answers.EnumerateArray())
        {
            ShowBothSpeakers(answer);
            var count = Count(answer);
            starts.Add(count > 0 ? id : NextLineId(after));
            if (count > 0) Write(answer, id, after);
            id += count;
            (left, right, isLastSpeakerLeft) = before;
        }
        return starts;
    }

    /// <summary>
    /// After the player's answer, a visible speaker may talk to an invisible one. Both must be visible from the first line after the answer.
    /// </summary>
    void ShowBothSpeakers(JsonElement talk)
    {
        if (Speakers(talk).Where(static speaker => speaker > 0).Distinct().Take(2).ToArray() is not [var first, var second]) return;
        if (first == left) right = second;
        else if (first == right) left = second;
    }

    /// <returns>Whether the entry needs its own row in the table. Some entries, such as music, only change the line after them.</returns>
    bool WriteLine(int id, JsonProperty line, int next)
    {
        switch (line.Name)
        {
            case "music":
                music = line.Value.GetString()!;
                return false;
            case "title":
                Add(id, next, TalkOpenType.ShowTitle, line.Value);
                return true;
            case "eyes":
                var effect = line.Value.GetString() == "open" ? TalkEffectType.OpenEye : TalkEffectType.CloseEye;
                Add(id, next, TalkOpenType.OpenMove, null, effect: $"{(int)effect}");
                return true;
            case "place":
                picture = line.Value.GetString()!;
                Add(id, next, TalkOpenType.ChangeTalk, null);
                picture = KeepCurrent;
                return true;
            case "scene":
                picture = $"{line.Value.GetInt32()}";
                Add(id, next, TalkOpenType.ThreeDSenve, null);
                picture = KeepCurrent;
                return true;
            default:
                Add(id, next, SideOf(SpeakerOf(line)), line.Value);
                return true;
        }
    }

    void Add(int id, int next, TalkOpenType kind, JsonElement? word, string effect = "")
    {
        if (word is { } text) rows.Add("scenario_localization", $"TALK_{id}", text);
        rows.Add("talk_show_config", id, new
        {
            next_talkid = next, option_id = next < 0 ? id : 0, group = $"{group}", word = word is null ? "" : $"TALK_{id}", who_say = (int)kind,
            type = KindOf(left), modetype = ModeOf(left), actor_id = left,
            right_type = KindOf(right), right_modetype = ModeOf(right), right_actor_id = right,
            action = SpeakAction, face_action = "idle", mouse_action = "speek", bg_tex_name = picture, bg_music_name = music, bg_effect = effect,
        });
        music = KeepCurrent;
    }

    /// <summary>
    /// Returns the side on which a speaker appears. A new speaker replaces one of the two visible speakers: the one who did not speak last.
    /// </summary>
    TalkOpenType SideOf(int speaker)
    {
        if (speaker == 0) return TalkOpenType.ASIDE;
        if (speaker != left && speaker != right) (left, right) = isLastSpeakerLeft ? (left, speaker) : (speaker, right);
        isLastSpeakerLeft = speaker == left;
        return isLastSpeakerLeft ? TalkOpenType.LEFT : TalkOpenType.RIGHT;
    }

    int SpeakerOf(JsonProperty line) => line.Name.Length == 0 ? 0
        : cast.TryGetValue(line.Name.TrimEnd(ReplaceableMark), out var speaker) ? speaker : throw new InvalidDataException($"talk {group}: \"{line.Name}\" is not in the cast");

    IEnumerable<int> Speakers(JsonElement talk) => Lines(talk).Where(static line => line.Name.Length == 0 || !char.IsLower(line.Name[0])).Select(SpeakerOf);

    /// <summary>Returns the number of table rows that a part of the talk needs. Music needs no row of its own.</summary>
    static int Count(JsonElement element) => Lines(element).Count(static line => line.Name != "music");

    static IEnumerable<JsonProperty> Lines(JsonElement element) => element.ValueKind == JsonValueKind.Array ? element.EnumerateArray().SelectMany(Lines)
        : element.TryGetProperty(Answers, out var answers) ? Lines(answers)
        : element.TryGetProperty(OwnHero, out var ways) ? [.. element.EnumerateObject(), .. Lines(ways)] : element.EnumerateObject();

    int ModeOf(int speaker) => speaker == 0 ? 0 : replaceableHeroes.Contains(speaker) ? ReplaceableMode : ShownMode;

    static int KindOf(int speaker) => (int)(speaker < FirstMonster ? MODETYPE.HERO : MODETYPE.MONSTER);
}
