namespace Client;

/// <summary>Copies of a hidden template that are hidden and taken again, instead of being destroyed.</summary>
/// <param name="made">For a copy that has just been made.</param>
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
