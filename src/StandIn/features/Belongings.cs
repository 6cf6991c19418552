namespace StandIn;

/// <summary>Tells a role what it owns.</summary>
public sealed class Belongings : IFeature
{
    public void Greet(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
