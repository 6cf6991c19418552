namespace StandIn.Tests;

/// <summary>Tests the tavern's guest list. Players reveal groups of five heroes, and can hire a whole group within one day.</summary>
public sealed class GuestListTests : RoleFixture
{
    const byte NormalList = (byte)RecruitType.Normal, NewsList = (byte)RecruitType.NEWS, GuildList = (byte)RecruitType.GUILD;

    /// <summary>Moves the clock to the start of the next guest-list event, and logs in again.</summary>
    async Task<pre_recruit_init_s2c> Open()
    {
        var wait = new Season(4 * Season.Week, Season.Week, FirstStart: 2 * Season.Week).UntilNext(WithRole(role => role.Game));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(wait + 1);
        WithRole(role => role.UpgradeTown(15));
        await Player.LogIn();
        return (await Player.Enter(Player.RoleId)).OfType<pre_recruit_init_s2c>().Single();
    }

    static pre_recruit_button Button(base_message[] answer) => answer.OfType<pre_recruit_update_button_s2c>().Single().button;

    [Fact]
    public async Task Table_is_called_once_and_recruited_together()
    {
        var list = await Open();
        Assert.Equal((1, 3, 9, 1, 0), (list.act_tag, list.list.Length, list.list.Sum(static page => page.buttons.Length), list.list[0].unlock_tag, list.list[1].unlock_tag));
        var called = await Player.Ask(new pre_recruit_rand_c2s(NormalList, 2));
        // The message with the button's new state must arrive before the result, since the window updates the button when it shows the result.
        Assert.Equal([typeof(pre_recruit_update_button_s2c), typeof(pre_recruit_rand_result_s2c)],
            called.Where(static message => message.msgid is > 1880 and < 1894).Select(static message => message.GetType()));
        Assert.Equal(((byte)RecruitState.Buy, 5), (Button(called).status, Button(called).hero_protoids.Length));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_rand_c2s(NormalList, 2));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_rand_c2s(NewsList, 1));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_rand_c2s(9, 1));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_buy_c2s(NormalList, 1));

        var (gold, heroes) = WithRole(role => ((int)role.Count(ResourceTypeDefine.GOLD), role.Company.Heroes.Count));
        WithRole(role => role.Pay(ResourceTypeDefine.GOLD, gold));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_buy_c2s(NormalList, 2));
        WithRole(role => role.Give(ResourceTypeDefine.GOLD, 600));
        Assert.Equal((byte)RecruitState.Owner, Button(await Player.Ask(new pre_recruit_buy_c2s(NormalList, 2))).status);
        Assert.Equal((0, heroes + 5), WithRole(role => ((int)role.Count(ResourceTypeDefine.GOLD), role.Company.Heroes.Count)));
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_buy_c2s(NormalList, 2));
    }

    [Fact]
    public async Task Tables_leave_after_a_day_and_the_list_expires_after_a_week()
    {
        await Open();
        await Player.Ask(new pre_recruit_rand_c2s(NormalList, 1));
        Servers.Clock.Ahead += TimeSpan.FromHours(24);
        Assert.Equal((byte)RecruitState.Overdue, Button(await Player.Ask(null)).status);
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_buy_c2s(NormalList, 1));
        // The offer for this group of heroes has expired. The player can still hire the group, but only with purchased gold.
        WithRole(role => role[RoleKey.Gold] = 599);
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_charge_gold_buy_c2s(NormalList, 1));
        WithRole(role => role[RoleKey.Gold] = 600);
        Assert.Equal((byte)RecruitState.Owner, Button(await Player.Ask(new pre_recruit_charge_gold_buy_c2s(NormalList, 1))).status);

        Servers.Clock.Ahead += TimeSpan.FromHours(24);
        // The last page is only unlocked when another player hires a group. Since no real player has done so, a simulated one has.
        var opened = (await Player.Ask(null)).OfType<pre_recruit_update_unlock_tag_s2c>().ToArray();
        Assert.Equal([NewsList, GuildList], opened.Select(static page => page.type));
        Assert.True(BotPlayers.Is(opened[1].unlock_role.roleid));
        await Player.Ask(new pre_recruit_rand_c2s(NewsList, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(5);
        Assert.Equal(0, (await Ask<pre_recruit_act_end_s2c>(null!)).act_tag);
        await AssertRefused<pre_recruit_error_s2c>(new pre_recruit_rand_c2s(NormalList, 3));
        Servers.Clock.Ahead += TimeSpan.FromDays(21);
        Assert.All((await Ask<pre_recruit_act_start_s2c>(null!)).list.SelectMany(static page => page.buttons), static button => Assert.Equal((byte)RecruitState.Random, button.status));
    }

    [Fact]
    public async Task Missed_table_can_be_bought_back_once()
    {
        await Open();
        await Player.Ask(new pre_recruit_rand_c2s(NormalList, 3));
        Servers.Clock.Ahead += TimeSpan.FromHours(24);
        await Player.Ask(null);
        var (gold, heroes) = WithRole(static role => (role.Count(ResourceTypeDefine.GOLD), role.Company.Heroes.Count));
        WithRole(static role =>
        {
            var table = role.Product(role.Game.Table<pre_recruit_charge_proto>().Find($"{NormalList}_3")!.chargeid)!;
            for (var time = 0; time < 2; time++) role.Deliver(table);
        });
        Assert.Equal((gold + 600, heroes + 5), WithRole(static role => (role.Count(ResourceTypeDefine.GOLD), role.Company.Heroes.Count)));
    }

    [Fact]
    public async Task Paid_table_is_delivered_even_without_room_for_heroes()
    {
        const int hero = 20101;
        await Open();
        await Player.Ask(new pre_recruit_rand_c2s(NormalList, 3));
        Servers.Clock.Ahead += TimeSpan.FromHours(24);
        await Player.Ask(null);
        var heroes = WithRole(static role =>
        {
            while (role.Company.Heroes.Count < role.HeroCapacity) role.Join(hero);
            role.Deliver(role.Product(role.Game.Table<pre_recruit_charge_proto>().Find($"{NormalList}_3")!.chargeid)!);
            return role.Company.Heroes.Count;
        });
        WithRole(static role =>
        {
            role.Company.SlotPurchases++;
            role.UpdateHeroCapacity();
        });
        Assert.Equal(heroes + 5, WithRole(static role => role.Company.Heroes.Count));
    }

    [Fact]
    public async Task Table_bought_by_a_friend_unlocks_one_for_the_player()
    {
        await Open();
        var friend = await Player.CreateInGame(Servers, "Friend");
        Servers.Host.Server.Run(game => game.Role(friend.RoleId).UpgradeTown(15));
        Servers.Host.Server.Run(game => game.Role(friend.RoleId).Give(ResourceTypeDefine.GOLD, 600));
        await friend.Ask(new pre_recruit_rand_c2s(NormalList, 1));
        await friend.Ask(new pre_recruit_buy_c2s(NormalList, 1));
        var opened = await Ask<pre_recruit_update_unlock_tag_s2c>(null!);
        Assert.Equal((GuildList, "Friend"), (opened.type, opened.unlock_role.rolename));
        Assert.Equal(5, Button(await Player.Ask(new pre_recruit_rand_c2s(GuildList, 3))).hero_protoids.Length);
    }
}
