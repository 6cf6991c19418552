namespace Client;

public sealed partial class QorGridList
{
    const string EmptySlot = "vacant_plain";
    const float SlotAlpha = 0.55f;

    /// <summary>The size of the empty slots that fill the rest of the view if the list is short. 0 for a list without empty slots.</summary>
    [Authored] public int freePlace;
    /// <summary>The width of empty slots if they are not square. 0 for square slots.</summary>
    [Authored] public int freeWidth;
    Node? free;

    public int CrtPage => crtPage;
    public int MaxPage => maxPage;

    /// <summary>The index of the last line (row or column) that is completely in view.</summary>
    public int MaxShowInViewIndex => crtPage + (int)(ViewLength / CellLength) - 1;

    public bool GetIsMoveToEnd => ScrollOffset >= End;
    public bool GetIsMoveToBegin => ScrollOffset <= 0;

    public System.Numerics.Vector3 getContainerPos() => Node.LocalPosition;
    [ForScripts] public Node getContainer() => Node;

    public float ViewWidth => m_width;
    public float ViewHeight => m_height;

    /// <summary>Returns the cell that shows the item with the given ID, even if the cell is hidden.</summary>
    public QorBaseCell? GetCellById(object id)
    {
        foreach (var node in cells)
        {
            if (node.Get<QorBaseCell>() is { } cell && cell.GetData() is not null && cell.GetDataId()?.Equals(id) == true) return cell;
        }
        return null;
    }

    public QorBaseCell? GetCellByIndex(int index)
    {
        if (index < 0 || index >= ItemCount || cells.Count == 0) return null;
        return CellAt(getCellIndexByDataIndex(index)) is { } cell && cell.index == index ? cell : null;
    }

    /// <summary>Returns the visible cells that show an item.</summary>
    public List<QorBaseCell> GetAllCells() =>
        [.. cells.Where(static node => node.Active).Select(static node => node.Get<QorBaseCell>()).OfType<QorBaseCell>().Where(static cell => cell.GetData() is not null)];

    public List<Node> getAllCells() => cells;
    public int getCellsNum() => cells.Count;

    public int getCellIndexByDataIndex(int index) => GetIsAllAdd() || cells.Count == 0 ? index : index % cells.Count;

    /// <summary>Returns the index of an item, or 0 if the list does not contain it.</summary>
    public int getDataIndex(object item) => Math.Max(0, Array.IndexOf(getDatas(), item));

    [ForScripts] public int getCellIndexBydata(object item) => cells.FindIndex(node => node.Get<QorBaseCell>()?.GetData()?.Equals(item) == true);

    [ForScripts] public bool getDataIndexInView(int index) => cells.Exists(node => node.Active && node.Get<QorBaseCell>()?.index == index);

    /// <summary>Finds the cell that shows the last visible item, and returns its index in the array of cells.</summary>
    public int getEndCellIndex()
    {
        var (slot, last) = (0, 0);
        for (var i = 0; i < cells.Count; i++)
        {
            if (cells[i].Active && CellAt(i) is { } cell && cell.index > last) (slot, last) = (i, cell.index);
        }
        return slot;
    }

    [ForScripts] public int getIndexToMoveToAddIndex(int end) =>
        end % LineSize == 0 || cells.Count == 0 ? end : (getEndCellIndex() - 1 + cells.Count) % cells.Count;

    /// <summary>Whether a column of a horizontal list is completely in view. Always true for vertical lists.</summary>
    public bool getCellIsInView(int index) =>
        IsVertical || (Coordinate + index * cellW >= 0 && Coordinate + (index + 1) * cellW <= m_width);

    /// <summary>Whether the upper left corner of a cell in a vertical list is in view.</summary>
    public bool getCellIsInView(Node cell) => !IsVertical || (Coordinate + cell.LocalPosition.Y) is var y && y <= 0 && -y <= m_height;

    /// <summary>Whether all items fit into the view.</summary>
    public bool getIsLess() => ViewLength > PageLength * ItemCount;

    /// <summary>Fills the rest of the view with empty slots if there are only a few items. Lists that scroll have no empty slots.</summary>
    void ShowEmptySlots()
    {
        if (freePlace == 0) return;
        free?.Destroy();
        free = new Node("free", Node.Parent!);
        var above = -m_startY - cellH / 2;
        var slotCount = LineSize * (int)((m_height - above) / cellH);
        for (var index = ItemCount; ItemCount > 0 && index < slotCount; index++)
        {
            var slot = new Node($"{index}", free) { LocalPosition = PositionOf(index) }.Add<UISprite>();
            slot.SpriteName = EmptySlot;
            slot.Depth = 2;
            slot.Alpha = SlotAlpha;
            slot.SetSize(freeWidth > 0 ? freeWidth : freePlace, freePlace);
        }
        free.SetLayerRecursively(Node.Layer);
    }
}
