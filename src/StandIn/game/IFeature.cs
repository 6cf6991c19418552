namespace StandIn;

/// <summary>
/// The server side of a feature. All classes with this interface are found automatically and created once, with the <see cref="Game"/> if the
/// constructor takes one. Features must save all data in the store, not in fields.
/// </summary>
public interface IFeature
{
    /// <summary>The position in the list of features, lowest first. A feature must come after the features whose data it needs.</summary>
    int Order => 100;

    void Register(Routes on) { }

    /// <summary>Resets daily counters. Called once a day for each role, before its first request or login of the day.</summary>
    void NewDay(Role role) { }

    /// <summary>Processes everything whose time has come, such as finished constructions. Called before each batch of a role's requests.</summary>
    void CatchUp(Role role) { }

    /// <summary>Sends the feature's first messages to a role that enters the game.</summary>
    void OnLogin(Role role) { }

    /// <summary>Removes a role from all data that other players see. Called before the role is deleted, so its name can still be read.</summary>
    void RemoveRole(Role role) { }
}
