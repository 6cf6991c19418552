namespace StandIn;

public sealed class Belongings : IFeature
{
    /// <summary>Runs before the heroes' feature, since heroes wear some of the items.</summary>
    public int Order => 10;

    public void Greet(Role role) => role.Send(new init_onhands_item_s2c([.. role.Items()]));
}
