using System.Buffers.Binary;
using Client;

namespace KtNetLib;

/// <summary>Reads what <see cref="HttpMsgWriter"/> writes: the body of a reply, or of a request on the server's side.</summary>
public sealed class HttpMsgReader
{
    const int IndexSize = sizeof(ushort);

    /// <summary>
    /// Hands the messages of a reply to the pump. A reply that was cut short or answers another request is refused as a
    /// whole: the right one will come, and nothing in it may count twice.
    /// </summary>
    /// <param name="sn">The request that waits for the reply.</param>
    public bool Read(byte[] recvBuff, uint sn)
    {
        if (getFrames(recvBuff) is not { } frames) return false;
        var pump = MessagePump.Instance;
        var messages = frames.Select(frame => pump.decode(new PacketStream(frame))).OfType<base_message>().ToList();
        var answered = messages.OfType<user_request_info_s2c>().Select(answer => answer.sn).ToList();
        if (answered.Count > 0 && !answered.Contains(sn)) return false;
        // An answer without a number belongs to the request that it came for. Asked for again, it would count again.
        if (answered.Count == 0) messages.Add(new user_request_info_s2c(sn));
        pump.add(messages);
        return true;
    }

    /// <summary>The frames of a body, each without its length; none when the body ends too early. What follows them is left alone.</summary>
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
