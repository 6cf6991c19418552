namespace StandIn;

/// <summary>
/// Provides rewards that players must claim within a limited time: a run of an event, or the day, week or month for which a feature keeps data. When
/// that time ends, unclaimed rewards are sent by mail.
/// </summary>
public interface IUnclaimedRewards
{
    /// <summary>
    /// Returns the unclaimed rewards. Items that are worthless once the time has ended, such as the tokens of a shop that closes, must be replaced by
    /// other rewards.
    /// </summary>
    UnclaimedRewards Unclaimed(Role role);
}

/// <param name="Letter">The key of the mail's text, as for <see cref="Role.Write"/>.</param>
public sealed record UnclaimedRewards(string Letter, params IEnumerable<rw> Things)
{
    public static readonly UnclaimedRewards Nothing = new("");
}
