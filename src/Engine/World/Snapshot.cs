using System.Buffers;

namespace Engine;

/// <summary>
/// A copy of a list, for loops during which the list can change. The copy's memory comes from a pool, and is returned to it at the end.
/// </summary>
readonly ref struct Snapshot<T> where T : class
{
    readonly T[] items;
    readonly int count;

    public Snapshot(List<T> list)
    {
        count = list.Count;
        items = ArrayPool<T>.Shared.Rent(count);
        list.CopyTo(items);
    }

    public ReadOnlySpan<T> Items => items.AsSpan(0, count);

    public void Dispose() => ArrayPool<T>.Shared.Return(items, clearArray: true);
}
