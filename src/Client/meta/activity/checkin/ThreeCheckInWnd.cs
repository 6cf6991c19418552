namespace Client;

public sealed partial class ThreeCheckInWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("contentnode/disp/tip1Lb")] UILabel m_tip1Lb;
    [Node("contentnode/content")] Node m_cellpos;
    [Node("contentnode/content/ThreeCheckInCell")] Node m_cell;

    readonly List<ThreeCheckInCell> CheckInlist = [];
    ThreeCheckData m_data = null!;

    protected override void init() => m_data = ActivityManager.Instance.getThreeData();

    protected override void registEvent() => Subscribe(UpdateData, Event.THREECHICK_UPDATEDATA, Event.THREECHICK_UPDATETIME);

    protected override void initWnd()
    {
        for (var i = CheckInlist.Count; i < m_data.rewards.Count; i++) CheckInlist.Add(MakeCell(i));
        foreach (var (cell, reward) in CheckInlist.Zip(m_data.rewards)) cell.SetData(reward);
        // Hides the days whose reward cannot be claimed before the event ends, because the player has started too late.
        for (var day = 0; day < CheckInlist.Count; day++)
            m_cellpos.Child($"{day}").Active = m_data.getThreeState(day) is CHECKSTATE.History or CHECKSTATE.Reward || m_data.CanClaimBeforeEnd(day);
        m_tip1Lb.Text = m_data.ActiveIsOpen ? Text("ACTIVEMALL_TIEMDES_STR", m_data.getThreeContinueTime()) : Text("CHALLENGE_IS_OVER_STR");
    }

    void UpdateData()
    {
        if (m_data.ActiveIsOpen)
        {
            initWnd();
            return;
        }
        Notify("CHALLENGE_IS_OVER_STR");
        CloseWnd(false);
    }

    ThreeCheckInCell MakeCell(int day)
    {
        var node = m_cell.Clone(m_cellpos.Child($"{day}"));
        node.Active = true;
        var cell = node.Add<ThreeCheckInCell>();
        cell.settemplate(itemCell);
        cell.SetIndex(day);
        return cell;
    }
}

[Template("Activity/ThreeCheckInCell")]
public sealed partial class ThreeCheckInCell : NewQorBaseCell<ItemVo>
{
    [Node("bg/Label")] UILabel m_titleLb;
    [Node("bg/glowSp")] Node m_glow;
    [Node("bg/rewardpos")] Node m_rewardpos;
    [Node("bg/BtnNode")] UISprite m_btnSp;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;

    BaseItemCell m_itemcell = null!;
    CHECKSTATE m_state;
    int m_index;

    static ActivityManager Activities => ActivityManager.Instance;

    string WaitingText => Text($"EXPECATION_STR_{Activities.getThreeDistance(m_index)}");

    public void settemplate(Template itemCell) => m_itemcell = itemCell.Create(m_rewardpos).Add<BaseItemCell>();

    public void SetIndex(int index) => m_index = index;

    public void UpdateStage()
    {
        m_state = Activities.getThreeState(m_index);
        (m_btnSp.SpriteName, m_btnLb.Text) = m_state switch
        {
            CHECKSTATE.History => ("anniu_1", Text("TASK_HISTORY_STR")),
            CHECKSTATE.Reward => ("anniu_3", Text("COMMAN_GET_REWARD_STR")),
            _ => ("anniu_2", WaitingText),
        };
        m_glow.Active = m_state == CHECKSTATE.Reward;
    }

    protected override void registEvent() => m_btnSp.Node.OnClick(ClickRewards);

    protected override void initCell()
    {
        m_itemcell.SetData(m_data);
        m_titleLb.Text = Text($"THREEDAYTITLE_STR_{m_index}");
        UpdateStage();
    }

    void ClickRewards()
    {
        switch (Activities.getThreeState(m_index))
        {
            case CHECKSTATE.History: Notify("TASK_HISTORY_STR"); break;
            case CHECKSTATE.Reward: Activities.send_three_checkin_recv_c2s(); break;
            default: FlyWordManager.Instance.showSystemTips(WaitingText); break;
        }
    }
}
