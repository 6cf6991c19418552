using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>
/// Lessons, from a file in each feature's folder. Each begins with one of its keys, in the order of the file, if its condition holds; the steps
/// follow one another. When the last one has been done the lesson's number is saved, and it does not come back. One that may begin "again" does,
/// until the first hour is over, which the "final" lesson ends. Files come in the order of their first numbers, and may name each other's "places".
///
/// In a step, "at" is what it points at: one of the "places", a path of nodes, or a kind of target with its number, like "building 103";
/// "says" is said beside it, by Ottilie or the lesson's "who", a hero. "slide" is how far the finger shows to drag. "go" moves the camera to a building, "wait" lasts as
/// long as the work on it, and "byHand" ends an automatic battle. Without its target an "optional" step is left out, and any other ends the lesson. One about a
/// building's "sign" shows that. What it points at only to be looked at ("look") takes no touch: any tap goes on.
///
/// Without keys a lesson begins in the city, and with "also" by one more key, at the board, which its first step points at. It can also begin there with the second step. One
/// with a "quest" leads on to it by itself, and once it is done, to its reward, where "paid" is said: what can be claimed comes before every other way. The key "inside" begins it
/// where the way there is over. A lesson about a new function comes back in the city, until the player has had it.
/// </summary>
[NotForScripts]
public sealed class LessonRows : IRowGenerator
{
    const string Places = "places", Board = LessonSteps.Board, Keys = "begins", Steps = "steps", Final = "final", Road = "road ", Home = "2_10002";
    internal const int StepsOfLesson = 100, Reward = 90;
    const int Rounds = 20, Waves = 3;

    static readonly string NewFunction = $"{(int)GuideTriggerType.NewFuncOpen}_", NewLevel = $"{(int)GuideTriggerType.BuingingLevelUp}_";

    /// <summary>The city, and the board when it is closed; the board when it is opened or a stage of the story is over.</summary>
    static readonly string[] inCity = [Home, "10_StageTaskWnd"], atBoard = ["3_StageTaskWnd", "10_HeroUpLevelWnd", "10_BarUIWnd", "10_CureRoomWnd", "13_1", "13_2", "13_3"];

    /// <summary>Of a level of the road: monsters, strong ones, and its boss.</summary>
    static readonly string[] battles = ["01", "02", "03", "99"];

    readonly List<JsonElement> files = [];
    readonly OrderedDictionary<string, List<int>> beginnings = [];
    /// <summary>The last lesson of the first hour. Whoever has had it finds his rewards himself.</summary>
    int graduation;
    string? firstQuest;

    public string File => "lessons.json";

    public void Make(JsonElement file, GeneratedRows rows) => files.Add(file.Clone());

    public void Finish(GeneratedRows rows)
    {
        if (files.Count == 0) return;
        var places = files.Where(static file => file.TryGetProperty(Places, out _)).SelectMany(static file => file.GetProperty(Places).EnumerateObject());
        var steps = new LessonSteps(rows, places.ToDictionary(static place => place.Name, static place => place.Value.GetString()!));
        JsonProperty[][] parts = [.. files.Select(LessonsOf).OrderBy(static lessons => lessons.Min(NumberOf))];
        graduation = parts.SelectMany(static lessons => lessons).Where(static lesson => lesson.Value.TryGetProperty(Final, out _)).Select(NumberOf).SingleOrDefault();
        if (graduation == 0) throw new InvalidDataException($"no lesson is \"{Final}\"");
        foreach (var lessons in parts) Add(steps, lessons);
        foreach (var (key, candidates) in beginnings) rows.Add("guide_trigger_config", key, new { show_type = candidates.OrderByDescending(static step => step % StepsOfLesson > Reward).ToArray() });
    }

    static JsonProperty[] LessonsOf(JsonElement file) => [.. file.EnumerateObject().Where(static lesson => lesson.Name != Places)];

    void Add(LessonSteps steps, JsonProperty[] lessons)
    {
        foreach (var lesson in lessons) Add(steps, lesson.Value, NumberOf(lesson));
    }

    static int NumberOf(JsonProperty lesson) => int.Parse(lesson.Name, CultureInfo.InvariantCulture);

