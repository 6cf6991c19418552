namespace StandIn;

/// <summary>
/// Tracks whether the latest response to a role has arrived. All earlier responses have arrived, since clients send one request at a time. This state
/// is not part of the push channel, since a new channel may replace the old one before the response arrives.
/// </summary>
public sealed class ResponseDelivery
{
    /// <summary>The lowest number of a response. Pushed messages, which are confirmed in the same way, have lower numbers.</summary>
    const uint FirstResponseNumber = 0x8000_0000;

    string session = "";
    uint sn;

    public bool IsUnderWay { get; private set; }

    /// <summary>
    /// Whether the response may contain older values than the client already has. This is possible if the response was sent twice or the servers have
    /// restarted. The current values are then sent again.
    /// </summary>
    public bool MayBeOutdated { get; set; } = true;

    public static bool IsResponseNumber(uint number) => number >= FirstResponseNumber;

    /// <summary>Returns the number with which the client confirms the response to a request.</summary>
    public static uint NumberOf(uint sn) => FirstResponseNumber | sn;

    /// <summary>Starts the delivery of a response. Ignores late copies of earlier requests.</summary>
    /// <param name="sn">The request's number. Clients repeat a request if its response was lost.</param>
    public void Begin(string session, uint sn)
    {
        if (session == this.session && sn <= this.sn) return;
        this.session = session;
        this.sn = sn;
        IsUnderWay = true;
    }

    public void Confirm(uint number)
    {
        if (number == NumberOf(sn)) IsUnderWay = false;
    }
}
