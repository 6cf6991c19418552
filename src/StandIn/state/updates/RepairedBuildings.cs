namespace StandIn;

/// <summary>Repairs buildings that are out of order but have no damage. Players cannot repair such buildings themselves.</summary>
sealed class RepairedBuildings : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var building in role.State<Town>().Buildings.Where(building => building.Fault == 1 && role.DamageOf(building) == 0)) role.Mend(building);
    }
}
