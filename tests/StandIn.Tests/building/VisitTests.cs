/*
 * Checks what happens when towns are visited, liked and named, mostly through the messages that
 * the server sends back. The tests move time by adding to Servers.Clock.Ahead, and the next
 * request then shows what happened in between. Ask returns one answer of the expected type, while
 * Player.Ask returns all messages of the answer, so that their order and number can be checked.
 * WithRole reads the role's state on the server where the tests compare it with what the messages
 * say.
 */
namespace StandIn.Tests;

public sealed class VisitTests : RoleFixture
{
    /// <summary>
    /// The key under which role.Count finds the coins that building_collect_coin_c2s pays out.
    /// </summary>
    const int SnackCoins = 18;

    [Fact]
    public async Task Dozen_different_towns_can_be_visited()
    {
        // At first, the player has had no visitors. All visitors come within the first hour.
        Assert.Empty((await Ask<building_visit_record_s2c>(new building_query_visit_record_c2s())).list);
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        var visitors = (await Ask<building_visit_record_s2c>(new building_query_visit_record_c2s())).list;
        var towns = new List<inspect_role_buildings_s2c>();
        foreach (var visitor in visitors) towns.Add(await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(visitor.role.roleid)));
        // Three separate counts, so that no two of the visitors' towns share an ID, a name or a
        // layout. The layout is compared as the types and start coordinates in list order, without
        // the direction.
        Assert.Equal(12, towns.Select(town => town.roleid).Distinct().Count());
        Assert.Equal(12, towns.Select(town => town.building_name).Distinct().Count());
        Assert.Equal(12, towns.Select(town => string.Join(',', town.buildings.Select(building => (building.base_data.type, building.base_data.start_coordinate)))).Distinct().Count());
        foreach (var town in towns)
        {
            // Puts the tiles of all buildings of one town into one array. If two buildings
            // overlapped on one tile, that tile would be in it twice, and Distinct would return
            // one tile fewer.
            var tiles = WithRole(role => town.buildings.SelectMany(building =>
                TownLand.Tiles(role.TypeRow(building.base_data.type), building.base_data.start_coordinate, building.base_data.direction)).ToArray());
            Assert.Equal(tiles.Length, tiles.Distinct().Count());
            // The grid table is keyed by the text of the tile, so a building that reaches beyond
            // the land has a tile without a row.
            Assert.All(tiles, tile => Assert.NotNull(WithRole(role => role.Game.Table<topographic_grid_proto>().Find($"{tile}"))));
        }
        // Buildings are identified by their IDs alone, so the IDs must be unique across towns.
        var ids = towns.SelectMany(town => town.buildings).Concat(WithRole(role => role.Town.Buildings.Select(role.ToWire).ToArray())).Select(building => building.base_data.id)
            .Where(id => id > 1000).ToArray();
        // The player's own buildings are compared too. IDs up to 1000 were filtered out above, so
        // they may occur in several towns.
        Assert.Equal(ids.Length, ids.Distinct().Count());
    }

    [Fact]
    public async Task Town_can_be_liked_once_a_day_and_its_owner_is_told()
    {
        var other = await Player.CreateInGame(Servers, "Neighbour");
        // The test needs only the difference, so it does not matter how many likes the neighbour
        // already has.
        var before = (await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(other.RoleId))).be_liked_times;
        var answer = await Player.Ask(new building_info_like_c2s(other.RoleId));
        Assert.Equal([typeof(building_info_add_liked_s2c), typeof(building_info_like_success_s2c)], answer.Select(message => message.GetType()));
        // Refused are a second like on the same day, a like for the player's own town, and an ID
        // for which this test created no player. The count below must rise by exactly 1, so none
        // of them may be counted.
        await AssertRefused<building_info_error_s2c>(new building_info_like_c2s(other.RoleId));
        await AssertRefused<building_info_error_s2c>(new building_info_like_c2s(Player.RoleId));
        await AssertRefused<building_info_error_s2c>(new building_info_like_c2s(77));
        Assert.Equal(before + 1, (await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(other.RoleId))).be_liked_times);
        var book = (await other.Ask(new building_query_visit_record_c2s())).OfType<building_visit_record_s2c>().Single();
        // The latest entry is at the end of the list. A like is entered with type 1.
        Assert.Equal((Player.RoleId, (byte)1), (book.list[^1].role.roleid, book.list[^1].type));

        // After a day, the answer to the next like also clears the list of liked towns, so the
        // same neighbour can be liked again.
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        var nextDay = await Player.Ask(new building_info_like_c2s(other.RoleId));
        Assert.Single(nextDay.OfType<building_info_clear_liked_s2c>());
        Assert.Single(nextDay.OfType<building_info_like_success_s2c>());
    }

    [Fact]
    public async Task Visitors_sometimes_like_the_player()
    {
        Assert.Equal(0, WithRole(static role => Hearts.Of(role.Game, role.Id)));
        List<int> hearts = [];
        // Covers a week in 56 steps of three hours.
        for (var hour = 0; hour < 7 * 24; hour += 3)
        {
            Servers.Clock.Ahead += TimeSpan.FromHours(3);
            hearts.AddRange((await Player.Ask(null)).OfType<like_update_be_liked_times_s2c>().Select(static message => message.be_liked_times));
        }
        // Each like must send its own update with the new total. Two likes merged into one message
        // would leave a gap, such as 1, 3.
        Assert.Equal(Enumerable.Range(1, hearts.Count), hearts);
        Assert.InRange(hearts.Count, 7, 14);
        Assert.Equal(hearts.Count, (await Ask<rank_infos_s2c>(new rank_infos_c2s((byte)Shared.RankDefine.RankType.BE_LIKED_TIMES))).self_value);
    }

    [Fact]
    public async Task Visits_by_many_accounts_pay_only_up_to_the_daily_limit()
    {
        // The alphabet gives 26 visitors with one visit each. The first 20 pay 20 * 2 = 40 coins,
        // and the other 6 must add nothing.
        const int payingVisits = 20, coins = 2;
        foreach (var letter in "abcdefghijklmnopqrstuvwxyz")
            await (await Player.CreateInGame(Servers, $"Visit{letter}")).Ask(new inspect_role_buildings_c2s(Player.RoleId));
        Assert.Equal(payingVisits * coins, WithRole(static role => role.State<TownProfile>().UncollectedCoins));
        Servers.Clock.Ahead += TimeSpan.FromMinutes(1);
        Assert.Equal(payingVisits * coins, (await Ask<building_collect_coin_success_s2c>(new building_collect_coin_c2s())).rewards.Single().count);
    }

    [Fact]
    public async Task Visitors_coins_are_collected_once()
    {
        Servers.Clock.Ahead += TimeSpan.FromMinutes(6);
        var waiting = (await Ask<building_visit_record_s2c>(new building_query_visit_record_c2s())).to_be_collected_coin;
        // The amount is not fixed, so it is taken from the server. If it were 0, the comparisons
        // below would prove little.
        Assert.True(waiting > 0);
        Assert.Equal(waiting, (await Ask<building_collect_coin_success_s2c>(new building_collect_coin_c2s())).rewards.Single().count);
        Assert.Equal(waiting, WithRole(role => role.Count(SnackCoins)));
        await AssertRefused<building_error_s2c>(new building_collect_coin_c2s());
    }

    [Fact]
    public async Task Visitor_book_is_read_page_by_page_from_the_latest_entry()
    {
        Servers.Clock.Ahead += TimeSpan.FromHours(36);
        // The elements of a tuple are evaluated from left to right, so the pages are requested in
        // order. The request for more has no page number, so the server must remember how far the
        // player has read.
        var (first, second, end) = (await Ask<building_visit_record_s2c>(new building_query_visit_record_c2s()), await Ask<building_visit_record_s2c>(new building_more_visit_record_c2s()),
            await Ask<building_visit_record_s2c>(new building_more_visit_record_c2s()));
        Assert.Equal((20, 3, 0), (first.list.Length, second.list.Length, end.list.Length));
        // Entries on both sides of the page break may have the same time.
        Assert.True(second.list.Max(visit => visit.timestamp) <= first.list.Min(visit => visit.timestamp));
    }

    /// <summary>
    /// An accepted name must come back unchanged. Refused are a name of spaces only, one with a tag
    /// in brackets, and one of 35 characters.
    /// </summary>
    [Theory]
    [InlineData("Lamp End", true)]
    [InlineData("   ", false)]
    [InlineData("[b]big", false)]
    [InlineData("A name that is longer than any sign", false)]
    public async Task Names_must_fit_on_a_sign(string name, bool isTaken)
    {
        if (isTaken) Assert.Equal(name, (await Ask<building_info_update_name_s2c>(new building_info_modify_name_c2s(name))).name);
        else await AssertRefused<building_info_error_s2c>(new building_info_modify_name_c2s(name));
    }
}
