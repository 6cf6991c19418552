/*
 * Shows tasks, events and point rewards on three tabs, one grid each. onInitLoadCompleted must
 * prepare the grids and the tabs before initWnd selects the first tab. A tab change and the
 * subscribed events both lead to UpdateGrid, which redraws whatever m_currentTab names.
 */
using static Client.Event;

namespace Client;

/// <summary>The log of the event dungeon: tasks, events, and the rewards for points.</summary>
public sealed partial class FlexibleLogWnd : BaseWnd
{
    /// <summary>
    /// The values are the tab indices, so they must keep the order in which onInitLoadCompleted
    /// lists the tabs.
    /// </summary>
    enum FlexiblelogType { Targe = 0, Event = 1, Reward = 2 }

    /// <summary>
    /// Begins as the window's argument and then follows the chosen tab, so that an update from the
    /// server does not switch tabs.
    /// </summary>
    [Argument] int m_currentTab;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template tabs;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("CentreNode/TargetContent")] Node m_Targetcontent;
    [Node("CentreNode/EventContent")] Node m_EventContent;
    [Node("CentreNode/RewardContent")] Node m_RewardContent;
    [Node("CentreNode/TargetContent/Node")] QorGridList m_Targetgrid;
    [Node("CentreNode/EventContent/Node")] QorGridList m_Eventgrid;
    [Node("CentreNode/RewardContent/Node")] QorGridList m_Rewardgrid;

    BaseIconTab m_iconTab = null!;

    static FlexibleManager Market => FlexibleManager.Instance;

    protected override void init()
    {
        AddTitleBar(titlePlace, "FLEXIBLE_RECORD_STR").setResType(ResourceTypeDefine.FLEXIBLE_SCORE, ResourceTypeDefine.FLEXIBLE_POINT);
    }

    protected override void onInitLoadCompleted()
    {
        m_Targetgrid.InitWith<FlexibleTargetCell>();
        m_Eventgrid.InitWith<FlexibleEventCell>();
        // Each reward row is handed the item template because its init creates item cells from it.
        m_Rewardgrid.InitWith<FlexibleRewardCell>(cell => cell.setItemTemplate(itemCell));
        m_iconTab = BaseIconTab.Create(tabs, Node, setChooseTab,
            ("FLEXIBLELOG_TAB_0", "yeqian_icon_richangtiaozhan"), ("FLEXIBLELOG_TAB_1", "yeqian_icon_zhixian"), ("FLEXIBLELOG_TAB_2", "yeqian_icon_duihuan"));
    }

    protected override void registEvent() => Subscribe(UpdateGrid, FLEXIBLE_TARGETEVENT, FLEXIBLE_AWARD, FLEXIBLE_POINT_UPDATE, FLEXIBLE_EVENTUPDATE);

    protected override void initWnd() => m_iconTab.UpdateTab(m_currentTab);

    void setChooseTab(int index)
    {
        m_currentTab = index;
        UpdateGrid();
    }

    /// <summary>
    /// Fills only the visible grid; the others get their data when their tab is chosen. Events are
    /// sorted by RankOf and rewards by the numeric value of their TASK_STATE, so renumbering that
    /// enum would reorder the list. OrderBy is stable, which keeps rows of equal rank in table
    /// order.
    /// </summary>
    void UpdateGrid()
    {
        var type = (FlexiblelogType)m_currentTab;
        m_Targetcontent.Active = type == FlexiblelogType.Targe;
        m_EventContent.Active = type == FlexiblelogType.Event;
        // Any index other than 0 and 1 ends up here, so one of the contents is always visible.
        m_RewardContent.Active = type is not (FlexiblelogType.Targe or FlexiblelogType.Event);
        if (m_Targetcontent.Active) m_Targetgrid.SetData([.. Market.getTargetList()]);
        else if (m_EventContent.Active) m_Eventgrid.SetData([.. flexible_ins_event_proto.Instance._table.OrderBy(RankOf)]);
        else m_Rewardgrid.SetData([.. flexible_ins_award_proto.Instance._table.OrderBy(static award => (int)Market.getRewardType(award))]);
        // The marks of all the tabs are updated, because the change may concern a tab that is not
        // in view.
        m_iconTab.UpdateTips(0, Market.ShowTargetTips());
        m_iconTab.UpdateTips(1, Market.ShowEventTips());
        m_iconTab.UpdateTips(2, Market.ShowRewardTips());
        ShowClaimAllButton(static () => Market.Claims);
    }

    /// <summary>
    /// Returns the rank by which events are sorted: 0 if the reward can be claimed, 1 if it cannot be claimed yet, and 2 if it has been claimed.
    /// </summary>
    static int RankOf(flexible_ins_event_protoItem story)
    {
        var id = story.Number;
        // Asks the finished list first, as FlexibleEventCell does, so an event in both lists ranks
        // 0 and shows a claim button.
        return Market.inFinishEvents(id) ? 0 : Market.inRecvedEvents(id) ? 2 : 1;
    }
}
