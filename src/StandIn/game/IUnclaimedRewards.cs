namespace StandIn;

/// <summary>
/// Holds prizes that are earned first and claimed later, and only for some time: an act of the <see cref="EventCalendar"/>, or what a feature keeps of a role
/// for a day, a week or a month. When the time ends, what is left of them goes out by mail, before anything is cleared.
/// </summary>
public interface IUnclaimedRewards
{
    /// <summary>What the role has earned and not claimed. Whatever is worth nothing afterwards has to be changed into something that is.</summary>
    UnclaimedRewards Unclaimed(Role role);
}

/// <param name="Letter">The text that comes with it, as <see cref="Role.Write"/> takes it.</param>
public sealed record UnclaimedRewards(string Letter, params IEnumerable<rw> Things)
{
    public static readonly UnclaimedRewards Nothing = new("");
}
