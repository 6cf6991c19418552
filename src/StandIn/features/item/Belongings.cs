namespace StandIn;

public sealed class Belongings : IFeature
{
    /// <summary>Runs before the heroes' feature. Heroes wear some of the items, so clients need the items first.</summary>
    public int Order => 10;

    public void Greet(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
