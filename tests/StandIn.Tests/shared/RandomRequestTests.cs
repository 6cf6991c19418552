using Client;

namespace StandIn.Tests;

/// <summary>
/// Sends random requests, as a modified client could, while the game's clock advances by several weeks. Only runs with "--long". If the test fails,
/// the message contains the request.
/// </summary>
public sealed class RandomRequestTests : IAsyncLifetime
{
    const int Requests = 4000, RequestsPerClockJump = 50, RequestsPerHandicap = 200, MaxRepeats = 30;

    /// <summary>Requests that the test never sends at random, since they would end the session or belong to a fight.</summary>
    static readonly Type[] excludedRequests = [typeof(role_delete_c2s), typeof(user_exit_c2s), typeof(role_join_game_c2s), typeof(init_module_c2s), typeof(battle_start_c2s), typeof(battle_result_c2s)];

    /// <summary>A problem that the player has during the test, such as a full bag or no gold.</summary>
    public enum Handicap { None, NoHeroes, Wounded, FullBag, NoGold }

    Servers servers = null!;
    Player player = null!;

    public async ValueTask InitializeAsync()
    {
        Global.isSessionOpen = false;
        servers = await Servers.Start();
        player = await servers.CreateSettledPlayer("Forger", new SampleGuild(), new SampleLand());
    }

    public ValueTask DisposeAsync() => servers.DisposeAsync();

    [Theory(Explicit = true)]
    [InlineData(1, Handicap.None)]
    [InlineData(2, Handicap.NoHeroes)]
    [InlineData(3, Handicap.Wounded)]
    [InlineData(4, Handicap.FullBag)]
    [InlineData(5, Handicap.NoGold)]
    public async Task Random_requests_create_no_wealth_and_block_nobody(int seed, Handicap plight)
    {
        var dice = new Random(seed);
        var forger = new RandomRequests(servers, dice);
        foreach (var message in await player.Enter(player.RoleId)) forger.LearnFrom(message);
        Type[] requests = [.. forger.Requests.Except(excludedRequests)];
        for (var i = 1; i <= Requests; i++)
        {
            var request = forger.Make(requests[dice.Next(requests.Length)]);
            var times = 0;
            for (var (previous, has) = (0L, 1L); has > previous && times < MaxRepeats; times++)
            {
                previous = CountBelongings();
                await Ask(forger, request);
                has = CountBelongings();
            }
            Assert.True(times < MaxRepeats, $"repeating this request always brings more: {RandomRequests.Describe(request)}");
            if (i % RequestsPerHandicap == 0) WithRole(each => ApplyHandicap(each, plight));
            if (i % RequestsPerClockJump != 0) continue;
            servers.Clock.Ahead += TimeSpan.FromMinutes(dice.Next(1, 1800));
            var before = servers.Lines.Count;
            await Ask(forger, null);
            Assert.Equal([], servers.Lines.Skip(before));
        }
    }

    void WithRole(Action<Role> act) => servers.Host.Server.Run(game => act(game.Role(player.RoleId)));

    async Task Ask(RandomRequests forger, base_message? request)
    {
        var answer = await player.Ask(request);
        foreach (var message in answer) forger.LearnFrom(message);
        if (!answer.OfType<battle_before_info_s2c>().Any()) return;
        battle_location[] team = [];
        WithRole(role => team = [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(4).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id))]);
        if ((await player.Ask(new battle_start_c2s(team, 0))).OfType<battle_data_init_s2c>().FirstOrDefault() is { } battle)
            await player.Ask(Fighter.Report(battle));
    }

    /// <summary>
    /// Returns the total number of all items and resources that the player owns. Returns 0 if the player has less of any of them than at the last
    /// call: the player may have bought something, so the totals cannot be compared.
    /// </summary>
    long CountBelongings()
    {
        SortedDictionary<int, long> now = [];
        WithRole(role =>
        {
            for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
                if (ResourceTypeDefine.getTabType(resource) != 0) now[resource] = role.Count(resource);
            foreach (var item in role.Bag.Items) now[item.Proto] = now.GetValueOrDefault(item.Proto) + item.Count;
        });
        Assert.DoesNotContain(now, static each => each.Value < 0);
        var hasLost = owned.Any(each => now.GetValueOrDefault(each.Key) < each.Value);
        owned = now;
        return hasLost ? 0 : now.Values.Sum();
    }

    SortedDictionary<int, long> owned = [];

    static void ApplyHandicap(Role role, Handicap plight)
    {
        switch (plight)
        {
            case Handicap.NoHeroes:
                role.Dismiss([.. role.Company.Heroes]);
                break;
            case Handicap.Wounded:
                foreach (var hero in role.Company.Heroes) role.Change(hero, each => each.LostHealth = HeroCondition.MaxHealth(role, each));
                break;
            case Handicap.FullBag:
                role.FillBag();
                break;
            case Handicap.NoGold:
                foreach (var item in role.Bag.Items.Where(static item => !item.IsWorn).ToArray()) role.Take(item, item.Count);
                role.Pay(ResourceTypeDefine.GOLD, role.Count(ResourceTypeDefine.GOLD));
                break;
        }
    }
}
