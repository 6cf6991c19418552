namespace Client;

/// <summary>A reward box on the progress bar of an arena grade, with the number of victories that it requires. A tap shows its contents.</summary>
[Template("Mirror/MirrorRewardBoxCell")]
public sealed partial class MirrorRewardBoxCell : NewQorBaseCell<MirrorRewardBoxVo>
{
    /// <summary>Whether the player has won a given number of fights in the current grade.</summary>
    public Func<int, bool> p_getHadMeetWin = static _ => false;

    [Node("boxsp")] UISprite m_boxSp;
    [Node("indexbgsp")] Node m_indexform;
    [Node("indexbgsp/indexLb")] UILabel m_indexLb;

    public override object? GetDataId() => m_data?.p_winnum;

    protected override void registEvent() => m_boxSp.Node.OnClick(() =>
        PopWindowManager.Instance.open(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, [(int)RewardGetDefine.BoxRewardGetType.FROM_MIRROR_BOX, m_data.p_boxId]));

    protected override void initCell()
    {
        var isWon = p_getHadMeetWin(m_data.p_winnum);
        (m_boxSp.SpriteName, m_indexform.Active) = (isWon ? "pvp_baoxiang2" : "pvp_baoxiang1", !isWon);
        if (!isWon) m_indexLb.Text = Text("MIRROR_BOX_NUM_STR", m_data.p_winnum);
    }
}
