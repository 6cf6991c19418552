namespace StandIn;

/// <summary>A card that gives a reward every day. Unclaimed rewards are sent by mail, since the player has paid for them.</summary>
public class DailyCard
{
    [JsonPropertyName("First")] public int First;
    /// <summary>The day after the last one.</summary>
    [JsonPropertyName("End")] public int End;
    /// <summary>The last day whose reward was claimed or sent by mail.</summary>
    [JsonPropertyName("Claimed")] public int Claimed;

    public int DaysLeft(int today) => Math.Max(0, End - today);

    public void Lengthen(int days, int today)
    {
        if (DaysLeft(today) == 0) First = End = today;
        End = checked(End + days);
    }

    /// <summary>Sends the unclaimed rewards of all days before today by mail. Each is only sent once.</summary>
    public void SendMissed(Role role, int today, Func<List<IntegerList>> gift)
    {
        if (End == 0) return;
        var (from, until) = (Math.Max(First, Claimed + 1), Math.Min(End, today));
        if (from >= until) return;
        Claimed = until - 1;
        role.MailRewards(new UnclaimedRewards("MAIL_EGGS", Enumerable.Repeat(RewardLists.All(gift()), until - from).SelectMany(static things => things)));
    }
}
