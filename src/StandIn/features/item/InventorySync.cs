namespace StandIn;

public sealed class InventorySync : IFeature
{
    /// <summary>Clients need the items before the heroes, since heroes wear some of them.</summary>
    public int Order => 10;

    public void OnLogin(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
