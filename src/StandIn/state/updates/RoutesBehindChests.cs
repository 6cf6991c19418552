namespace StandIn;

/// <summary>
/// Unlocks the next expedition route for teams that are already at the chest at the end of their route. Normally, the route is unlocked when a team
/// arrives there, but earlier versions did not do this.
/// </summary>
sealed class RoutesBehindChests : IRoleUpdate
{
    public void Apply(Role role)
    {
        var run = role.Today<ExpeditionRun>();
        if (Expeditions.ChestAt(role.Game, run.Site).Length > 0) Expeditions.OpenRouteAfter(role, run.Difficulty);
    }
}
