namespace StandIn.Tests;

public sealed class ShopServerTests : RoleFixture
{
    const int Gold = ResourceTypeDefine.GOLD, Coins = ResourceTypeDefine.DROP_TYPE_COIN, SnackBar = 1101;
    const int Ticket = 11, CheapGood = 1, Goose = 23, Bandage = 1, Soup = 10, Bird = 7061, StackSize = 99;

    long CountOf(int thing) => WithRole(role => role.Count(thing));

    async Task GoToDay(Func<DateTimeOffset, bool> day)
    {
        while (!day(DateTimeOffset.FromUnixTimeSeconds(WithRole(static role => role.Game.Now)))) Servers.Clock.Ahead += TimeSpan.FromDays(1);
        await Player.Ask(null);
    }

    [Fact]
    public async Task Goods_with_a_daily_limit_are_restocked_the_next_day()
    {
        WithRole(role => role.Give(Gold, 5000));
        var before = CountOf(Gold);
        var answer = await Player.Ask(new mall_buy_c2s(Ticket, 2));
        Assert.Equal((Ticket, 2), answer.OfType<mall_update_goods_s2c>().Select(static message => (message.data.id, message.data.bought_count)).Single());
        Assert.Equal((before - 300, 2), (CountOf(Gold), answer.OfType<mall_buy_success_s2c>().Single().rewards.Single().count));
        foreach (var count in new[] { 2, 0, -1, int.MaxValue }) await AssertRefused<mall_error_s2c>(new mall_buy_c2s(Ticket, count));
        Assert.Equal(before - 300, CountOf(Gold));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Contains((await Player.Ask(null)).OfType<mall_reinit_s2c>().Single().list, static goods => goods is { id: Ticket, bought_count: 0 });
        await Ask<mall_buy_success_s2c>(new mall_buy_c2s(Ticket, 3));
    }

    [Fact]
    public async Task Some_discounted_goods_are_sold_only_from_Friday_to_Sunday()
    {
        WithRole(role => role.Give(Gold, 5000));
        await GoToDay(static day => day.DayOfWeek == DayOfWeek.Wednesday);
        await AssertRefused<mall_error_s2c>(new mall_buy_c2s(CheapGood, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(2);
        Assert.Contains((await Player.Ask(null)).OfType<mall_add_goods_s2c>().Single().list, static goods => goods is { id: CheapGood, left_sec: > 0 });
        var before = CountOf(Gold);
        await Ask<mall_buy_success_s2c>(new mall_buy_c2s(CheapGood, 1));
        Assert.Equal(before - 160, CountOf(Gold));
        Servers.Clock.Ahead += TimeSpan.FromDays(3);
        Assert.Contains(CheapGood, (await Player.Ask(null)).OfType<mall_delete_goods_s2c>().Single().goods_ids);
        await AssertRefused<mall_error_s2c>(new mall_buy_c2s(CheapGood, 1));
    }

    /// <summary>The shop features rare items in turn. After the last one, the first one returns.</summary>
    [Fact]
    public async Task Featured_rarity_changes_every_second_week()
    {
        WithRole(role => role.Give(Gold, 5000));
        await GoToDay(static day => day.DayOfWeek == DayOfWeek.Monday);
        var seen = new List<int>();
        for (var week = 0; week < 16; week++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(7);
            var messages = await Player.Ask(null);
            int[] rare = [.. messages.OfType<mall_reinit_s2c>().Single().list.Select(static goods => goods.id).Where(static id => id is > 3 and < 11)];
            if (seen.Count > 0) await AssertRefused<mall_error_s2c>(new mall_buy_c2s(seen[^1], 1));
            seen.AddRange(rare);
            foreach (var id in rare)
            {
                await Ask<mall_buy_success_s2c>(new mall_buy_c2s(id, 1));
                WithRole(role => role.Give(Gold, 1000));
            }
        }
        Assert.Equal((7, 8), (seen.Distinct().Count(), seen.Count));
        Assert.Equal(seen[0], seen[^1]);
    }

    [Fact]
    public async Task Snack_Bar_has_shared_stock_for_guests_and_reserved_stock_for_its_owner()
    {
        var host = await Player.CreateInGame(Servers, "Innkeeper");
        WithRole(role => role.Give(Coins, 1000));
        SetLevel(host, 0);
        await AssertRefused<snake_error_s2c>(new snake_buy_other_c2s(host.RoleId, Bandage, 1));
        SetLevel(host, 1);
        await AssertRefused<snake_error_s2c>(new snake_buy_other_c2s(host.RoleId, Soup, 1));
        await AssertRefused<snake_error_s2c>(new snake_buy_other_c2s(Player.RoleId, Bandage, 1));
        Assert.Empty((await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(host.RoleId))).snake_bought_list);

        var (coins, waiting) = (CountOf(Coins), OfHost(static role => role.State<TownProfile>().UncollectedCoins));
        var answer = await Player.Ask(new snake_buy_other_c2s(host.RoleId, Bandage, 2));
        var update = answer.OfType<inspect_update_snake_bought_list_s2c>().Single();
        Assert.Equal((host.RoleId, 2, coins - 30, waiting + 3), (update.roleid, update.snake_bought_list.Single().bought_times, CountOf(Coins), OfHost(static role => role.State<TownProfile>().UncollectedCoins)));
        Assert.Equal(6, answer.OfType<snake_buy_other_success_s2c>().Single().rewards.Single().count);

        Servers.Host.Server.Run(game => game.Role(host.RoleId).Give(Coins, 100));
        Assert.Equal(3, (await host.Ask(new snake_buy_c2s(Bandage, 3))).OfType<snake_update_bought_s2c>().Single().data.bought_times);
        Assert.Single((await host.Ask(new snake_buy_c2s(Bandage, 1))).OfType<snake_error_s2c>());
        // While guests have the shop open, the server must send them the new stock after purchases by others, and at midnight.
        var third = await Player.CreateInGame(Servers, "Third");
        Servers.Host.Server.Run(game => game.Role(third.RoleId).Give(Coins, 100));
        Assert.Single((await third.Ask(new snake_buy_other_c2s(host.RoleId, Bandage, 2))).OfType<snake_error_s2c>());
        Assert.Single((await third.Ask(new snake_buy_other_c2s(host.RoleId, Bandage, 1))).OfType<snake_buy_other_success_s2c>());
        Assert.Equal(3, (await Ask<inspect_update_snake_bought_list_s2c>(null!)).snake_bought_list.Single().bought_times);
        Assert.Equal(3, (await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(host.RoleId))).snake_bought_list.Single().bought_times);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Empty((await Ask<inspect_update_snake_bought_list_s2c>(null!)).snake_bought_list);
        Assert.Single((await host.Ask(new snake_buy_c2s(Bandage, 3))).OfType<snake_buy_success_s2c>());

        T OfHost<T>(Func<Role, T> read) => Servers.Host.Server.Run(game => read(game.Role(host.RoleId)));
    }