    void Add(LessonSteps steps, JsonElement lesson, int number)
    {
        var first = number * StepsOfLesson + 1;
        var condition = lesson.Text("if");
        if (lesson.TryGetProperty("quest", out var quest))
        {
            condition = $"5({quest},{(int)TASK_STATE.UNFINISH}){(condition.Length > 0 ? "&" : "")}{condition}";
            AddReward(steps, lesson, first + Reward, $"{quest}");
        }
        JsonElement[] own = [.. lesson.GetProperty(Steps).EnumerateArray()];
        LessonStep[] way = quest.ValueKind == JsonValueKind.Undefined ? [] : WayTo($"{quest}");
        LessonStep[] all = [.. way, .. own.Select(LessonStep.Of).Select(step => step with { Who = lesson.Number("who") })];
        var isSaved = !lesson.TryGetProperty("again", out _);
        condition = $"{condition}{(condition.Length > 0 ? "&" : "")}25({(isSaved ? number : graduation)},0)";
        var begins = lesson.TryGetProperty(Keys, out var keys) ? keys.EnumerateArray().Select(static key => key.GetString()!).ToArray() : inCity;
        Begin(begins, first);
        if (Array.Exists(begins, static key => key.StartsWith(NewFunction, StringComparison.Ordinal))) Begin([Home], first);
        if (lesson.Text("also") is { Length: > 0 } also) Begin([also], first);
        if (begins == inCity && all.Length > 1) Begin(atBoard, first + 1);
        var isEnteredInside = lesson.Text("inside") is { Length: > 0 };
        if (isEnteredInside) Begin([lesson.Text("inside")], first + way.Length);
        steps.Add(first, all, condition, isSaved ? number : 0, NewsOf([.. begins, lesson.Text("also")]), isEnteredInside ? way.Length : 1);
    }

    /// <summary>The new function that a lesson tells of, if it begins with one, or that it tells of a building.</summary>
    static int NewsOf(string[] keys) =>
        Array.Find(keys, static key => key.StartsWith(NewFunction, StringComparison.Ordinal)) is { } function ? int.Parse(function[NewFunction.Length..], CultureInfo.InvariantCulture)
        : Array.Exists(keys, static key => key.StartsWith(NewLevel, StringComparison.Ordinal)) ? GuideManager.OfBuilding : 0;

    /// <summary>What comes next is looked for at the board once more: something else may have been done meanwhile.</summary>
    void AddReward(LessonSteps steps, JsonElement lesson, int first, string quest)
    {
        Begin([.. inCity, .. lesson.TryGetProperty("done", out var done) ? (string[])[done.GetString()!] : []], first);
        Begin(atBoard, first + 1);
        var way = WayTo(quest);
        way[1].Says = lesson.TryGetProperty("paid", out var line) ? line : default;
        steps.Add(first, way, $"5({quest},{(int)TASK_STATE.UNRECEIVED})&25({graduation},0)");
    }

    /// <summary>Nothing is dark any more once the player has been there for the first quest.</summary>
    LessonStep[] WayTo(string quest)
    {
        firstQuest ??= quest;
        return [new(Board) { From = "below" }, new($"quest {quest}") { IsKnown = quest != firstQuest }];
    }

    /// <summary>Any round, in every battle of a level of the road. The first foes are often gone before a second lesson has its turn.</summary>
    static string[] OnRoad(string level) => [.. battles.SelectMany(battle => Enumerable.Range(1, Waves).Select(wave => $"{(int)GuideTriggerType.BattleNewRoundStart}_{level}{battle}_{wave}_*"))];

    /// <summary>A star stands for any round of a battle.</summary>
    void Begin(string[] keys, int step)
    {
        foreach (var key in keys.SelectMany(static key => key.StartsWith(Road, StringComparison.Ordinal) ? OnRoad(key[Road.Length..]) : [key])
            .SelectMany(static key => key.EndsWith('*') ? Enumerable.Range(1, Rounds).Select(round => $"{key[..^1]}{round}") : [key]))
        {
            if (!beginnings.TryGetValue(key, out var candidates)) beginnings[key] = candidates = [];
            candidates.Add(step);
        }
    }
}
