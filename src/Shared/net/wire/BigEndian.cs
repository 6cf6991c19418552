using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace kt_net;

/// <summary>Reads and writes numbers with the most significant byte first, which is the byte order of messages.</summary>
static class BigEndian
{
    public static T Read<T>(ReadOnlySpan<byte> bytes) where T : unmanaged => Swap(MemoryMarshal.Read<T>(bytes));

    public static void Write<T>(Span<byte> bytes, T value) where T : unmanaged => MemoryMarshal.Write(bytes, Swap(value));

    public static void Read<T>(ReadOnlySpan<byte> bytes, Span<T> values) where T : unmanaged
    {
        bytes.CopyTo(MemoryMarshal.AsBytes(values));
        SwapAll(values);
    }

    public static void Write<T>(Span<byte> bytes, ReadOnlySpan<T> values) where T : unmanaged
    {
        MemoryMarshal.AsBytes(values).CopyTo(bytes);
        SwapAll(MemoryMarshal.Cast<byte, T>(bytes));
    }

    /// <summary>
    /// Reverses the bytes of a number if the machine stores the least significant byte first. The size checks cost no time at runtime: for each type,
    /// the compiler keeps only the branch that applies.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static T Swap<T>(T value) where T : unmanaged
    {
        if (!BitConverter.IsLittleEndian) return value;
        if (Unsafe.SizeOf<T>() == 2) return Unsafe.BitCast<ushort, T>(BinaryPrimitives.ReverseEndianness(Unsafe.BitCast<T, ushort>(value)));
        if (Unsafe.SizeOf<T>() == 4) return Unsafe.BitCast<uint, T>(BinaryPrimitives.ReverseEndianness(Unsafe.BitCast<T, uint>(value)));
        if (Unsafe.SizeOf<T>() == 8) return Unsafe.BitCast<ulong, T>(BinaryPrimitives.ReverseEndianness(Unsafe.BitCast<T, ulong>(value)));
        return value;
    }

    static void SwapAll<T>(Span<T> values) where T : unmanaged
    {
        if (!BitConverter.IsLittleEndian) return;
        if (Unsafe.SizeOf<T>() == 2) Reverse(MemoryMarshal.Cast<T, ushort>(values));
        if (Unsafe.SizeOf<T>() == 4) Reverse(MemoryMarshal.Cast<T, uint>(values));
        if (Unsafe.SizeOf<T>() == 8) Reverse(MemoryMarshal.Cast<T, ulong>(values));
    }

    static void Reverse(Span<ushort> values) => BinaryPrimitives.ReverseEndianness(values, values);
    static void Reverse(Span<uint> values) => BinaryPrimitives.ReverseEndianness(values, values);
    static void Reverse(Span<ulong> values) => BinaryPrimitives.ReverseEndianness(values, values);
}
