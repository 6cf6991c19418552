namespace kt_net;

/// <summary>An attribute: a key, and a value whose type depends on the key.</summary>
public sealed class kvobject : packobject
{
    const uint KeysPerKind = 1000;

    /// <summary>The functions that read and write a value. There is one pair for each type, in the order of the KV_ constants.</summary>
    static readonly (Func<PacketStream, object> Read, Action<PacketStream, object?> Write)[] kinds =
    [
        Kind(static pack => pack.readBoolean(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readByte(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readShort(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt64(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readUTF(), static (pack, value) => pack.writeUTF(value)),
        Kind(static pack => pack.readBooleanList(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt8List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt16List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt32List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readInt64List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readStringList(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair8(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair16(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair32(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair64(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary8(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary16(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary32(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary64(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair8List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair16List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair32List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readPair64List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary8List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary16List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary32List(), static (pack, value) => pack.write(value)),
        Kind(static pack => pack.readTernary64List(), static (pack, value) => pack.write(value)),
    ];

    /// <summary>The attribute's key. Only the low 16 bits are sent.</summary>
    public uint key;

    public object? value;

    /// <summary>
    /// Returns the highest number that can be sent for a key. Higher amounts must be reduced to this number, because they would arrive as negative
    /// ones.
    /// </summary>
    public static long MaxOf(uint key) => KindOf(key) == KvConst.KV_INT32 ? int.MaxValue : long.MaxValue;

    /// <summary>Returns an attribute with a number, converted to the type that its key needs.</summary>
    public static kvobject Of(uint key, long value)
    {
        var attribute = new kvobject { key = key };
        value = Math.Min(value, MaxOf(key));
        attribute.value = attribute.get_type() switch
        {
            KvConst.KV_BOOL => value != 0,
            KvConst.KV_INT8 => (byte)value,
            KvConst.KV_INT16 => (short)value,
            KvConst.KV_INT32 => (int)value,
            KvConst.KV_INT64 => value,
            _ => throw new ArgumentException($"Attribute {key} is not a number"),
        };
        return attribute;
    }

    /// <summary>Returns the value's type, as one of the KV_ constants.</summary>
    public uint get_type() => KindOf(key);

    static (Func<PacketStream, object>, Action<PacketStream, object?>) Kind<T>(Func<PacketStream, T> read, Action<PacketStream, T> write) where T : notnull =>
        (pack => read(pack), (pack, value) => write(pack, (T)value!));

    static uint KindOf(uint key) => key == KvConst.INVALID_KEY ? KvConst.KV_INVALID : Math.Min((key - 1) / KeysPerKind, KvConst.KV_INVALID);

    /// <summary>Reads the key and the value. Returns false if the key's type is unknown, or if this object already has a key.</summary>
    public bool decode(PacketStream pack)
    {
        if (key != KvConst.INVALID_KEY) return false;
        key = pack.readUnsignedShort();
        if (get_type() == KvConst.KV_INVALID) return false;
        value = kinds[get_type()].Read(pack);
        return true;
    }

    /// <summary>Writes the attribute. Returns false if its type is unknown.</summary>
    /// <exception cref="InvalidCastException">The value does not have the type that its key needs.</exception>
    public bool encode(PacketStream pack)
    {
        if (get_type() == KvConst.KV_INVALID) return false;
        pack.write((ushort)key);
        kinds[get_type()].Write(pack, value);
        return true;
    }
}
