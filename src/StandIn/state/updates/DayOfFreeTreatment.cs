namespace StandIn;

/// <summary>Adds the day on which the infirmary last received free treatment time. Earlier versions only stored the hour.</summary>
sealed class DayOfFreeTreatment : IRoleUpdate
{
    public void Apply(Role role)
    {
        var infirmary = role.State<InfirmaryState>();
        if (infirmary is { LastFreeHour: > 0, LastFreeDay: 0 }) infirmary.LastFreeDay = role.Game.DayOf(role.Game.StartOfHour(infirmary.LastFreeHour));
    }
}
