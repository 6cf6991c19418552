namespace StandIn;

/// <summary>The targets of an event, such as amounts of gold to spend. Each target brings a reward once.</summary>
/// <param name="kind">The prefix of the targets' row IDs in <see cref="server_prize"/>.</param>
public sealed class Goals(Game game, string kind)
{
    IEnumerable<(int Amount, rw[] Prizes)> All =>
        game.Table<server_prize>()._table.Where(row => row.id.StartsWith(kind + "_", StringComparison.Ordinal)).Select(static row => (row.amount, RewardLists.All(row.prizes)));

    public class Progress
    {
        /// <summary>The role's progress towards the goals, for example the amount of gold spent.</summary>
        public int Amount;
        [JsonPropertyName("Claimed")] public List<int> ClaimedGoals = [];
    }

    public T[] ToWire<T>(Func<int, rw[], T> make) => [.. All.Select(goal => make(goal.Amount, goal.Prizes))];

    /// <summary>
    /// Gives the role the reward for the goal with this amount. Refuses if the role has not reached the goal, or has already claimed the reward.
    /// </summary>
    public rw[] Claim(Role role, Progress count, int amount)
    {
        var prizes = All.FirstOrDefault(goal => goal.Amount == amount).Prizes ?? throw new Refusal(Refusal.Failed);
        Refusal.If(count.Amount < amount || count.ClaimedGoals.Contains(amount), Refusal.TooEarly);
        count.ClaimedGoals.Add(amount);
        role.Give(prizes);
        return prizes;
    }

    public IEnumerable<rw> UnclaimedOf(Progress count) =>
        All.Where(goal => count.Amount >= goal.Amount && !count.ClaimedGoals.Contains(goal.Amount)).SelectMany(static goal => goal.Prizes);
}
