/*
 * Shows how an errand ended. A result of 1 means success and any other value means failure, and
 * initWnd derives the sound, the animation and the visible half of the window from that one test.
 * The reward row is built only on success.
 */
namespace Client;

public sealed partial class SallyResultWnd : BaseWnd
{
    const int RewardGap = 136;

    [Argument] sally_result_s2c m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("winnode")] Node m_winnode;
    [Node("winnode/rewardstrLb")] UILabel m_rewardstrLb;
    [Node("winnode/rewardpos")] Node m_rewardpos;
    [Node("winnode/noExtraLb")] UILabel noExtraLb;
    [Node("failnode")] Node m_losenode;
    [Node("failnode/failstrLb")] UILabel m_loststrLb;

    protected override void initWnd()
    {
        var isSuccess = m_data.result == 1;
        SoundManager.Instance.playUIEffectSound(isSuccess ? "UI_chujichenggong.mp3" : "UI_chujishibai.mp3");
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(isSuccess ? "SallyResultWnd" : "SallyResultWndshibai");
        (m_winnode.Active, m_losenode.Active) = (isSuccess, !isSuccess);
        (m_rewardstrLb.Text, m_loststrLb.Text) = (Text("GET_REWARD_TITLE_STR"), Text("COMMON_FAIL_TIP_STR"));
        noExtraLb.Node.Active = isSuccess && !SallyCell.HasExtraReward(m_data);
        noExtraLb.Text = Text("SALLY_NO_EXTRA_STR", SallyCell.ExtraChance(m_data));
        // Removes the items of an earlier result. ToArray copies the list first, so destroying a
        // child cannot disturb the loop.
        foreach (var old in m_rewardpos.Children.ToArray()) old.Destroy();
        // The start position is calculated from the number of rewards and the same gap that
        // separates the items, so both must use RewardGap.
        if (isSuccess)
            ItemRow.Show(ItemRow.Items(m_data.rewards), itemCell, m_rewardpos, (UIUtils.GetCellPosByMiddle(RewardGap, 1, m_data.rewards.Length), RewardGap));
    }

    /// <summary>A tap outside always closes the window, even during a tutorial.</summary>
    public override void onClickOutOfSelf() => Hide();
}