    /// <summary>A refused purchase must cost neither money nor the day's stock.</summary>
    [Fact]
    public async Task Purchase_with_a_full_bag_costs_nothing()
    {
        var host = await Player.CreateInGame(Servers, "Innkeeper");
        SetLevel(host, 3);
        WithRole(role =>
        {
            role.Give(Gold, 5000);
            role.Give(Coins, 1000);
            while (role.HasRoomFor([new rw(Bird, StackSize, 0)])) role.Give(Bird, StackSize);
        });
        var (gold, coins, things) = (CountOf(Gold), CountOf(Coins), WithRole(static role => role.Bag.Items.Sum(static item => item.Count)));
        await AssertRefused<mall_error_s2c>(new mall_buy_c2s(Goose, 1));
        await AssertRefused<snake_error_s2c>(new snake_buy_other_c2s(host.RoleId, Soup, 1));
        Assert.Equal((gold, coins, things), (CountOf(Gold), CountOf(Coins), WithRole(static role => role.Bag.Items.Sum(static item => item.Count))));
        WithRole(static role => role.Bag.Items.RemoveAll(static item => item.Proto == Bird));
        await Ask<mall_buy_success_s2c>(new mall_buy_c2s(Goose, 1));
        await Ask<snake_buy_other_success_s2c>(new snake_buy_other_c2s(host.RoleId, Soup, 1));
    }

    [Fact]
    public async Task Grey_goose_gives_a_reward_each_night_for_thirty_nights()
    {
        await AssertRefused<exclusive_mc_error_s2c>(new exclusive_mc_recv_c2s());
        WithRole(role => role.Give(Bird, 2));
        Assert.Equal((1, 30), (await Player.Ask(new use_item_c2s(Slot(Bird), 0))).OfType<exclusive_mc_update_s2c>().Select(static card => ((int)card.state, card.left_day)).Single());
        var answer = await Player.Ask(new exclusive_mc_recv_c2s());
        Assert.Equal((2, 3), (answer.OfType<exclusive_mc_update_s2c>().Single().state, answer.OfType<exclusive_mc_recv_suc_s2c>().Single().rewards.Length));
        await AssertRefused<exclusive_mc_error_s2c>(new exclusive_mc_recv_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(29);
        Assert.Equal((1, 1), (await Player.Ask(null)).OfType<exclusive_mc_update_s2c>().Select(static card => ((int)card.state, card.left_day)).Single());
        // A second item of this type adds its 30 days to the days that are left.
        Assert.Equal(31, (await Player.Ask(new use_item_c2s(Slot(Bird), 0))).OfType<exclusive_mc_update_s2c>().Single().left_day);
        Servers.Clock.Ahead += TimeSpan.FromDays(31);
        await AssertRefused<exclusive_mc_error_s2c>(new exclusive_mc_recv_c2s());
    }

    void SetLevel(Player owner, int level) =>
        Servers.Host.Server.Run(game => game.Role(owner.RoleId).Town.Buildings.Find(static building => building.Type == SnackBar)!.Level = level);
}
