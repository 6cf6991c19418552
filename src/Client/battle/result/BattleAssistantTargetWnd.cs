namespace Client;

/// <summary>
/// Shows the goals of a loan hero (a hero whom the player has borrowed) for this battle, and their progress. The window appears next to the button
/// that was clicked, and pauses the battle.
/// </summary>
public sealed partial class BattleAssistantTargetWnd : BaseWnd
{
    const int Lines = 4, LineHeight = 40;

    [Argument] float x;
    [Argument] float y;
    [Argument] float z;
    [Node("bg")] Node m_infoform;
    [Node("bg/targetpos")] Node m_targetpos;
    [Node("bg/targetpos/TargetCell")] Node m_targetCellGo;

    readonly List<BattleAssistantTargetCell> m_cells = [];

    protected override void OnArguments() => Global.schedulerMgr.pauseGame(this);

    protected override void init()
    {
        for (var i = 0; i < Lines; i++)
        {
            var cell = m_targetCellGo.Clone(m_targetpos).Add<BattleAssistantTargetCell>();
            cell.Node.LocalPosition = new Vector3(0, -LineHeight * i, 0);
            m_cells.Add(cell);
        }
        m_targetCellGo.Active = false;
    }

    protected override void initWnd()
    {
        m_infoform.LocalPosition = m_infoform.Parent!.ToLocal(new Vector3(x, y, z));
        m_cells.ForEach(static cell => cell.Node.Active = false);
        var goals = BattleManager.Instance.Mode.GoalsOf(BattleManager.Instance.GetAdventureOutPostId());
        if (goals.Count == 0) return;
        List<BattleAssistantTargetCellVo> targets = [.. goals.Take(Lines - 1).Select(static target => new BattleAssistantTargetCellVo(target))];
        foreach (var (cell, target) in m_cells.Zip([.. targets, new BattleAssistantTargetCellVo(targets)]))
        {
            cell.Node.Active = true;
            cell.SetData(target);
        }
    }

    protected override void onDestroyed() => Global.schedulerMgr?.resumeGame(this);
}

public sealed class BattleAssistantTargetCellVo
{
    const byte All = 4;

    readonly quest_protoItem? row;

    public BattleAssistantTargetCellVo(AdventureAssistTargetVo target)
    {
        (p_index, p_id) = (target.p_index, target.p_id);
        row = quest_proto.Instance.FindById(p_id);
    }

    public BattleAssistantTargetCellVo(List<BattleAssistantTargetCellVo> alltargets) => (p_index, p_alltargets) = (All, alltargets);

    public byte p_index { get; }
    public int p_id { get; }
    public List<BattleAssistantTargetCellVo> p_alltargets { get; } = [];

    static BattleCore? Battle => BattleManager.Instance.p_BattleCore;

    public bool GetIsFin() =>
        p_index == All ? p_alltargets.TrueForAll(static target => target.GetIsFin()) : Battle is { } battle && row is not null && battle.GetAssistTaskFin(row);

    public string GetDesStr() => Text(p_index == All ? "ADVENTURE_ASSISTANT_ALL_TARGET_STR" : row?.word_description);

    public string GetProgressStr()
    {
        var goal = row?.maxval ?? 1;
        var value = row is null ? GetIsFin() ? 1 : 0 : Battle is { } battle ? Math.Min(battle.GetAssistTaskValue(row), goal) : 0;
        return Text("COMMON_KUOHAO_STR", value, goal);
    }
}

[Template("Battle/BattleTarget/BattleAssistantTargetWnd", "bg/targetpos/TargetCell")]
public sealed partial class BattleAssistantTargetCell : WoxComponent
{
    [Node("bgsp")] UISprite m_bgSp;
    [Node("finishtagsp")] UISprite m_finishtagSp;
    [Node("nameLb")] UILabel m_nameLb;
    [Node("progress/progressLb")] UILabel m_progressLb;

    public void SetData(BattleAssistantTargetCellVo data)
    {
        var isDone = data.GetIsFin();
        (m_nameLb.Text, m_progressLb.Text) = (data.GetDesStr(), data.GetProgressStr());
        m_bgSp.SpriteName = isDone ? "jiugongge_renwuwancheng" : "jiugongge_renwuweiwancheng";
        m_finishtagSp.SpriteName = isDone ? StringDefine.ICON_STATE_MEET_CONDITION : StringDefine.ICON_STATE_UNMEET_CONDITION;
        m_finishtagSp.Color = isDone ? ColorDefine.WHITE : ColorDefine.UnFinishConditionColor;
        m_nameLb.Color = m_progressLb.Color = isDone ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor;
    }
}
