using System.Text.Json;
using static Shared.GuideDefine;

namespace Shared;

/// <summary>
/// Generates the tutorial's lessons from the lessons.json of each feature. If several lessons can start, those that lead to a reward come first.
/// docs/lessons.md has examples.
/// </summary>
/// <remarks>
/// <code>
/// The fields of a lesson:
/// "begins"    the triggers; by default, the lesson starts in the city or at the task board
/// "also"      another trigger
/// "if"        the condition for starting the lesson, see GuideCondition
/// "who"       the hero who speaks; by default, Ottilie
/// "again"     the lesson can start again until the "final" lesson has been completed
/// "final"     marks the last lesson of the first hour
/// "steps"     the steps in their order
/// Additional fields of a lesson that explains a quest:
/// "quest"     the quest; adds two steps at the start, in which the player opens the task board and chooses the quest
/// "inside"    a trigger that skips these two steps
/// "paid"      the text for claiming the quest's reward
/// "done"      another trigger for the steps that lead to the quest's reward
/// The fields of a step:
/// "at"        the target: one of the "places", a path of nodes, or a type and a number, such as "building 103"
/// "from"      the side of the target on which the finger is shown; by default, "above"
/// "slide"     the distance that the finger moves to show how to drag
/// "says"      the text of the speech bubble
/// "bubble"    the position of the speech bubble
/// "look"      the step only explains the target, and any click continues
/// "optional"  if the target is missing, the next step starts; without this field, the lesson ends
/// "sign"      the step is about the marker above a building
/// "go"        the building to which the camera moves
/// "wait"      the building on which the work must end before the next step starts
/// "byHand"    ends an automatic battle
/// </code>
/// </remarks>
[NotForScripts]
public sealed class LessonRows : IRowGenerator
{
    // Keys in the lesson files
    const string PlacesKey = "places", TriggersKey = "begins", StepsKey = "steps", FinalKey = "final";
    const string Board = LessonSteps.Board, RoadPrefix = "road ", HomeTrigger = "2_10002";
    internal const int StepIdsPerLesson = 100, Reward = 90;
    /// <summary>
    /// The value of the column "news" for lessons about a building. For lessons about a new game feature, this column contains the feature's ID.
    /// </summary>
    internal const int BuildingNews = -1;
    const int MaxRounds = 20, MaxWaves = 3;

    static readonly string NewFunction = $"{(int)GuideTriggerType.NewFuncOpen}_", NewLevel = $"{(int)GuideTriggerType.BuingingLevelUp}_";

    /// <summary>For lessons that define no triggers: the triggers that start a lesson at its first step, which points at the task board.</summary>
    static readonly string[] cityTriggers = [HomeTrigger, "10_StageTaskWnd"];
    /// <summary>
    /// For lessons that define no triggers: the triggers that start a lesson at its second step. The first step only asks the player to open the task
    /// board. At these events, the task board is usually open already.
    /// </summary>
    static readonly string[] boardTriggers = ["3_StageTaskWnd", "10_HeroUpLevelWnd", "10_BarUIWnd", "10_CureRoomWnd", "13_1", "13_2", "13_3"];

    /// <summary>
    /// The last two digits in the IDs of a level's battles: 01 and 02 against ordinary monsters, 03 against strong ones, and 99 against the boss.
    /// </summary>
    static readonly string[] battleSuffixes = ["01", "02", "03", "99"];

    readonly List<JsonElement> files = [];
    readonly OrderedDictionary<string, List<int>> stepsByTrigger = [];
    /// <summary>The last lesson of the first hour. After it, players find their rewards without help.</summary>
    int finalLesson;
    string? firstQuest;

    public string File => "lessons.json";

    public void Make(JsonElement file, GeneratedRows rows) => files.Add(file.Clone());

    public void Finish(GeneratedRows rows)
    {
        if (files.Count == 0) return;
        var targets = files.Where(static file => file.TryGetProperty(PlacesKey, out _)).SelectMany(static file => file.GetProperty(PlacesKey).EnumerateObject());
        var steps = new LessonSteps(rows, targets.ToDictionary(static target => target.Name, static target => target.Value.GetString()!));
        JsonProperty[][] parts = [.. files.Select(LessonsOf).OrderBy(static lessons => lessons.Min(NumberOf))];
        finalLesson = parts.SelectMany(static lessons => lessons).Where(static lesson => lesson.Value.TryGetProperty(FinalKey, out _)).Select(NumberOf).SingleOrDefault();
        if (finalLesson == 0) throw new InvalidDataException($"no lesson is marked as \"{FinalKey}\"");
        foreach (var lessons in parts) Add(steps, lessons);
        foreach (var (key, candidates) in stepsByTrigger)
            rows.Add("guide_trigger_config", key, new { show_type = candidates.OrderByDescending(static step => step % StepIdsPerLesson > Reward).ToArray() });
    }

    static JsonProperty[] LessonsOf(JsonElement file) => [.. file.EnumerateObject().Where(static lesson => lesson.Name != PlacesKey)];

    void Add(LessonSteps steps, JsonProperty[] lessons)
    {
        foreach (var lesson in lessons) Add(steps, lesson.Value, NumberOf(lesson));
    }

