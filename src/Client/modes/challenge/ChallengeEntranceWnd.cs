/*
 * Shows the game modes in two tabs, permanent and temporary, which share one grid. The tab bar
 * reports a choice to SetChooseTab, which stores it and refills the grid through UpdateContent.
 * IsListed decides which modes belong to the current tab. While the window is open, ExploreManager
 * calls UpdateTipShow when a badge changes, and also UpdateContent when a temporary mode begins or
 * ends.
 */
using static Shared.ExploreDefine;

namespace Client;

/// <summary>Lists all game modes except exploration.</summary>
public sealed partial class ChallengeEntranceWnd : BaseWnd
{
    public enum ChallengeEntranceWndTab { NORMAL = 0, LIMIT_TIME = 1 }

    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("top")] Node m_topform;
    [Node("contentview/content")] QorGridList m_grid;

    BaseIconTab m_iconTab = null!;
    [Argument] int m_currentTab = (int)ChallengeEntranceWndTab.NORMAL;

    protected override void init()
    {
        AddTitleBar(m_topform, "CHALLENGE_TITLE_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_grid.InitWith<ChallengeEntranceCell>();
    }

    protected override void onInitLoadCompleted()
    {
        // The order of the tabs must match ChallengeEntranceWndTab, since SetChooseTab receives
        // the tab's index and IsListed compares it with the enum's values.
        m_iconTab = BaseIconTab.Create(leftTabs, Node, SetChooseTab, ("CHALLENGE_TAB_0", "yeqian_icon_richangtiaozhan"), ("CHALLENGE_TAB_1", "yeqian_icon_xianshitiaozhan"));
    }

    protected override void initWnd()
    {
        InitTipShow();
        m_iconTab.UpdateTab(m_currentTab);
        BrindleSDK.show_placement("challenge");
    }

    public void SetChooseTab(int index)
    {
        // Also writes the tab back to the window's arguments, which would otherwise keep the tab
        // with which the window was opened.
        Arguments = [m_currentTab = index];
        UpdateContent();
    }

    public void UpdateContent() =>
        m_grid.SetData([.. challenge_type_proto.Instance._table.Where(IsListed).OrderBy(static row => row.order).Select(static row => (object)row.Number)]);

    /// <summary>
    /// Every tab other than NORMAL counts as the temporary one. There, a LIMIT_TIME mode stays
    /// listed even while it is closed, but a LIMIT_NOT_ALWAYS_SHOW mode only appears while it is
    /// available. Rows of other types are left out.
    /// </summary>
    bool IsListed(challenge_type_protoItem row) => (CHALLENGE_BIG_TYPE)row.type switch
    {
        CHALLENGE_BIG_TYPE.NORMAL => m_currentTab == (int)ChallengeEntranceWndTab.NORMAL,
        CHALLENGE_BIG_TYPE.LIMIT_TIME => m_currentTab != (int)ChallengeEntranceWndTab.NORMAL,
        CHALLENGE_BIG_TYPE.LIMIT_NOT_ALWAYS_SHOW => m_currentTab != (int)ChallengeEntranceWndTab.NORMAL && GetIsShowOpen(row.Number),
        _ => false,
    };

    /// <summary>
    /// A mode without a registered entrance counts as available, since that is the default of
    /// ModeEntrance.
    /// </summary>
    public static bool GetIsShowOpen(int challengeId) => ExploreManager.Instance.EntranceOf(challengeId).IsAvailable();

    public void UpdateTipShow()
    {
        // A badge may change while the window is still loading. m_iconTab does not exist until
        // onInitLoadCompleted, so InitTipShow would fail then.
        if (!GetIsBaseWndTriggerComplete()) return;
        InitTipShow();
        foreach (var cell in m_grid.GetAllCells().OfType<ChallengeEntranceCell>()) cell.UpdateTipShow();
    }

    void InitTipShow()
    {
        m_iconTab.UpdateTips((int)ChallengeEntranceWndTab.NORMAL, HasBadge(CHALLENGE_BIG_TYPE.NORMAL));
        // The second tab holds two types of modes, so a badge in either of them marks it.
        m_iconTab.UpdateTips((int)ChallengeEntranceWndTab.LIMIT_TIME, HasBadge(CHALLENGE_BIG_TYPE.LIMIT_TIME) || HasBadge(CHALLENGE_BIG_TYPE.LIMIT_NOT_ALWAYS_SHOW));
    }

    static bool HasBadge(CHALLENGE_BIG_TYPE type) => ExploreManager.Instance.GetChallengeEntranceTipShowByBigType((int)type);
}
