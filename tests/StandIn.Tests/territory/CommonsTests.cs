namespace StandIn.Tests;

/// <summary>Tests the guild's land on the server.</summary>
public sealed class CommonsTests : RoleFixture
{
    const int Hour = 3600, CentrePlot = 10010, NorthPlot = 10011, Smithy = 4;

    /// <summary>Founds a guild with some materials in its store.</summary>
    void FoundGuild() => WithRole(static role =>
    {
        role[RoleKey.Level] = 20;
        role.Join(40101);
        Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1)[GuildDefine.GUILD_MATERIALS] = 1000;
    });

    [Fact]
    public async Task Plot_can_be_opened_and_built_on_to_enrich_the_land()
    {
        FoundGuild();
        Assert.Equal([CentrePlot], (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).territory_list.Select(static plot => plot.pos));
        var opened = await Player.Ask(new guild_territory_expand_c2s(NorthPlot));
        Assert.Equal([NorthPlot], Assert.Single(opened.OfType<guild_territory_add_s2c>()).territory_list.Select(static plot => plot.pos));
        Assert.Equal(870, WithRole(static role => role.Guild![GuildDefine.GUILD_MATERIALS]));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_expand_c2s(12011));

        var built = await Player.Ask(new guild_territory_reform_c2s(CentrePlot, 0, 0, Smithy));
        Assert.Equal([(CentrePlot, 250), (NorthPlot, 125)], Assert.Single(built.OfType<guild_territory_update_bonus_s2c>()).list.Select(static plot => (plot.pos, plot.bonus_list.Single().value)));
        Assert.IsType<guild_territory_reform_success_s2c>(built[^1]);
        Assert.Equal((850, 210), WithRole(static role => ((int)role.Guild![GuildDefine.GUILD_MATERIALS], (int)role.Guild[GuildDefine.GUILD_PROSPERITY])));
        // The server refuses two buildings: the first would be next to one of the same type, and the second is for a plot that has changed since the
        // client last saw it.
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_reform_c2s(NorthPlot, 0, 0, Smithy));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_reform_c2s(CentrePlot, 0, 0, 2));

        // Any officer can pull down a building that everybody has paid for. The guild's log must therefore show who did it.
        await Ask<guild_territory_remove_success_s2c>(new guild_territory_remove_c2s(CentrePlot, Smithy, 1));
        var latest = (await Ask<guild_logs_s2c>(new guild_query_logs_c2s())).list[0];
        Assert.Equal(((byte)GuildLogType.Demolished, "Captain"), (latest.type, latest.args.Single()));
    }

    [Fact]
    public async Task A_year_of_hunts_leaves_the_other_entries_in_the_log()
    {
        FoundGuild();
        await Player.Ask(new guild_territory_expand_c2s(NorthPlot));
        WithRole(static role =>
        {
            for (var hunt = 0; hunt < 100; hunt++) role.Guild!.AddLogEntry(GuildLogType.StartedHunt, role.Name);
        });
        var log = (await Ask<guild_logs_s2c>(new guild_query_logs_c2s())).list.CountBy(static entry => (GuildLogType)entry.type).ToDictionary();
        Assert.Equal((1, 60), (log.GetValueOrDefault(GuildLogType.OpenedPlot), log[GuildLogType.StartedHunt]));
    }

    [Fact]
    public async Task Watch_ends_on_time_and_its_chest_opens_once()
    {
        FoundGuild();
        WithRole(static role => role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)] = 20);
        var duty = (await Player.Ask(new guild_territory_guard_c2s(CentrePlot))).OfType<guild_territory_add_record_s2c>().Single().record;
        Assert.Equal(15, WithRole(static role => role.Count(ResourceTypeDefine.MOVE_POINT)));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_guard_c2s(CentrePlot));
        var hero = WithRole(static role => role.Company.Heroes[0].Id);
        await Ask<guild_territory_update_heros_success_s2c>(new guild_territory_update_heros_c2s(CentrePlot, [hero]));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));

        // Simulates five hours in which the client is closed, and a restart of the servers.
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Servers.Restart();
        var land = await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s());
        Assert.Equal((0L, (byte)2), (land.territory_list[0].guard.roleid, Assert.Single(land.g_records).state));
        var before = WithRole(static role => role.Count(ResourceTypeDefine.GUILD_SCORE));
        var chest = await Ask<guild_territory_recv_guard_rewards_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
        Assert.Equal(before + chest.rewards.First(static find => find.protoid == ResourceTypeDefine.GUILD_SCORE).count, WithRole(static role => role.Count(ResourceTypeDefine.GUILD_SCORE)));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
    }

    [Fact]
    public async Task Guard_stays_for_four_hours()
    {
        FoundGuild();
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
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
        FoundGuild();
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        Servers.Clock.Ahead += TimeSpan.FromHours(40);
        await Player.Ask(new guild_territory_enter_c2s());
        Assert.Equal(1, Chests());
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Player.Ask(new guild_territory_enter_c2s());
        WithRole(static role => role.Guild!.Leave(role.Id));
        Assert.Equal(2, Chests());

        int Chests() =>
            WithRole(static role => role.State<Mailbox>().Letters.Count(static letter => letter is { Title: "MAIL_WATCH_TITLE", Items.Length: > 0 }));
    }

    [Fact]
    public async Task Bell_halves_the_remaining_watch_and_inspiration_lasts_until_midnight()
    {
        FoundGuild();
        WithRole(static role => (role[RoleKey.Gold], role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)]) = (100, 20));
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        var rung = await Player.Ask(new guild_territory_drive_c2s(CentrePlot));
        Assert.IsType<guild_territory_drive_success_s2c>(rung[^1]);
        Assert.Equal(90, WithRole(static role => role[RoleKey.Gold]));
        Assert.InRange(WithRole(static role => role.Game.Now - role.Guild!.PlotAt(CentrePlot).Watch!.Start), 2 * Hour - 5, 2 * Hour + 5);
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_drive_c2s(CentrePlot));

        // Only players who have opened a chest can inspire the guild, and only once a day, however many chests they open.
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_inspire_c2s());
        await OpenChestAfter(hours: 3);
        await Ask<guild_territory_inspire_success_s2c>(new guild_territory_inspire_c2s());
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        await OpenChestAfter(hours: 5);
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_inspire_c2s());
        Assert.Equal(1, WithRole(static role => role.Guild!.BonusesOf(CentrePlot).Single().value));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        await Player.Ask(new guild_territory_enter_c2s());
        Assert.Empty(WithRole(static role => role.Guild!.BonusesOf(CentrePlot)));
        await Ask<guild_territory_inspire_success_s2c>(new guild_territory_inspire_c2s());

        async Task OpenChestAfter(int hours)
        {
            Servers.Clock.Ahead += TimeSpan.FromHours(hours);
            var duty = (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).g_records.Single();
            await Ask<guild_territory_recv_guard_rewards_s2c>(new guild_territory_recv_guard_rewards_c2s(duty.id));
        }
    }

    [Fact]
    public async Task Wars_start_at_the_chosen_hour_and_not_within_the_first_day()
    {
        FoundGuild();
        GoToHour(hour: 9);
        await Ask<guild_territory_no_war_s2c>(new guild_territory_enter_war_c2s());
        await Player.Ask(new guild_territory_set_free_war_c2s(1));
        Assert.InRange((await Ask<guild_territory_prepare_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, 3 * Hour - 60, 3 * Hour);
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_start_war_c2s());
        GoToHour(hour: 12.5);
        Assert.InRange((await Ask<guild_territory_in_war_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, Hour / 2 - 60, Hour / 2);
        await Ask<battle_before_info_s2c>(new guild_territory_start_war_c2s());
        GoToHour(hour: 15);
        await Player.Ask(new guild_territory_set_free_war_c2s(2));
        // The next war is tomorrow evening, since this evening would be too soon after the war at noon.
        Assert.InRange((await Ask<guild_territory_prepare_stage_s2c>(new guild_territory_enter_war_c2s())).left_sec, 29 * Hour - 60, 29 * Hour);
    }

    [Fact]
    public async Task Dismissed_hero_leaves_the_watch()
    {
        FoundGuild();
        var (one, other) = WithRole(static role => (role.Join(40101).Id, role.Company.Heroes[0].Id));
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        await Player.Ask(new guild_territory_update_heros_c2s(CentrePlot, [one, other]));
        await Ask<hero_decompose_success_s2c>(new hero_decompose_c2s([one]));
        Assert.Equal([other], (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).territory_list.Single(static plot =>
            plot.pos == CentrePlot).guard.heros.Select(static hero => hero.heroid));
    }

    [Fact]
    public async Task Guild_land_requires_membership_and_changes_require_permission()
    {
        FoundGuild();
        var other = await Player.CreateInGame(Servers, "Other");
        Assert.Equal(GuildErrors.NoGuild, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_enter_c2s()))[0]).errno);
        WithRole(role => role.Guild!.Enter(other.RoleId));
        Assert.Equal(GuildErrors.NoPermission, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_expand_c2s(NorthPlot)))[^1]).errno);
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        Assert.Equal(GuildErrors.NoPermission, ((guild_territory_error_s2c)(await other.Ask(new guild_territory_abort_guard_c2s(CentrePlot, Player.RoleId)))[^1]).errno);
        var hero = WithRole(static role => role.Company.Heroes[0].Id);
        await Player.Ask(new guild_territory_update_heros_c2s(CentrePlot, [hero]));
        Assert.Equal([hero], (await Player.Ask(new guild_territory_abort_guard_c2s(CentrePlot, Player.RoleId))).OfType<guild_territory_delete_guard_heroids_s2c>().Single().heroids);
        await other.Ask(new guild_territory_guard_c2s(CentrePlot));
        await Ask<guild_territory_abort_guard_success_s2c>(new guild_territory_abort_guard_c2s(CentrePlot, other.RoleId));
        // Members whom an officer removes from guard duty get a mail with the officer's name.
        Assert.Equal([WithRole(static role => role.Name)], WithRole(role => role.Game.Role(other.RoleId).State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_RELIEVED").TextArguments));
    }

    void GoToHour(double hour)
    {
        var now = WithRole(static role => role.Game.Now) % (24 * Hour);
        var left = hour * Hour - now;
        Servers.Clock.Ahead += TimeSpan.FromSeconds(left < 0 ? left + 24 * Hour : left);
    }
}
