using static Client.Event;

namespace Client;

/// <summary>The tasks of one chapter in the story of the Lamp Pass.</summary>
public sealed partial class LinkStageWnd : BaseWnd
{
    [Argument] int stage;
    [Node("LevelInfo")] Node m_levelNode;
    [Node("Content/Node")] QorGridList m_grid;

    LinkageLevelInfo m_level = null!;
    Template m_frame = null!;
    UILabel m_titleLb = null!;

    public override void SetFrame(Template frame) => m_frame = frame;

    protected override void init()
    {
        m_titleLb = AddFrame(m_frame, "LINKAGE_GUIDE_STR").FindDescendant("titleLb")!.Get<UILabel>()!;
        m_level = m_levelNode.Add<LinkageLevelInfo>();
        m_grid.InitWith<LinkageTaskCell>(cell => cell.SetCellType(LinkageTaskType.StageTask, stage));
    }

    protected override void registEvent() => Subscribe(UpdateStageNode, LINKAGE_UPDATESTAGE, LINKAGE_UPDATEONCESTAGE);

    protected override void initWnd()
    {
        m_titleLb.Text = Text("LINKAGE_GUIDE_STR", Text(linkage_step_proto.Instance.FindById(stage)?.comicsname));
        UpdateStageNode();
        m_level.UpdateLevel();
    }

    public void UpdateStageNode()
    {
        // Updates the chapter in the existing cells. The window may have shown a different chapter before.
        foreach (var cell in m_grid.Node.GetAll<LinkageTaskCell>(includeInactive: true)) cell.SetCellType(LinkageTaskType.StageTask, stage);
        m_grid.SetData([.. LinkageManager.Instance.GetStagetasks(stage)]);
    }
}
