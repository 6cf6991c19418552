namespace StandIn;

/// <summary>
/// The servers' side of a feature. It is found by its type and made once, with the <see cref="Game"/> if it asks for it.
/// What it keeps lies in the store, never in fields.
/// </summary>
public interface IFeature
{
    /// <summary>Features greet in this order; player, heroes and buildings come before what refers to them.</summary>
    int Order => 100;

    /// <summary>Names the requests that the feature answers.</summary>
    void Register(Routes on) { }

    /// <summary>Starts anew what is counted by day: before the first request or greeting of a role on each day.</summary>
    void NewDay(Role role) { }

    /// <summary>Lets time pass for a role, before each of its batches: what has ended meanwhile ends now.</summary>
    void CatchUp(Role role) { }

    /// <summary>Sends the feature's first messages to a role that enters the game.</summary>
    void Greet(Role role) { }

    /// <summary>The role is about to be deleted: takes it out of whatever others see. Its name still stands.</summary>
    void Forget(Role role) { }
}
