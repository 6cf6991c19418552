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
        // Hides the days that a late player can no longer claim.
        for (var day = 0; day < CheckInlist.Count; day++)
            m_cellpos.Child($"{day}").Active = m_data.getThreeState(day) is CHECKSTATE.History or CHECKSTATE.Reward || m_data.ComesInTime(day);
        m_tip1Lb.Text = m_data.ActiveIsOpen ? Text("ACTIVEMALL_TIEMDES_STR", m_data.getThreeContinueTime()) : Text("CHALLENGE_IS_OVER_STR");
    }

    void UpdateData()
    {
        if (m_data.ActiveIsOpen)
        {
            initWnd();
            return;
        }
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("CHALLENGE_IS_OVER_STR");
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
