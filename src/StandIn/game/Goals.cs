namespace StandIn;

/// <summary>Amounts that each pay a prize once, as an act counts up to them.</summary>
public sealed class Goals(params (int Amount, rw[] Prizes)[] all)
{
    /// <summary>How far a role has come, and what it has taken.</summary>
    public class Count
    {
        public int Amount;
        public List<int> Claimed = [];
    }

    public T[] ToWire<T>(Func<int, rw[], T> make) => [.. all.Select(goal => make(goal.Amount, goal.Prizes))];

    /// <summary>Pays for a goal, or refuses.</summary>
    public rw[] Claim(Role role, Count count, int amount)
    {
        var prizes = Array.Find(all, goal => goal.Amount == amount).Prizes ?? throw new Refusal(Refusal.Failed);
        Refusal.If(count.Amount < amount || count.Claimed.Contains(amount), Refusal.TooEarly);
        count.Claimed.Add(amount);
        role.Give(prizes);
        return prizes;
    }

    /// <summary>What was reached, and nobody has taken it.</summary>
    public IEnumerable<rw> LeftOf(Count count) => all.Where(goal => count.Amount >= goal.Amount && !count.Claimed.Contains(goal.Amount)).SelectMany(static goal => goal.Prizes);

    public static rw[] Prizes(params (int Proto, int Count)[] prizes) => [.. prizes.Select(static prize => new rw(prize.Proto, prize.Count, 0))];
}
