using Client;

namespace StandIn.Tests;

/// <summary>Checks that each red dot leads to something that the player can do, such as claiming a reward.</summary>
public sealed class DotTests
{
    /// <summary>
    /// Newcomer is a new player. Teller has side tasks of the story that have not been looked at yet. Rich has a guild, friends, mails and tasks.
    /// </summary>
    public enum Who { Newcomer, Teller, Rich }

    [Theory]
    [InlineData(Who.Newcomer, 0)]
    [InlineData(Who.Teller, 5)]
    [InlineData(Who.Rich, 5)]
    public async Task Every_red_dot_leads_to_something(Who who, int min)
    {
        await using var servers = await Servers.Start();
        using var visit = new DotVisit(servers, (host, _) => who switch
        {
            Who.Newcomer => SampleLogin.Restart(host, Lessons.SkipAll),
            Who.Teller => SampleLogin.Begin(host, static role => role.State<Story>().Told = 11),
            _ => SampleLogin.Begin(host, EveryButtonTests.PrepareCompany),
        });
        visit.Walk();
        Assert.True(visit.Faults.Count == 0, string.Join('\n', visit.Faults));
        Assert.True(visit.Kept.Count >= min, string.Join('\n', visit.Kept));
    }
}
