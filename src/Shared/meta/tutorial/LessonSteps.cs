using System.Text.Json;
using static Shared.GuideDefine;

namespace Shared;

/// <summary>A step as written in the lesson files.</summary>
[NotForScripts]
sealed record LessonStep(string Target)
{
    public JsonElement Lines;
    public string Go = "", Wait = "", From = "above";
    public bool IsOptional, StopsAutoBattle, IsAboutMarker, IsExplanation, IsTargetKnown;
    public int Who;
    public int[] BubblePosition = noOffset, SlideOffset = noOffset;

    static readonly int[] noOffset = [0, 0];

    /// <summary>
    /// Whether the screen is not darkened, because the step's target is easy to find: a glowing button, a close button, or something that the player
    /// already knows.
    /// </summary>
    public bool HasNoMask => IsTargetKnown || Target is LessonSteps.Board or "prize" || Target.StartsWith("leave", StringComparison.Ordinal);

    public static LessonStep Of(JsonElement step) => new(step.Text("at"))
    {
        Lines = step.TryGetProperty("says", out var says) ? says
            : default, Go = step.Text("go"), Wait = step.Text("wait"), IsOptional = step.TryGetProperty("optional", out _), StopsAutoBattle = step.TryGetProperty("byHand", out _),
            IsAboutMarker = step.TryGetProperty("sign", out _), IsExplanation = step.TryGetProperty("look", out _), From = step.Text("from", "above"),
        // The player knows where to find quests, because an earlier lesson has shown the task board.
        IsTargetKnown = step.Text("at").StartsWith("quest", StringComparison.Ordinal),
        BubblePosition = Pair(step, "bubble"), SlideOffset = Pair(step, "slide"),
    };

    static int[] Pair(JsonElement step, string name) =>
        step.TryGetProperty(name, out var pair) ? [.. pair.EnumerateArray().Select(static each => each.GetInt32())] : noOffset;
}

/// <summary>Writes the steps and their texts to the tutorial's tables.</summary>
[NotForScripts]
sealed class LessonSteps(GeneratedRows rows, Dictionary<string, string> targetPaths)
{
    const int LineIdsPerStep = 10, FullScale = 1000;
    internal const string Board = "board";

    /// <summary>The finger's rotation and its offset from the target. The key is the side of the target on which the finger is shown.</summary>
    static readonly Dictionary<string, (int Turn, int X, int Y)> fingerPlacements = new()
    {
        ["above"] = (180, -66, 115), ["below"] = (0, 66, -115), ["left"] = (270, -115, -66), ["right"] = (90, 115, 66),
    };

    internal static readonly Dictionary<string, GuideAreaType> targets = new()
    {
        ["beads"] = GuideAreaType.BATTLE_UI, ["foe"] = GuideAreaType.BATTLE_TARGET_POS, ["building"] = GuideAreaType.BUILDING_POS, ["quest"] = GuideAreaType.STAGE_TASK,
        ["tab"] = GuideAreaType.STAGE_TASK_TAG, ["hero"] = GuideAreaType.EXPLORE_PREPARE_ICON, ["room"] = GuideAreaType.CURE_INDEX,
        ["side"] = GuideAreaType.STAGE_TASK_CELL, ["event"] = GuideAreaType.MAIN_UI_ACTIVITY,
        ["card"] = GuideAreaType.PACKET_HERO, ["member"] = GuideAreaType.HERO_PROTO_POS, ["gear"] = GuideAreaType.HERO_EQUIP_POS, ["robot"] = GuideAreaType.ROBOT_POS,
        ["amulet"] = GuideAreaType.AMULET_CHOOSE,
        ["item"] = GuideAreaType.PACKET_ITEM, ["bagTab"] = GuideAreaType.PACKET_TAG, ["bagRobot"] = GuideAreaType.PACKET_ROBOT, ["source"] = GuideAreaType.EQUIP_FROM_POS,
        ["plan"] = GuideAreaType.BUILDING_CREATE, ["site"] = GuideAreaType.BUILDING_CREATE_SURE, ["clock"] = GuideAreaType.BUILDING_SPEEDUP,
        ["material"] = GuideAreaType.BUILDING_CREATE_MATERIAL_POS, ["hurry"] = GuideAreaType.BUILDINGLEVELUP_SPEED, ["recipe"] = GuideAreaType.EQUIPMAKE_INDEX,
        ["bed"] = GuideAreaType.CURE_INDEX_SPEEDUP, ["remedy"] = GuideAreaType.CURE_HERO_FOOD,
        ["place"] = GuideAreaType.EXPLORE_SITE_POS, ["find"] = GuideAreaType.EXPLORE_STUFF_POS, ["errand"] = GuideAreaType.SALLY_BTN_POS, ["rival"] = GuideAreaType.MIRROR_INDEX,
        ["pupil"] = GuideAreaType.TRAINING_HERO,
        ["area"] = GuideAreaType.FROMDATA,
    };

    static readonly int[] noOffset = [0, 0];

    /// <summary>
    /// Moves the hole in the tutorial's dark mask up, so that the marker above a building is also visible. The tutorial applies the offset twice if
    /// the target is clickable, so the value is half of the intended distance.
    /// </summary>
    static readonly int[] buildingOffset = [0, 18];
    /// <summary>Replaces <see cref="buildingOffset"/> in steps about the marker above a building.</summary>
    static readonly int[] markerOffset = [0, 42];

