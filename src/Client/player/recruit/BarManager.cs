namespace Client;

/// <summary>The inn where heroes are found. It has not opened yet.</summary>
public sealed partial class BarManager : BaseManager<BarManager>
{
    const string Ticket = "1";

    public int GetCommonValue(string key) => bar_common_proto.Instance.Find(key)?.value ?? 0;

    /// <summary>The player has a ticket to spend.</summary>
    public bool GetNeedShowTip() => GetCommonValue(Ticket) is not 0 and var ticket && ItemManager.Instance.getItemNumByProto(ticket) > 0;

    /// <summary>How many times as likely as others a hero is found now.</summary>
    public int GetDrawProbability(int protoid) => 1;
}

/// <summary>What the window that presents one new hero shows.</summary>
/// <param name="type">4: made of shards.</param>
public sealed class BarDrawSingleData(int type, int timestype, int protoid, bool isnew)
{
    public int p_type => type;
    public int p_timestype => timestype;
    public int p_protoid => protoid;
    public bool p_isnew => isnew;
}
