using System.Collections;

namespace Client;

/// <summary>A list with a fixed capacity. When it is full, a new item replaces the oldest.</summary>
public sealed class CircularBuffer<T>(int capacity) : IEnumerable<T>
{
    readonly T?[] _buffer = capacity > 0 ? new T?[capacity] : throw new ArgumentException("Must be greater than zero", nameof(capacity));
    int _position;
    long _version;

    public int Capacity => _buffer.Length;
    public int Count { get; private set; }

    /// <summary>
    /// Gets the item at an index, where 0 is the oldest item. Setting an item inserts it before the existing item at this index, and does not replace
    /// that item.
    /// </summary>
    public T this[int index]
    {
        get => _buffer[SlotOf(CheckIndex(index, Count))]!;
        set => Insert(index, value);
    }

    public void Add(T item)
    {
        _buffer[_position % Capacity] = item;
        _position++;
        _version++;
        if (Count < Capacity) Count++;
    }

    public void Insert(int index, T item)
    {
        CheckIndex(index, Count + 1);
        if (index == Count)
        {
            Add(item);
            return;
        }
        // Makes space for the inserted item. If the buffer is full, this drops the newest item.
        var last = Count < Capacity ? Count : Count - 1;
        if (Count < Capacity) Add(default!);
        for (var i = last; i > index; i--) _buffer[SlotOf(i)] = _buffer[SlotOf(i - 1)];
        _buffer[SlotOf(index)] = item;
        _version++;
    }

    public bool Remove(T item)
    {
        var at = IndexOf(item);
        if (at >= 0) RemoveAt(at);
        return at >= 0;
    }

    public void RemoveAt(int index)
    {
        CheckIndex(index, Count);
        for (var i = index; i < Count - 1; i++) _buffer[SlotOf(i)] = _buffer[SlotOf(i + 1)];
        _buffer[SlotOf(Count - 1)] = default;
        _position--;
        Count--;
        _version++;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
        {
            if (EqualityComparer<T>.Default.Equals(_buffer[SlotOf(i)], item)) return i;
        }
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void Clear()
    {
        Array.Clear(_buffer);
        (_position, Count) = (0, 0);
        _version++;
    }

    public IEnumerator<T> GetEnumerator()
    {
        var version = _version;
        for (var i = 0; i < Count; i++)
        {
            yield return this[i];
            if (version != _version) throw new InvalidOperationException("Collection changed");
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    int SlotOf(int index) => (index + _position - Count) % Capacity;

    static int CheckIndex(int index, int end) => index >= 0 && index < end ? index : throw new IndexOutOfRangeException();
}
