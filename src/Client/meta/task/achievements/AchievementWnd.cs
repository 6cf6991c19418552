/*
 * Shows the achievements in tabs, marks the tabs with something to claim, and lets the player
 * claim rewards. onInitLoadCompleted has to run before initWnd, which updates the badges of the
 * tabs created there and then picks a tab. Choosing a tab runs setChooseTab, which fills the list
 * through updategrid. Claiming in an AchievementCell only sends a request: when TASK_DELETE names
 * the achievement, the window updates its badges at once, while the row slides out first and then
 * has the list refilled through p_completeAction.
 */
using static Client.Event;

namespace Client;

[Template("Task/AchieveMentWnd")]
public sealed partial class AchievementWnd : BaseWnd
{
    /// <summary>
    /// Has to equal the number of tabs created in onInitLoadCompleted. ACHIEVE_TYPE needs a value
    /// for each of them, since a tab's index plus 1 is cast to that type.
    /// </summary>
    const int TABCOUNT = 5;

    /// <summary>The ID of the achievement to scroll to. 0 if none was requested.</summary>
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
    /// <summary>The first tab with a claimable reward. -1 if there is none.</summary>
    int m_cancomplete;

    static TaskManager Tasks => TaskManager.Instance;

    protected override void init() => AddTitleBar(titlePlace, "MainUI_achieve_STR").setResType();

    protected override void onInitLoadCompleted()
    {
        m_grid.InitWith<AchievementCell>(cell =>
        {
            cell.SetItemCell(itemCell);
            cell.p_completeAction = _ => updategrid(fromStart: false);
        });
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab,
            ("ACHIEVE_TAB_1", "yeqian_icon_zhaomu"), ("ACHIEVE_TAB_2", "yeqian_icon_chengzhang"), ("ACHIEVE_TAB_3", "yeqian_icon_fuben"),
            ("ACHIEVE_TAB_4", "yeqian_icon_renzaoren"), ("ACHIEVE_TAB_5", "yeqian_icon_zhiliao"));
    }

    protected override void registEvent()
    {
        m_PointBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.ACHIEVEREWARD_WND, []));
        Subscribe(UpdateFunc, TASK_ADD, TASK_UPDATE);
        // Updates only the badges here. The list is updated when the row of the removed task has slid out.
        Subscribe(TASK_DELETE, TestCompleteState);
        Subscribe(ACHIEVE_ADD, Achievecom);
    }

    protected override void initWnd()
    {
        RefreshOnChange(UpdateAchieve);
        // Has to run before the tab is chosen, because it sets m_cancomplete.
        TestCompleteState();
        // The tens digit of achievetype counts the tabs from 1, so 32 gives 32 / 10 - 1 = 2, the
        // third tab. The result is null if no achievement has the ID.
        var requestedTab = quest_proto.Instance.FindById(m_achieveid)?.achievetype / 10 - 1;
        // A requested achievement takes precedence over the last tab, and the last tab over the
        // first one with a reward. Without any of these, m_cancomplete is -1, which the clamp
        // turns into 0, the first tab.
        m_iconTab.UpdateTab(Math.Clamp(requestedTab ?? (lastTab < 0 ? m_cancomplete : lastTab), 0, TABCOUNT - 1));
    }

    void setChooseTab(int index)
    {
        // The values follow the order of the [Argument] fields: no achievement to scroll to, and
        // this tab as lastTab.
        Arguments = [0, m_currentTab = index];
        // Has to happen before the list is refilled, because OnCellPosFinish skips the entrance of
        // a row whose flag is false.
        foreach (var cell in m_grid.GetAllCells().OfType<AchievementCell>()) cell.SetPlayAnimation(true);
        updategrid(fromStart: true);
    }

    /// <param name="fromStart">Whether to scroll to the top. If false, the list keeps its scroll position.</param>
    void updategrid(bool fromStart)
    {
        // getAchieveDataByType builds a new list with FindAll, so removing and sorting entries
        // here does not change the manager's own list.
        var list = Tasks.getAchieveDataByType((ACHIEVE_TYPE)(m_currentTab + 1));
        list.RemoveAll(static task => task is { p_state: TASK_STATE.UNFINISH, p_isspecial: true });
        Tasks.SortTask(list);
        m_grid.SetData([.. list], 0, false, fromStart);
        if (quest_proto.Instance.FindById(m_achieveid) is not { } row) return;
        // Compares desType instead of the ID, so a row is also found if only another achievement
        // with the same desType is listed. The third row has index 2 and is passed as 3; if there
        // is no match, -1 becomes 0.
        m_grid.DirectToIndex(list.FindIndex(task => task.p_desType == row.desType) + 1);
        // Without this, every later update of the list would scroll to the requested achievement
        // again.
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
        // Claims across all tabs, not just the open one.
        ShowClaimAllButton(static () => TaskManager.ClaimsOf(Tasks.getDataByType(TASK_TYPE.ACHIEVEMENT), Tasks.send_quest_recv_rewards_c2s));
    }

    void UpdateFunc()
    {
        TestCompleteState();
        updategrid(fromStart: false);
    }

    /// <summary>
    /// The points decide which chests can be opened, so the badge of the chests is updated together
    /// with the number.
    /// </summary>
    void UpdateAchieve()
    {
        m_PointCountLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT));
        Achievecom();
    }

    void Achievecom() => m_achievetips.Active = Tasks.AchieveRewardListState();
}

