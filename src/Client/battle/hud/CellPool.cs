namespace Client;

/// <summary>Reuses copies of a template node: returned copies are hidden instead of destroyed.</summary>
/// <param name="made">Called for each new copy.</param>
sealed class CellPool<T>(Node template, Node parent, Action<T>? made = null) where T : Component, new()
{
    readonly Queue<T> free = [];

    public T Take()
    {
        if (!free.TryDequeue(out var cell))
        {
            template.Active = false;
            cell = template.Clone(parent).GetOrAdd<T>();
            made?.Invoke(cell);
        }
        cell.Node.Active = true;
        return cell;
    }

    public void Return(T cell)
    {
        cell.Node.Active = false;
        free.Enqueue(cell);
    }

    public void ReturnAll(List<T> cells)
    {
        cells.ForEach(Return);
        cells.Clear();
    }
}
