namespace Client;

/// <summary>Shows the special monthly card, with its remaining days and its daily rewards.</summary>
[Template("Mall/SpecilCardPanel")]
public sealed partial class SpecilCardPanel : BaseWnd
{
    const int SlotWidth = 127;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemtemplates;
    [Node("DayNode/deyLb")] UILabel m_dayLb;
    [Node("RewardBtn")] UISprite m_rewardBtn;
    [Node("RewardBtn/Label")] UILabel m_rewardLb;
    [Node("ItemPos")] Node m_itemPosGo;

    static SpecialCard Card => MallManager.Instance.getSpecialCard();

    protected override void registEvent()
    {
        var rewards = ItemRow.Items(exclusive_mc_proto.Instance.First()?.rewards);
        ItemRow.Show(rewards, m_itemtemplates, m_itemPosGo, (GameUtils.GetContentPosition(SlotWidth, rewards.Count, 0), SlotWidth));
        m_rewardBtn.Node.OnClick(OnClickReward);
        Subscribe(initWnd, Event.SPECIALCARD_UPDATE);
    }

    protected override void initWnd()
    {
        m_dayLb.Text = $"{Card.left_day}";
        (m_rewardBtn.SpriteName, m_rewardLb.Text) = Card.CanClaim ? ("anniu_3", Text("TASK_COMPLETE_STR")) : ("anniu_1", Text("TASK_HISTORY_STR"));
    }

    static void OnClickReward()
    {
        if (Card.CanClaim) MallManager.Instance.send_exclusive_mc_recv_c2s();
        else Notify("SPECIALMONTH_TIPS_STR");
    }
}
