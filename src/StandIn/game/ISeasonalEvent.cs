namespace StandIn;

/// <summary>
/// An event that runs during a season. Each run begins and ends once for each role, when the player is next online. A run always ends before the next
/// one begins.
/// </summary>
public interface ISeasonalEvent : IUnclaimedRewards
{
    /// <summary>The season in which the event runs, from the <see cref="EventCalendar"/>.</summary>
    Season Season { get; }

    /// <summary>The minimum player level. Players who reach it later join in then.</summary>
    int FirstLevel => 1;

    void Begin(Role role) { }

    /// <summary>
    /// Called when a run of the event is over, after unclaimed rewards have been sent by mail. <see cref="Role.During{T}"/> still returns the data of
    /// that run, regardless of how long ago it was. The same applies during <see cref="IUnclaimedRewards.Unclaimed"/>.
    /// </summary>
    void End(Role role) { }
}
