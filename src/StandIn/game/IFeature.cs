namespace StandIn;

/// <summary>
/// The servers' side of a feature. Each class is found by its type and created once, with the <see cref="Game"/> if the constructor takes one. All
/// data belongs in the store, not in fields.
/// </summary>
public interface IFeature
{
    /// <summary>The order in which features greet a role. The player, heroes and buildings come before everything that refers to them.</summary>
    int Order => 100;

    /// <summary>Registers the handlers of the feature's requests.</summary>
    void Register(Routes on) { }

    /// <summary>Resets what is counted by day. Called before a role's first request or greeting of each day.</summary>
    void NewDay(Role role) { }

    /// <summary>Ends everything that has become due. Called before each batch of a role's requests.</summary>
    void CatchUp(Role role) { }

    /// <summary>Sends the feature's first messages to a role that enters the game.</summary>
    void Greet(Role role) { }

    /// <summary>Removes a role from everything that other players see. Called before the role is deleted, while its name still exists.</summary>
    void Forget(Role role) { }
}
