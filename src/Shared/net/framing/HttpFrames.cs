using System.Buffers.Binary;

namespace KtNetLib;

/// <summary>Splits the bodies of requests and responses into frames.</summary>
[PartOf("HttpMsgReader")]
public static class HttpFrames
{
    const int IndexSize = sizeof(ushort);

    /// <summary>
    /// Splits a body into its frames, and removes the length field before each frame. Returns null if the body is incomplete. Bytes after the last
    /// frame are ignored.
    /// </summary>
    public static List<byte[]>? getFrames(byte[] body)
    {
        if (body.Length < sizeof(ushort)) return null;
        var frames = new List<byte[]>();
        var at = sizeof(ushort);
        for (var left = getPackNum(body); left > 0; left--)
        {
            var start = at + IndexSize + NetMsgWriter.LengthSize;
            if (start > body.Length) return null;
            at = start + getChildPackNum(body, start - NetMsgWriter.LengthSize);
            if (at > body.Length) return null;
            frames.Add(body[start..at]);
        }
        return frames;
    }

    public static ushort getPackNum(ReadOnlySpan<byte> buff) => getChildPackNum(buff, 0);

    public static ushort getChildPackNum(ReadOnlySpan<byte> buff, int startIndex) => BinaryPrimitives.ReadUInt16BigEndian(buff[startIndex..]);
}
