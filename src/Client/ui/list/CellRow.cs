namespace Client;

/// <summary>Shows items in a fixed row of cells, without a scrolling list.</summary>
static class CellRow
{
    public static void Show(this IReadOnlyList<QorBaseCell> cells, IReadOnlyList<object> items)
    {
        foreach (var (i, cell) in cells.Index())
        {
            cell.Node.Active = i < items.Count;
            if (i < items.Count) cell.SetData(items[i]);
        }
    }

    /// <param name="create">Creates a cell when there are more items than cells. Receives the new cell's index.</param>
    public static void Show<T>(this List<T> cells, IReadOnlyList<object> items, Func<int, T> create) where T : QorBaseCell
    {
        while (cells.Count < items.Count) cells.Add(create(cells.Count));
        cells.Show(items);
    }
}