    static int NumberOf(JsonProperty lesson) => int.Parse(lesson.Name, CultureInfo.InvariantCulture);

    void Add(LessonSteps steps, JsonElement lesson, int number)
    {
        var first = number * StepIdsPerLesson + 1;
        var condition = lesson.Text("if");
        if (lesson.TryGetProperty("quest", out var quest))
        {
            condition = $"5({quest},{(int)TASK_STATE.UNFINISH}){(condition.Length > 0 ? "&" : "")}{condition}";
            AddReward(steps, lesson, first + Reward, $"{quest}");
        }
        JsonElement[] ownSteps = [.. lesson.GetProperty(StepsKey).EnumerateArray()];
        LessonStep[] stepsToQuest = quest.ValueKind == JsonValueKind.Undefined ? [] : StepsToQuest($"{quest}");
        LessonStep[] all = [.. stepsToQuest, .. ownSteps.Select(LessonStep.Of).Select(step => step with { Who = lesson.Number("who") })];
        var isSaved = !lesson.TryGetProperty("again", out _);
        condition = $"{condition}{(condition.Length > 0 ? "&" : "")}25({(isSaved ? number : finalLesson)},0)";
        var begins = lesson.TryGetProperty(TriggersKey, out var keys) ? keys.EnumerateArray().Select(static key => key.GetString()!).ToArray() : cityTriggers;
        AddTriggers(begins, first);
        if (Array.Exists(begins, static key => key.StartsWith(NewFunction, StringComparison.Ordinal))) AddTriggers([HomeTrigger], first);
        if (lesson.Text("also") is { Length: > 0 } also) AddTriggers([also], first);
        if (begins == cityTriggers && all.Length > 1) AddTriggers(boardTriggers, first + 1);
        var isEnteredInside = lesson.Text("inside") is { Length: > 0 };
        if (isEnteredInside) AddTriggers([lesson.Text("inside")], first + stepsToQuest.Length);
        steps.Add(first, all, condition, isSaved ? number : 0, NewsOf([.. begins, lesson.Text("also")]), isEnteredInside ? stepsToQuest.Length : 1);
    }

    /// <summary>
    /// Returns the ID of the game feature that starts the lesson when it is unlocked. Returns BuildingNews if a building starts the lesson, and 0 for
    /// all other lessons.
    /// </summary>
    static int NewsOf(string[] keys) =>
        Array.Find(keys, static key => key.StartsWith(NewFunction, StringComparison.Ordinal)) is { } function ? int.Parse(function[NewFunction.Length..], CultureInfo.InvariantCulture)
        : Array.Exists(keys, static key => key.StartsWith(NewLevel, StringComparison.Ordinal)) ? BuildingNews : 0;

    /// <summary>
    /// Adds the steps that lead to a quest's reward. They start at the task board, since the player may have done something else after completing the
    /// quest.
    /// </summary>
    void AddReward(LessonSteps steps, JsonElement lesson, int first, string quest)
    {
        AddTriggers([.. cityTriggers, .. lesson.TryGetProperty("done", out var done) ? (string[])[done.GetString()!] : []], first);
        AddTriggers(boardTriggers, first + 1);
        var stepsToQuest = StepsToQuest(quest);
        stepsToQuest[1].Lines = lesson.TryGetProperty("paid", out var line) ? line : default;
        steps.Add(first, stepsToQuest, $"5({quest},{(int)TASK_STATE.UNRECEIVED})&25({finalLesson},0)");
    }

    /// <summary>
    /// Returns the steps that lead to a quest. For the first quest, the screen is darkened around the target. Later targets need no highlight,
    /// because the player already knows the task board.
    /// </summary>
    LessonStep[] StepsToQuest(string quest)
    {
        firstQuest ??= quest;
        return [new(Board) { From = "below" }, new($"quest {quest}") { IsTargetKnown = quest != firstQuest }];
    }

    /// <summary>
    /// Returns triggers for every round in all battles of a level. One trigger would not be enough, because another lesson may be shown first, and
    /// the first enemies are often defeated by then.
    /// </summary>
    static string[] BattleTriggersOf(string level) =>
        [.. battleSuffixes.SelectMany(battle => Enumerable.Range(1, MaxWaves).Select(wave => $"{(int)GuideTriggerType.BattleNewRoundStart}_{level}{battle}_{wave}_*"))];

    /// <summary>Registers the step for each of the triggers. A trigger that ends with "*" applies to all rounds of a battle.</summary>
    void AddTriggers(string[] keys, int step)
    {
        foreach (var key in keys.SelectMany(static key => key.StartsWith(RoadPrefix, StringComparison.Ordinal) ? BattleTriggersOf(key[RoadPrefix.Length..]) : [key])
            .SelectMany(static key => key.EndsWith('*') ? Enumerable.Range(1, MaxRounds).Select(round => $"{key[..^1]}{round}") : [key]))
        {
            if (!stepsByTrigger.TryGetValue(key, out var candidates)) stepsByTrigger[key] = candidates = [];
            candidates.Add(step);
        }
    }
}
