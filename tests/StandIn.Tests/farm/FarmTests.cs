/*
 * Tests farming on the server, through the messages that a player sends and receives. The tests
 * read or change a role's state directly with WithRole, and let crops and fruit ripen by moving
 * the server's clock instead of waiting. Requests that must fail are mixed with those that
 * succeed, so the order of the steps matters: many refusals depend on what the step before has
 * used up.
 */
namespace StandIn.Tests;

public sealed class FarmTests : RoleFixture
{
    const int Field = 901, Pear = 1001, Cabbage = 6001, Hour = 3600;
    const long Otis = 9001;

    int Building(int type) => WithRole(role => role.Town.Buildings.Find(building => building.Type == type)!.Id);

    /// <summary>
    /// Steps add up: 7 hours followed by 1 hour puts the clock 8 hours ahead.
    /// </summary>
    void AdvanceClock(int hours) => Servers.Clock.Ahead += TimeSpan.FromHours(hours);

    /// <summary>
    /// Gives the plots in order, with 0 for an empty one. "0 2 3 4" means that only the first of
    /// four plots is empty.
    /// </summary>
    static string PlotTypes(farmland land) => string.Join(' ', land.grids.Select(static plot => plot.type));

    [Fact]
    public async Task Crops_ripen_over_time_and_return_their_seed()
    {
        var field = Building(Field);
        // The player's first field starts with one plant of each crop. None of them is ripe yet.
        await AssertRefused<farmland_error_s2c>(new farmland_collect_c2s(field));
        AdvanceClock(5);
        var harvest = await Player.Ask(new farmland_collect_c2s(field));
        // Five hours are enough for the first plot only. The other three keep their crops, and so
        // the second harvest below is refused.
        Assert.Equal("0 2 3 4", PlotTypes(harvest.OfType<farmland_update_grids_s2c>().Last().info));
        Assert.Equal([(Cabbage, 1), (5001, 1)], harvest.OfType<farmland_collect_success_s2c>().Single().rewards.Select(static gain => (gain.protoid, gain.count)));
        await AssertRefused<farmland_error_s2c>(new farmland_collect_c2s(field));

        var seeds = Slot(5001);
        Assert.Equal("1 2 3 4", PlotTypes((await Ask<farmland_update_grids_s2c>(new farmland_plant_c2s(field, seeds))).info));
        WithRole(static role => role.Give([new rw(5001, 1, 0), new rw(Cabbage, 1, 0)]));
        // All four plots are taken again, so even a proper seed finds no place.
        await AssertRefused<farmland_error_s2c>(new farmland_plant_c2s(field, Slot(5001)));
        await AssertRefused<farmland_error_s2c>(new farmland_plant_c2s(field, Slot(Cabbage)));
        Assert.Equal("1 0 3 4", PlotTypes((await Ask<farmland_update_grids_s2c>(new farmland_root_out_c2s(field, 2))).info));
        // Plot 2 was emptied just before, and plot 5 does not exist, because plots are numbered
        // from 1 to 4.
        await AssertRefused<farmland_error_s2c>(new farmland_root_out_c2s(field, 2));
        await AssertRefused<farmland_error_s2c>(new farmland_root_out_c2s(field, 5));
        // The harvested seed was sown and another was given. One is left, which shows that the
        // refused sowing did not use it up.
        Assert.Equal(1, WithRole(static role => role.Count(5001)));
    }

    [Fact]
    public async Task Pest_control_shortens_the_wait()
    {
        var field = Building(Field);
        WithRole(role =>
        {
            foreach (var plot in role.State<Farm>().Fields[field]) (plot.HasPests, plot.HadPests) = (true, true);
        });
        var before = WithRole(role => role.State<Farm>().Fields[field][1].StartTime);
        var saved = await Player.Ask(new farmland_pest_control_c2s(field, 2));
        // Plot 2 has index 1. Its start moves back by 3600 seconds, so it ripens an hour sooner,
        // and its list of pests is empty.
        Assert.Equal((before - Hour, 0), saved.OfType<farmland_update_grids_s2c>().Last().info.grids[1] is var plot ? (plot.start_timestamp, plot.nega_state_list.Length) : default);
        await AssertRefused<farmland_error_s2c>(new farmland_pest_control_c2s(field, 2));
    }

