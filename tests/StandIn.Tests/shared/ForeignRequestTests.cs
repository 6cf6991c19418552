using Client;

namespace StandIn.Tests;

/// <summary>
/// Sends random requests from one player, with IDs from another player's messages. The other player's data must not change. Run with "--long".
/// </summary>
public sealed class ForeignRequestTests : IAsyncLifetime
{
    const int Requests = 10_000;

    /// <summary>
    /// The player's files that other players may change. Other players can visit the town, eat there, take ripe crops, write to the player and offer
    /// friendship.
    /// </summary>
    static readonly string[] open = ["SnacksOfGuests.day.json", "Fame.json", "Callers.day.json", "Farm.json", "Mailbox.json", "PrivateTalks.json", "Bonds.json"];

    /// <summary>
    /// The escape sequences of two invisible characters, and of one that reverses the text after it. The saved files must not contain any of them.
    /// </summary>
    static readonly string[] hidden = [@"\u202E", @"\u200B", @"\u0000"];

    Servers servers = null!;

    string State => Path.Combine(servers.Folder, "state");

    public async ValueTask InitializeAsync()
    {
        Global.isSessionOpen = false;
        servers = await Servers.Start();
    }

    public ValueTask DisposeAsync() => servers.DisposeAsync();

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    public async Task Random_requests_never_change_another_player_or_write_invisible_text(int seed)
    {
        var (dice, victim, stranger) = (new Random(seed), await CreatePlayer("Victim"), await CreatePlayer("Stranger"));
        var forger = new RandomRequests(servers, dice);
        foreach (var message in await victim.Enter(victim.RoleId)) forger.LearnFrom(message);
        await victim.Ask(new user_exit_c2s());
        foreach (var message in await stranger.Enter(stranger.RoleId)) forger.LearnFrom(message);
        Type[] requests = [.. forger.Requests.Except([typeof(user_exit_c2s), typeof(role_delete_c2s)])];
        var before = ReadDocuments(victim);
        for (var i = 0; i < Requests; i++)
        {
            var request = forger.Make(requests[dice.Next(requests.Length)]);
            foreach (var message in await stranger.Ask(request)) forger.LearnFrom(message);
            if (request is role_join_game_c2s or init_module_c2s or create_role_request_c2s) await LogInAgain(stranger);
        }
        Assert.Equal([], ReadDocuments(victim).Where(now => before.GetValueOrDefault(now.Key) != now.Value).Select(static now => now.Key).Except(open));
        var written = Directory.GetFiles(State, "*.json", SearchOption.AllDirectories).Where(static file => !file.Contains("answers"));
        Assert.Equal([], written.Where(static file => File.ReadAllText(file) is var text && hidden.Any(text.Contains)));
    }

    static async Task LogInAgain(Player player)
    {
        await player.LogIn();
        await player.Ask(new role_join_game_c2s(player.RoleId, "device"));
        await player.Ask(new init_module_c2s());
    }

    Task<Player> CreatePlayer(string name) => servers.CreateSettledPlayer(name, new SampleGuild(), new SampleLand());

    Dictionary<string, string> ReadDocuments(Player player) =>
        Directory.GetFiles(Path.Combine(State, $"roles/{player.RoleId}"), "*.json").ToDictionary(static file => Path.GetFileName(file), File.ReadAllText);
}
