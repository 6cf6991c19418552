namespace StandIn;

/// <summary>
/// A feature that goes on for a season. Each time begins and ends once for a role, when its player is next seen: a new time never
/// starts before the last one has ended.
/// </summary>
public interface ISeasonalEvent : IUnclaimedRewards
{
    /// <summary>One of the <see cref="EventCalendar"/>.</summary>
    Season Season { get; }

    /// <summary>Whoever reaches this level later joins in then.</summary>
    int FirstLevel => 1;

    void Begin(Role role) { }

    /// <summary>
    /// Tells that it is over. What the role was owed is on its way by then. <see cref="Role.During{T}"/> is still that of the time that ends here,
    /// however long ago that was; <see cref="IUnclaimedRewards.Unclaimed"/> is asked in the same way.
    /// </summary>
    void End(Role role) { }
}
