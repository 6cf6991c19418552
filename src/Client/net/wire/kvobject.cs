/*
 * Carries one attribute as a 16-bit key followed by a value, with no type marker in between.
 * KindOf works out the type from the key alone, so sender and receiver must number their keys
 * alike. Of builds an attribute from a number, encode writes the key and then hands over to
 * writeValue, and decode reads the key and then hands over to readValue. Those two switches mirror
 * each other, so a kind that is added to one needs the matching entry in the other.
 */
namespace kt_net;

/// <summary>An attribute: a key, and a value whose type depends on the key.</summary>
public sealed class kvobject : packobject
{
    /// <summary>
    /// Keys are grouped in blocks of this size, one block for each KV_ kind. Another number here
    /// would move existing keys to other kinds and make their values unreadable for the other side.
    /// </summary>
    const uint KeysOfOneKind = 1000;

    /// <summary>Only the low 16 bits are sent.</summary>
    public uint key;

    /// <summary>
    /// Must hold exactly the type that the key's kind asks for, because writeValue casts without
    /// converting. A boxed int under a KV_INT16 key throws, even if the number is small.
    /// </summary>
    public object? value;

    /// <summary>
    /// Returns the highest number that can be sent for a key. A higher one would arrive as a negative number, so amounts must be limited to this.
    /// </summary>
    public static long MaxOf(uint key) => KindOf(key) == KvConst.KV_INT32 ? int.MaxValue : long.MaxValue;

    /// <summary>Returns an attribute with a number, converted to the type that its key needs.</summary>
    public static kvobject Of(uint key, long value)
    {
        // The key is set first because get_type, which picks the conversion below, depends on it.
        var attribute = new kvobject { key = key };
        // This limit only matters for KV_INT32 keys, where 3,000,000,000 becomes 2,147,483,647.
        // For other kinds MaxOf returns long.MaxValue, which leaves the number as it is.
        value = Math.Min(value, MaxOf(key));
        // The arms have no common type, so each number is boxed as its own type, which is what the
        // casts in writeValue require. Keys of strings, lists, pairs and ternaries end in the
        // exception.
        attribute.value = attribute.get_type() switch
        {
            KvConst.KV_BOOL => value != 0,
            KvConst.KV_INT8 => (byte)value,
            KvConst.KV_INT16 => (short)value,
            KvConst.KV_INT32 => (int)value,
            KvConst.KV_INT64 => value,
            _ => throw new ArgumentException($"Attribute {key} is no number"),
        };
        return attribute;
    }

    /// <summary>Returns the value's type, as one of the KV_ constants.</summary>
    public uint get_type() => KindOf(key);

    /// <summary>
    /// Subtracting 1 lets a block end on a round number: key 1000 gives 999 / 1000 = 0, key 1001
    /// gives 1, and key 2500 gives 2. Quotients above KV_INVALID are cut down to it, so one
    /// comparison is enough to recognise an unknown kind.
    /// </summary>
    static uint KindOf(uint key) => key == KvConst.INVALID_KEY ? KvConst.KV_INVALID : Math.Min((key - 1) / KeysOfOneKind, KvConst.KV_INVALID);

    /// <summary>Reads the attribute. Returns false if it already has a key, or if its type is unknown.</summary>
    public bool decode(PacketStream pack)
    {
        // An object can be filled only once. This check comes before any reading, so the stream
        // has not moved when it fails.
        if (key != KvConst.INVALID_KEY) return false;
        key = pack.readUnsignedShort();
        // The key has been consumed by now, but the length of an unknown value cannot be
        // determined, so the reader cannot skip to the next field. The key also stays set, so a
        // second decode on this object returns false.
        if (get_type() == KvConst.KV_INVALID) return false;
        value = readValue(pack);
        return true;
    }

    public bool encode(PacketStream pack)
    {
        // Checked before the first write, so a refused attribute leaves nothing in the stream.
        if (get_type() == KvConst.KV_INVALID) return false;
        pack.write((ushort)key);
        writeValue(pack);
        return true;
    }

