using System.Text.Json.Nodes;

namespace StandIn.Tests;

/// <summary>Tests players' names and titles, gift codes, and moving an account to another device.</summary>
public sealed class CaptainTests : RoleFixture
{
    const int Gold = 2, EarlyBird = 15002, SkyFrame = 16004;

    [Fact]
    public async Task First_change_of_name_is_free_and_names_are_unique()
    {
        await Player.CreateInGame(Servers, "Matilda");
        WithRole(role => role.Give(Gold, 10_000));
        var gold = WithRole(role => role.Count(Gold));

        Assert.Equal("Lantern", (await Ask<modify_name_gender_success_s2c>(new modify_name_gender_c2s("Lantern"))).name);
        Assert.Equal(gold, WithRole(role => role.Count(Gold)));
        foreach (var taken in (string[])["matilda", "", "[b]Bold", new string('m', 15)])
            Assert.Empty((await Player.Ask(new modify_name_gender_c2s(taken))).OfType<modify_name_gender_success_s2c>());
        Assert.Equal(("Lantern", gold), WithRole(role => (role.Name, role.Count(Gold))));

        await Ask<modify_name_gender_success_s2c>(new modify_name_gender_c2s("Lamplit"));
        var left = WithRole(role => role.Count(Gold));
        Assert.True(left < gold);
        await AssertRefused<role_attr_error_s2c>(new modify_name_gender_c2s("Lamplit"));
        Assert.Equal(left, WithRole(role => role.Count(Gold)));
        // Other players can now take the player's previous name.
        await Player.CreateInGame(Servers, "Lantern");
    }

    [Fact]
    public async Task Only_owned_titles_and_frames_can_be_worn()
    {
        Assert.Empty((await Player.Ask(new title_change_c2s(EarlyBird))).OfType<title_change_s2c>());
        WithRole(role => role.Give([new rw(EarlyBird, 1, 0), new rw(SkyFrame, 1, 0)]));
        Assert.Equal(EarlyBird, (await Ask<title_change_s2c>(new title_change_c2s(EarlyBird))).title);
        Assert.Equal(SkyFrame, (await Ask<frame_change_s2c>(new frame_change_c2s(SkyFrame))).frame);
        Assert.Equal(0, (await Ask<title_change_s2c>(new title_change_c2s(0))).title);
    }

    [Fact]
    public async Task Temporary_title_is_removed_when_it_expires()
    {
        WithRole(role => role.Give([new rw(EarlyBird, 1, 0), new rw(SkyFrame, 1, 0)]));
        await Ask<title_change_s2c>(new title_change_c2s(EarlyBird));
        await Ask<frame_change_s2c>(new frame_change_c2s(SkyFrame));
        WithRole(role => role.Wardrobe.Titles[EarlyBird] = role.Game.Now - 1);
        var messages = await Player.Ask(new client_goto_foreground_c2s());
        Assert.Equal(EarlyBird, messages.OfType<title_delete_s2c>().Single().title);
        Assert.Equal((0, SkyFrame), WithRole(role => (role.Display().title, role.Display().frame)));
        await AssertRefused<title_error_s2c>(new title_change_c2s(EarlyBird));
    }

    [Fact]
    public async Task Achievements_bring_titles_and_frames()
    {
        WithRole(role => role.State<AchievementProgress>().Tasks.Add(new TaskRecord { Id = 401401 }));
        Assert.Empty((await Player.Ask(new client_goto_foreground_c2s())).OfType<title_add_s2c>());
        WithRole(role => role.State<AchievementProgress>().Tasks.AddRange([new TaskRecord { Id = 401401, IsClaimed = true }, new TaskRecord { Id = 404203, IsClaimed = true }]));
        var messages = await Player.Ask(new client_goto_foreground_c2s());
        Assert.Equal((15001, 16003), (messages.OfType<title_add_s2c>().Single().data.title, messages.OfType<frame_add_s2c>().Single().data.frame));
        Assert.Empty((await Player.Ask(new client_goto_foreground_c2s())).OfType<title_add_s2c>());
    }

    [Fact]
    public async Task New_titles_are_announced_once_and_dismissed_heroes_stay_in_the_handbook()
    {
        await Player.LogIn();
        WithRole(role => role.Give(EarlyBird, 1));
        var entered = await Player.Enter(Player.RoleId);
        Assert.Equal([EarlyBird], entered.OfType<title_init_s2c>().Single().new_titles);
        WithRole(role => role.Dismiss([role.Company.Heroes[0]]));
        await Player.LogIn();
        entered = await Player.Enter(Player.RoleId);
        Assert.Empty(entered.OfType<title_init_s2c>().Single().new_titles);
        Assert.Equal(3, entered.OfType<collection_init_s2c>().Single().hero_protoids.Length);
    }

