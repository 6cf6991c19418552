/*
 * Draws an achievement as a task row. TaskRowCell handles the click and fills the button and
 * reward slots from Look and Rewards, while this class adds the name, icon, grade frame,
 * percentage and a possible item. When TASK_DELETE names its task, the row slides out and then
 * reports through p_completeAction.
 */
namespace Client;

/// <summary>An achievement with its progress and rewards.</summary>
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
    /// Whether the next placement fades the row in. It is used up by one fade, and SetPlayAnimation
    /// can set it again.
    /// </summary>
    bool m_playanimation = true;

    /// <summary>Called when the row has slid out.</summary>
    public Action<TaskVo>? p_completeAction;

    protected override Node[] Rewards => m_rewards;

    /// <summary>
    /// Unlike the base version, this ignores p_jumpid for the look and gives claimed achievements a
    /// caption of their own. The last case covers UNRECEIVED.
    /// </summary>
    protected override (string Sprite, string Caption, Color Edge) Look => m_data.p_state switch
    {
        TASK_STATE.HISTORY => ("anniu_1", "TASK_HISTORY_STR", going),
        TASK_STATE.UNFINISH => ("anniu_2", "TASK_NORMAL_STR", going),
        _ => ("anniu_3", "TASK_COMPLETE_STR", paying),
    };

    public void SetItemCell(Template template) => m_itemCellGo = template;

    public void SetPlayAnimation(bool play) => m_playanimation = play;

    /// <summary>
    /// Replaces the base version, which fades in at every placement. A row that is placed again
    /// thus appears at once.
    /// </summary>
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
            if (ids.Contains(m_data.p_protoid)) Leave(() => p_completeAction?.Invoke(m_data));
        });
    }

    protected override void initCell()
    {
        base.initCell();
        (m_nameLb.Text, m_desLb.Text, m_iconSp.SpriteName) = (m_data.p_taskname, m_data.p_taskdes, m_data.p_IconSp);
        m_iconBgSp.SpriteName = TaskManager.GradeFrame(m_data);
        // Finished achievements count as full, whatever their value. Math.Max prevents a division
        // by zero when p_maxval is 0. The percentage below is cut off, not rounded: 3 of 8 gives
        // 0.375 and shows 37.
        var part = m_data.p_state == TASK_STATE.UNFINISH ? (float)m_data.p_value / Math.Max(1, m_data.p_maxval) : 1;
        m_completeSp.FillAmount = part;
        m_completeLb.Text = Text("COMMON_PERCENT_STR", (int)(part * 100));
        ShowItem();
    }

    /// <summary>Shows the item that the achievement gives. Titles and frames are not shown here.</summary>
    void ShowItem()
    {
        // Uses only the first entry, passing its first two numbers to ItemRow.Item. An empty list
        // gives null, which hides the slot.
        var item = m_data.p_achieverewardid is [var first, ..] ? ItemRow.Item(first.list[0], first.list[1]) : null;
        var isShown = item is not null && (ItemDefine.ItemType)item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) is not (ItemDefine.ItemType.TITLE or ItemDefine.ItemType.FRAME);
        m_itemreward.Active = isShown;
        if (!isShown) return;
        // Created on first need and then kept, so a reused row does not stack up item cells.
        if (m_itemcell is null)
        {
            m_itemcell = m_itemCellGo.Create(m_itemreward).Add<BaseItemCell>();
            m_itemcell.setSizeAction(ItemScale);
        }
        m_itemcell.SetData(item!);
    }

    /// <summary>
    /// Only sends the request. The row stays until TASK_DELETE arrives with its id.
    /// </summary>
    protected override void Claim() => TaskManager.Instance.send_quest_recv_rewards_c2s(m_data.p_protoid);

    protected override void Complain(string key) => FlyWordManager.Instance.showSystemTips(Text(key));
}
