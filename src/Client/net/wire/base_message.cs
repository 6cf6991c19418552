namespace kt_net;

/// <summary>A message between the client and its servers.</summary>
public class base_message(uint id)
{
    /// <summary>Only the low 16 bits travel.</summary>
    public uint msgid = id;

    /// <summary>Appends the message with its head.</summary>
    public virtual bool encode(PacketStream pack) => true;

    /// <summary>Reads the fields; the head has been read.</summary>
    public virtual bool decode(PacketStream pack) => true;

    /// <summary>The encoded message, or none when it refuses to be encoded.</summary>
    public PacketStream? toPacket()
    {
        var pack = new PacketStream();
        return encode(pack) ? pack : null;
    }

    public byte[]? toByteArray()
    {
        var pack = toPacket();
        var bytes = pack?.getBuff();
        pack?.clear();
        return bytes;
    }

    /// <summary>Length and flag stay 0: whoever frames the message fills them in.</summary>
    protected void writeHead(PacketStream pack)
    {
        pack.write((ushort)0);
        pack.write(false);
        pack.write((ushort)msgid);
    }

    protected static base_message decoded(base_message message, PacketStream pack)
    {
        message.decode(pack);
        return message;
    }
}
