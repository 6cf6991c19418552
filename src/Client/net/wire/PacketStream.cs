using System.Buffers;
using System.Runtime.CompilerServices;
using System.Text;

namespace kt_net;

/// <summary>
/// The stream that messages are written to and read from. One stream serves one message or batch, either way
/// but not both in turn, and one thread at a time.
/// </summary>
public sealed partial class PacketStream
{
    /// <summary>What a server sends must be sound text; what a player typed is sent as well as it can be.</summary>
    static readonly UTF8Encoding strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    readonly WireBuffer _pack;

    public PacketStream() : this((WireBuffer?)null) { }

    public PacketStream(WireBuffer? pack) => _pack = pack ?? new WireBuffer();

    /// <summary>Reads the given bytes.</summary>
    public PacketStream(byte[]? bytes) : this(bytes is null ? null : new WireBuffer(bytes)) { }

    public WireBuffer MemStream => _pack;

    /// <summary>A copy of everything from the start.</summary>
    public byte[] bytes => getBuff();

    /// <summary>The length of the whole, not what is left to read.</summary>
    public int Available => _pack.Length;

    public byte[] getBuff() => _pack.ToArray();

    /// <summary>Puts the size of a finished packet over its first two bytes.</summary>
    public void wirteAtHeader(ushort packsize)
    {
        _pack.Position = 0;
        write(packsize);
        _pack.Position = _pack.Length;
    }

    public void clear() => _pack.Close();

    [ForScripts] public string toString() => typeof(WireBuffer).FullName!;

    /// <summary>The next bytes as they are, for whoever knows their layout.</summary>
    public ReadOnlySpan<byte> take(int count) => _pack.Read(count);

    /// <summary>Room for the next bytes: fill all of it.</summary>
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

    /// <summary>The next bytes of a number, turned into the host's order.</summary>
    [ForScripts] public byte[] readbytes_bigendian(int length)
    {
        var value = _pack.Read(length).ToArray();
        if (BitConverter.IsLittleEndian) Array.Reverse(value);
        return value;
    }

    /// <summary>Writes a number given by its bytes in the host's order.</summary>
    public void writebytes_bigendian(byte[] value)
    {
        var room = _pack.Write(value.Length);
        value.CopyTo(room);
        if (BitConverter.IsLittleEndian) room.Reverse();
    }

    /// <summary>Fills in as many bytes as are left, up to the length, and says how many.</summary>
    public int readBytes(byte[] bytes, int offset, int length)
    {
        var taken = _pack.Read(Math.Min(length, _pack.Left));
        taken.CopyTo(bytes.AsSpan(offset, length));
        return taken.Length;
    }

    public void write(byte[] bytes, int offset, int length) => bytes.AsSpan(offset, length).CopyTo(_pack.Write(length));

    public string readUTF() => readUTFBytes(readUnsignedShort());

    /// <summary>What another player has written. Marks in it would work on whoever reads it.</summary>
    public string readWords()
    {
        var bytes = next(readUnsignedShort());
        return bytes.ContainsAnyExcept(Client.StringUtils.PlainBytes) ? Client.StringUtils.StripMarks(textOf(bytes)) : Encoding.Latin1.GetString(bytes);
    }

    /// <summary>When fewer bytes are left, the text is made of those.</summary>
    public string readUTFBytes(uint length) => textOf(next(length));

    ReadOnlySpan<byte> next(uint length) => _pack.Read((int)Math.Min(length, (uint)_pack.Left));

    static string textOf(ReadOnlySpan<byte> bytes) => Ascii.IsValid(bytes) ? Encoding.Latin1.GetString(bytes) : strict.GetString(bytes);

    /// <summary>Most text is ASCII and goes out in one pass, a byte for each letter.</summary>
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
