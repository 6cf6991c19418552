using System.Buffers.Binary;
using Client;

namespace KtNetLib;

/// <summary>
/// Reads data written by <see cref="HttpMsgWriter"/>. The client reads the bodies of responses, and the server reads the bodies of requests.
/// </summary>
public sealed class HttpMsgReader
{
    const int IndexSize = sizeof(ushort);

    /// <summary>
    /// Adds the messages of a response to the message pump, and returns true. If the response is incomplete or belongs to another request, adds
    /// nothing and returns false: the client will send the request again, and no message may be handled twice.
    /// </summary>
    /// <param name="sn">The serial number of the request that waits for the response.</param>
    public bool Read(byte[] recvBuff, uint sn)
    {
        if (getFrames(recvBuff) is not { } frames) return false;
        var pump = MessagePump.Instance;
        var messages = frames.Select(frame => pump.decode(new PacketStream(frame))).OfType<base_message>().ToList();
        var answered = messages.OfType<user_request_info_s2c>().Select(answer => answer.sn).ToList();
        if (answered.Count > 0 && !answered.Contains(sn)) return false;
        // A response without a serial number must also mark the current request as answered, so the request's number is added here. Otherwise, the
        // client would send the request again, and the server would handle it twice.
        if (answered.Count == 0) messages.Add(new user_request_info_s2c(sn));
        pump.add(messages);
        return true;
    }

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
