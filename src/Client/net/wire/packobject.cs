namespace kt_net;

/// <summary>A record inside messages. It has fields, but no header.</summary>
public interface packobject
{
    bool encode(PacketStream ps);
    bool decode(PacketStream ps);
}
