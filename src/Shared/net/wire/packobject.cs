namespace kt_net;

/// <summary>A record that is part of a message. Unlike a message, it has no header.</summary>
public interface packobject
{
    bool encode(PacketStream ps);
    bool decode(PacketStream ps);
}
