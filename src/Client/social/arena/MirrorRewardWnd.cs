/*
 * Lays out one grid page per arena grade and opens the page of the grade passed as argument, by
 * default the player's current one. The pages don't create their reward rows themselves:
 * OnCreateCell hands them CreateRewardCell and RecycleRewardCell. Through these two, all pages
 * share one pool of spare rows, which this window keeps.
 */
namespace Client;

/// <summary>Shows the contents of all reward boxes in the arena, with a page for each grade.</summary>
public sealed partial class MirrorRewardWnd : BaseWnd
{
    [Argument] int m_firstchoosegrade = MirrorManager.Instance.GetGrade();
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("node")] Node m_form;
    [Node("node/contentview/content")] QorGridList m_grid;
    [Node("node/leftrowBtn")] Node m_leftrowBtn;
    [Node("node/rightrowBtn")] Node m_rightrowBtn;
    [Node("node/PvpRewardCell")] Node m_rewardCellGo;

    readonly List<MirrorRewardCell> m_recycleRewardCells = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "MIRROR_REWARD_TITLE_STR").SiblingIndex = 0;

    protected override void init()
    {
        var arrows = m_form.Add<QorGridRow>();
        arrows.InitRow(m_leftrowBtn, m_rightrowBtn);
        m_grid.OnCreateCell += OnCreateCell;
        m_grid.init(gridrow: arrows);
    }

    protected override void initWnd()
    {
        int[] grades = [.. mirror_grade_proto.Instance._table.Select(static row => row.Number)];
        // Pages count from 1. With grades 1, 2, 3 and a chosen grade of 3, IndexOf gives 2 and the
        // page is 3. An unknown grade gives -1 + 1 = 0, which Math.Max below raises to the first
        // page.
        var page = Array.IndexOf(grades, m_firstchoosegrade) + 1;
        m_grid.SetData([.. grades], Math.Max(1, page), true, true);
    }

    void OnCreateCell(Node node)
    {
        var page = node.GetOrAdd<MirrorBigRewardCell>();
        (page.p_createRewardCell, page.p_recycleRewardCell) = (CreateRewardCell, RecycleRewardCell);
    }

    public MirrorRewardCell CreateRewardCell(Node parent)
    {
        MirrorRewardCell line;
        if (m_recycleRewardCells is [var spare, ..])
        {
            m_recycleRewardCells.RemoveAt(0);
            // A spare row may come from another page, so it has to move to the new parent. It
            // already has its item template from when it was cloned.
            UIUtils.ChangeNodeParent(spare.Node, parent);
            line = spare;
        }
        else
        {
            line = m_rewardCellGo.Clone(parent).GetOrAdd<MirrorRewardCell>();
            line.SetItemCellGo(m_itemcellGo);
        }
        line.Node.Active = true;
        return line;
    }

    public void RecycleRewardCell(MirrorRewardCell cell)
    {
        m_recycleRewardCells.Add(cell);
        cell.Node.Active = false;
    }
}
