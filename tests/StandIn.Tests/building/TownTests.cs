namespace StandIn.Tests;

public sealed class TownTests : RoleFixture
{
    const int Lamphouse = 101, Infirmary = 105, Bench = 502, Generator = 801, Power = 9;

    TownBuilding The(int type) => WithRole(role => role.Town.Buildings.Find(building => building.Type == type)!);

    void AdvanceMinutes(double minutes) => Servers.Clock.Ahead += TimeSpan.FromMinutes(minutes);

    [Fact]
    public void New_town_has_no_overlapping_buildings()
    {
        var tiles = WithRole(role => role.Town.Buildings.SelectMany(building => TownLand.Tiles(role.TypeRow(building.Type), building.Tile, building.Direction)).ToArray());
        Assert.Equal(tiles.Length, tiles.Distinct().Count());
        Assert.Equal((1, 0, 50, 1), (The(Lamphouse).Level, The(Infirmary).Level, WithRole(role => role.HeroCapacity), WithRole(role => role.TownLevel)));
    }

    [Fact]
    public async Task Ruin_is_restored_after_payment_waiting_and_acceptance()
    {
        var id = The(Infirmary).Id;
        await AssertRefused<building_error_s2c>(new building_acceptance_c2s(id));
        var begun = await Player.Ask(new building_upgrade_c2s(id, 0));
        Assert.Equal((1, 10), (begun.OfType<building_update_building_base_s2c>().Single().base_data.countdown_type, begun.OfType<building_update_building_base_s2c>().Single().base_data.left_sec));
        Assert.Equal(240, WithRole(role => role.Count(Power)));
        await AssertRefused<building_error_s2c>(new building_upgrade_c2s(id, 0));
        await AssertRefused<building_error_s2c>(new building_acceptance_c2s(id));
        AdvanceMinutes(0.15);
        // The client sends this request when the upgrade's countdown has ended. If the response contained the countdown again, the client would
        // immediately send the next request, and so on.
        Assert.DoesNotContain(await Player.Ask(null), static update => update is not cure_update_free_seconds_s2c);
        var done = await Player.Ask(new building_acceptance_c2s(id));
        Assert.Equal([typeof(building_update_building_base_s2c), typeof(building_update_building_effects_s2c), typeof(building_construct_success_s2c), typeof(building_acceptance_success_s2c)],
            done.Select(message => message.GetType()).Where(type => type.Name.StartsWith("building_")));
        Assert.Equal(1, The(Infirmary).Level);
        // No building can have a higher level than the Lamphouse.
        WithRole(role => role.Give(Power, 1000));
        await AssertRefused<building_error_s2c>(new building_upgrade_c2s(id, 0));
    }

    [Fact]
    public async Task Store_grows_by_the_hour_while_the_player_is_away()
    {
        var generator = The(Generator);
        WithRole(role => role.Building(generator.Id).Level = 2);
        AdvanceMinutes(200);
        var stock = (await Player.Ask(null)).OfType<building_update_stock_s2c>().Single().list.Single();
        Assert.Equal(360, stock.stock.Single().count);
        Assert.InRange(stock.collect_start_timestamp + 3600 - WithRole(role => role.Game.Now), 2398, 2400);
        AdvanceMinutes(340);
        stock = (await Player.Ask(null)).OfType<building_update_stock_s2c>().Single().list.Single();
        Assert.Equal((960, 0), (stock.stock.Single().count, stock.collect_start_timestamp));

        // The Lamphouse and the generators limit how much the town can store, so the player may not receive everything.
        var room = WithRole(role => role.TownEffect(3) - (int)role.Count(Power));
        Assert.Equal(Math.Min(960, room), (await Ask<building_gather_stock_success_s2c>(new building_gather_stock_c2s(generator.Id))).rewards.Single().count);
        WithRole(role => role.Pay(Power, (int)role.Count(Power)));
        if (room < 960) await Ask<building_gather_all_stock_success_s2c>(new building_gather_all_stock_c2s(Generator));
        await AssertRefused<building_error_s2c>(new building_gather_stock_c2s(generator.Id));
    }

    /// <summary>A siege damages a building while it is being upgraded. The upgrade must also repair it.</summary>
    [Fact]
    public async Task Building_destroyed_during_its_upgrade_is_intact_afterwards()
    {
        var id = The(Generator).Id;
        WithRole(role => (role.Building(id).WorkType, role.Building(id).WorkEndTime, role.Building(id).Endurance, role.Building(id).Fault) = (1, role.Game.Now, 0, 1));
        await Ask<building_acceptance_success_s2c>(new building_acceptance_c2s(id));
        Assert.Equal(0, The(Generator).Fault);
        AdvanceMinutes(61);
        Assert.Single((await Player.Ask(null)).OfType<building_update_stock_s2c>());
    }

    [Fact]
    public async Task Obstacles_are_cleared_one_after_another()
    {
        int[] ids = WithRole(role => role.Game.Table<obstacle_proto>()._table.Where(row => row is { type: 602, mainbase_level: <= 1 }).Take(2).Select(row => row.Number).ToArray());
        var queued = await Player.Ask(new building_add_remove_c2s(ids));
        Assert.Equal(ids[0], queued.OfType<building_update_countdown_s2c>().Single().building_id);
        await AssertRefused<building_error_s2c>(new building_remove_c2s(ids[1], 0));
        AdvanceMinutes(7);
        var later = await Player.Ask(null);
        Assert.Equal([ids[0]], later.OfType<building_delete_building_s2c>().Single().building_ids);
        Assert.InRange(later.OfType<building_update_countdown_s2c>().Single().left_sec, 178, 180);
    }

    [Fact]
    public async Task Buildings_need_enough_free_space()
    {
        WithRole(role => role.Give(310001, 10));
        var free = WithRole(role => TownLand.FindFreePosition(role, role.Town, role.TypeRow(Bench)));
        await AssertRefused<building_error_s2c>(new building_construct_c2s(The(Lamphouse).Tile, Bench, 1, 0));
        await AssertRefused<building_error_s2c>(new building_construct_c2s(1001, Bench, 1, 0));
        await AssertRefused<building_error_s2c>(new building_construct_c2s(free, Lamphouse, 1, 0));
        // A box blocks its tile until it is opened.
        WithRole(role => role.Town.BoxTiles.Add(free));
        await AssertRefused<building_error_s2c>(new building_construct_c2s(free, Bench, 1, 0));
        await Ask<building_recv_grid_box_success_s2c>(new building_recv_grid_box_c2s(free));
        var bench = (await Player.Ask(new building_construct_c2s(free, Bench, 1, 0))).OfType<building_add_building_s2c>().Single().data.base_data;
        Assert.Equal((1, free), (bench.level, bench.start_coordinate));

        await Ask<building_move_fail_s2c>(new building_move_c2s(bench.id, The(Lamphouse).Tile, 1));
        await Ask<building_move_s2c>(new building_move_c2s(bench.id, free, 3));
        await AssertRefused<building_error_s2c>(new building_destruct_c2s([bench.id, The(Lamphouse).Id]));
        await Ask<building_destruct_success_s2c>(new building_destruct_c2s([bench.id]));
        Assert.Null(The(Bench));
    }
}
