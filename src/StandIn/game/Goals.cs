namespace StandIn;

/// <summary>The targets of an event, such as amounts of gold to spend. Each target brings a reward once.</summary>
/// <param name="kind">The prefix of the targets' row IDs in <see cref="server_prize"/>.</param>
public sealed class Goals(Game game, string kind)
{
    IEnumerable<(int Amount, rw[] Prizes)> All =>
        game.Table<server_prize>()._table.Where(row => row.id.StartsWith(kind + "_", StringComparison.Ordinal)).Select(static row => (row.amount, RewardLists.All(row.prizes)));

    /// <summary>A role's progress and the rewards it has claimed.</summary>
    public class Count
    {
        public int Amount;
        public List<int> Claimed = [];
    }

    public T[] ToWire<T>(Func<int, rw[], T> make) => [.. All.Select(goal => make(goal.Amount, goal.Prizes))];

    /// <summary>Pays the reward for an amount. Refuses if the amount was not reached or is already claimed.</summary>
    public rw[] Claim(Role role, Count count, int amount)
    {
        var prizes = All.FirstOrDefault(goal => goal.Amount == amount).Prizes ?? throw new Refusal(Refusal.Failed);
        Refusal.If(count.Amount < amount || count.Claimed.Contains(amount), Refusal.TooEarly);
        count.Claimed.Add(amount);
        role.Give(prizes);
        return prizes;
    }

    public IEnumerable<rw> LeftOf(Count count) => All.Where(goal => count.Amount >= goal.Amount && !count.Claimed.Contains(goal.Amount)).SelectMany(static goal => goal.Prizes);
}
