namespace StandIn;

/// <summary>
/// Features that have failed while time passed for a role, or while they greeted it. They leave that role alone for an hour: what fails there fails at each
/// request, and nobody may be kept out of the game by a fault in one corner of it.
/// </summary>
sealed class FeatureFailures(Game game)
{
    /// <summary>Those before it greet with what no client can do without: the player, heroes, things and buildings.</summary>
    const int FirstToSpare = 30;

    const int Hour = 60 * 60;

    /// <summary>Each with the time at which it tries again.</summary>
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
            throw new FeatureFailedException($"{feature.GetType().Name} FAILED and leaves role {role.Id} alone for an hour: {e}");
        }
    }

    /// <summary>The player hears of damaged files, full disks and newer games.</summary>
    bool IsKnown(Exception e) => game.IsOutdated || Store.IsDamage(e) || e is IOException or UnauthorizedAccessException;
}

/// <summary>Something is to be done once more, without the feature that has failed.</summary>
sealed class FeatureFailedException(string message) : Exception(message);
