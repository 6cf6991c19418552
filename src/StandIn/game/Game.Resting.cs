namespace StandIn;

/// <summary>A feature has failed by itself, not because of what somebody asked for.</summary>
sealed class Stumble(IFeature feature, Exception cause) : Exception($"{feature.GetType().Name} FAILED and rests for a role until that comes again: {cause}", cause);

// What has failed for a role. One mode of the game keeps nobody out of all others.
public sealed partial class Game
{
    /// <summary>Whoever found his heroes, his things or his town missing would take them for lost.</summary>
    const int FirstThatCanRest = 30;

    readonly HashSet<(long Role, IFeature Feature)> resting = [];

    /// <summary>Has all features do something for a role, but for those that rest.</summary>
    /// <exception cref="Stumble">One has failed, and rests from now on. What all of them have done is to be taken back, and done again.</exception>
    internal void Each(Role role, Action<IFeature> work)
    {
        foreach (var feature in Features.Where(feature => !resting.Contains((role.Id, feature))))
        {
            try
            {
                work(feature);
            }
            catch (Exception e) when (feature.Order >= FirstThatCanRest && !IsOutdated && !Store.IsDamage(e))
            {
                resting.Add((role.Id, feature));
                throw new Stumble(feature, e);
            }
        }
    }

    /// <summary>The role comes again: all of them may try once more.</summary>
    internal void Wake(long role) => resting.RemoveWhere(one => one.Role == role);
}
