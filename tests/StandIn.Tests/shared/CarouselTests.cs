using Client;

namespace StandIn.Tests;

/// <summary>
/// Searches for short series of requests that two friends could repeat again and again to get richer, or to complete tasks, at no cost. Run with
/// "--long"; a failure shows the requests.
/// </summary>
public sealed class CarouselTests : SweepFixture
{
    const int Requests = 30_000, MaxRemembered = 120, MaxRoundLength = 4, MaxLaps = 30, RequestsPerRound = 3, RequestsPerClockJump = 500, TeamSize = 4;

    /// <summary>Requests that the test never sends at random, since they would end the session or belong to a fight.</summary>
    static readonly Type[] excludedRequests = [.. sessionEndingRequests, typeof(battle_start_c2s), typeof(battle_result_c2s), typeof(battle_retry_c2s)];

    /// <summary>Requests that have changed what the players own or have done.</summary>
    readonly List<(Player Who, base_message What)> effectiveRequests = [];

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public async Task Repeated_random_requests_bring_no_profit(int seed)
    {
        var (dice, first, second) = (new Random(seed), await servers.CreateSettledPlayer("Matilda"), await servers.CreateSettledPlayer("Othello"));
        var forger = new RandomRequests(servers, dice);
        Player[] both = [first, second];
        MakeFriends(first.RoleId, second.RoleId);
        foreach (var player in both)
            foreach (var message in await player.Enter(player.RoleId)) forger.LearnFrom(message);
        Type[] requests = [.. forger.Requests.Except(excludedRequests)];
        var owned = Wealth();
        for (var i = 1; i <= Requests; i++)
        {
            var (sender, request) = (both[dice.Next(both.Length)], forger.Make(requests[dice.Next(requests.Length)]));
            foreach (var message in await Ask(sender, request)) forger.LearnFrom(message);
            if (Wealth() is var now && !now.SequenceEqual(owned)) effectiveRequests.Add((sender, request));
            if (effectiveRequests.Count > MaxRemembered) effectiveRequests.RemoveAt(dice.Next(MaxRemembered));
            if (i % RequestsPerClockJump == 0) servers.Clock.Ahead += TimeSpan.FromMinutes(dice.Next(1, 300));
            if (effectiveRequests.Count > 0 && i % RequestsPerRound == 0)
                await RepeatUntilStable([.. Enumerable.Range(0, dice.Next(1, MaxRoundLength + 1)).Select(_ => effectiveRequests[dice.Next(effectiveRequests.Count)])]);
            owned = Wealth();
        }
    }

    async Task RepeatUntilStable((Player Who, base_message What)[] round)
    {
        for (var lap = 0; lap < MaxLaps; lap++)
        {
            var previous = Wealth();
            foreach (var (player, what) in round) await Ask(player, what);
            var has = Wealth();
            string[] more = [.. has.Where(now => now.Value > previous.GetValueOrDefault(now.Key)).Select(static now => now.Key)];
            if (more.Length == 0 || previous.Any(before => has.GetValueOrDefault(before.Key) < before.Value)) return;
            Assert.True(lap < MaxLaps - 1, $"repeating these requests brings more and more {string.Join(", ", more)}: {string.Join("; ", round.Select(static each => $"{each.Who.RoleId} {RandomRequests.Describe(each.What)}"))}");
        }
    }

    /// <summary>Sends a request, and also fights the battle if one is offered.</summary>
    async Task<base_message[]> Ask(Player player, base_message request)
    {
        var answer = await player.Ask(request);
        if (!answer.OfType<battle_before_info_s2c>().Any()) return answer;
        var team = servers.Host.Server.Run(game => Team(game.Role(player.RoleId)));
        return (await player.Ask(new battle_start_c2s(team, 0))).OfType<battle_data_init_s2c>().FirstOrDefault() is { } battle ? [.. answer, .. await player.Ask(Fighter.Report(battle))] : answer;
    }

    static battle_location[] Team(Role role) =>
    [
        .. role.Company.Heroes.Where(role.CanFight).OrderByDescending(static hero => hero.Level).DistinctBy(static hero => hero.Proto).Take(TeamSize)
            .Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)),
    ];

    /// <summary>What both players own and have done. Leaves out free actions that can be repeated as often as players like.</summary>
    SortedDictionary<string, long> Wealth() => servers.Host.Server.Run(game =>
    {
        SortedDictionary<string, long> all = [];
        foreach (var role in game.Registry.Roles.Values.Where(static id => !BotPlayers.Is(id)).Select(game.Role))
        {
            var actions = role.ActionCounts().Where(static action => action.Key is not (PlayerAction.DyedHero or PlayerAction.FoundNoPatients)).Select(static action => KeyValuePair.Create($"deed {action.Key}", action.Value));
            foreach (var (what, count) in role.CountValuables().Concat(actions)) all[what] = all.GetValueOrDefault(what) + count;
        }
        return all;
    });

    void MakeFriends(long first, long second) => servers.Host.Server.Run(game =>
    {
        var (matilda, othello) = (game.Role(first), game.Role(second));
        new SampleGuild().Prepare(matilda);
        new SampleLand().Prepare(matilda);
        othello.Guild?.Leave(second);
        matilda.Guild!.Enter(second, 2);
        matilda.AddRelationship(second, FriendType.FRIEND);
        othello.AddRelationship(first, FriendType.FRIEND);
    });
}
