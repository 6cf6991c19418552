namespace StandIn;

/// <summary>Amounts that each pay a prize once, as an act counts up to them.</summary>
/// <param name="kind">How their rows in <see cref="server_prize"/> begin.</param>
public sealed class Goals(Game game, string kind)
{
    IEnumerable<(int Amount, rw[] Prizes)> All =>
        game.Table<server_prize>()._table.Where(row => row.id.StartsWith(kind + "_", StringComparison.Ordinal)).Select(static row => (row.amount, RewardLists.All(row.prizes)));

    /// <summary>How far a role has come, and what it has taken.</summary>
    public class Count
    {
        public int Amount;
        public List<int> Claimed = [];
    }

    public T[] ToWire<T>(Func<int, rw[], T> make) => [.. All.Select(goal => make(goal.Amount, goal.Prizes))];

    /// <summary>Pays for a goal, or refuses.</summary>
    public rw[] Claim(Role role, Count count, int amount)
    {
        var prizes = All.FirstOrDefault(goal => goal.Amount == amount).Prizes ?? throw new Refusal(Refusal.Failed);
        Refusal.If(count.Amount < amount || count.Claimed.Contains(amount), Refusal.TooEarly);
        count.Claimed.Add(amount);
        role.Give(prizes);
        return prizes;
    }

    /// <summary>What was reached, and nobody has taken it.</summary>
    public IEnumerable<rw> LeftOf(Count count) => All.Where(goal => count.Amount >= goal.Amount && !count.Claimed.Contains(goal.Amount)).SelectMany(static goal => goal.Prizes);
}
