namespace StandIn;

/// <summary>
/// The delivery state of the latest response to a role. Clients send one request at a time, so all earlier responses have arrived. The state does not
/// depend on a push channel, which may be replaced while the response is on its way.
/// </summary>
public sealed class ResponseDelivery
{
    /// <summary>The client confirms responses in the same way as pushed messages, whose numbers are always lower.</summary>
    const uint FirstNumber = 0x8000_0000;

    string session = "";
    uint sn;

    public bool IsUnderWay { get; private set; }

    /// <summary>
    /// Whether the client may have received newer values before this response, because it was sent twice or the servers have restarted. The client is
    /// then sent the current values.
    /// </summary>
    public bool IsOld { get; set; } = true;

    public static bool IsNumber(uint number) => number >= FirstNumber;

    /// <summary>Returns the number with which the client confirms the response to a request.</summary>
    public static uint NumberOf(uint sn) => FirstNumber | sn;

    /// <param name="sn">The request's number. A request is repeated if its response was lost, and late copies can arrive after newer requests.</param>
    public void Begin(string session, uint sn)
    {
        if (session == this.session && sn <= this.sn) return;
        (this.session, this.sn, IsUnderWay) = (session, sn, true);
    }

    public void Confirm(uint number)
    {
        if (number == NumberOf(sn)) IsUnderWay = false;
    }
}
