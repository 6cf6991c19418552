namespace StandIn;

/// <summary>Adds the time zone in which the role was created. Uses the current one, which is the best guess.</summary>
sealed class TimeZoneOfCreation : IRoleUpdate
{
    public void Apply(Role role) => role.State<RoleRecord>().CreationUtcOffset ??= role.Game.Zone;
}
