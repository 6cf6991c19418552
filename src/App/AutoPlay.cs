using System.Numerics;
using Client;
using Engine;
using StandIn;

namespace App;

/// <summary>Plays longer parts of the game for an input script: battles, explorations and lessons.</summary>
sealed class AutoPlay(ScriptedPlayer player)
{
    /// <summary>A position in a corner of the screen. Most windows close if the player taps there, outside the window.</summary>
    static readonly Vector2 corner = new(-660, -370);

    int lessonStep;
    /// <summary>
    /// All tutorial steps that the player has reached so far. The current step does not show which others are done, since the order of the steps
    /// depends on the player's progress in the exploration.
    /// </summary>
    readonly HashSet<int> seenSteps = [];
    bool needsTraining;
    Node? lastTarget;

    /// <summary>
    /// Whether the player is exploring. During this time, <see cref="Explore"/> answers the game's ordinary dialogs, and the input script ignores
    /// them.
    /// </summary>
    public bool IsExploring { get; private set; }

    public static bool IsLoading => Global.loadingMgr?.ActiveTypes.Any() != false;

    /// <summary>Waits until the game has started. Before that, there are no levels to explore, and the player's level is unknown.</summary>
    static IEnumerable<object?> WaitForGame()
    {
        while (Global.gameState != GameState.GAMING || IsLoading) yield return "the game does not start";
    }

    /// <summary>Plays a battle to its end. Taps close the dialogues, explanations and windows that open before and during the battle.</summary>
    public IEnumerable<object?> Fight()
    {
        while (!BattleManager.Instance.IsInbattle)
        {
            if (BattleManager.Instance.IsInbattleScene && PopWindowManager.Instance.isHaveOpenWnd()) yield return player.Tap(Vector2.Zero);
            yield return FollowLesson();
            yield return "no battle begins";
        }
        yield return player.Stop("battle");
        while (BattleManager.Instance.IsInbattleScene)
        {
            yield return FollowLesson();
            if (FindLinkedBeads() is var (first, last))
            {
                yield return player.Drag(first, last);
                player.RecordProgress();
                continue;
            }
            if (PopWindowManager.Instance.isHaveOpenWnd()) yield return player.Tap(Vector2.Zero);
            yield return "the battle does not continue";
        }
    }

    /// <summary>Plays the next exploration level. Starts and ends in the city.</summary>
    /// <param name="isAuto">Whether the heroes fight automatically.</param>
    public IEnumerable<object?> Explore(bool isAuto)
    {
        yield return WaitForGame();
        var (lastWindow, hasEnded) = ("", false);
        (IsExploring, needsTraining) = (true, isAuto);
        while (!hasEnded || !ExplorationBot.IsInCity || IsLoading)
        {
            if (!hasEnded && !IsChoosingLevel) yield return FollowLesson();
            if (isAuto && BattleManager.Instance.IsInbattle)
            {
                UICenterManager.Instance.SetIsAuto(true);
                player.RecordProgress();
            }
            hasEnded |= ExplorationBot.IsVisible(WndNameDefine.EXPLORE_FIN_WND);
            var window = PopWindowManager.Instance.Names.LastOrDefault(ExplorationBot.IsVisible) ?? (BattleManager.Instance.IsInbattle ? "battle" : "");
            // Waits for the node that the tutorial points at, since it may not exist yet.
            if (IsInCityLesson) yield return $"the lesson does not continue after step {lessonStep}";
            else if (!isAuto && FindLinkedBeads() is var (first, last))
            {
                yield return player.Drag(first, last);
                player.RecordProgress();
            }
            else if (window != lastWindow)
            {
                if (window.Length > 0 && !IsLoading) yield return player.Stop(window);
                lastWindow = window;
                player.RecordProgress();
            }
            else yield return TapNext();
        }
        IsExploring = false;
    }

    IEnumerable<object?> TapNext()
    {
        var target = ExplorationBot.Next();
        // Trains the heroes before they explore the next level. Otherwise, the player could lose the same battle again and again, until no gold is
        // left for healing.
        if (needsTraining && target?.Name == "explore")
        {
            needsTraining = false;
            PopWindowManager.Instance.open(WndNameDefine.HEROLEVELUP_WND, [OpenHeroUpType.BREAK]);
            yield break;
        }
        if (target is not null)
        {
            if (target != lastTarget) player.RecordProgress();
            lastTarget = target;
            yield return player.Tap(target);
        }
        else if (PopWindowManager.Instance.isHaveOpenWnd() && !IsLoading) yield return player.Tap(corner);
        yield return "the exploration does not continue";
    }

    /// <summary>
    /// Whether the player is choosing an exploration level and no lesson is running. TutorialBot must not act during this time, since it would close
    /// the window.
    /// </summary>
    static bool IsChoosingLevel => !GuideManager.Instance.getIsGuiding() && PopWindowManager.Instance.IsFullyOpen(WndNameDefine.EXPLORE_CAHPTER_WND);

    static bool IsInCityLesson => GuideManager.Instance.getIsGuiding() && DialogManager.Instance.CommonDialog is null
        && !BattleManager.Instance.IsInbattleScene && !ExploreManager.Instance.GetIsExploreScene();

    /// <summary>Plays exploration levels with automatic battles until the player has reached the given player level.</summary>
    public IEnumerable<object?> PlayToLevel(int level)
    {
        yield return WaitForGame();
        while (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < level) yield return Explore(isAuto: true);
    }

    /// <summary>Follows the tutorial's lessons until the given step is done.</summary>
    public IEnumerable<object?> Learn(int lastStep)
    {
        while (!seenSteps.Contains(lastStep) || GuideManager.Instance.CurrentStep == lastStep)
        {
            yield return $"the lesson does not continue after step {lessonStep}";
            yield return FollowLesson();
        }
    }

    IEnumerable<object?> FollowLesson()
    {
        if (TutorialBot.Next() is null) yield break;
        if (GuideManager.Instance.CurrentStep is not 0 and var step && step != lessonStep)
        {
            lessonStep = step;
            seenSteps.Add(step);
            yield return player.Stop($"lesson-{step}");
            player.RecordProgress();
        }
        if (TutorialBot.Next() is var (from, to)) yield return player.Drag(from, to);
    }

    /// <summary>
    /// Finds the rightmost group of neighbouring beads that belong to the same hero. Returns the positions of its first and its last bead, between
    /// which the player can drag. Null while the player cannot choose beads.
    /// </summary>
    static (Vector2 First, Vector2 Last)? FindLinkedBeads()
    {
        // This window shows the details of a fighter. While the window is open, the battle is paused, and the player cannot choose beads.
        if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_CHECKINFO_WND)) return null;
        if (BattleManager.Instance.p_BattleCore is not { GetIsCanChooseUnit: true, IsInSelfChooseSkillCommand: true } || !UICenterManager.Instance.GetUnitIsRemoveAndCreateActionFin())
            return null;
        BattleCommandUnitSetCell[] row = [.. UIManager.Instance.mainUILayer!.GetAll<BattleCommandUnitSetCell>().OrderByDescending(static cell => cell.Node.Position.X)];
        if (row.Length == 0) return null;
        var last = row.TakeWhile(cell => cell.GetData().p_unit_param == row[0].GetData().p_unit_param).Last();
        return (Hand.Middle(row[0].GetUnitWidget().Node), Hand.Middle(last.GetUnitWidget().Node));
    }
}
