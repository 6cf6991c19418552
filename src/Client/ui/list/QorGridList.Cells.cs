/*
 * Creates, fills and places the cells of a list, and reuses them while it scrolls. An item always
 * belongs to slot "item % cells.Count", so a cell that leaves the view at one end serves an item
 * that enters at the other. CreateCells makes the nodes, then InitCells binds the items and
 * positions them. During scrolling, UpdateCellInView compares the current line range with the
 * range last filled, both kept in "view", and binds just the new lines. Irregular lists take
 * positions from itemStarts, which MeasureItems must fill first.
 */
namespace Client;

public sealed partial class QorGridList
{
    readonly List<Node> cells = [];
    readonly List<Node> bgcells = [];

    /// <summary>For lists whose items have different sizes: the start of each item, and the end of the last one.</summary>
    int[] itemStarts = [0];

    LineRange view;

    int FirstItem => view.First * LineSize;
    /// <summary>
    /// The last line may be incomplete: with 10 items, 4 per line and view.Last 2, this gives 9.
    /// Without items it is -1, so loops up to it do not run.
    /// </summary>
    int LastItem => Math.Min((view.Last + 1) * LineSize, ItemCount) - 1;

    /// <summary>
    /// Irregular items without their own size are measured through their cells, so all these cells
    /// must exist.
    /// </summary>
    bool GetIsAllAdd() => totaladd || (irregularity && !irregularity_withdata);

    /// <summary>
    /// The number of lines that have cells. If cells are reused, there is one line more than fits into the view, because the first and the last
    /// visible line can both be cut off.
    /// </summary>
    int LinesShown => GetIsAllAdd() ? lineCount
        : onlyGrid ? PageLines
        : irregularity_withdata ? irregularity_maxnum
        : (int)MathF.Ceiling(ViewLength / CellLength) + 1;

    /// <summary>
    /// A fixed grid gets a full page of cells even for fewer items. InitCellPos hides those without
    /// an item.
    /// </summary>
    int getNeedCells() => onlyGrid && !GetIsAllAdd() ? colNum * rowNum : Math.Min(LineSize * LinesShown, ItemCount);

    void CreateCells()
    {
        if (!HasTemplate)
        {
            LoggerHelper.Warning("cell prefab name cannot be null!!!!");
            return;
        }
        var need = getNeedCells();
        while (cells.Count < need) CreateOneCell(cells.Count);
        if (GetIsAllAdd()) DropCells(need);
    }

    void CreateOneCell(int slot)
    {
        var cell = MakeNode(cellTemplateObj, loadedCell)!;
        OnCreateCell?.Invoke(cell);
        if (OnCreateCell is null && cell.Get<QorBaseCell>() is null) cell.Add<QorBaseCell>();
        cells.Insert(slot, cell);
        if (MakeNode(cellBgTemplateObj, loadedBg) is { } background) bgcells.Insert(slot, background);
    }

