namespace kt_net;

public class base_message(uint id)
{
    /// <summary>The message's ID. Only the low 16 bits are sent.</summary>
    public uint msgid = id;

    /// <summary>Writes the message with its header.</summary>
    public virtual bool encode(PacketStream pack) => true;

    /// <summary>Reads the message's fields. The header has already been read.</summary>
    public virtual bool decode(PacketStream pack) => true;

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

    /// <summary>
    /// Writes the message's header. The length and the compression flag are 0 for now: they are filled in when the message becomes a frame.
    /// </summary>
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
