namespace kt_net;

/// <summary>Builds a message from the bytes after its ID.</summary>
public delegate base_message Decoder(PacketStream pack);

public delegate void Handler(base_message message);
