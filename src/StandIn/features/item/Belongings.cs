namespace StandIn;

/// <summary>Tells a role what it owns.</summary>
public sealed class Belongings : IFeature
{
    /// <summary>Before the heroes who wear some of it.</summary>
    public int Order => 10;

    public void Greet(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
