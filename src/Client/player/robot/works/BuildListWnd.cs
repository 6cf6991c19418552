/*
 * Shows the workbenches in a grid, below a title bar with gold and a row of cells with the
 * player's stock of the three materials. The material cells are created once loading completes,
 * and initWnd fills them and the grid. The workbenches come from BuildManager, and each grid cell
 * handles its own state and clicks.
 */
using static Client.Event;
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>The list of workbenches in the robot factory.</summary>
public sealed partial class BuildListWnd : BaseWnd, IGuideWindow
{
    const int GapX = 148;

    /// <summary>
    /// Sets the order of the cells from left to right. ShowMaterials pairs cells and materials by
    /// position.
    /// </summary>
    static readonly int[] materials = [GAMMA, BETA, ALPHA];

    [Argument] int buildId;
    [Asset(PathManager.BASE_RES_CELL_PATH)] Template resCell;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("host/talkLb")] UILabel talkLb;
    [Node("LeftTopNode/LiftChoseNode")] Node leftNode;
    [Node("RightTopNode/RightNode")] Node rightNode;
    [Node("CentreNode/BuildNode/disptop")] Node m_disptop;
    [Node("CentreNode/Content/Node")] QorGridList m_grid;

    BaseResCell[] m_rescells = [];

    /// <summary>Returns the workbench at a position (counted from 1), so that the tutorial can point at it.</summary>
    public UIWidget? GetGuideArea(int index) => (m_grid.GetCellByIndex(index - 1) as BuildListCell)?.GetGuideArea();

    protected override void init()
    {
        AddTitleBar(titlePlace, "BUILD_LIST_WND", ExplainDefine.ExplainType.BUILIDLIST).setResType(GOLD);
        // Cells need the building's ID to open the production window and to work out the level
        // that unlocks a workbench.
        m_grid.InitWith<BuildListCell>(cell => cell.setBuildId(buildId));
    }

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setRightNode(rightNode);
    }

    protected override void onInitLoadCompleted()
    {
        m_rescells = [.. materials.Select((material, i) =>
        {
            var node = resCell.Create(m_disptop);
            // The cells are placed at x = 0, 148 and 296.
            node.LocalPosition = new(i * GapX, 0, 0);
            return node.Add<BaseResCell>();
        })];
    }

    /// <summary>
    /// Reloads the whole list, because a new workbench also moves the locked entry that getallMaker
    /// appends. With two workbenches that entry has index 3, and after a third arrives it has index
    /// 4, or disappears if no more can be unlocked.
    /// </summary>
    protected override void registEvent() => Subscribe(BUILD_ADD, initWnd);

    protected override void initWnd()
    {
        RefreshOnChange(ShowMaterials);
        m_grid.SetData([.. BuildManager.Instance.getallMaker()]);
    }

    void ShowMaterials()
    {
        foreach (var (cell, material) in m_rescells.Zip(materials)) cell.SetData(new BaseResCellData(material, (int)ItemUtil.getItemNum(material), false));
    }
}
