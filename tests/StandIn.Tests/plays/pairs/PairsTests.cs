namespace StandIn.Tests;

/// <summary>
/// Combines each activity with each event that can interrupt it. The player must get at least as much as from both separately, and the server must
/// accept every request that a window offers. Run with "--long". For a new feature, add a line to <see cref="OngoingActivity"/>; for a new event, add
/// one to <see cref="Interruption"/>.
/// </summary>
public sealed class PairsTests : PairsFixture
{
    [Theory(Explicit = true)]
    [MemberData(nameof(Activities))]
    public async Task Interruptions_lose_no_rewards(string name)
    {
        var venture = OngoingActivity.All[name];
        List<string> faults = [];
        var calm = await Play(venture, null);
        var gain = Difference(calm.Valuables, (await BaselineOf("", venture.Hours)).Valuables);
        faults.AddRange(calm.Errors);
        // Does not compare the guild's values if the player leaves the guild. In this activity, the guild also gets different rules for new members,
        // and therefore grows more slowly.
        string[] apart = venture.LeavesGuild ? ["guild"] : [];
        foreach (var (what, accident) in Interruption.All)
        {
            var (both, without) = (await Play(venture, accident), await BaselineOf(what, venture.Hours));
            faults.AddRange(both.Errors.Except(without.Errors).Select(fault => $"{what}: {fault}"));
            if (expectedLosses.GetValueOrDefault(name, []).Contains(what)) continue;
            Compare(faults, what, Difference(both.Valuables, without.Valuables), gain, venture.HasRandomRewards, [.. accident.NotComparable, .. apart]);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
