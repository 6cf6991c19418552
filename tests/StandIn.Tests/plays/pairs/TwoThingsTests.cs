namespace StandIn.Tests;

/// <summary>
/// Combines any two activities. The player must get at least the same rewards as from both activities separately. Run with "--long".
/// </summary>
public sealed class TwoThingsTests : PairsFixture
{
    /// <summary>
    /// An activity is also combined with itself, as if the player had started it from two windows. If the first activity prevents the second, the
    /// second must not cost anything.
    /// </summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Activities))]
    public async Task Two_simultaneous_activities_bring_the_rewards_of_both(string name)
    {
        var first = OngoingActivity.All[name];
        List<string> faults = [];
        foreach (var (what, second) in OngoingActivity.All.SkipWhile(other => other.Key != name))
        {
            // Skips pairs of activities that both take the player out of town, since the player cannot be in two places. Also skips activities in
            // which the player leaves the guild, since some activities need the guild.
            if (first.LeavesTown && second.LeavesTown || first.LeavesGuild || second.LeavesGuild) continue;
            var hours = Math.Max(first.Hours, second.Hours);
            var (both, without) = (await Play(first with { Hours = hours }, null, second), (await BaselineOf("", hours)).Valuables);
            faults.AddRange(both.Errors.Select(fault => $"{what}: {fault}"));
            if (expectedLosses.GetValueOrDefault(name, []).Contains(what)) continue;
            var gains = Difference((await UninterruptedOutcome(name, hours)).Valuables, without);
            if (!both.IsRefused && what != name) gains = Difference(gains, Difference(without, (await UninterruptedOutcome(what, hours)).Valuables));
            Compare(faults, what, Difference(both.Valuables, without), gains, first.HasRandomRewards || second.HasRandomRewards);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
