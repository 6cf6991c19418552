using System.Buffers.Binary;
using System.IO.Compression;

namespace StandIn;

public static class MessageFraming
{
    /// <summary>Smaller messages hardly shrink.</summary>
    const int MinCompressedBytes = 512;
    const int LengthSize = sizeof(ushort);
    const int HeaderSize = LengthSize + 1;

    /// <summary>Decodes a request from a frame whose length prefix has been removed. Returns null if the request cannot be read.</summary>
    public static base_message? Decode(byte[] frame)
    {
        var pack = new PacketStream(frame);
        try
        {
            if (pack.readBoolean()) return null; // Rejects compressed frames, since no client sends any.
            return ClientMessageTable.GetDecoder(pack.readUnsignedShort())?.Invoke(pack);
        }
        catch (Exception e) when (e is EndOfStreamException or InvalidDataException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Decodes a message that was encoded by toByteArray.</summary>
    public static T Read<T>(byte[] bytes) where T : base_message, new()
    {
        var message = new T();
        message.decode(new PacketStream(bytes[(HeaderSize + sizeof(ushort))..]));
        return message;
    }

    public static byte[] Encode(base_message message)
    {
        var frame = message.toByteArray() ?? throw new InvalidDataException($"{message.GetType().Name} contains a record that cannot be sent");
        if (frame.Length >= MinCompressedBytes) frame = Compress(frame);
        if (frame.Length - LengthSize > ushort.MaxValue) throw new InvalidDataException($"{message.GetType().Name} is too large for a frame");
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)(frame.Length - LengthSize));
        return frame;
    }

    static byte[] Compress(byte[] frame)
    {
        using var packed = new MemoryStream();
        packed.Write([0, 0, 1]);
        using (var zlib = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true)) zlib.Write(frame, HeaderSize, frame.Length - HeaderSize);
        return packed.ToArray();
    }
}
