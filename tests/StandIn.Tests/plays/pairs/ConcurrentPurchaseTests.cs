using Client;

namespace StandIn.Tests;

/// <summary>
/// Two players request the last available item or place at the same moment. One player gets it. The other player gets an error and loses nothing.
/// </summary>
public sealed class ConcurrentPurchaseTests : IAsyncLifetime
{
    const int CentrePlot = 10010;

    static readonly Dictionary<string, (Action<TestWorld> Prepare, Func<TestWorld, base_message> Ask)> races = new()
    {
        ["the last place in a guild"] = (static home => home.WithRole(static role =>
        {
            var guild = role.Guild!;
            foreach (var member in guild.Members.ToArray()) guild.Leave(member.Role);
            var next = 0;
            var other = Guild.Create(role.Game, Free(), "Society", "SOC", 0, GuildJoinRules.Open, 1);
            // Raises the guild to the highest level. Otherwise, it could grow and would then have space for both players.
            other[GuildDefine.GUILD_LEVEL] = role.Game.Table<guild_level_proto>().Last()!.Number;
            while (other.Members.Count < other.Level.maxpeople - 1) other.Enter(Free());

            long Free()
            {
                while (role.Game.Role(BotPlayers.IdOf(next)).Guild is { } old) old.Leave(BotPlayers.IdOf(next));
                return BotPlayers.IdOf(next++);
            }
        }), static home => new guild_join_c2s(home.WithRole(static role => role.Game.GuildRegistry.Names["society"]))),
        ["the name of a guild"] = (static home => home.WithRole(static role => role.Guild!.Disband()),
            static _ => new guild_create_c2s("Kettle Club", new GuildEmblem(1, 1, 1, 1).ToSymbol(), "KET", GuildJoinRules.Open, 1)),
        ["a plot to guard"] = (static _ => { }, static _ => new guild_territory_guard_c2s(CentrePlot)),
        ["a name"] = (static _ => { }, static _ => new modify_name_gender_c2s("Pepperpot")),
        ["a hunt to call"] = (static home => home.WithRole(static role => role.Guild!.SetPosition(role.Guild.Find(role.Id)!, 2)), static _ => new guild_myster_choose_c2s(1)),
    };

    TestWorld home = null!;

    public static TheoryData<string> Races => [.. races.Keys];

    public async ValueTask InitializeAsync()
    {
        Global.isSessionOpen = false;
        home = await TestWorld.Create();
    }

    public ValueTask DisposeAsync() => home.DisposeAsync();

    [Theory]
    [MemberData(nameof(Races))]
    public async Task Only_one_of_two_simultaneous_requests_succeeds_and_the_other_costs_nothing(string what)
    {
        var (prepare, ask) = races[what];
        prepare(home);
        Player[] players = [home.Captain, home.Friend];
        foreach (var player in players)
        {
            await player.Ask(null);
            player.SkipsNetwork = false;
        }
        var before = Array.ConvertAll(players, ValuablesOf);
        var request = ask(home);
        var answers = await Task.WhenAll(players.Select(player => Task.Run(() => player.Ask(request))));
        var loser = Assert.Single(Enumerable.Range(0, players.Length), i => answers[i].Any(static answer => answer.GetType().Name.EndsWith("_error_s2c", StringComparison.Ordinal)));
        Assert.Equal(before[loser], ValuablesOf(players[loser]));
    }

    SortedDictionary<string, long> ValuablesOf(Player player) => home.Servers.Host.Server.Run(game =>
    {
        var all = game.Role(player.RoleId).CountValuables();
        // Leaves out the guild's values. The successful request can change these values for both players.
        foreach (var key in all.Keys.Where(static key => key.StartsWith("guild", StringComparison.Ordinal)).ToArray()) all.Remove(key);
        return all;
    });
}
