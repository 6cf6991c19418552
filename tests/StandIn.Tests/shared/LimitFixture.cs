using Client;

namespace StandIn.Tests;

/// <summary>
/// Tests limits of the server by trying each request twice: within the limit, where it must be accepted, and just beyond it. The tests of a class share
/// the servers, and each attempt has a new player.
/// </summary>
public abstract class LimitFixture(LimitFixture.SharedServers shared) : IClassFixture<LimitFixture.SharedServers>
{
    const int Level = 30, TownLevel = 8, ResourceAmount = 10_000, ExtraHeroSlots = 10;

    static readonly int[] heroes = [20101, 20201, 20301, 20401, 20501];

    static int playerCount;

    /// <param name="reason">The error code of the expected refusal.</param>
    /// <param name="request">Prepares the player and returns the request. If the Boolean is true, the request must exceed the limit.</param>
    /// <param name="before">Requests to send first.</param>
    protected async Task AssertRefusedAtLimit(int reason, Func<Role, bool, base_message> request, params base_message[] before)
    {
        Assert.Equal(0, await ErrorCodeOf(role => request(role, false), before));
        Assert.Equal(reason, await ErrorCodeOf(role => request(role, true), before));
    }

    /// <returns>The error code of the refusal, or 0 if the request was accepted.</returns>
    async Task<int> ErrorCodeOf(Func<Role, base_message> prepare, base_message[] before)
    {
        var player = await CreatePlayer();
        foreach (var earlier in before) await player.Ask(earlier);
        var request = shared.Servers.Host.Server.Run(game => prepare(game.Role(player.RoleId)));
        var error = RefusalMessages.For(request, 0)!.GetType();
        var refusal = (await player.Ask(request)).FirstOrDefault(message => message.GetType() == error);
        return refusal is null ? 0 : Convert.ToInt32(error.GetField("errno")!.GetValue(refusal));
    }

    /// <summary>Returns a second player. All tests of the class share this player.</summary>
    protected Role Other(Role role) => role.Game.Role(shared.Other);

    /// <summary>Creates a player of level 30 with a town, heroes and enough of all resources.</summary>
    async Task<Player> CreatePlayer()
    {
        var player = await Player.CreateInGame(shared.Servers, $"Player{(char)('A' + playerCount / 26 % 26)}{(char)('A' + playerCount++ % 26)}");
        shared.Servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            role[RoleKey.Level] = Level;
            role.UpgradeTown(TownLevel);
            for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
                if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, ResourceAmount);
            role.Company.SlotPurchases = ExtraHeroSlots;
            foreach (var hero in heroes) role.Join(hero);
        });
        return player;
    }

    public sealed class SharedServers : IAsyncLifetime
    {
        public Servers Servers { get; private set; } = null!;
        public long Other { get; private set; }

        public async ValueTask InitializeAsync()
        {
            Global.isSessionOpen = false;
            Servers = await Servers.Start();
            Servers.Clock.Stop();
            Servers.Host.Server.Run(static game => game.ShareTables());
            Other = (await Player.CreateInGame(Servers, "Other")).RoleId;
        }

        public ValueTask DisposeAsync() => Servers.DisposeAsync();
    }
}
