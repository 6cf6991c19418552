namespace StandIn;

/// <summary>Unlocks the next expedition route for teams that have already reached the chest at the end of their route.</summary>
sealed class RoutesBehindChests : IRoleUpdate
{
    public void Apply(Role role)
    {
        var run = role.Today<ExpeditionRun>();
        if (Expeditions.ChestAt(role.Game, run.Site).Length > 0) Expeditions.OpenRouteAfter(role, run.Difficulty);
    }
}
