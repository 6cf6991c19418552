namespace StandIn;

/// <summary>
/// Disables a feature for one role for an hour after its CatchUp, NewDay or OnLogin has thrown an exception. Otherwise an error in one feature would
/// keep the player out of the game.
/// </summary>
sealed class FeatureFailures(Game game)
{
    /// <summary>
    /// Features whose <see cref="IFeature.Order"/> is lower than this cannot be disabled while a role enters the game. They send what every client
    /// needs: the player, heroes, items and buildings.
    /// </summary>
    const int FirstOptionalOrder = 30;

    readonly Dictionary<(long Role, IFeature Feature), int> disabledUntil = [];

    public void OnLogin(Role role, IFeature feature)
    {
        if (feature.Order < FirstOptionalOrder) feature.OnLogin(role);
        else Try(role, feature, feature.OnLogin);
    }

    /// <summary>Runs a feature's work, unless the feature is disabled for the role.</summary>
    /// <exception cref="FeatureFailedException">The feature has just failed. The caller must undo its changes.</exception>
    public void Try(Role role, IFeature feature, Action<Role> work)
    {
        if (game.Now < disabledUntil.GetValueOrDefault((role.Id, feature))) return;
        try
        {
            work(role);
        }
        catch (Exception e) when (!HasExternalCause(e))
        {
            disabledUntil[(role.Id, feature)] = game.Now + Season.Hour;
            throw new FeatureFailedException($"{feature.GetType().Name} FAILED and is disabled for role {role.Id} for an hour: {e}");
        }
    }

    /// <summary>
    /// Whether the error was caused by damaged data, a full disk or data from a newer version, and not by the feature itself. In this case, the
    /// player is notified, and the feature stays enabled.
    /// </summary>
    bool HasExternalCause(Exception e) => game.IsOutdated || Store.IsDamagedData(e) || e is IOException;
}

/// <summary>Thrown when a feature has failed. The request must be repeated without the feature.</summary>
sealed class FeatureFailedException(string message) : Exception(message);
