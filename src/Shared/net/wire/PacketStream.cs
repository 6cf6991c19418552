using System.Buffers;
using System.Runtime.CompilerServices;
using System.Text;

namespace kt_net;

/// <summary>
/// A stream for writing or reading a message, or a batch of messages. The same stream cannot do both. Only one thread may use it at a time.
/// </summary>
public sealed partial class PacketStream
{
    /// <summary>
    /// The encoding for reading. Text from a server must be valid, so invalid characters throw an exception. Text is written with Encoding.UTF8
    /// instead, which replaces invalid characters, because players can type them.
    /// </summary>
    static readonly UTF8Encoding strictUtf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    readonly WireBuffer _pack;

    public PacketStream() : this((WireBuffer?)null) { }

    public PacketStream(WireBuffer? pack) => _pack = pack ?? new WireBuffer();

    public PacketStream(byte[]? bytes) : this(bytes is null ? null : new WireBuffer(bytes)) { }

    public WireBuffer MemStream => _pack;

    /// <summary>A copy of all bytes, including those that have already been read.</summary>
    public byte[] bytes => getBuff();

    /// <summary>The total length, not the number of bytes that are left to read.</summary>
    public int Available => _pack.Length;

    public byte[] getBuff() => _pack.ToArray();

    /// <summary>Writes the packet's size over its first two bytes.</summary>
    public void wirteAtHeader(ushort packsize)
    {
        _pack.Position = 0;
        write(packsize);
        _pack.Position = _pack.Length;
    }

    public void clear() => _pack.Close();

    [ForScripts] public string toString() => typeof(WireBuffer).FullName!;

    /// <summary>Returns the next bytes unchanged, for callers that know their layout.</summary>
    public ReadOnlySpan<byte> take(int count) => _pack.Read(count);

    /// <summary>Returns the memory for the next bytes. The caller must fill all of it.</summary>
    public Span<byte> room(int count) => _pack.Write(count);

    public bool readBoolean() => readByte() != 0;
    public byte readByte() => _pack.Read(1)[0];
    [ForScripts] public byte readUnsignedByte() => readByte();
    public short readShort() => read<short>();
    public ushort readUnsignedShort() => read<ushort>();
    public int readInt() => read<int>();
    [ForScripts] public uint readUnsignedInt() => read<uint>();
    public long readInt64() => read<long>();
    [ForScripts] public ulong readUnsignedInt64() => read<ulong>();
    [ForScripts] public float readFloat() => read<float>();
    [ForScripts] public double readDouble() => read<double>();

    public void write(bool value) => write(value ? (byte)1 : (byte)0);
    public void write(byte value) => _pack.Write(1)[0] = value;
    public void write(short value) => put(value);
    public void write(ushort value) => put(value);
    public void write(int value) => put(value);
    public void write(uint value) => put(value);
    public void write(long value) => put(value);
    public void write(ulong value) => put(value);
    public void write(float value) => put(value);
    public void write(double value) => put(value);

    /// <summary>Reads the bytes of a number, and returns them in the machine's byte order.</summary>
    [ForScripts] public byte[] readbytes_bigendian(int length)
    {
        var value = _pack.Read(length).ToArray();
        if (BitConverter.IsLittleEndian) Array.Reverse(value);
        return value;
    }

    /// <summary>Writes the bytes of a number, which are given in the machine's byte order.</summary>
    public void writebytes_bigendian(byte[] value)
    {
        var room = _pack.Write(value.Length);
        value.CopyTo(room);
        if (BitConverter.IsLittleEndian) room.Reverse();
    }

    /// <summary>Reads at most the given number of bytes. Returns how many were read, which is fewer if the packet ends before that.</summary>
    public int readBytes(byte[] bytes, int offset, int length)
    {
        var taken = _pack.Read(Math.Min(length, _pack.Left));
        taken.CopyTo(bytes.AsSpan(offset, length));
        return taken.Length;
    }

    public void write(byte[] bytes, int offset, int length) => bytes.AsSpan(offset, length).CopyTo(_pack.Write(length));

    public string readUTF() => readUTFBytes(readUnsignedShort());

    /// <summary>
    /// Reads a text that another player has written. Removes any markup, so that other players cannot change how the text looks on this player's
    /// screen.
    /// </summary>
    public string readWords()
    {
        var bytes = next(readUnsignedShort());
        return bytes.ContainsAnyExcept(Shared.TextRules.PlainBytes) ? Shared.TextRules.StripTags(textOf(bytes)) : Encoding.Latin1.GetString(bytes);
    }

    /// <summary>Reads a text with this many bytes, or with all remaining bytes if there are fewer.</summary>
    public string readUTFBytes(uint length) => textOf(next(length));

    ReadOnlySpan<byte> next(uint length) => _pack.Read((int)Math.Min(length, (uint)_pack.Left));

    static string textOf(ReadOnlySpan<byte> bytes) => Ascii.IsValid(bytes) ? Encoding.Latin1.GetString(bytes) : strictUtf8.GetString(bytes);

    /// <summary>
    /// Tries to write the text as ASCII first, which only takes a single pass. Most texts are ASCII, with one byte for each character.
    /// </summary>
    public void writeUTF(string text)
    {
        write((ushort)text.Length);
        if (Ascii.FromUtf16(text, _pack.Write(text.Length), out _) == OperationStatus.Done) return;

        _pack.Position -= text.Length + sizeof(ushort);
        var length = Encoding.UTF8.GetByteCount(text);
        write((ushort)length);
        Encoding.UTF8.GetBytes(text, _pack.Write(length));
    }

    [ForScripts] public void writeUTFBytes(string text) => Encoding.UTF8.GetBytes(text, _pack.Write(Encoding.UTF8.GetByteCount(text)));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    T read<T>() where T : unmanaged => BigEndian.Read<T>(_pack.Read(Unsafe.SizeOf<T>()));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void put<T>(T value) where T : unmanaged => BigEndian.Write(_pack.Write(Unsafe.SizeOf<T>()), value);
}