[Template("Task/AchieveCellGo")]
public sealed partial class AchievementCell : TaskRowCell
{
    const float ItemScale = 0.85f;

    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/IconNode/bgSp")] UISprite m_iconBgSp;
    [Node("bg/IconNode/IconSp")] UISprite m_iconSp;
    [Node("bg/IconNode/Comlete/Sprite")] UISprite m_completeSp;
    [Node("bg/IconNode/Comlete/Label")] UILabel m_completeLb;
    [Node("bg/Rewardnode/{0,1,2}")] Node[] m_rewards;
    [Node("bg/Rewardnode/Itemreward")] Node m_itemreward;

    Template m_itemCellGo = null!;
    BaseItemCell? m_itemcell;
    /// <summary>
    /// Cleared once the row has played its entrance and set again by setChooseTab, so updates
    /// within a tab do not replay the animation.
    /// </summary>
    bool m_playanimation = true;

    /// <summary>Called when the row of the claimed achievement has slid out.</summary>
    public Action<TaskVo>? p_completeAction;

    protected override Node[] Rewards => m_rewards;

    protected override (string Sprite, string Caption, Color Edge) Look => m_data.p_state switch
    {
        TASK_STATE.HISTORY => ("anniu_1", "TASK_HISTORY_STR", going),
        TASK_STATE.UNFINISH => ("anniu_2", "TASK_NORMAL_STR", going),
        _ => ("anniu_3", "TASK_COMPLETE_STR", paying),
    };

    public void SetItemCell(Template template) => m_itemCellGo = template;

    public void SetPlayAnimation(bool play) => m_playanimation = play;

    public override void OnCellPosFinish(int showindex)
    {
        if (!m_playanimation) return;
        m_playanimation = false;
        Appear(showindex);
    }

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.TASK_DELETE, ids =>
        {
            // Every row receives the event and looks for its own ID. The action reads m_data only
            // when the row has slid out, not when the event arrives.
            if (ids.Contains(m_data.p_protoid)) Leave(() => p_completeAction?.Invoke(m_data));
        });
    }

    protected override void initCell()
    {
        base.initCell();
        m_nameLb.Text = m_data.p_taskname;
        m_desLb.Text = m_data.p_taskdes;
        m_iconSp.SpriteName = m_data.p_IconSp;
        m_iconBgSp.SpriteName = TaskManager.GradeFrame(m_data);
        // The cast prevents an integer division, and Math.Max prevents a division by zero. With 3
        // of 8, the fraction is 0.375 and the label gets 37, because the percentage is cut off,
        // not rounded. Any state other than UNFINISH counts as full, whatever p_value is.
        var fraction = m_data.p_state == TASK_STATE.UNFINISH ? (float)m_data.p_value / Math.Max(1, m_data.p_maxval) : 1;
        m_completeSp.FillAmount = fraction;
        m_completeLb.Text = Text("COMMON_PERCENT_STR", (int)(fraction * 100));
        ShowItem();
    }

    /// <summary>Shows the item that the achievement gives. Titles and frames are not shown here.</summary>
    void ShowItem()
    {
        // Only the first reward is considered, and its list needs at least two entries. Without
        // rewards, the item is null and the node is hidden.
        var item = m_data.p_achieverewardid is [var first, ..] ? ItemRow.Item(first.list[0], first.list[1]) : null;
        var isShown = item is not null && (ItemDefine.ItemType)item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) is not (ItemDefine.ItemType.TITLE or ItemDefine.ItemType.FRAME);
        m_itemreward.Active = isShown;
        if (!isShown) return;
        // The item cell is created when it is first needed and then reused for later data.
        // SetItemCell must have been called by then.
        if (m_itemcell is null)
        {
            m_itemcell = m_itemCellGo.Create(m_itemreward).Add<BaseItemCell>();
            m_itemcell.setSizeAction(ItemScale);
        }
        m_itemcell.SetData(item!);
    }

    /// <summary>
    /// Only sends the request. The row stays until TASK_DELETE arrives with its ID.
    /// </summary>
    protected override void Claim() => TaskManager.Instance.send_quest_recv_rewards_c2s(m_data.p_protoid);

    protected override void ShowError(string key) => Notify(key);
}