    Node? MakeNode(Node? original, Template? template)
    {
        // An existing node takes precedence over the loaded template. With neither, the result is
        // null, which is how a list goes without backgrounds.
        var made = original.Exists() ? original.Clone(Node) : template?.Create(Node);
        if (made is null) return null;
        (made.LocalPosition, made.LocalRotation, made.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        made.SetLayerRecursively(Node.Layer);
        made.Active = true;
        return made;
    }

    void DropCells(int from)
    {
        // Runs backwards, because removing a slot shifts the ones after it.
        for (var i = cells.Count - 1; i >= from; i--) RemoveCell(i);
    }

    void RemoveCell(int slot)
    {
        RemoveNode(cells, slot);
        if (slot < bgcells.Count) RemoveNode(bgcells, slot);
    }

    /// <summary>Hides a cell immediately, but destroys it at the end of the frame, because the cell may be handling a click.</summary>
    static void RemoveNode(List<Node> nodes, int slot)
    {
        nodes[slot].Active = false;
        nodes[slot].Destroy();
        nodes.RemoveAt(slot);
    }

    QorBaseCell? CellAt(int slot) => cells[slot].Get<QorBaseCell>();

    void InitCells(bool isfirst)
    {
        // Binding comes before positioning, because LengthOf may ask the filled cells for their
        // size.
        InitCellDatas();
        InitCellPos(isfirst, -1);
    }

    void InitCellDatas()
    {
        CalcViewCell();
        if (cells.Count == 0) return;
        for (var i = FirstItem; i <= LastItem; i++) Bind(i);
    }

    void Bind(int item)
    {
        // With 8 cells, item 8 takes slot 0, which item 0 has left. Callers make sure that there
        // is at least one cell.
        var slot = item % cells.Count;
        cells[slot].Active = true;
        if (CellAt(slot) is not { } cell) return;
        cell.index = item;
        cell.SetData(data![item]);
    }

    /// <param name="isfirst">Whether to call OnCellPosFinish for all cells.</param>
    /// <param name="newadd">The index of a single new cell, for which OnCellPosFinish is called. -1 for none.</param>
    void InitCellPos(bool isfirst, int newadd)
    {
        // Must precede CalcViewCell and the placing loop, which both can read itemStarts.
        if (irregularity) MeasureItems();
        CalcViewCell();
        view.SetFilled();
        if (cells.Count == 0) return;
        var placed = 0;
        for (var i = FirstItem; i <= LastItem; i++)
        {
            // Compared before the increment, so newadd 2 matches the third placed cell, whose
            // showIndex is 3.
            var isNew = isfirst || placed == newadd;
            cells[i % cells.Count].Active = true;
            InitOneCellPos(i, ++placed, isNew);
        }
        // Hides the slots left over after the placed ones, wrapping around: with 8 cells, first
        // item 6 and 5 placed, these are slots 3, 4 and 5.
        for (var i = placed; i < cells.Count; i++) cells[(FirstItem + i) % cells.Count].Active = false;
    }

    void InitOneCellPos(int item, int showIndex, bool isinit)
    {
        var node = cells[item % cells.Count];
        node.LocalPosition = PositionOf(item);
        if (!isinit && !IsCellSelfChangePos) return;
        if (node.Get<QorBaseCell>() is not { } cell) return;
        if (isinit) cell.OnCellPosFinish(showIndex);
        if (IsCellSelfChangePos) cell.OnCellPosNeedSelfChange(IsVertical ? node.LocalPosition.Y : node.LocalPosition.X);
    }

    Vector3 PositionOf(int item)
    {
        var (line, side) = Math.DivRem(item, LineSize);
        var along = irregularity ? itemStarts[item] : line * CellLength;
        var across = irregularity ? 0 : side * (IsVertical ? cellW : cellH);
        var position = IsVertical ? new Vector3(m_startX + across, m_startY - along, 0) : new Vector3(m_startX + along, m_startY - across, 0);
        if (GetCellOffsetPos is not null) position += GetCellOffsetPos(item);
        if (GetOffsetPos is not null) position += IsVertical ? new Vector3(GetOffsetPos(position.Y), 0, 0) : new Vector3(0, GetOffsetPos(position.X), 0);
        var all = PageLength * maxPage;
        if (!IsPageInMiddle || ViewLength <= all) return position;
        // Centres pages that are shorter than the view: a view of 500 and pages of 300 shift each
        // cell by 100.
        var free = ViewLength / 2 - all / 2;
        return position + (IsVertical ? new Vector3(0, -free, 0) : new Vector3(free, 0, 0));
    }

    void MeasureItems()
    {
        if (itemStarts.Length != ItemCount + 1) itemStarts = new int[ItemCount + 1];
        // Sizes 50, 80 and 30 give the starts 0, 50, 130 and 160. The extra last entry is the
        // content's total length.
        for (var i = 0; i < ItemCount; i++) itemStarts[i + 1] = itemStarts[i] + LengthOf(i);
    }

    void CalcViewCell()
    {
        var offset = GetIsAllAdd() || onlyGrid ? 0 : ScrollOffset + (IsVertical ? -m_startdis : m_startdis);
        view.Move(FirstLineAt(offset), LinesShown, lineCount);
    }

    int FirstLineAt(float offset)
    {
        if (offset <= 0) return 0;
        if (!irregularity_withdata) return (int)(offset / CellLength);
        // Finds the first item that ends beyond the offset, by binary search.
        var (low, high) = (0, Math.Max(0, ItemCount - 1));
        while (low < high)
        {
            var middle = (low + high) / 2;
            // An item that ends exactly at the offset counts as passed. With starts 0, 50, 130 and
            // 160, offset 50 gives item 1.
            if (itemStarts[middle + 1] > offset) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    /// <summary>Fills cells with the items that have come into view.</summary>
    /// <param name="force">Whether to fill all cells again.</param>
    public void UpdateCellInView(bool force)
    {
        if (istitlecell && getIsHaveDatas()) UpdateTitleCells(force);
        if (GetIsAllAdd() || onlyGrid || !getIsHaveDatas() || cells.Count == 0) return;
        if (cells.Count < getNeedCells())
        {
            // Creates more cells, since the visible area has become larger.
            CreateCells();
            // A different number of cells changes the slot of items, so everything in view is
            // bound and placed again.
            InitCells(false);
            return;
        }
        CalcViewCell();
        if (!view.IsStale && !force) return;
        for (var i = FirstItem; i <= LastItem; i++)
        {
            if (!force && !view.IsNew(i / LineSize)) continue;
            Bind(i);
            InitOneCellPos(i, i - FirstItem, false);
        }
        view.SetFilled();
    }

    void UpdateTitleCells(bool force)
    {
        for (var i = 0; i < cells.Count; i++)
        {
            if (cells[i].Active) CellAt(i)?.OverrideUpdateCellInView(force);
        }
    }

    void UpdateContainerSize()
    {
        if (container is null) return;
        // Regular lists reserve whole pages, even if the last one is partly empty. Irregular lists
        // end where their last item ends, so they must be measured beforehand.
        var length = irregularity ? itemStarts[^1] : maxPage * PageLength;
        var across = irregularity ? ItemCount == 0 ? 0 : (int)(IsVertical ? m_width : m_height) : LineSize * (IsVertical ? cellW : cellH);
        container.SetSize(IsVertical ? across : length, IsVertical ? length : across);
        m_slider?.InitArea(m_height, container.Height);
        ShowEmptySlots();
        if (canDrag && !IsUnOverCanDrag && touchcontainer is not null) touchcontainer.Node.Active = ViewLength <= ContentLength;
    }
}
