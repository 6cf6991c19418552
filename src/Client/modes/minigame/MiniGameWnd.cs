namespace Client;

/// <summary>The introduction of a small game in an exploration level: its description, its time limit and the possible rewards.</summary>
public sealed partial class MiniGameWnd : BaseWnd
{
    [Argument] MINIGFAMETYPE m_type;
    [Node] UISprite IconSp;
    [Node("TopNode/CloseBtn")] Node CloseBtn;
    [Node("TopNode/BarNode")] UIProgressBar BarNode;
    [Node("TopNode/TimeNode/TimeLb")] UILabel TimeLb;
    [Node("ContentNode/ExplainNode/desLb")] UILabel desLb;
    [Node("ContentNode/ExplainNode/Label")] UILabel explainLb;
    [Node("ContentNode/StartBtn")] Node StartBtn;
    [Node("ContentNode/RewardBtn")] Node RewardBtn;

    minigametype_protoItem m_proto = null!;

    protected override void OnArguments() => m_proto = MiniGameDefance.Row(m_type);

    protected override void init() => m_hadbackfunc = true;

    protected override void initWnd()
    {
        desLb.Text = Text("MINIGAME_EXPLAIN_STR", Text($"MINIGAME_{m_type:D}_NAME"));
        IconSp.SpriteName = m_proto.icon;
        explainLb.Text = Text(m_proto.gamedes);
        TimeLb.Text = TimeUtils.formatTime(m_proto.alltime);
        (BarNode.Node.Active, BarNode.Value) = (m_type == MINIGFAMETYPE.STONEFALL, 1);
    }

    protected override void registEvent()
    {
        StartBtn.OnClick(ClickStart);
        RewardBtn.OnClick(ClickReward);
        CloseBtn.OnClick(ClickClose);
    }

    protected override void onClickBackFunc() => ClickClose();

    void ClickStart()
    {
        CloseWnd(false);
        MiniGameManager.Instance.OpenWnd(m_type);
    }

    void ClickReward() => PopWindowManager.Instance.open(WndNameDefine.PREVIEW_WND, [m_type]);

    /// <summary>Asks for confirmation, since a skipped game cannot be played later.</summary>
    void ClickClose() => DialogManager.Instance.AskBeforeLoss(Text("MINIGAME_PASS_BY_STR"), () =>
    {
        MiniGameManager.Instance.CloseWnd(m_type);
        Hide();
    });
}
