/*
 * Lists the extra income and lets the player claim it, with all data coming from
 * AutoBenefitManager. initWnd builds the reward cells and sets the button's state, which
 * updateLeftTime then refreshes every second. A click sends the request only if the claim is
 * available and the crew isn't empty.
 */
namespace Client;

/// <summary>The window where the player can claim extra income once a day. Shows how much the player would get now.</summary>
public sealed partial class AutoBenefitFastWnd : BaseWnd
{
    const int Columns = 3, CellWidth = 207, CellHeight = 67;

    [Asset("BaseItem/BaseResCell")] Template resCell;
    [Node("shownode/closeBtn")] Node closeBtn;
    [Node("shownode/rewared/rewardpos")] Node m_rewardpos;
    [Node("shownode/bottom/getRewardBtn")] UISprite m_getRewardBtn;
    [Node("shownode/bottom/lefttimeLb")] UILabel m_lefttimeLb;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void registEvent()
    {
        m_getRewardBtn.Node.OnClick(onClickReward);
        EverySecond(updateLeftTime);
    }

    protected override void initWnd()
    {
        // Cells are built only while the container is empty, so a repeated call doesn't stack a
        // second set on the first.
        if (m_rewardpos.Children.Count == 0) ShowRewards();
        updateLeftTime();
    }

    void ShowRewards()
    {
        var finds = Crew.GetCommandValue(AutoBenefitDefine.AUTOBENEFIT_COMMAN_DROP_KEY);
        foreach (var (i, (resource, count)) in Crew.GetFastRewards().Index())
        {
            var cell = resCell.Create(m_rewardpos).Add<BaseResCell>();
            // Fills rows of three from left to right and then downwards, hence the negative y.
            // Index 4 is column 1 of row 1, at (207, -67).
            cell.Node.LocalPosition = new Vector3(i % Columns * CellWidth, -(i / Columns) * CellHeight, 0);
            cell.SetData(new BaseResCellData(resource, count, resource == finds));
            cell.SetResLbColor(ColorDefine.NORMAL_TWO_WHITE);
            cell.SetResSpSize(BaseResCell.BIG_SIZE);
        }
    }

    void updateLeftTime()
    {
        // The label shows only while the claim is unavailable. Checking each second keeps the
        // countdown running and restores the button without reopening the window.
        m_lefttimeLb.Node.Active = !Crew.GetIsCanAutoBenefit();
        if (m_lefttimeLb.Node.Active)
        {
            UIUtils.setSpGray(m_getRewardBtn);
            m_lefttimeLb.Text = Text("AUTOBENEFIT_CANFAST_LEFTTIME_STR", ServerDataTimeManager.Instance.getformatTimeLeftToChangeDay());
        }
        else UIUtils.setSpNormal(m_getRewardBtn);
    }

    static void onClickReward()
    {
        // The handler stays attached while the button is gray, so the claim is checked again here.
        // A used claim is reported before an empty crew.
        if (!Crew.GetIsCanAutoBenefit()) Notify("AUTOBENEFIT_FAST_HAD_USED_TIP");
        else if (Crew.GetAllMembers().Count == 0) Notify("AUTOBENEFIT_FAST_NO_CHOOSE");
        else Crew.send_auto_benefit_recv_fast_c2s();
    }
}