    /// <param name="condition">The condition for starting the lesson. Applies to every step up to <paramref name="entry"/>, since the lesson can
    /// start with any of these steps.</param>
    /// <param name="lesson">The number under which the completed lesson is saved. 0 if the lesson repeats.</param>
    /// <param name="news">The ID of the new game feature that the lesson is about, or BuildingNews for a building. 0 for all other lessons.</param>
    /// <param name="entry">The index of the last step with which the lesson can start.</param>
    public void Add(int first, LessonStep[] steps, string condition, int lesson = 0, int news = 0, int entry = 1)
    {
        foreach (var (i, step) in steps.Index())
        {
            var isLast = i == steps.Length - 1;
            Add(first + i, step, i <= entry ? condition : "", (isLast ? 0 : first + i + 1, i == 1 && steps[0].Target == Board ? first : 0), isLast ? lesson : 0, i == 0 ? news : 0);
        }
    }

    void Add(int id, LessonStep step, string condition, (int After, int Instead) next, int lesson, int news)
    {
        var (kind, target) = TargetOf(step);
        var isRound = kind is GuideAreaType.BUILDING_POS or GuideAreaType.BATTLE_TARGET_POS;
        var hand = fingerPlacements[step.From];
        var isSlide = step.SlideOffset is not [0, 0];
        var (middle, size) = kind == GuideAreaType.FROMDATA ? AreaOf(target) : (noOffset, noOffset);
        var isOnlyWord = step.IsExplanation || kind == GuideAreaType.UNAREA && step.Wait.Length == 0;
        rows.Add("guide_show_config", id, new
        {
            type = (int)(step.Go.Length > 0 ? GuideShowType.ChooseBuilding : step.StopsAutoBattle ? GuideShowType.StopAutoBattle : GuideShowType.TouchArea), condition,
            next_show = next.After, fail_next_show = next.Instead,
            isneed_record = lesson == 0 ? 0 : 1, lesson, news, isoptional = step.IsOptional ? 1 : 0,
            trigger_event = (int)(step.Wait.Length > 0 ? GuideTriggerEvent.WITH_ACTION_DONOTHING : isOnlyWord ? GuideTriggerEvent.WITH_SMALLDIALOG
                : kind == GuideAreaType.BUILDING_POS ? GuideTriggerEvent.CHOOSE_BUILDING : GuideTriggerEvent.WITH_ACTION),
            trigger_wnd_name = step.Wait.Length > 0 ? GUIDE_WAIT_ACTION_BC + step.Wait : "", isforce = isOnlyWord ? 1 : 0,
            pos_type = (int)kind, widgit_path = target, areapos = middle, areawh = size, posoffset = kind != GuideAreaType.BUILDING_POS ? noOffset : step.IsAboutMarker
                ? markerOffset : buildingOffset, area_type = (int)(isRound ? GuideShowAreaType.FIXAREA : GuideShowAreaType.WIDGITAREA),
            arrow_type = (int)(isSlide ? GuideWordFingerType.FINGERSLIP : isRound ? GuideWordFingerType.FINGERANDCIRCLE : GuideWordFingerType.ONLYFINGER),
            arrow_scale = FullScale, arrow_dir = hand.Turn, arrow_off = (int[])[hand.X - step.SlideOffset[0] / 2, hand.Y - step.SlideOffset[1] / 2], arrow_slipdis = step.SlideOffset,
            mask_type = (int)(step.HasNoMask ? GuideMaskType.NULL : isRound ? GuideMaskType.CIRCLE : GuideMaskType.QUART),
            smalltalk = AddLines(id, step.Lines, step.Who), smalltalkpos = step.BubblePosition,
        });
    }

    (GuideAreaType Kind, string Target) TargetOf(LessonStep step)
    {
        if (step.Go.Length > 0) return (GuideAreaType.UNAREA, step.Go);
        if (step.Target.Length == 0) return (GuideAreaType.UNAREA, "");
        var at = targetPaths.GetValueOrDefault(step.Target, step.Target);
        if (at.Contains('/')) return (GuideAreaType.FROMWIGIT, at);
        return at.Split(' ', 2) is [var kind, ..] words && targets.TryGetValue(kind, out var known) ? (known, words.ElementAtOrDefault(1) ?? "")
            : throw new InvalidDataException($"a lesson points at the unknown target \"{at}\"");
    }

    /// <summary>Parses "x y width height", relative to the middle of the screen.</summary>
    static (int[] Middle, int[] Size) AreaOf(string words)
    {
        int[] numbers = [.. words.Split(' ').Select(static word =>
            int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : throw new InvalidDataException($"area: \"{word}\" is not a number"))];
        return numbers is [var x, var y, var width, var height] ? ([x, y], [width, height]) : throw new InvalidDataException($"an area needs four numbers, not \"{words}\"");
    }

    /// <summary>Adds the lines of text for a step's speech bubble. Returns the ID of the first line, or an empty string if there are none.</summary>
    string AddLines(int step, JsonElement says, int who)
    {
        if (says.ValueKind == JsonValueKind.Undefined) return "";
        JsonElement[] lines = says.ValueKind == JsonValueKind.Array ? [.. says.EnumerateArray()] : [says];
        foreach (var (i, line) in lines.Index())
        {
            var id = step * LineIdsPerStep + i + 1;
            rows.Add("localization", $"GUIDE_{id}", line);
            rows.Add("guide_smalltalk_config", id, new { talk = $"GUIDE_{id}", next_talkid = i == lines.Length - 1 ? 0 : id + 1, who });
        }
        return (step * LineIdsPerStep + 1).ToString(CultureInfo.InvariantCulture);
    }
}