    [Fact]
    public async Task Fruit_is_picked_from_all_trees_at_once()
    {
        WithRole(static role =>
        {
            foreach (var tree in (int[])[Pear, Pear + 1]) role.Place(role.Town, tree, 1);
        });
        Assert.Equal(2, (await Player.Ask(null)).OfType<fruit_tree_add_s2c>().Count());
        AdvanceClock(7);
        // After 7 hours no tree is ripe; after 8 hours both are. A single request then picks both,
        // and the next one is refused because nothing is left to pick.
        await AssertRefused<fruit_tree_error_s2c>(new fruit_tree_collect_c2s());
        AdvanceClock(1);
        var picked = await Player.Ask(new fruit_tree_collect_c2s());
        Assert.Equal([6101, 6102], picked.OfType<fruit_tree_collect_success_s2c>().Single().rewards.Select(static gain => gain.protoid));
        Assert.Equal(2, picked.OfType<fruit_tree_update_s2c>().Single().trees.Length);
        await AssertRefused<fruit_tree_error_s2c>(new fruit_tree_collect_c2s());
        WithRole(static role => role.Town.Buildings.RemoveAll(static building => building.Type == Pear));
        Assert.Single((await Player.Ask(null)).OfType<fruit_tree_delete_s2c>());
    }

    [Fact]
    public async Task Player_can_take_five_things_a_day_from_neighbours_who_are_compensated()
    {
        var town = await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(Otis));
        // Holds one entry per ripe plot, not per field: a field with three ripe plots appears
        // three times. A request names only the field, so this is how often each can be asked for.
        var ripe = town.farmland_list.SelectMany(field => field.grids.Where(plot => Ripe(plot)).Select(_ => field.building_id)).ToArray();
        // The sixth attempt must fail because of the daily limit, not for lack of ripe crops.
        Assert.True(ripe.Length > 5, "too few crops are ripe at noon");
        var coins = Servers.Host.Server.Run(static game => game.Role(Otis).State<TownProfile>().UncollectedCoins);
        for (var i = 0; i < 5; i++)
        {
            var taken = await Player.Ask(new farmland_steal_c2s(Otis, ripe[i]));
            Assert.Contains(Player.RoleId, taken.OfType<inspect_update_farmland_s2c>().Single().farmland_list.grids.SelectMany(static plot => plot.be_steal_roleids));
            Assert.Single(taken.OfType<farmland_steal_success_s2c>().Single().rewards);
        }
        await AssertRefused<farmland_error_s2c>(new farmland_steal_c2s(Otis, ripe[5]));
        // Five crops must bring their owner at least 10 coins, which is 2 for each.
        Assert.True(Servers.Host.Server.Run(static game => game.Role(Otis).State<TownProfile>().UncollectedCoins) >= coins + 10);
        AdvanceClock(24);
        await AssertRefused<farmland_error_s2c>(new farmland_steal_c2s(Player.RoleId, Building(Field)));
        await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(Otis));
        await Ask<farmland_steal_success_s2c>(new farmland_steal_c2s(Otis, ripe[0]));
        // The new day has started a new count. The refused attempt on the player's own field is
        // not part of it.
        Assert.Equal(1, WithRole(static role => role.Today<Farming.CropsTakenToday>().Count));

        // Uses the server's clock, including the hours added by AdvanceClock, and compares
        // seconds.
        bool Ripe(farmland_grid plot) => WithRole(role => role.Game.Now - plot.start_timestamp >= role.Game.Table<farmland_proto>().FindById(plot.type)!.time);
    }
}
