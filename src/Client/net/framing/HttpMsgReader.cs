namespace KtNetLib;

/// <summary>
/// Reads data written by <see cref="HttpMsgWriter"/>. The client reads the bodies of responses, and the server reads the bodies of requests.
/// </summary>
public sealed class HttpMsgReader
{
    /// <summary>
    /// Adds the messages of a response to the message pump, and returns true. If the response is incomplete or belongs to another request, adds
    /// nothing and returns false: the client will send the request again, and no message may be handled twice.
    /// </summary>
    /// <param name="sn">The serial number of the request that waits for the response.</param>
    public bool Read(byte[] recvBuff, uint sn)
    {
        if (HttpFrames.getFrames(recvBuff) is not { } frames) return false;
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
}
