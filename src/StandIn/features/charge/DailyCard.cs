namespace StandIn;

/// <summary>A card that gives something on each of its days. What was not fetched follows by mail: it has been paid for.</summary>
public class DailyCard
{
    /// <summary>Its first day, 0 where nobody has noted it; and the first on which it is over.</summary>
    public int First, End;
    /// <summary>The last day whose gift has been taken or sent.</summary>
    public int Claimed;

    public int LeftOn(int today) => Math.Max(0, End - today);

    public void Lengthen(int days, int today)
    {
        if (LeftOn(today) == 0) First = End = today;
        End = checked(End + days);
    }

    /// <summary>Sends what has been left lying until today, once.</summary>
    public void SendMissed(Role role, int today, Func<List<IntegerList>> gift)
    {
        if (End == 0) return;
        // Nobody knows any more what had been taken before it was noted.
        if (First == 0) First = today;
        var (from, until) = (Math.Max(First, Claimed + 1), Math.Min(End, today));
        if (from >= until) return;
        Claimed = until - 1;
        role.Settle(new UnclaimedRewards("MAIL_EGGS", Enumerable.Repeat(RewardLists.All(gift()), until - from).SelectMany(static things => things)));
    }
}
