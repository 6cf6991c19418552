using Client;

namespace StandIn.Tests;

/// <summary>
/// Checks that players who return after months or years find something to do, even if they have finished everything. There must be no errors,
/// although events ended long ago and some tables have no further rows. Run with "--long".
/// </summary>
public sealed class LongAwayTests : RoleFixture
{
    const int RunsPerVisit = 3, MinActions = 20;

    static readonly int[] daysBetweenVisits = [0, 1, 30, 1, 100, 400, 1, 1500, 1];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public LongAwayTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Returning_player_always_has_something_to_do(bool hasEverything)
    {
        WithRole(static role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
        });
        if (hasEverything)
            WithRole(static role =>
            {
                Guild.Create(role.Game, role.Id, "Soup Society", "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Open, 1);
                CompletedRole.Prepare(role);
            });
        Player.SkipsNetwork = true;
        var keen = new PlayerBot(Player, Servers, RunsPerVisit);
        foreach (var days in daysBetweenVisits)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(days);
            var before = keen.ActionCount;
            await keen.PlayVisit();
            Assert.True(keen.ActionCount - before >= MinActions, $"after {days} days there are only {keen.ActionCount - before} things to do");
        }
        Assert.DoesNotContain(Servers.Lines, static line => line.Contains("FAILED", StringComparison.Ordinal));
    }
}
