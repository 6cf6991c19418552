namespace Client;

public sealed partial class GroupChallengeStartTipWnd : BaseWnd
{
    protected override void init() => m_hadbackfunc = true;

    protected override void initWnd() => Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("GroupChallengeStartTipWnd", onClickBackFunc);

    /// <summary>Lets the back key end the animation, instead of asking whether to quit the game.</summary>
    protected override void onClickBackFunc() => Hide();
}

/// <summary>Informs the player that they have beaten all outposts. The other members may still be fighting.</summary>
public sealed partial class GroupChallengeSelfFinWnd : BaseWnd
{
    [Node("Action/infonode/passLb")] UILabel m_rewardLb;
    [Node("Action/infonode/checkBtn")] Node m_checkBtn;
    [Node("Action/infonode/quitBtn")] Node m_quitBtn;

    protected override void init() => m_hadbackfunc = true;

    protected override void initWnd() =>
        m_rewardLb.Text = Text(GroupChallengeManager.Instance.HasRewardFromGroup ? "GROUP_CHALLENGE_SELF_SUC_TIP_STR" : "GROUP_LOG_PAID_STR");

    /// <summary>
    /// Closes the window without a choice. The player can still choose later, since the window behind this one has the same two buttons.
    /// </summary>
    protected override void onClickBackFunc() => PopWindowManager.Instance.hide(MyWndname, true);

    protected override void registEvent()
    {
        m_checkBtn.OnClick(() => Choose(GroupChallengeManager.Instance.send_group_challenge_battle_situation_c2s));
        m_quitBtn.OnClick(() => Choose(GroupChallengeManager.Instance.send_group_challenge_quit_c2s));
    }

    void Choose(Action choice)
    {
        choice();
        PopWindowManager.Instance.hide(MyWndname, true);
    }
}
