namespace StandIn;

public sealed class Belongings : IFeature
{
    /// <summary>Comes before the heroes, who wear some of the items.</summary>
    public int Order => 10;

    public void Greet(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
