/*
 * Reads and writes arrays through the buffer that the single-value methods use. Numbers move as
 * one block through BigEndian, while booleans and strings go item by item through a delegate. The
 * item type is not written, so the reader must call the matching method.
 */
using System.Runtime.CompilerServices;

namespace kt_net;

/// <summary>Lists have a 16-bit count, followed by their items. Longer lists cannot be sent.</summary>
public sealed partial class PacketStream
{
    public bool[] readBooleanList() => readList(static pack => pack.readBoolean());
    public byte[] readInt8List() => readNumbers<byte>();
    public short[] readInt16List() => readNumbers<short>();
    public ushort[] readUint16List() => readNumbers<ushort>();
    public int[] readInt32List() => readNumbers<int>();
    public uint[] readUint32List() => readNumbers<uint>();
    public long[] readInt64List() => readNumbers<long>();
    public string[] readStringList() => readList(static pack => pack.readUTF());
    /// <summary>
    /// Same layout as readStringList, but readWords strips marks from text that has other than
    /// plain bytes.
    /// </summary>
    public string[] readWordsList() => readList(static pack => pack.readWords());

    public void write(bool[] list) => writeList(list, static (pack, item) => pack.write(item));
    public void write(byte[] list) => writeNumbers(list);
    public void write(short[] list) => writeNumbers(list);
    public void write(ushort[] list) => writeNumbers(list);
    public void write(int[] list) => writeNumbers(list);
    public void write(uint[] list) => writeNumbers(list);
    public void write(long[] list) => writeNumbers(list);
    public void write(string[] list) => writeList(list, static (pack, item) => pack.writeUTF(item));

    T[] readList<T>(Func<PacketStream, T> read)
    {
        var list = new T[readUnsignedShort()];
        for (var i = 0; i < list.Length; i++) list[i] = read(this);
        return list;
    }

    void writeList<T>(T[] list, Action<PacketStream, T> write)
    {
        // The parameter hides the write methods, so this is required. The cast selects the
        // two-byte overload.
        this.write((ushort)list.Length);
        foreach (var item in list) write(this, item);
    }

    T[] readNumbers<T>() where T : unmanaged
    {
        // For three ints, the count 3 requests 12 bytes, and 12 / 4 gives 3 items.
        var bytes = _pack.Read(readUnsignedShort() * Unsafe.SizeOf<T>());
        var list = new T[bytes.Length / Unsafe.SizeOf<T>()];
        BigEndian.Read(bytes, list.AsSpan());
        return list;
    }

    void writeNumbers<T>(T[] list) where T : unmanaged
    {
        write((ushort)list.Length);
        // Fills the reserved block in place: three ints take 12 bytes after the count.
        BigEndian.Write(_pack.Write(list.Length * Unsafe.SizeOf<T>()), new ReadOnlySpan<T>(list));
    }
}
