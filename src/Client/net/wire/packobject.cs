namespace kt_net;

/// <summary>A record that travels inside messages: its fields alone, with no head.</summary>
public interface packobject
{
    bool encode(PacketStream ps);
    bool decode(PacketStream ps);
}
