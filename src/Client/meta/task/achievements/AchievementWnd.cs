using static Client.Event;

namespace Client;

/// <summary>The player's achievements and achievement points.</summary>
[Template("Task/AchieveMentWnd")]
public sealed partial class AchievementWnd : BaseWnd
{
    const int TABCOUNT = 5;

    /// <summary>The achievement to scroll to, or 0.</summary>
    [Argument] int m_achieveid;
    /// <summary>The tab to open again when the player returns to this window.</summary>
    [Argument] int lastTab = -1;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("CentreNode/Content/Node")] QorGridList m_grid;
    [Node("CentreNode/AchieveBag/valueLb")] UILabel m_PointCountLb;
    [Node("CentreNode/AchieveBag/tips")] Node m_achievetips;
    [Node("CentreNode/AchieveBag/AchieveBtn")] Node m_PointBtn;

    BaseIconTab m_iconTab = null!;
    int m_currentTab;
    /// <summary>The first tab with a claimable reward, or -1.</summary>
    int m_cancomplete;

    static TaskManager Tasks => TaskManager.Instance;

    protected override void init()
    {
        var title = AddTitleBar(titlePlace);
        title.setTitle(Text("MainUI_achieve_STR"));
        title.setResType(0, 0, 0, 0);
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<AchievementCell>();
            cell.SetItemCell(itemCell);
            cell.p_completeAction = _ => updategrid(fromStart: false);
        };
        m_grid.init();
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab,
            ("ACHIEVE_TAB_1", "yeqian_icon_zhaomu"), ("ACHIEVE_TAB_2", "yeqian_icon_chengzhang"), ("ACHIEVE_TAB_3", "yeqian_icon_fuben"),
            ("ACHIEVE_TAB_4", "yeqian_icon_renzaoren"), ("ACHIEVE_TAB_5", "yeqian_icon_zhiliao"));
    }

    protected override void registEvent()
    {
        m_PointBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.ACHIEVEREWARD_WND, []));
        Subscribe(UpdateFunc, TASK_ADD, TASK_UPDATE);
        // Does not update the list, because the rows do that once they have slid out.
        Subscribe(TASK_DELETE, TestCompleteState);
        Subscribe(ACHIEVE_ADD, Achievecom);
    }

    protected override void initWnd()
    {
        FollowOwned(UpdateAchieve);
        TestCompleteState();
        var asked = quest_proto.Instance.FindById(m_achieveid)?.achievetype / 10 - 1;
        m_iconTab.UpdateTab(Math.Clamp(asked ?? (lastTab < 0 ? m_cancomplete : lastTab), 0, TABCOUNT - 1));
    }

    void setChooseTab(int index)
    {
        Arguments = [0, m_currentTab = index];
        foreach (var cell in m_grid.GetAllCells().OfType<AchievementCell>()) cell.SetPlayAnimation(true);
        updategrid(fromStart: true);
    }

    /// <param name="fromStart">Whether to scroll to the top. Otherwise the list keeps its position.</param>
    void updategrid(bool fromStart)
    {
        var list = Tasks.getAchieveDataByType((ACHIEVE_TYPE)(m_currentTab + 1));
        list.RemoveAll(static task => task is { p_state: TASK_STATE.UNFINISH, p_isspecial: true });
        Tasks.SortTask(list);
        m_grid.SetData([.. list], 0, false, fromStart);
        if (quest_proto.Instance.FindById(m_achieveid) is not { } asked) return;
        m_grid.DirectToIndex(list.FindIndex(task => task.p_desType == asked.desType) + 1);
        m_achieveid = 0;
    }

    void TestCompleteState()
    {
        m_cancomplete = -1;
        for (var tab = 0; tab < TABCOUNT; tab++)
        {
            var isRed = Tasks.haveTaskComplete(Tasks.getAchieveDataByType((ACHIEVE_TYPE)(tab + 1)));
            if (isRed && m_cancomplete < 0) m_cancomplete = tab;
            m_iconTab.UpdateTips(tab, isRed);
        }
        OfferAll(static () => TaskManager.ClaimsOf(Tasks.getDataByType(TASK_TYPE.ACHIEVEMENT), Tasks.send_quest_recv_rewards_c2s));
    }

    void UpdateFunc()
    {
        TestCompleteState();
        updategrid(fromStart: false);
    }

    void UpdateAchieve()
    {
        m_PointCountLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT));
        Achievecom();
    }

    void Achievecom() => m_achievetips.Active = Tasks.AchieveRewardListState();
}
