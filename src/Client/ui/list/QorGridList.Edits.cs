namespace Client;

public sealed partial class QorGridList
{
    /// <summary>Adds an item to the list and returns its index.</summary>
    /// <param name="isfollow">Whether the list jumps to the item.</param>
    /// <param name="sort">Sorts the items. If it is null, the new item is the last one.</param>
    public int AddData(object item, bool isfollow, Comparison<object>? sort = null)
    {
        data = [.. getDatas(), item];
        CountLines();
        MarkShifted();
        ResortData(sort);
        var index = getDataIndex(item);
        if (!isInit || !HasTemplate)
        {
            SetData(data);
            return index;
        }
        if (GetIsAllAdd()) AddCellFor(index);
        else
        {
            CreateCells();
            InitCells(false);
        }
        FitToItems();
        if (isfollow) DirectToIndex(index);
        return index;
    }

    void AddCellFor(int index)
    {
        CreateOneCell(index);
        Bind(index);
        NumberCells(index + 1);
        InitCellPos(false, index);
    }

    /// <summary>Removes an item from the list. If several items are equal, removes only the first one.</summary>
    public void RemoveCellByData(object? item)
    {
        if (item is null || data is null) return;
        var index = Array.IndexOf(data, item);
        if (index >= 0) RemoveChildCellByIndex(index);
    }

    public void RemoveChildCellByIndex(int index)
    {
        if (index < 0 || index >= ItemCount) return;
        data = [.. data![..index], .. data[(index + 1)..]];
        CountLines();
        if (GetIsAllAdd() && index < cells.Count)
        {
            RemoveCell(index);
            NumberCells(index);
            InitCellPos(false, -1);
        }
        else InitCells(false);
        FitToItems();
    }

    void NumberCells(int from)
    {
        for (var i = from; i < cells.Count; i++) CellAt(i)?.index = i;
    }

    /// <summary>
    /// Updates the size of the list after items were added or removed. Scrolls back if the list has become too short for its scroll position.
    /// </summary>
    void FitToItems()
    {
        UpdateContainerSize();
        Docheckanddobound();
        UpdateCellInView(false);
        reinitcurrentpage();
        m_showtag?.setData(ItemCount, crtPage - 1);
        UpdateScrollIndicators();
        SnapToPage();
    }

    /// <summary>Sorts the items, but neither moves nor refills the cells.</summary>
    public void ResortData(Comparison<object>? sort)
    {
        if (sort is null || data is null) return;
        data = [.. data];
        Array.Sort(data, sort);
    }

    /// <summary>Moves the cells into the order of the items.</summary>
    public void ReOrderCells(Comparison<object>? sort = null)
    {
        ResortData(sort);
        if (GetIsAllAdd() && CellsInItemOrder() is { } ordered)
        {
            cells.Clear();
            cells.AddRange(ordered);
            NumberCells(0);
            InitCellPos(false, -1);
        }
        else InitCells(false);
    }

    /// <summary>Returns null if an item has no cell.</summary>
    List<Node>? CellsInItemOrder()
    {
        var left = new List<Node>(cells);
        var ordered = new List<Node>();
        foreach (var item in getDatas())
        {
            var index = left.FindIndex(cell => cell.Get<QorBaseCell>()?.GetData()?.Equals(item) == true);
            if (index < 0) return null;
            ordered.Add(left[index]);
            left.RemoveAt(index);
        }
        return left.Count == 0 ? ordered : null;
    }

    /// <summary>Adds a node of any type below the last cell of a vertical list.</summary>
    [ForScripts] public void AddTransForm(Node transform, int width, int height)
    {
        if (!IsVertical || container is null) return;
        transform.SetParent(Node, keepWorldPose: false);
        transform.LocalPosition = new Vector3(m_startX, m_startY - container.Height, 0);
        if (height > 0) container.SetSize(container.Width + width, container.Height + height);
    }
}
