namespace StandIn;

/// <summary>
/// Provides rewards that players must claim before a deadline, such as the end of an event or the end of the day. After the deadline, unclaimed
/// rewards are sent by mail.
/// </summary>
public interface IUnclaimedRewards
{
    /// <summary>
    /// Returns the unclaimed rewards. Items that are worthless after the deadline, such as the tokens of a shop that closes, must be replaced with
    /// different rewards.
    /// </summary>
    UnclaimedRewards Unclaimed(Role role);
}

/// <param name="Letter">The key of the mail's text, as for <see cref="Role.Write"/>.</param>
public sealed record UnclaimedRewards(string Letter, params IEnumerable<rw> Rewards)
{
    public static readonly UnclaimedRewards Nothing = new("");
}
