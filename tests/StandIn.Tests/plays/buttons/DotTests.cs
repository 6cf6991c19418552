namespace StandIn.Tests;

/// <summary>Checks that each red dot leads to something that the player can do, such as claiming a reward.</summary>
public sealed class DotTests
{
    /// <summary>
    /// Newcomer is a new player. HasSideTasks has side tasks of the story that have not been looked at yet. Experienced has a guild, friends, mails
    /// and tasks.
    /// </summary>
    public enum PlayerState { Newcomer, HasSideTasks, Experienced }

    [Theory]
    [InlineData(PlayerState.Newcomer, 0)]
    [InlineData(PlayerState.HasSideTasks, 5)]
    [InlineData(PlayerState.Experienced, 5)]
    public async Task Every_red_dot_leads_to_something(PlayerState player, int min)
    {
        await using var servers = await Servers.Start();
        using var visit = new DotVisit(servers, (host, _) => player switch
        {
            PlayerState.Newcomer => SampleLogin.Restart(host, Lessons.SkipAll),
            PlayerState.HasSideTasks => SampleLogin.Begin(host, static role => role.State<Story>().LastCompletedStage = 11),
            _ => SampleLogin.Begin(host, EveryButtonTests.PrepareCompany),
        });
        visit.Walk();
        Assert.True(visit.BrokenDots.Count == 0, string.Join('\n', visit.BrokenDots));
        Assert.True(visit.ValidDots.Count >= min, string.Join('\n', visit.ValidDots));
    }
}
