using Client;

namespace StandIn.Tests;

/// <summary>
/// Sends random requests from one player, with IDs from another player's messages. The other player's data must not change. Run with "--long".
/// </summary>
public sealed class ForeignRequestTests : IAsyncLifetime
{
    const int Requests = 10_000;

    /// <summary>
    /// The player's documents that other players may change. Other players can visit the town, eat there, take ripe crops, write to the player and offer
    /// friendship.
    /// </summary>
    static readonly string[] open = ["SnacksOfGuests.day", "Fame", "Callers.day", "Farm", "Mailbox", "PrivateTalks", "Bonds"];

    /// <summary>
    /// The escape sequences of two invisible characters, and of one that reverses the text after it. The saved documents must not contain any of them.
    /// </summary>
    static readonly string[] hidden = [@"\u202E", @"\u200B", @"\u0000"];

    Servers servers = null!;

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
        Assert.Equal([], servers.ReadSaved().Where(static document => !document.Key.Contains("answers") && hidden.Any(document.Value.Contains)).Select(static document => document.Key));
    }

    static async Task LogInAgain(Player player)
    {
        await player.LogIn();
        await player.Ask(new role_join_game_c2s(player.RoleId, "device"));
        await player.Ask(new init_module_c2s());
    }

    Task<Player> CreatePlayer(string name) => servers.CreateSettledPlayer(name, new SampleGuild(), new SampleLand());

    Dictionary<string, string> ReadDocuments(Player player) =>
        servers.ReadSaved($"roles/{player.RoleId}/").ToDictionary(static document => Path.GetFileName(document.Key), static document => document.Value);
}
