namespace StandIn;

/// <summary>
/// Repairs buildings that were upgraded while they were out of order. They have no damage left, so the player could not repair them.
/// </summary>
sealed class RepairedBuildings : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var building in role.State<Town>().Buildings.Where(building => building.Fault == 1 && role.DamageOf(building) == 0)) role.Mend(building);
    }
}
