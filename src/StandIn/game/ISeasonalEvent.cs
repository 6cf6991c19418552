namespace StandIn;

/// <summary>
/// A recurring event. For each role, <see cref="Begin"/> is called when the role sends its first request after the event has started.
/// <see cref="End"/> is called when the role sends its first request after the event has ended.
/// </summary>
public interface ISeasonalEvent : IUnclaimedRewards
{
    Season Season { get; }

    /// <summary>Players who reach this level during the event join at that moment.</summary>
    int MinLevel => 1;

    void Begin(Role role) { }

    /// <summary>
    /// Called when a run of the event is over, after unclaimed rewards have been sent by mail. During this call and
    /// <see cref="IUnclaimedRewards.Unclaimed"/>, <see cref="Role.During{T}"/> returns the data of the run that has ended, however long ago that was.
    /// </summary>
    void End(Role role) { }
}
