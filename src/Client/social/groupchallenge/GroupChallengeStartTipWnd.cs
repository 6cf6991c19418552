namespace Client;

/// <summary>The group sets out: said once, and gone.</summary>
public sealed partial class GroupChallengeStartTipWnd : BaseWnd
{
    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    protected override void initWnd() => Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("GroupChallengeStartTipWnd", onClickBackFunc);

    /// <summary>Who presses the back key now does not want to leave the game.</summary>
    protected override void onClickBackFunc() => Hide();
}

/// <summary>The player has beaten all outposts. The others may still be at it.</summary>
public sealed partial class GroupChallengeSelfFinWnd : BaseWnd
{
    [Node("Action/infonode/checkBtn")] Node m_checkBtn;
    [Node("Action/infonode/quitBtn")] Node m_quitBtn;

    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    /// <summary>The outposts below have both ways, too.</summary>
    protected override void onClickBackFunc() => PopWindowManager.Instance.hide(MyWndname, true);

    protected override void registEvent()
    {
        base.registEvent();
        m_checkBtn.OnClick(() => Choose(GroupChallengeManager.Instance.send_group_challenge_battle_situation_c2s));
        m_quitBtn.OnClick(() => Choose(GroupChallengeManager.Instance.send_group_challenge_quit_c2s));
    }

    void Choose(Action choice)
    {
        choice();
        PopWindowManager.Instance.hide(MyWndname, true);
    }
}
