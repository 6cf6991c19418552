/*
 * Draws one picture of the comic and handles clicks on it. The chapter's state is not stored in
 * the cell: State asks LinkageManager for it on each redraw and each click, using the stage in the
 * cell's data. Both stage events run initCell again, which switches between the lock, the
 * completion mark and the progress display, and calls UpdateTask only for the last of these.
 */
using static Client.Event;

namespace Client;

/// <summary>A picture in the comic of the Lamp Pass. Its lantern fills up as the chapter's tasks are completed.</summary>
[Template("Linkage/ComicsCells/ComicsCell")]
public sealed partial class ComicsCell : NewQorBaseCell<ComicsCellData>
{
    [Node] UISprite icon;
    [Node("TitleSp/NameLb")] UILabel m_nameLb;
    [Node("StateNode")] Node m_stateNode;
    [Node("StateNode/CmoleteNode")] Node m_completeNode;
    [Node("StateNode/UpdateNode")] Node m_updateNode;
    [Node("StateNode/UpdateNode/labelBg/numLb")] UILabel m_numLb;
    [Node("StateNode/UpdateNode/bg/icon")] UISprite m_fillSp;
    [Node("StateNode/tipsGo")] Node m_tipsGo;
    [Node("LockNode")] Node m_lockNode;
    [Node("LockNode/Label")] UILabel m_lockLb;

    LINKAGE_COMICS_TYPE State => LinkageManager.Instance.getStageType(m_data.p_stage);

    string Condition => Text("LINKAGE_OPENTYPE_STR", linkage_step_proto.Instance.FindById(m_data.p_stage)?.openlevel);

    protected override void registEvent()
    {
        Node.GetOrAdd<QorDragScrollView>();
        Node.OnClick(ClickNode);
        Subscribe(initCell, LINKAGE_UPDATEONCESTAGE, LINKAGE_UPDATESTAGE);
    }

    protected override void initCell()
    {
        (m_nameLb.Text, icon.SpriteName) = (Text(m_data.p_name), m_data.p_icon);
        var state = State;
        m_lockNode.Active = state == LINKAGE_COMICS_TYPE.CLOSE;
        m_stateNode.Active = !m_lockNode.Active;
        m_completeNode.Active = state == LINKAGE_COMICS_TYPE.COMPLETE;
        m_updateNode.Active = !m_completeNode.Active;
        m_tipsGo.Active = state == LINKAGE_COMICS_TYPE.HaveReward;
        // The lock must be tested first. For CLOSE, m_updateNode.Active has been set to true as
        // well, so the other order would count tasks and leave the opening condition unwritten.
        if (m_lockNode.Active) m_lockLb.Text = Condition;
        else if (m_updateNode.Active) UpdateTask();
    }

    void UpdateTask()
    {
        var tasks = LinkageManager.Instance.GetStagetasks(m_data.p_stage);
        var done = tasks.Count(static task => task.status == (int)TASK_STATE.HISTORY);
        m_numLb.Text = Text("COMMON_FENHAO_STR", done, tasks.Count);
        // The cast keeps the fraction: 2 of 5 tasks give 0.4, while integer division would give 0.
        m_fillSp.FillAmount = (float)done / tasks.Count;
    }

    public void ClickNode()
    {
        switch (State)
        {
            case LINKAGE_COMICS_TYPE.COMPLETE: FlyWordManager.Instance.showSystemTips(Text("LINKAGE_COMPLETE_STR")); break;
            case LINKAGE_COMICS_TYPE.CLOSE: FlyWordManager.Instance.showSystemTips(Condition); break;
            default: PopWindowManager.Instance.open(WndNameDefine.LINKAGE_STAGE_WND, [m_data.p_stage]); break;
        }
    }
}
