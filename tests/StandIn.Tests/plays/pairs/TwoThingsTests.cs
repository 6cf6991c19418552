namespace StandIn.Tests;

/// <summary>Combines any two activities. The player must get what each of them brings alone. Run with "--long".</summary>
public sealed class TwoThingsTests : PairsFixture
{
    /// <summary>
    /// Also starts each activity twice, as from two windows. If the first activity prevents the second, the second must not cost anything.
    /// </summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Ventures))]
    public async Task Two_simultaneous_activities_bring_the_rewards_of_both(string name)
    {
        var first = OngoingActivity.All[name];
        List<string> faults = [];
        foreach (var (what, second) in OngoingActivity.All.SkipWhile(other => other.Key != name))
        {
            // Skips pairs of fights, since the second fight would replace the first one.
            if (first.LeavesTown && second.LeavesTown || first.LeavesGuild || second.LeavesGuild) continue;
            var hours = Math.Max(first.Hours, second.Hours);
            var (both, without) = (await Play(first with { Hours = hours }, null, second), (await Alone("", hours)).Worth);
            faults.AddRange(both.Faults.Select(fault => $"{what}: {fault}"));
            if (expectedLosses.GetValueOrDefault(name, []).Contains(what)) continue;
            var gains = Difference((await Calm(name, hours)).Worth, without);
            if (!both.IsRefused && what != name) gains = Difference(gains, Difference(without, (await Calm(what, hours)).Worth));
            Compare(faults, what, Difference(both.Worth, without), gains, first.IsLucky || second.IsLucky);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
