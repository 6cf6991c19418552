namespace Client;

public sealed class GridListControl
{
    public enum UseScrollerBarType { NONE = 0, ONLY_VERTICAL = 1, ONLY_HORIZONTAL = 2, BOTH = 3, AUTO = 4 }

    public float CellH;
    public float CellW;
    /// <summary>The number of cells in a line of the list.</summary>
    public int MultiLine = 1;
    public GridDirection gridDirecteion = GridDirection.Vertical;
    public UseScrollerBarType UScrollerBarType = UseScrollerBarType.AUTO;
    public bool autoScrollerBar;
}

public class GridVO
{
    public int index;
}

/// <summary>A cell of a <see cref="GridList"/>. Dragging the cell scrolls the list.</summary>
public class GridCell : UIDragScroll
{
    public GridVO? data { get; private set; }

    public int index => data?.index ?? 0;

    public virtual void setData(GridVO record) => data = record;
}

/// <summary>
/// A simple list for a small number of items. Each item has its own cell. When the items change, all cells are created again. The panel on the list's
/// node determines which part is visible.
/// </summary>
public class GridList : UIScrollView
{
    const int FirstDepth = 5100;

    public readonly GridListControl ControlVO = new();
    [Authored] public Node? GridCellType;

    public List<Node> ChildList { get; } = [];

    UIGrid? uigrid;

    [Authored] public float CellW { get => ControlVO.CellW; set => ControlVO.CellW = value; }
    [Authored] public float CellH { get => ControlVO.CellH; set => ControlVO.CellH = value; }
    [Authored] public int MultiLine { get => ControlVO.MultiLine; set => ControlVO.MultiLine = value; }

    [Authored] public bool AutoScrollerBar { get => ControlVO.autoScrollerBar; set => ControlVO.autoScrollerBar = value; }

    protected override void OnCreate()
    {
        var grid = Node.Find("Grid") ?? new Node("Grid", Node);
        Content = grid;
        base.OnCreate();
        uigrid = grid.GetOrAdd<UIGrid>();
        (uigrid.Direction, uigrid.PerLine) = (ControlVO.gridDirecteion, ControlVO.MultiLine);
        (uigrid.CellWidth, uigrid.CellHeight) = (ControlVO.CellW, ControlVO.CellH);
        var view = (Node.Get<UIPanel>() ?? Node.Add<UIPanel>()).ClipRegion;
        var box = Node.Get<HitBox>()!;
        (box.Center, box.Size) = (new Vector2(view.X, view.Y), new Vector2(view.Z, view.W));
        if (ControlVO.autoScrollerBar) MakeBars(view.Z, view.W);
        if (GridCellType is null) throw new InvalidOperationException("GridCellType cannot be null");
        OtherSet();
    }

    /// <summary>Called at the end of the initialization.</summary>
    protected virtual void OtherSet() { }

    public void setList(IReadOnlyList<GridVO> records)
    {
        clearCell();
        InitList(records);
        uigrid?.Reposition();
        // Scrolls back if the new list is too short for the current scroll position.
        ScrollBy(Vector2.Zero);
    }

    public virtual void InitList(IReadOnlyList<GridVO> records)
    {
        if (uigrid is null || GridCellType is null) return;
        for (var i = 0; i < records.Count; i++) ChildList.Add(MakeCell(records[i], FirstDepth + 2 * i));
    }

    public void clearCell()
    {
        // Hides the old cells before destroying them. They still exist until the end of the frame, and the grid would count them if they were active.
        foreach (var cell in ChildList) cell.Active = false;
        foreach (var cell in ChildList) cell.Destroy();
        ChildList.Clear();
    }

    Node MakeCell(GridVO record, int depth)
    {
        var cell = GridCellType!.Clone(uigrid!.Node);
        cell.Name = "GridListCell_" + depth;
        cell.Active = true;
        // Adds a widget for the cell's background, unless the template already has one. The template's own widget keeps its depth, so that it stays
        // behind the cell's other contents.
        if (cell.Get<UIWidget>() is null) cell.Add<UIWidget>().Depth = depth + 1;
        cell.Get<UIWidget>()!.SetSize((int)ControlVO.CellW, (int)ControlVO.CellH);
        cell.GetOrAdd<HitBox>();
        var shown = cell.Get<GridCell>() ?? cell.Add<GridCell>();
        shown.ScrollView = this;
        shown.setData(record);
        return cell;
    }

    void MakeBars(float width, float height)
    {
        var type = ControlVO.UScrollerBarType;
        var isAuto = type == GridListControl.UseScrollerBarType.AUTO;
        var both = type == GridListControl.UseScrollerBarType.BOTH;
        var position = Node.LocalPosition;
        HorizontalBar = Bar(HorizontalBar, "GridListScrollBarH", position - new Vector3(0, height / 2, 0), width,
            both || type == GridListControl.UseScrollerBarType.ONLY_HORIZONTAL || (isAuto && Movement.X > 0));
        VerticalBar = Bar(VerticalBar, "GridListScrollBarV", position + new Vector3(width / 2, 0, 0), height,
            both || type == GridListControl.UseScrollerBarType.ONLY_VERTICAL || (isAuto && Movement.Y > 0));
    }

    UIScrollBar? Bar(UIScrollBar? bar, string name, Vector3 position, float length, bool isWanted)
    {
        if (!isWanted)
        {
            bar?.Node.Destroy();
            return null;
        }
        bar ??= GameTemplates.Shared.Create("UI/Base/" + name, Node.Parent).Get<UIScrollBar>()!;
        if (bar.IsVertical) bar.Node.Get<UIWidget>()?.Height = (int)length;
        else bar.Node.Get<UIWidget>()?.Width = (int)length;
        bar.Node.LocalPosition = position;
        return bar;
    }
}
