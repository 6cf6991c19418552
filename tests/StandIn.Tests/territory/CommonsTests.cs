using Client;

namespace StandIn.Tests;

/// <summary>Tests the guild's land on the server.</summary>
public sealed class CommonsTests : RoleFixture
{
    const int Hour = 3600, Middle = 10010, North = 10011, Smithy = 4;

    /// <summary>Founds a guild with some materials in its store.</summary>
    void Found() => Own(static role =>
    {
        role[RoleKey.Level] = 20;
        role.Join(40101);
        Guild.Found(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1)[GuildDefine.GUILD_MATERIALS] = 1000;
    });

    [Fact]
    public async Task Plot_can_be_opened_and_built_on_to_enrich_the_land()
    {
        Found();
        Assert.Equal([Middle], (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).territory_list.Select(static plot => plot.pos));
        var opened = await Player.Ask(new guild_territory_expand_c2s(North));
        Assert.Equal([North], Assert.Single(opened.OfType<guild_territory_add_s2c>()).territory_list.Select(static plot => plot.pos));
        Assert.Equal(870, Own(static role => role.Guild![GuildDefine.GUILD_MATERIALS]));
        await Refused<guild_territory_error_s2c>(new guild_territory_expand_c2s(12011));

        var built = await Player.Ask(new guild_territory_reform_c2s(Middle, 0, 0, Smithy));
        Assert.Equal([(Middle, 250), (North, 125)], Assert.Single(built.OfType<guild_territory_update_bonus_s2c>()).list.Select(static plot => (plot.pos, plot.bonus_list.Single().value)));
        Assert.IsType<guild_territory_reform_success_s2c>(built[^1]);
        Assert.Equal((850, 210), Own(static role => ((int)role.Guild![GuildDefine.GUILD_MATERIALS], (int)role.Guild[GuildDefine.GUILD_PROSPERITY])));
        // The server refuses two buildings: the first would be next to one of the same type, and the second is for a plot that has changed since the
        // client last saw it.
        await Refused<guild_territory_error_s2c>(new guild_territory_reform_c2s(North, 0, 0, Smithy));
        await Refused<guild_territory_error_s2c>(new guild_territory_reform_c2s(Middle, 0, 0, 2));

        // Any officer can pull down a building that everybody has paid for. The guild's log must therefore show who did it.
        await Ask<guild_territory_remove_success_s2c>(new guild_territory_remove_c2s(Middle, Smithy, 1));
        var latest = (await Ask<guild_logs_s2c>(new guild_query_logs_c2s())).list[0];
        Assert.Equal(((byte)GuildLogType.PulledDown, "Captain"), (latest.type, latest.args.Single()));
    }

