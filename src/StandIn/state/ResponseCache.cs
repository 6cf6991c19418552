namespace StandIn;

/// <summary>The latest responses to an account. If a response was lost, the client repeats the request and gets the stored one.</summary>
public sealed class ResponseCache
{
    /// <summary>
    /// The number of stored responses. More than one is needed, since clients send a few last requests at the same time when they close.
    /// </summary>
    const int Capacity = 4;

    public List<Answer> Latest = [];

    /// <summary>
    /// DroppedSession is the session of the response that was last removed from the cache. DroppedSn is the highest request number among that
    /// session's removed responses.
    /// </summary>
    public string DroppedSession = "";
    public uint DroppedSn;

    public sealed record Answer(string Session, uint Sn, byte[] Body);

    public byte[]? Find(string session, uint sn) => Latest.Find(answer => answer.Sn == sn && answer.Session == session)?.Body;

    public void Add(string session, uint sn, byte[] body)
    {
        Latest.Add(new Answer(session, sn, body));
        if (Latest.Count <= Capacity) return;
        var dropped = Latest[0];
        Latest.RemoveAt(0);
        DroppedSn = dropped.Session == DroppedSession ? Math.Max(DroppedSn, dropped.Sn) : dropped.Sn;
        DroppedSession = dropped.Session;
    }

    /// <summary>
    /// Whether a request is older than all stored responses. Such a request must not be processed. It may be a delayed copy of one that was already
    /// processed.
    /// </summary>
    public bool IsOutdated(string session, uint sn) => session == DroppedSession && sn <= DroppedSn;

    public static string DocumentOf(string uid) => "answers/" + uid;
}
