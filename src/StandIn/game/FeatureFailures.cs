namespace StandIn;

/// <summary>
/// Disables a feature for one role for an hour after its CatchUp, NewDay or Greet has thrown an exception. Otherwise an error in one feature would
/// keep the player out of the game.
/// </summary>
sealed class FeatureFailures(Game game)
{
    /// <summary>
    /// Features of a lower order send what no client can do without: the player, heroes, items and buildings. They are never disabled while the role
    /// enters the game.
    /// </summary>
    const int FirstToSpare = 30;

    const int Hour = 60 * 60;

    /// <summary>The time at which each feature is tried again.</summary>
    readonly Dictionary<(long Role, IFeature Feature), int> all = [];

    public void Greet(Role role, IFeature feature)
    {
        if (feature.Order < FirstToSpare) feature.Greet(role);
        else Try(role, feature, feature.Greet);
    }

    /// <exception cref="FeatureFailedException">It has failed just now: what it has changed by then has to be taken back.</exception>
    public void Try(Role role, IFeature feature, Action<Role> work)
    {
        if (game.Now < all.GetValueOrDefault((role.Id, feature))) return;
        try
        {
            work(role);
        }
        catch (Exception e) when (!IsKnown(e))
        {
            all[(role.Id, feature)] = game.Now + Hour;
            throw new FeatureFailedException($"{feature.GetType().Name} FAILED and is disabled for role {role.Id} for an hour: {e}");
        }
    }

    /// <summary>Whether the player is told about the error: damaged files, a full disk or data from a newer version.</summary>
    bool IsKnown(Exception e) => game.IsOutdated || Store.IsDamage(e) || e is IOException;
}

/// <summary>A feature has failed, and the request must be repeated without it.</summary>
sealed class FeatureFailedException(string message) : Exception(message);
