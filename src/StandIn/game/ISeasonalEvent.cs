namespace StandIn;

/// <summary>
/// An event that runs during a season. Each run begins and ends once for each role, when the player is next online. A run always ends before the next
/// one begins.
/// </summary>
public interface ISeasonalEvent : IUnclaimedRewards
{
    /// <summary>One of the <see cref="EventCalendar"/>.</summary>
    Season Season { get; }

    /// <summary>The minimum player level. Players who reach it later join in then.</summary>
    int FirstLevel => 1;

    void Begin(Role role) { }

    /// <summary>
    /// Tells that it is over. What the role was owed is on its way by then. <see cref="Role.During{T}"/> is still that of the time that ends here,
    /// however long ago that was; <see cref="IUnclaimedRewards.Unclaimed"/> is asked in the same way.
    /// </summary>
    void End(Role role) { }
}
