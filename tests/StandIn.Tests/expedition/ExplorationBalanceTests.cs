using Client;

namespace StandIn.Tests;

/// <summary>
/// Plays whole levels automatically, with the team that players usually have when they reach the level. Heroes keep their wounds from one fight to
/// the next.
/// </summary>
public sealed class ExplorationBalanceTests : RoleFixture
{
    const int Runs = 24, Tries = 10;

    static readonly int[] first = [50101, 20201, 20101], later = [50101, 30401, 30101, 40101, 40201];

    static readonly int[] breakThroughLevels = [20, 30, 40, 50, 65];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ExplorationBalanceTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(1002, 2)]
    [InlineData(1003, 4)]
    [InlineData(2003, 7)]
    [InlineData(2005, 9)]
    [InlineData(3005, 16)]
    [InlineData(4002, 20)]
    [InlineData(4005, 23)]
    [InlineData(5001, 26)]
    [InlineData(5003, 28)]
    [InlineData(5005, 30)]
    [InlineData(6002, 40)]
    [InlineData(7003, 55)]
    public async Task Team_at_the_level_of_its_enemies_usually_succeeds(int level, int heroes)
    {
        Servers.Host.Server.Run(static game => game.ShareTables());
        var (keen, won) = (new PlayerBot(Player, Servers), 0);
        for (var run = 0; run < Runs; run++)
            if (await keen.Go(level, PrepareTeam(level < 2000 ? first : later[..WithRole(role => role.Level(level).maxjoin_num)], heroes, level)) == true)
                won++;
        Assert.InRange(won, Runs / 2, Runs);
    }

    /// <summary>
    /// Plays the levels with teams that every player can have. Their heroes join during the story, or are common heroes with three stars. Some of the
    /// teams have no real healer.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData(2005, 9)]
    [InlineData(3005, 16)]
    [InlineData(4005, 23)]
    [InlineData(5005, 30)]
    [InlineData(6005, 44)]
    [InlineData(7005, 57)]
    [InlineData(8005, 70)]
    public async Task Teams_without_rare_heroes_can_beat_the_chapters_boss(int level, int heroes)
    {
        int[][] teams =
        [
            [50101, 20201, 20101, 20301, 20401], [50101, 30401, 30101, 20101, 30201], [50101, 30801, 30301, 30601, 30901],
            [30701, 20201, 31001, 30201, 50101], [50101, 30401, 30501, 20401, 30901],
        ];
        Servers.Host.Server.Run(static game => game.ShareTables());
        var keen = new PlayerBot(Player, Servers);
        var won = new int[teams.Length];
        for (var run = 0; run < Tries * teams.Length; run++) await Try(run % teams.Length);
        // Most players should succeed at the first or second attempt, so at least two of five runs must be won.
        Assert.True(won.Sum() >= Tries * teams.Length * 2 / 5, $"too few victories in {Tries} runs of each team: {string.Join(", ", won)}");
        // A team that has not won yet may have had bad luck, so it gets more tries.
        for (var team = 0; team < teams.Length; team++)
        {
            for (var run = 0; run < 2 * Tries && won[team] == 0; run++) await Try(team);
            Assert.True(won[team] > 0, $"team {team} never wins");
        }

        async Task Try(int team)
        {
            if (await keen.Go(level, PrepareTeam(teams[team][..WithRole(role => role.Level(level).maxjoin_num)], heroes, level)) == true) won[team]++;
        }
    }

    long[] PrepareTeam(int[] kinds, int heroLevel, int level) => WithRole(role =>
    {
        (role[RoleKey.Level], role[RoleKey.Stamina]) = (60, 100);
        role.Journey.Chapters = [new() { Chapter = level / 1000, Difficulty = 1 }];
        foreach (var missing in kinds.Except(role.Company.Heroes.Select(static hero => hero.Proto)).ToArray()) role.Join(missing);
        Hero[] team = [.. role.Company.Heroes.Where(hero => kinds.Contains(hero.Proto))];
        foreach (var hero in team) (hero.Level, hero.BreakThroughs) = (heroLevel, breakThroughLevels.Count(limit => heroLevel > limit));
        return team.Select(static hero => hero.Id).ToArray();
    });
}
