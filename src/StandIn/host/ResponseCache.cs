namespace StandIn;

/// <summary>
/// The latest answer to a role, until its client has it. Clients ask for one thing at a time, so all earlier ones have
/// arrived. It belongs to no push channel: one may end and another begin while the answer is on its way.
/// </summary>
public sealed class ResponseCache
{
    /// <summary>Clients confirm answers as they confirm news, whose numbers stay below.</summary>
    const uint FirstNumber = 0x8000_0000;

    string session = "";
    uint sn;

    public bool IsUnderWay { get; private set; }

    /// <summary>
    /// The client may have heard newer numbers before it: it was sent a second time, or by servers that have started anew
    /// since and know nothing of it. The client is told where the numbers stand.
    /// </summary>
    public bool IsOld { get; set; } = true;

    public static bool IsNumber(uint number) => number >= FirstNumber;

    /// <summary>What the client confirms when it has the answer to a request.</summary>
    public static uint NumberOf(uint sn) => FirstNumber | sn;

    /// <param name="sn">The request's. It comes again when its answer was lost, and late copies of it when the client has gone on.</param>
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