    [Fact]
    public async Task Watch_ends_on_time_and_its_chest_opens_once()
    {
        Found();
        Own(static role => role[RoleKey.OfResource(ResourceTypeDefine.MOVE_POINT)] = 20);
        var duty = (await Player.Ask(new guild_territory_guard_c2s(Middle))).OfType<guild_territory_add_record_s2c>().Single().record;
        Assert.Equal(15, Own(static role => role.Count(ResourceTypeDefine.MOVE_POINT)));
        await Refused<guild_territory_error_s2c>(new guild_territory_guard_c2s(Middle));
        var hero = Own(static role => role.Company.Heroes[0].Id);
        await Ask<guild_territory_update_heros_success_s2c>(new guild_territory_update_heros_c2s(Middle, [hero]));
        await Refused<guild_territory_error_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));

        // Simulates five hours in which the client is closed, and a restart of the servers.
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Servers.Restart();
        var land = await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s());
        Assert.Equal((0L, (byte)2), (land.territory_list[0].guard.roleid, Assert.Single(land.g_records).state));
        var before = Own(static role => role.Count(ResourceTypeDefine.GUILD_SCORE));
        var chest = await Ask<guild_territory_recv_guard_rewards_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
        Assert.Equal(before + chest.rewards.First(static find => find.protoid == ResourceTypeDefine.GUILD_SCORE).count, Own(static role => role.Count(ResourceTypeDefine.GUILD_SCORE)));
        await Refused<guild_territory_error_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
    }

    [Fact]
    public async Task Guard_stays_for_four_hours()
    {
        Found();
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(4 * Hour - 60);
        Assert.Equal((Player.RoleId, GuildTerritoryDefine.GuildTerritoryRecordState.GOING), await Duty());
        Servers.Clock.Ahead += TimeSpan.FromSeconds(60);
        Assert.Equal((0L, GuildTerritoryDefine.GuildTerritoryRecordState.FINISH), await Duty());

        async Task<(long Guard, GuildTerritoryDefine.GuildTerritoryRecordState State)> Duty()
        {
            var land = await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s());
            return (land.territory_list.Single().guard.roleid, (GuildTerritoryDefine.GuildTerritoryRecordState)land.g_records.Single().state);
        }
    }

    [Fact]
    public async Task Unopened_guard_chest_comes_by_mail_even_after_leaving_the_guild()
    {
        Found();
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        Servers.Clock.Ahead += TimeSpan.FromHours(40);
        await Player.Ask(new guild_territory_enter_c2s());
        Assert.Equal(1, Chests());
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Player.Ask(new guild_territory_enter_c2s());
        Own(static role => role.Guild!.Leave(role.Id));
        Assert.Equal(2, Chests());

        int Chests() => Own(static role => role.State<Mailbox>().Letters.Count(static letter => letter is { Title: "MAIL_WATCH_TITLE", Things.Length: > 0 }));
    }

    [Fact]
    public async Task Bell_halves_the_remaining_watch_and_inspiration_lasts_until_midnight()
    {
        Found();
        Own(static role => (role[RoleKey.Gold], role[RoleKey.OfResource(ResourceTypeDefine.MOVE_POINT)]) = (100, 20));
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        var rung = await Player.Ask(new guild_territory_drive_c2s(Middle));
        Assert.IsType<guild_territory_drive_success_s2c>(rung[^1]);
        Assert.Equal(90, Own(static role => role[RoleKey.Gold]));
        Assert.InRange(Own(static role => role.Game.Now - role.Guild!.PlotAt(Middle).Watch!.Start), 2 * Hour - 5, 2 * Hour + 5);
        await Refused<guild_territory_error_s2c>(new guild_territory_drive_c2s(Middle));

        // Only players who have opened a chest can inspire the guild, and only once.
        await Refused<guild_territory_error_s2c>(new guild_territory_inspire_c2s());
        Servers.Clock.Ahead += TimeSpan.FromHours(3);
        var duty = (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).g_records.Single();
        await Ask<guild_territory_recv_guard_rewards_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
        await Ask<guild_territory_inspire_success_s2c>(new guild_territory_inspire_c2s());
        await Refused<guild_territory_error_s2c>(new guild_territory_inspire_c2s());
        Assert.Equal(1, Own(static role => role.Guild!.BonusesOf(Middle).Single().value));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        await Player.Ask(new guild_territory_enter_c2s());
        Assert.Empty(Own(static role => role.Guild!.BonusesOf(Middle)));
    }

    [Fact]
    public async Task Wars_start_at_the_chosen_hour_and_not_within_the_first_day()
    {
        Found();
        GoTo(hour: 9);
        await Ask<guild_territory_no_war_s2c>(new guild_territory_enter_war_c2s());
        await Player.Ask(new guild_territory_set_free_war_c2s(1));
        Assert.InRange((await Ask<guild_territory_prepare_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, 3 * Hour - 60, 3 * Hour);
        await Refused<guild_territory_error_s2c>(new guild_territory_start_war_c2s());
        GoTo(hour: 12.5);
        Assert.InRange((await Ask<guild_territory_in_war_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, Hour / 2 - 60, Hour / 2);
        await Ask<battle_before_info_s2c>(new guild_territory_start_war_c2s());
        GoTo(hour: 15);
        await Player.Ask(new guild_territory_set_free_war_c2s(2));
        // The next war is tomorrow evening, since this evening would be too soon after the war at noon.
        Assert.InRange((await Ask<guild_territory_prepare_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, 29 * Hour - 60, 29 * Hour);
    }

    [Fact]
    public async Task Dismissed_hero_leaves_the_watch()
    {
        Found();
        var (one, other) = Own(static role => (role.Join(40101).Id, role.Company.Heroes[0].Id));
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        await Player.Ask(new guild_territory_update_heros_c2s(Middle, [one, other]));
        await Ask<hero_decompose_success_s2c>(new hero_decompose_c2s([one]));
        Assert.Equal([other], (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).territory_list.Single(static plot =>
            plot.pos == Middle).guard.heros.Select(static hero => hero.heroid));
    }

    [Fact]
    public async Task Guild_land_requires_membership_and_changes_require_permission()
    {
        Found();
        var other = await Player.InGame(Servers, "Other");
        Assert.Equal(GuildErrors.NoGuild, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_enter_c2s()))[0]).errno);
        Own(role => role.Guild!.Enter(other.RoleId));
        Assert.Equal(GuildErrors.NoPermission, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_expand_c2s(North)))[^1]).errno);
        await Player.Ask(new guild_territory_guard_c2s(Middle));
        Assert.Equal(GuildErrors.NoPermission, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_abort_guard_c2s(Middle, Player.RoleId)))[^1]).errno);
        var hero = Own(static role => role.Company.Heroes[0].Id);
        await Player.Ask(new guild_territory_update_heros_c2s(Middle, [hero]));
        Assert.Equal([hero], (await Player.Ask(new guild_territory_abort_guard_c2s(Middle, Player.RoleId))).OfType<guild_territory_delete_guard_heroids_s2c>().Single().heroids);
        await other.Ask(new guild_territory_guard_c2s(Middle));
        await Ask<guild_territory_abort_guard_success_s2c>(new guild_territory_abort_guard_c2s(Middle, other.RoleId));
        // Members whom an officer removes from guard duty get a mail with the officer's name.
        Assert.Equal([Own(static role => role.Name)], Own(role => role.Game.Role(other.RoleId).State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_RELIEVED").Words));
    }

    void GoTo(double hour)
    {
        var now = Own(static role => role.Game.Now) % (24 * Hour);
        var left = hour * Hour - now;
        Servers.Clock.Ahead += TimeSpan.FromSeconds(left < 0 ? left + 24 * Hour : left);
    }
}
