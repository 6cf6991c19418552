using System.Buffers;

namespace Engine;

/// <summary>A list as it is now, for a walk during which it may change. The memory goes back at the end.</summary>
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