    /// <summary>
    /// The boxed result has the type that writeValue expects for the same kind, so a decoded
    /// attribute can be encoded again unchanged. decode has already turned away KV_INVALID before
    /// it calls this.
    /// </summary>
    object readValue(PacketStream pack) => get_type() switch
    {
        KvConst.KV_BOOL => pack.readBoolean(),
        KvConst.KV_INT8 => pack.readByte(),
        KvConst.KV_INT16 => pack.readShort(),
        KvConst.KV_INT32 => pack.readInt(),
        KvConst.KV_INT64 => pack.readInt64(),
        KvConst.KV_STRING => pack.readUTF(),
        KvConst.KV_BOOLLIST => pack.readBooleanList(),
        KvConst.KV_INT8LIST => pack.readInt8List(),
        KvConst.KV_INT16LIST => pack.readInt16List(),
        KvConst.KV_INT32LIST => pack.readInt32List(),
        KvConst.KV_INT64LIST => pack.readInt64List(),
        KvConst.KV_STRINGLIST => pack.readStringList(),
        KvConst.KV_PAIR8 => pack.readPair8(),
        KvConst.KV_PAIR16 => pack.readPair16(),
        KvConst.KV_PAIR32 => pack.readPair32(),
        KvConst.KV_PAIR64 => pack.readPair64(),
        KvConst.KV_TERN8 => pack.readTernary8(),
        KvConst.KV_TERN16 => pack.readTernary16(),
        KvConst.KV_TERN32 => pack.readTernary32(),
        KvConst.KV_TERN64 => pack.readTernary64(),
        KvConst.KV_PAIR8LIST => pack.readPair8List(),
        KvConst.KV_PAIR16LIST => pack.readPair16List(),
        KvConst.KV_PAIR32LIST => pack.readPair32List(),
        KvConst.KV_PAIR64LIST => pack.readPair64List(),
        KvConst.KV_TERN8LIST => pack.readTernary8List(),
        KvConst.KV_TERN16LIST => pack.readTernary16List(),
        KvConst.KV_TERN32LIST => pack.readTernary32List(),
        KvConst.KV_TERN64LIST => pack.readTernary64List(),
        var kind => throw new InvalidDataException($"Attribute {key} is of the unknown kind {kind}"),
    };

    /// <summary>Throws if the value does not have the type that its key needs.</summary>
    void writeValue(PacketStream pack)
    {
        // The key is already in the stream when these casts run, so the value has to fit its key
        // before encode is called. A null value throws for the boolean and the plain number kinds,
        // since null cannot be unboxed.
        switch (get_type())
        {
            case KvConst.KV_BOOL: pack.write((bool)value!); break;
            case KvConst.KV_INT8: pack.write((byte)value!); break;
            case KvConst.KV_INT16: pack.write((short)value!); break;
            case KvConst.KV_INT32: pack.write((int)value!); break;
            case KvConst.KV_INT64: pack.write((long)value!); break;
            case KvConst.KV_STRING: pack.writeUTF((string)value!); break;
            case KvConst.KV_BOOLLIST: pack.write((bool[])value!); break;
            case KvConst.KV_INT8LIST: pack.write((byte[])value!); break;
            case KvConst.KV_INT16LIST: pack.write((short[])value!); break;
            case KvConst.KV_INT32LIST: pack.write((int[])value!); break;
            case KvConst.KV_INT64LIST: pack.write((long[])value!); break;
            case KvConst.KV_STRINGLIST: pack.write((string[])value!); break;
            case KvConst.KV_PAIR8: pack.write((Pair<byte>)value!); break;
            case KvConst.KV_PAIR16: pack.write((Pair<short>)value!); break;
            case KvConst.KV_PAIR32: pack.write((Pair<int>)value!); break;
            case KvConst.KV_PAIR64: pack.write((Pair<long>)value!); break;
            case KvConst.KV_TERN8: pack.write((Ternary<byte>)value!); break;
            case KvConst.KV_TERN16: pack.write((Ternary<short>)value!); break;
            case KvConst.KV_TERN32: pack.write((Ternary<int>)value!); break;
            case KvConst.KV_TERN64: pack.write((Ternary<long>)value!); break;
            case KvConst.KV_PAIR8LIST: pack.write((Pair<byte>[])value!); break;
            case KvConst.KV_PAIR16LIST: pack.write((Pair<short>[])value!); break;
            case KvConst.KV_PAIR32LIST: pack.write((Pair<int>[])value!); break;
            case KvConst.KV_PAIR64LIST: pack.write((Pair<long>[])value!); break;
            case KvConst.KV_TERN8LIST: pack.write((Ternary<byte>[])value!); break;
            case KvConst.KV_TERN16LIST: pack.write((Ternary<short>[])value!); break;
            case KvConst.KV_TERN32LIST: pack.write((Ternary<int>[])value!); break;
            case KvConst.KV_TERN64LIST: pack.write((Ternary<long>[])value!); break;
        }
    }
}
