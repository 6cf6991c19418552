namespace KtNetLib;

/// <summary>
/// Turns messages into frames. A frame starts with its length, which does not include the length field itself. This is followed by a flag for
/// compression, the message's ID and its fields.
/// </summary>
public sealed class NetMsgWriter
{
    public const int LengthSize = sizeof(ushort);
    public const int MaxFrameBytes = LengthSize + ushort.MaxValue;

    /// <summary>Returns the frame of a message, or null if the message is too large for one.</summary>
    public byte[]? MakeStream(base_message msg)
    {
        var pack = new PacketStream();
        try
        {
            if (!msg.encode(pack)) throw new InvalidDataException($"{msg} contains a record that cannot be sent");
            var size = pack.Available - LengthSize;
            if (size is > 0 and <= ushort.MaxValue)
            {
                pack.wirteAtHeader((ushort)size);
                return pack.getBuff();
            }
            LoggerHelper.Warning($"pack is too large!!!lenght={size}");
            return null;
        }
        finally
        {
            pack.clear();
        }
    }
}
