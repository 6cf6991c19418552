using System.Globalization;
using Client;

namespace StandIn.Tests;

/// <summary>
/// Simulates a few normal days, and then wastes as many of the player's resources as possible. After a few more normal days, the player must have won
/// fights, gained experience and continued the story. Run with "--long"; a failure shows the player's state.
/// </summary>
public sealed class WasteTests : RoleFixture
{
    const int Requests = 5000, Walks = 3, Morning = 8, HoursInDay = 24, DaysToRecover = 4, ShownHeroes = 8;

    /// <summary>Requests that the test never sends at random, since they would end the session or belong to a fight.</summary>
    static readonly Type[] excludedRequests = [.. SweepFixture.sessionEndingRequests, typeof(battle_start_c2s), typeof(battle_result_c2s), typeof(battle_retry_c2s)];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public WasteTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    [InlineData(5, 4)]
    [InlineData(12, 5)]
    public async Task Player_recovers_after_wasting_everything(int days, int seed)
    {
        WithRole(static role => role.Game.ShareTables());
        Player.SkipsNetwork = true;
        var keen = new PlayerBot(Player, Servers, Walks);
        await Play(keen, days);
        await WasteEverything(new Random(seed));
        // The random requests may have started a level, and the server refuses all other levels until it has ended. A client would continue this
        // level, but the simulated player would not.
        await Player.Ask(new explore_quit_c2s());
        var (before, wins) = (WithRole(ProgressOf), keen.Runs - keen.Losses);
        await Play(keen, DaysToRecover);
        var after = WithRole(ProgressOf);
        TestContext.Current.SendDiagnosticMessage($"after {days} days: {before}; {DaysToRecover} days later: {after}, {keen.Runs - keen.Losses - wins} wins");
        Assert.True(keen.Runs - keen.Losses > wins, $"the player no longer wins levels: {before}; {after}; {WithRole(DescribeTeam)}");
        Assert.True(after.Story > before.Story, $"the story did not continue: {before}; {after}; {WithRole(DescribeUnfinished)}");
        Assert.True(after.Level > before.Level, $"the player gained no experience: {before}; {after}");
    }

    async Task Play(PlayerBot keen, int days)
    {
        for (var day = 0; day < days; day++)
        {
            await keen.PlayVisit();
            Servers.Clock.Ahead += TimeSpan.FromHours((Morning - WithRole(static role => role.Game.Date.Hour) + HoursInDay - 1) % HoursInDay + 1);
        }
    }

    sealed record Progress(long Level, int Story, int PassedLevels, int Heroes, long Gold, long Power, long Essence, long Stamina);

    static Progress ProgressOf(Role role) => new(role[RoleKey.Level] * 100_000 + role[RoleKey.Experience], role.State<Story>() is var story ? story.LastCompletedStage * 100 + story.Tasks.Count(static task => task.IsClaimed) : 0,
        role.Journey.PassCounts.Count, role.Company.Heroes.Count, role.Count(ResourceTypeDefine.GOLD), role.Count(ResourceTypeDefine.ELECTOR), role.Count(ResourceTypeDefine.ESSENCE), role[RoleKey.Stamina]);

    static string DescribeUnfinished(Role role) => string.Join("; ", role.State<Story>().Tasks.Where(task => task.Value < role.Task(task.Id).maxval)
        .Select(task => $"{role.Game.Text(role.Task(task.Id).word_description, "en")} {task.Value}"));

    /// <summary>Describes why the best heroes cannot fight: their wounds, and the features that keep them busy.</summary>
    static string DescribeTeam(Role role) => string.Join("; ", role.Company.Heroes.OrderByDescending(static hero => hero.Level).Take(ShownHeroes).Select(hero =>
    {
        var keepers = role.Game.Features.OfType<IHeroOccupier>().Where(feature => feature.Occupies(role, hero.Id)).Select(static feature => feature.GetType().Name);
        return string.Create(CultureInfo.InvariantCulture, $"{hero.Proto} level {hero.Level}, lost {hero.LostHealth} of {HeroCondition.MaxHealth(role, hero)} health, busy with {string.Join(' ', keepers)}");
    }));

    /// <summary>Sends random requests, loses fights with the weakest hero, and finally throws away everything that is left.</summary>
    async Task WasteEverything(Random dice)
    {
        var forger = new RandomRequests(Servers, dice);
        foreach (var message in await Player.Enter(Player.RoleId)) forger.LearnFrom(message);
        Type[] requests = [.. forger.Requests.Except(excludedRequests)];
        for (var i = 0; i < Requests; i++) await Ask(forger, forger.Make(requests[dice.Next(requests.Length)]));
        for (var left = -1L; left != (left = WithRole(static role => role.CountValuables().Values.Sum()));) await ThrowAway(forger);
    }

    async Task ThrowAway(RandomRequests forger)
    {
        foreach (var hero in WithRole(static role => role.Company.Heroes.ToArray()))
        {
            await Ask(forger, new hero_unlock_c2s(hero.Id));
            await Ask(forger, new hero_decompose_c2s([hero.Id]));
        }
        foreach (var item in WithRole(static role => role.Bag.Items.ToArray()))
        {
            await Ask(forger, new sell_item_c2s(item.Slot, item.Count));
            for (var times = 0; times < item.Count && (await Player.Ask(new use_item_c2s(item.Slot, 0))).OfType<use_item_result_s2c>().Any(); times++) ;
            await Ask(forger, new robot_decompose_c2s([item.Slot]));
            foreach (var hero in WithRole(static role => role.Company.Heroes.ToArray())) await Ask(forger, new intimacy_send_gift_c2s(hero.Id, item.Slot));
        }
        foreach (var building in WithRole(static role => role.Town.Buildings.ToArray()))
        {
            await Ask(forger, new building_destruct_c2s([building.Id]));
            for (byte plot = 1; plot <= 4; plot++) await Ask(forger, new farmland_root_out_c2s(building.Id, plot));
            await Ask(forger, new building_remove_c2s(building.Id, 1));
        }
        // Spends the remaining resources on buildings, supplies and the tavern.
        foreach (var type in WithRole(static role => role.Game.Table<building_proto>()._table.Select(static row => row.Number).Where(type => role.KindRow(type).can_build == 1).ToArray()))
            while ((await Player.Ask(new building_construct_c2s(WithRole(role => TownLand.FindFreePosition(role, role.Town, role.TypeRow(type))), type, 1, 0))).OfType<building_construct_s2c>().Any())
                ;
        foreach (var ware in WithRole(static role => role.Game.Table<resource_supply_proto>()._table.Select(static row => row.Number).ToArray()))
            await Ask(forger, new res_supply_buy_c2s(ware));
        while ((await Player.Ask(new bar_draw_c2s(1, 0))).OfType<bar_draw_success_s2c>().Any()) ;
    }

    async Task Ask(RandomRequests forger, base_message request)
    {
        var answer = await Player.Ask(request);
        foreach (var message in answer) forger.LearnFrom(message);
        if (!answer.OfType<battle_before_info_s2c>().Any()) return;
        var weakest = WithRole(static role => role.Company.Heroes.Where(role.CanFight).MinBy(static hero => hero.Level)?.Id ?? 0);
        if ((await Player.Ask(new battle_start_c2s([new battle_location(1, weakest)], 0))).OfType<battle_data_init_s2c>().FirstOrDefault() is { } battle)
            await Player.Ask(Fighter.Report(battle));
    }
}
