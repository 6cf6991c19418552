using Client;

namespace StandIn.Tests;

public sealed class PlunderWarTests : RoleFixture
{
    const int Hour = 3600, CentrePlot = 10010, NorthPlot = 10011;

    /// <summary>Founds a guild with one member and two plots, an hour before its first war.</summary>
    void FoundGuild() => WithRole(static role =>
    {
        role[RoleKey.Level] = 20;
        role.Join(40101);
        var guild = Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Closed, 1);
        guild[GuildDefine.GUILD_MATERIALS] = 1000;
        guild.OpenPlot(NorthPlot, role.Name);
        (guild.Commons.WarTimeSlot, guild.Commons.NextWarStart) = (1, role.Game.Now + Hour);
    });

    async Task<g_log[]> ReadGuildLog() => (await Ask<guild_logs_s2c>(new guild_query_logs_c2s())).list;

    int PlotCount => WithRole(static role => role.Guild!.Commons.Plots.Count);

    [Theory]
    [InlineData(3, GuildLogType.WonWar, 2)]
    [InlineData(0, GuildLogType.LostWar, 1)]
    public async Task Guild_with_fewer_raids_loses_a_plot_and_the_log_reports_it(int raids, GuildLogType end, int plots)
    {
        FoundGuild();
        // A hero guards one of the two plots. The other plot has no guard.
        var hero = WithRole(static role => (role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)] = 20, role.Company.Heroes[0].Id).Id);
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        await Player.Ask(new guild_territory_update_heros_c2s(CentrePlot, [hero]));
        Servers.Clock.Ahead += TimeSpan.FromMinutes(61);
        await Ask<guild_territory_in_war_stage_s2c>(new guild_territory_enter_war_c2s());
        WithRole(role =>
        {
            for (var i = 0; i < raids; i++) role.Guild!.RecordRaid(role.Display(), role.Guild.Commons.NextWarStart, isWon: true);
        });
        Assert.Equal(GuildLogType.StartedWar, (GuildLogType)(await ReadGuildLog()).First(static log => PlunderWar.Of(log) is not null).type);
        Servers.Clock.Ahead += TimeSpan.FromHours(1);

        var journal = await ReadGuildLog();
        var last = journal.First(static log => PlunderWar.Of(log) is not null);
        var war = PlunderWar.Of(last)!;
        Assert.Equal((end, plots, plots), ((GuildLogType)last.type, PlotCount, war.Own.Values[^1]));
        Assert.Equal((raids, 30 * raids, 3), (war.Own.Values[0], war.Own.Values[2], war.Enemy.Values[0] + war.Enemy.Values[1]));
        var entries = journal.Where(log => PlunderRaid.Of(log)?.War == war.Start).ToLookup(static log => (GuildLogType)log.type);
        Assert.Equal((raids, war.Enemy.Values[0], war.Enemy.Values[1]), (entries[GuildLogType.WonRaid].Count(), entries[GuildLogType.WasRobbed].Count(), entries[GuildLogType.RepelledRaid].Count()));
        Assert.All(entries[GuildLogType.WonRaid], raid => Assert.Equal(Player.RoleId, PlunderRaid.Of(raid)!.Own.roleid));
        // If the guild wins, its opponent loses a plot.
        Assert.Equal(end == GuildLogType.WonWar, WithRole(static role => new Guild(role.Game, role.Guild!.Commons.War.Rival).Log.Any(static note => note.Type == GuildLogType.LostPlot)));
        Assert.Equal(plots == 1, journal.Any(static log => (GuildLogType)log.type == GuildLogType.LostPlot));
    }

    [Fact]
    public async Task Watches_without_heroes_are_robbed()
    {
        FoundGuild();
        WithRole(static role => role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)] = 20);
        await Player.Ask(new guild_territory_guard_c2s(CentrePlot));
        await Player.Ask(new guild_territory_guard_c2s(NorthPlot));
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        var records = (await Ask<guild_territory_info_s2c>(new guild_territory_enter_c2s())).g_records;
        Assert.Equal([3, 3], records.Select(static record => (int)record.state));
        Assert.Equal(2, PlotCount);
    }

    [Theory]
    [InlineData(16, 12)]
    [InlineData(40, 60)]
    [InlineData(60, 90)]
    public void Raid_guards_match_the_strength_of_the_attackers(int captain, int heroes)
    {
        const int raids = 100;
        Global.isSessionOpen = false;
        var won = WithRole(role =>
        {
            role.Game.ShareTables();
            role[RoleKey.Level] = captain;
            foreach (var proto in (int[])[50101, 30401, 30101, 40101])
                (role.Company.Heroes.Find(hero => hero.Proto == proto) ?? role.Join(proto)).Level = heroes;
            var team = EnemyScaling.UsualTeam(role);
            var stage = Land.CreateRaidStage(role, team, 0);
            return Enumerable.Range(0, raids).Count(_ => new BattleSimulator(role.Game).Fight(stage, team).IsWon);
        });
        Assert.InRange(won, raids * 3 / 10, raids * 8 / 10);
    }

    [Fact]
    public async Task Raid_guards_match_the_heroes_who_are_not_exploring()
    {
        Global.isSessionOpen = false;
        FoundGuild();
        WithRole(static role =>
        {
            role.Game.ShareTables();
            foreach (var proto in (int[])[50101, 30401, 30101, 40101]) (role.Company.Heroes.Find(hero => hero.Proto == proto) ?? role.Join(proto)).Level = 60;
            role.Join(20101).Level = 10;
        });
        Servers.Clock.Ahead += TimeSpan.FromMinutes(61);
        var usual = await GuardLevel();
        WithRole(static role => role.Journey.Run = new Run { Heroes = [.. role.Company.Heroes.Where(static hero => hero.Level == 60).Select(static hero => hero.Id)] });
        Assert.InRange(await GuardLevel(), 1, usual / 2);
        WithRole(static role =>
        {
            role.Journey.Run = null;
            foreach (var hero in role.Company.Heroes.Where(static hero => hero.Level == 60)) hero.LostHealth = HeroCondition.MaxHealth(role, hero);
        });
        // The heroes have fallen, but the player can heal them while choosing the team.
        Assert.InRange(await GuardLevel(), usual - 5, usual + 5);

        async Task<int> GuardLevel() => (await Ask<battle_before_info_s2c>(new guild_territory_start_war_c2s())).defense_array[0].level;
    }

    [Fact]
    public async Task Interrupted_raid_does_not_use_up_an_attempt()
    {
        Global.isSessionOpen = false;
        FoundGuild();
        WithRole(static role => role.Game.ShareTables());
        Servers.Clock.Ahead += TimeSpan.FromMinutes(61);
        battle_location[] team = [new(1, WithRole(static role => role.Company.Heroes[0].Id))];
        await Begin();
        for (var i = 0; i < PlunderRaid.Max; i++) await Player.Ask(Fighter.Report(await Begin()));
        Assert.Equal(PlunderRaid.Max, (await ReadGuildLog()).Count(static log => PlunderRaid.Of(log) is not null));
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_start_war_c2s());

        async Task<battle_data_init_s2c> Begin()
        {
            WithRole(static role => role.Company.Heroes[0].LostHealth = 0);
            var outpost = battle_outpost_proto.Instance.FindById((await Ask<battle_before_info_s2c>(new guild_territory_start_war_c2s())).outpost_id);
            var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s(team, 0));
            Assert.Equal(battle.defense.Sum(static wave => wave.members.Length), outpost!.monsternum);
            return battle;
        }
    }

    [Fact]
    public async Task Raid_counts_even_if_the_guild_changed_during_the_fight()
    {
        Global.isSessionOpen = false;
        FoundGuild();
        var home = WithRole(static role =>
        {
            role.Game.ShareTables();
            role.Guild!.Enter(BotPlayers.IdOf(0));
            return role.Guild.Id;
        });
        Servers.Clock.Ahead += TimeSpan.FromMinutes(61);
        battle_location[] team = [new(1, WithRole(static role => role.Company.Heroes[0].Id))];
        for (var i = 0; i < PlunderRaid.Max; i++)
        {
            WithRole(static role => role.Company.Heroes[0].LostHealth = 0);
            await Ask<battle_before_info_s2c>(new guild_territory_start_war_c2s());
            var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s(team, 0));
            WithRole(role =>
            {
                role.Guild!.Leave(role.Id);
                Guild.Create(role.Game, role.Id, $"Others {i}", $"OT{i}", 0, GuildJoinRules.Closed, 1);
            });
            await Ask<battle_result_common_s2c>(Fighter.Report(battle));
            WithRole(role =>
            {
                role.Guild!.Leave(role.Id);
                new Guild(role.Game, home).Enter(role.Id);
            });
        }
        await AssertRefused<guild_territory_error_s2c>(new guild_territory_start_war_c2s());
    }

    [Fact]
    public async Task Raid_that_ends_after_the_war_changes_nothing()
    {
        FoundGuild();
        Servers.Clock.Ahead += TimeSpan.FromMinutes(61);
        await Ask<guild_territory_in_war_stage_s2c>(new guild_territory_enter_war_c2s());
        var start = WithRole(static role => role.Guild!.Commons.NextWarStart);
        Servers.Clock.Ahead += TimeSpan.FromHours(2);
        await ReadGuildLog();
        WithRole(role => role.Guild!.RecordRaid(role.Display(), start, isWon: true));
        Assert.DoesNotContain(await ReadGuildLog(), static log => (GuildLogType)log.type == GuildLogType.WonRaid);
    }
}
