namespace StandIn;

/// <summary>A card that gives a reward every day. Unclaimed rewards are sent by mail, since the player has paid for them.</summary>
public class DailyCard
{
    [JsonPropertyName("First")] public int FirstDay;
    /// <summary>The day after the last day on which the card gives a reward.</summary>
    [JsonPropertyName("End")] public int EndDay;
    /// <summary>The last day whose reward was claimed or sent by mail.</summary>
    [JsonPropertyName("Claimed")] public int LastClaimedDay;

    public int DaysLeft(int today) => Math.Max(0, EndDay - today);

    public void Lengthen(int days, int today)
    {
        if (DaysLeft(today) == 0) FirstDay = EndDay = today;
        EndDay = checked(EndDay + days);
    }

    /// <summary>Sends the unclaimed rewards of all days before today by mail. Each is only sent once.</summary>
    public void SendMissed(Role role, int today, Func<List<IntegerList>> gift)
    {
        if (EndDay == 0) return;
        var (from, until) = (Math.Max(FirstDay, LastClaimedDay + 1), Math.Min(EndDay, today));
        if (from >= until) return;
        LastClaimedDay = until - 1;
        role.MailRewards(new UnclaimedRewards("MAIL_EGGS", Enumerable.Repeat(RewardLists.All(gift()), until - from).SelectMany(static things => things)));
    }
}
