/*
 * Describes the tabs of the task windows and works out their marks. The tabs are shared, fixed
 * objects that hold no progress: HasBadge and IsNew ask TaskManager at each read, so a window must
 * read them again after a change.
 */
using static Shared.TASK_TYPE;

namespace Client;

/// <param name="Title">The text key of the caption.</param>
public sealed record TaskTab(TASK_TYPE Type, string Title, string Icon)
{
    public static readonly TaskTab Stage = new(STAGE, "STAGETASK_TAB_0", "yeqian_icon_yingdijianshe");
    public static readonly TaskTab Branch = new(BRANCH, "STAGETASK_TAB_1", "yeqian_icon_zhixian");
    public static readonly TaskTab Activity = new(ACTIVITY, "TASK_TAB_3", "yeqian_icon_huodong");

    /// <summary>
    /// The order matters, because TaskWnd stores the selected tab as a position in this array.
    /// </summary>
    public static readonly TaskTab[] RegularTabs =
    [
        new(DAY_TASK, "TASK_TAB_0", "renwutubiao_meiriweixuanzhong"),
        new(WEEK_TASK, "TASK_TAB_1", "renwutubiao_meizhouweixuanzhong"),
        new(HEROTASK, "TASK_TAB_2", "renwutubiao_xianshi"),
    ];

    /// <summary>The badge means that a reward can be claimed, or that a hero's request is unanswered.</summary>
    public bool HasBadge => TaskManager.Instance is var tasks && Type switch
    {
        STAGE => tasks.StageTaskReceive(),
        BRANCH => tasks.HasClaimableBranch,
        HEROTASK => tasks.haveHeroTaskComplete() || tasks.HasHeroReward,
        ACTIVITY => tasks.showActivityTips(),
        _ => tasks.haveTaskComplete(tasks.getDataByType(Type)),
    };

    /// <summary>
    /// testBranchData is true for new or claimable side tasks. Excluding HasBadge removes the
    /// claimable case, so the badge wins when both apply.
    /// </summary>
    public bool IsNew => Type == BRANCH && !HasBadge && TaskManager.Instance.testBranchData();

    public static BaseIconTab Show(IEnumerable<TaskTab> tabs, Template template, Node window, Action<int> click) =>
        BaseIconTab.Create(template, window, click, [.. tabs.Select(static tab => (tab.Title, tab.Icon))]);
}
