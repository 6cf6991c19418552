using Client;

namespace StandIn.Tests;

/// <summary>A red dot promises that something can be done. Behind each of them there is a prize, an answer to give, or something new.</summary>
public sealed class DotTests
{
    /// <summary>Who has only just come; who has seen nothing yet of what the story has brought along; who owns a lot, with a guild, friends, letters and tasks.</summary>
    public enum Who { Newcomer, Teller, Rich }

    [Theory]
    [InlineData(Who.Newcomer, 1)]
    [InlineData(Who.Teller, 5)]
    [InlineData(Who.Rich, 5)]
    public async Task None_leads_to_nothing(Who who, int min)
    {
        await using var servers = await Servers.Start();
        using var visit = new DotVisit(servers, (host, _) => who switch
        {
            Who.Newcomer => SampleLogin.Restart(host, Lessons.SkipAll),
            Who.Teller => SampleLogin.Begin(host, static role => role.State<Story>().Told = 11),
            _ => SampleLogin.Begin(host, EveryButtonTests.Befriend),
        });
        visit.Walk();
        Assert.True(visit.Faults.Count == 0, string.Join('\n', visit.Faults));
        Assert.True(visit.Kept.Count >= min, string.Join('\n', visit.Kept));
    }
}
