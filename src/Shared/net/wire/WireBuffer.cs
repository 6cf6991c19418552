using System.Buffers;
using System.Runtime.CompilerServices;

namespace kt_net;

/// <summary>A sequence of bytes with a single position for reading and writing.</summary>
public sealed class WireBuffer
{
    /// <summary>The value of the position after the buffer has been closed. Nothing can be read or written there.</summary>
    const int ClosedPosition = int.MaxValue;

    const int MinCapacity = 512;

    readonly bool canGrow;
    byte[] bytes;
    int start;
    int position;

    /// <summary>
    /// The end of the valid bytes when the position was last set. Writing only moves the position, so the current end is the greater of this value
    /// and the position.
    /// </summary>
    int end;

    public WireBuffer()
    {
        bytes = [];
        canGrow = true;
    }

    /// <summary>Creates a buffer of fixed size that uses the given bytes.</summary>
    public WireBuffer(byte[] bytes)
    {
        this.bytes = bytes;
        end = bytes.Length;
    }

    public int Length => IsClosed ? 0 : Math.Max(end, position) - start;

    public int Position
    {
        get => position - start;
        set
        {
            ObjectDisposedException.ThrowIf(IsClosed, this);
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)value, (uint)Length);
            end = start + Length;
            position = start + value;
        }
    }

    public int Left => Math.Max(0, end - position);

    public bool IsClosed => position == ClosedPosition;

    /// <summary>Makes the buffer read a part of another array. The array must not change until the buffer has been read.</summary>
    public void Attach(byte[] to, int from, int length)
    {
        if (canGrow) throw new NotSupportedException("A growing buffer cannot read from another array");
        bytes = to;
        start = from;
        position = from;
        end = from + length;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ReadOnlySpan<byte> Read(int count)
    {
        var from = position;
        if (count > end - from) ThrowTooShort(count);
        position = from + count;
        return bytes.AsSpan(from, count);
    }

    /// <summary>Returns the memory for the next bytes, and moves the position past it. The caller must fill all of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Span<byte> Write(int count)
    {
        var from = position;
        if (count > bytes.Length - from) Grow(count);
        position = from + count;
        return bytes.AsSpan(from, count);
    }

    public byte[] ToArray() => bytes.AsSpan(start, Length).ToArray();

    public void Close()
    {
        position = ClosedPosition;
        ReturnBytes();
    }

    void ThrowTooShort(int count)
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        throw new EndOfStreamException($"Cannot read {count} bytes at position {position}: only {Left} are left");
    }

    void Grow(int count)
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        if (!canGrow) throw new NotSupportedException($"The buffer of {bytes.Length} bytes cannot grow");
        var larger = ArrayPool<byte>.Shared.Rent(Math.Max(position + count, Math.Max(MinCapacity, bytes.Length * 2)));
        bytes.AsSpan(0, Length).CopyTo(larger);
        ReturnBytes();
        bytes = larger;
    }

    void ReturnBytes()
    {
        if (canGrow && bytes.Length > 0) ArrayPool<byte>.Shared.Return(bytes);
        bytes = [];
    }
}