    [Fact]
    public async Task Mascot_must_be_an_own_hero_and_gains_trust_three_times_a_day()
    {
        var hero = WithRole(role => role.Company.Heroes[0].Id);
        await AssertRefused<board_girl_error_s2c>(new board_girl_touch_c2s());
        await AssertRefused<board_girl_error_s2c>(new board_girl_set_c2s(hero + 1000));
        Assert.Equal(hero, (await Ask<board_girl_update_s2c>(new board_girl_set_c2s(hero))).heroid);
        for (var times = 1; times <= 3; times++) Assert.Equal(2 * times, (await Ask<intimacy_update_intimacy_s2c>(new board_girl_touch_c2s())).intimacy);
        await AssertRefused<board_girl_error_s2c>(new board_girl_touch_c2s());
        Assert.Equal(6, WithRole(role => role.Hero(hero).Trust));
    }

    [Fact]
    public async Task Gift_code_works_once_and_guessing_is_limited()
    {
        Assert.NotEmpty((await Ask<giftcard_rewards_s2c>(new giftcard_get_c2s(" tinholm "))).rewards);
        await AssertRefused<giftcard_errno_s2c>(new giftcard_get_c2s("TINHOLM"));
        for (var guess = 0; guess < 12; guess++) await Player.Ask(new giftcard_get_c2s($"GUESS{guess}"));
        await AssertRefused<giftcard_errno_s2c>(new giftcard_get_c2s("KETTLE"));
    }

    [Fact]
    public async Task Stamina_above_the_limit_is_not_added_later()
    {
        WithRole(role => role[RoleKey.Stamina] = 0);
        Servers.Clock.Ahead += TimeSpan.FromDays(30);
        await Player.Ask(null);
        Assert.InRange(WithRole(role => role[RoleKey.Stamina]), 50, 1000);
        // The stamina reached its limit during the 30 days of absence. The time after that must not count. Otherwise, the player would get more
        // stamina as soon as some of it is spent.
        WithRole(role => role[RoleKey.Stamina] = 0);
        await Player.Ask(null);
        Assert.Equal(0, WithRole(role => role[RoleKey.Stamina]));
    }

    [Fact]
    public async Task Stamina_regenerates_despite_a_saved_time_in_the_future()
    {
        WithRole(static role => (role[RoleKey.Stamina], role.State<StaminaTimer>().LastRecoveryTime) = (0, role.Game.Now + Season.Week));
        await Player.Ask(null);
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Player.Ask(null);
        Assert.InRange(WithRole(static role => role[RoleKey.Stamina]), 1, 1000);
    }

    [Fact]
    public async Task Account_can_be_transferred_once_with_code_and_password()
    {
        const string password = "lamps and tin";
        var (there, third) = (await Player.CreateRegistered(Servers, "another"), await Player.CreateRegistered(Servers, "somebody"));
        var code = (string)(await Transfer("rand", Player.Uid, ("pass", password), ("username", ""), ("type", "")))!["content"]!;

        Assert.Equal("wrong-code", await Use("lamps and oil", there));
        Assert.Equal("wrong-sign", (string?)(await Transfer("query", Player.Uid, salt: "guessed"))!["reason"]);
        Assert.Null(await Use(password, there));
        // Since the response may have been lost, the same device can use the code again. Other devices cannot.
        Assert.Null(await Use(password, there));
        Assert.Equal("wrong-code", await Use(password, third));

        // The old device is logged out immediately.
        Assert.IsType<request_proc_error_s2c>((await Player.Ask(new modify_name_gender_c2s("Ghost")))[0]);
        await there.LogIn();
        Assert.NotEmpty(await there.Enter(Player.RoleId));

        async Task<string?> Use(string password, Player device) => await this.UseCode(code, password, device);
    }

    async Task<string?> UseCode(string code, string password, Player device) =>
        (string?)(await Transfer("usecode", device.Uid, ("code", code), ("pass", password), ("username", ""), ("type", "")))!["reason"];

    [Fact]
    public async Task Transfer_code_of_a_deleted_role_is_refused()
    {
        const string password = "lamps and tin";
        await Player.Ask(new role_delete_c2s());
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        var code = (string)(await Transfer("rand", Player.Uid, ("pass", password), ("username", ""), ("type", "")))!["content"]!;
        await Player.Ask(new user_exit_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(7) - TimeSpan.FromMinutes(30);
        await Player.CreateInGame(Servers, "Somebody");
        Assert.Equal("wrong-code", await UseCode(code, password, await Player.CreateRegistered(Servers, "another")));
    }

    Task<JsonNode?> Transfer(string what, string account, params (string, string)[] values) =>
        Transfer(what, account, Servers.Host.Server.Secrets.AccountSalt, values);

    async Task<JsonNode?> Transfer(string what, string account, string salt, params (string Name, string Value)[] values)
    {
        (string Name, string Value)[] all = [("server_account", account), .. values];
        var sign = Secrets.Digest(string.Join('@', all.Select(value => value.Value)) + salt);
        return JsonNode.Parse(await Player.PostForm($"/api/channel/ucenter/{what}?{string.Join('&', all.Append(("sign", sign)).Select(value => $"{value.Item1}={Uri.EscapeDataString(value.Item2)}"))}"));
    }
}
