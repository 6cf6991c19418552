namespace StandIn;

/// <summary>
/// Provides rewards that are earned first and claimed later, within a limited time: a run of a seasonal event, or a day, a week or a month for which
/// a feature keeps data. When that time ends, unclaimed rewards are sent by mail.
/// </summary>
public interface IUnclaimedRewards
{
    /// <summary>Returns the rewards that were earned but not claimed. Items that become worthless must be converted into others.</summary>
    UnclaimedRewards Unclaimed(Role role);
}

/// <param name="Letter">The key of the mail's text, as for <see cref="Role.Write"/>.</param>
public sealed record UnclaimedRewards(string Letter, params IEnumerable<rw> Things)
{
    public static readonly UnclaimedRewards Nothing = new("");
}
