/*
 * Adds lists, pairs and triples to the stream, on top of the single-value methods and the shared
 * position in _pack. Lists of integers are copied as one block and then converted to the machine's
 * byte order, while other lists call a function for each item. Reading and writing must mirror
 * each other exactly, because the bytes carry no type: a wrong choice of method misreads this
 * value and what follows it.
 */
using System.Runtime.CompilerServices;

namespace kt_net;

/// <summary>
/// A list is written as a 16-bit count, followed by its items. Lists whose count does not fit into 16 bits cannot be sent. The values of a pair or
/// triple are written one after the other.
/// </summary>
public sealed partial class PacketStream
{
    /// <summary>
    /// Goes item by item because readBoolean accepts any byte other than 0 as true, which a block
    /// copy would not normalise.
    /// </summary>
    public bool[] readBooleanList() => readList(static pack => pack.readBoolean());
    public byte[] readInt8List() => readNumbers<byte>();
    public short[] readInt16List() => readNumbers<short>();
    public ushort[] readUint16List() => readNumbers<ushort>();
    public int[] readInt32List() => readNumbers<int>();
    public uint[] readUint32List() => readNumbers<uint>();
    public long[] readInt64List() => readNumbers<long>();
    public string[] readStringList() => readList(static pack => pack.readUTF());
    /// <summary>
    /// Reads the same layout as readStringList, but passes each text through readWords, which
    /// removes markup.
    /// </summary>
    public string[] readWordsList() => readList(static pack => pack.readWords());

    public void write(bool[] list) => writeList(list, static (pack, item) => pack.write(item));
    /// <summary>
    /// Puts a count before the bytes, unlike the overload with an offset and a length, which writes
    /// the bytes alone. Three bytes take up five here.
    /// </summary>
    public void write(byte[] list) => writeNumbers(list);
    public void write(short[] list) => writeNumbers(list);
    public void write(ushort[] list) => writeNumbers(list);
    public void write(int[] list) => writeNumbers(list);
    public void write(uint[] list) => writeNumbers(list);
    public void write(long[] list) => writeNumbers(list);
    /// <summary>
    /// Each text carries its own 16-bit length in bytes, in addition to the count of the list.
    /// </summary>
    public void write(string[] list) => writeList(list, static (pack, item) => pack.writeUTF(item));

    /// <summary>
    /// The function receives the stream as an argument, so the callers' lambdas can be static and
    /// capture nothing. It must consume exactly one item, or the following items are read from the
    /// wrong position.
    /// </summary>
    T[] readList<T>(Func<PacketStream, T> read)
    {
        // A count of 0 gives an empty array, not null.
        var list = new T[readUnsignedShort()];
        for (var i = 0; i < list.Length; i++) list[i] = read(this);
        return list;
    }

    void writeList<T>(T[] list, Action<PacketStream, T> write)
    {
        // The parameter named write hides the methods of that name, so this. is needed to reach
        // the overload for a ushort.
        this.write((ushort)list.Length);
        foreach (var item in list) write(this, item);
    }

    T[] readNumbers<T>() where T : unmanaged
    {
        // The count is read first, which moves the position to the items. If fewer bytes are left
        // than it calls for, Read throws before the array is allocated.
        var bytes = _pack.Read(readUnsignedShort() * Unsafe.SizeOf<T>());
        // Turns bytes back into items: a count of 3 for int reads 12 bytes, and 12 / 4 = 3.
        var list = new T[bytes.Length / Unsafe.SizeOf<T>()];
        // Swaps the bytes in the new array, so the buffer keeps its contents.
        BigEndian.Read(bytes, list.AsSpan());
        return list;
    }

    void writeNumbers<T>(T[] list) where T : unmanaged
    {
        write((ushort)list.Length);
        // The span selects the BigEndian overload for many values. The bytes are swapped in the
        // buffer after copying, so the caller's array stays unchanged.
        BigEndian.Write(_pack.Write(list.Length * Unsafe.SizeOf<T>()), new ReadOnlySpan<T>(list));
    }

    public Pair<byte> readPair8() => readPair<byte>();
    public Pair<short> readPair16() => readPair<short>();
    public Pair<int> readPair32() => readPair<int>();
    public Pair<long> readPair64() => readPair<long>();

    /// <summary>
    /// Pair is a class, so its lists cannot use the block copy of readNumbers. Each item becomes a
    /// new object.
    /// </summary>
    public Pair<byte>[] readPair8List() => readList(static pack => pack.readPair<byte>());
    public Pair<short>[] readPair16List() => readList(static pack => pack.readPair<short>());
    public Pair<int>[] readPair32List() => readList(static pack => pack.readPair<int>());
    public Pair<long>[] readPair64List() => readList(static pack => pack.readPair<long>());

    /// <summary>
    /// kvobject's table picks among these overloads by the return type of the matching read method,
    /// so the two types must stay the same.
    /// </summary>
    public void write(Pair<byte> value) => writePair(value);
    public void write(Pair<short> value) => writePair(value);
    public void write(Pair<int> value) => writePair(value);
    public void write(Pair<long> value) => writePair(value);

    public void write(Pair<byte>[] list) => writeList(list, static (pack, item) => pack.writePair(item));
    public void write(Pair<short>[] list) => writeList(list, static (pack, item) => pack.writePair(item));
    public void write(Pair<int>[] list) => writeList(list, static (pack, item) => pack.writePair(item));
    public void write(Pair<long>[] list) => writeList(list, static (pack, item) => pack.writePair(item));

    public Ternary<byte> readTernary8() => readTernary<byte>();
    public Ternary<short> readTernary16() => readTernary<short>();
    public Ternary<int> readTernary32() => readTernary<int>();
    public Ternary<long> readTernary64() => readTernary<long>();

    public Ternary<byte>[] readTernary8List() => readList(static pack => pack.readTernary<byte>());
    public Ternary<short>[] readTernary16List() => readList(static pack => pack.readTernary<short>());
    public Ternary<int>[] readTernary32List() => readList(static pack => pack.readTernary<int>());
    public Ternary<long>[] readTernary64List() => readList(static pack => pack.readTernary<long>());

    public void write(Ternary<byte> value) => writeTernary(value);
    public void write(Ternary<short> value) => writeTernary(value);
    public void write(Ternary<int> value) => writeTernary(value);
    public void write(Ternary<long> value) => writeTernary(value);

    public void write(Ternary<byte>[] list) => writeList(list, static (pack, item) => pack.writeTernary(item));
    public void write(Ternary<short>[] list) => writeList(list, static (pack, item) => pack.writeTernary(item));
    public void write(Ternary<int>[] list) => writeList(list, static (pack, item) => pack.writeTernary(item));
    public void write(Ternary<long>[] list) => writeList(list, static (pack, item) => pack.writeTernary(item));

    /// <summary>
    /// Initialisers run in the order they are written, so first takes the earlier bytes. Swapping
    /// them would exchange the two values.
    /// </summary>
    Pair<T> readPair<T>() where T : unmanaged => new() { first = read<T>(), second = read<T>() };

    Ternary<T> readTernary<T>() where T : unmanaged => new() { first = read<T>(), second = read<T>(), third = read<T>() };

    void writePair<T>(Pair<T> value) where T : unmanaged
    {
        put(value.first);
        put(value.second);
    }

    /// <summary>
    /// Must keep the order of readTernary. A triple of int takes 12 bytes, with no count or
    /// padding.
    /// </summary>
    void writeTernary<T>(Ternary<T> value) where T : unmanaged
    {
        put(value.first);
        put(value.second);
        put(value.third);
    }
}
