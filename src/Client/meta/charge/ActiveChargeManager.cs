namespace Client;

/// <summary>Offers for a short time.</summary>
public sealed class ActiveChargeManager : BaseManager<ActiveChargeManager>
{
    /// <summary>The player is in the city for the first time in this session: shows him the newest offer. There is none yet.</summary>
    public void TestOpenChargeTips() { }
}
