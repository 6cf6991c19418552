namespace StandIn;

/// <summary>
/// Holds prizes that are earned first and claimed later, and only for some time: an act of the <see cref="EventCalendar"/>, or what a feature keeps of a role
/// for a day, a week or a month. When the time ends, what is left of them goes out by mail, before anything is cleared.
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
