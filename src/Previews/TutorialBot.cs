using System.Numerics;
using Engine;

namespace StandIn;

/// <summary>Finds where a player who follows the tutorial would tap next. For tests and automatic play.</summary>
public static class TutorialBot
{
    /// <summary>A position on the screen that never has a button. A tap there closes popups and continues conversations.</summary>
    static readonly Vector2 emptyPosition = new(0, -230);

    /// <summary>Returns the positions where the next touch begins and ends. Null while the player has to wait.</summary>
    public static (Vector2 From, Vector2 To)? Next()
    {
        if (LoadingManager.Instance.ActiveTypes.Any()) return null;
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.BAR_SINGLEDRAW_WND) is { } guest)
            return NextButtonOf(guest.Node) is { } position ? (position, position) : null;
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.SCENARIO_OPTION_WND)?.Node.GetAll<ScenarioOptionCell>() is [var option, ..])
            return (Hand.Middle(option.Node), Hand.Middle(option.Node));
        if (((string[])[WndNameDefine.BOX_REWARD_SUCCESS_WND, WndNameDefine.SCENARIOTALK_WND_NAME]).Any(PopWindowManager.Instance.IsFullyOpen))
            return (emptyPosition, emptyPosition);
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDLEVELUP_WND)?.Node.FindDescendant("closeBtn") is { } close)
            return (Hand.Middle(close), Hand.Middle(close));
        var guide = GuideManager.Instance;
        if (!guide.getIsGuiding() && PopWindowManager.Instance.IsFullyOpen(WndNameDefine.STAGETASK_WND))
            return NextTaskTap(PopWindowManager.Instance.getWndByname(WndNameDefine.STAGETASK_WND)!.Node);
        if (!guide.getIsGuiding() && SceneManager.Instance.P_IsInMainCity
            && PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_CAHPTER_WND)?.Node.FindDescendant("closebgsp") is { ActiveInHierarchy: true } back)
            return (Hand.Middle(back), Hand.Middle(back));
        if (!guide.getIsGuiding() || (PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME) as GuideWnd)?.Wanted is not { } area) return null;
        // If the tutorial points at beads in a battle, drags from the first bead to the last one. Everything else only needs a tap.
        var half = guide.GetIsInFixUnitGuide() ? new Vector2(area.Width / 2 - area.Height / 2, 0) : Vector2.Zero;
        return (area.Center - half, area.Center + half);
    }

    /// <summary>
    /// Returns the next tap in the task window. The tap claims the reward of a finished task. If there is no finished task, the tap closes the
    /// window. Called while the tutorial shows no hint.
    /// </summary>
    static (Vector2 From, Vector2 To)? NextTaskTap(Node board)
    {
        var due = board.GetAll<TaskRowCell>().FirstOrDefault(static row => row.Node.ActiveInHierarchy && !row.IsLeaving && row.GetData() is TaskVo { p_state: TASK_STATE.UNRECEIVED });
        return (due?.GetGuideArea().Node ?? board.FindDescendant("closebgsp")) is { ActiveInHierarchy: true } button ? (Hand.Middle(button), Hand.Middle(button)) : null;
    }

    /// <summary>Returns the next button in the window that introduces a new hero.</summary>
    static Vector2? NextButtonOf(Node guest) =>
        ((string[])["chooseBtn", "sureBtn", "nextcollider"]).Select(guest.FindDescendant).FirstOrDefault(static button => button is { ActiveInHierarchy: true }) is { } button
            ? Hand.Middle(button) : null;
}
