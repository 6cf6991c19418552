using Client;

namespace StandIn.Tests;

public sealed class HuntTests : RoleFixture
{
    void FoundGuild()
    {
        Global.isSessionOpen = false;
        WithRole(static role =>
        {
            role[RoleKey.Level] = 20;
            role.Join(40101);
            Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1);
            role.Game.ShareTables();
        });
    }

    [Fact]
    public async Task Hunt_allows_three_fights_and_pays_by_points()
    {
        FoundGuild();
        await Ask<guild_myster_choose_open_s2c>(new guild_myster_quest_enter_c2s());
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_choose_c2s(2));
        Assert.Equal(1, (await Ask<guild_myster_enter_s2c>(new guild_myster_choose_c2s(1))).cur_levelId);
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_choose_c2s(1));
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_recv_box_c2s(11));

        var health = WithRole(static role => role.Company.Heroes.Sum(static hero => hero.LostHealth));
        for (var fight = 1; fight <= 3; fight++) await Fight();
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_attack_monster_c2s());
        Assert.Equal(health, WithRole(static role => role.Company.Heroes.Sum(static hero => hero.LostHealth)));

        WithRole(static role => role.Guild!.AddScore(role.Guild.Hunt!, 150));
        Assert.Equal(2, WithRole(static role => role.Guild!.HuntCounts().max_levelId));
        Assert.Equal(2, (await Ask<guild_myster_box_recv_suc_s2c>(new guild_myster_recv_box_c2s(11))).rewards.Length);
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_recv_box_c2s(11));

        // The two unopened chests arrive by mail when the storm is over. Items that both contain are merged.
        Servers.Clock.Ahead += TimeSpan.FromHours(3);
        var left = (await Player.Ask(new guild_myster_quest_enter_c2s())).OfType<mail_arrived_s2c>().Single().mail_info;
        Assert.Equal(3, left.systemitems.Length);
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_attack_boss_c2s());
    }

    [Fact]
    public async Task All_members_are_told_who_started_a_hunt()
    {
        FoundGuild();
        var other = await Player.CreateInGame(Servers, "Guest");
        WithRole(role => role.Guild!.Enter(other.RoleId));
        await other.Ask(null);
        await Player.Ask(new guild_myster_choose_c2s(1));
        var messages = await other.Ask(null);
        Assert.Equal(Player.RoleId, messages.OfType<system_broadcast_s2c>().Single().caster.roleid);
        Assert.Contains(messages.OfType<guild_update_info_s2c>(), static update => update.kvlist is [{ key: GuildDefine.HUNT_END }]);
        Assert.Equal(0, WithRole(static role => role.Guild!.State<GuildFame>().Counts.GetValueOrDefault((int)GuildAction.Hunts)));
        await other.LogIn();
        Assert.Contains((await other.Enter(other.RoleId)).OfType<guild_update_info_s2c>(), static update => update.kvlist is [{ key: GuildDefine.HUNT_END }]);
        WithRole(static role => role.Guild!.AddScore(role.Guild.Hunt!, 10_000));
        Assert.Equal(1, WithRole(static role => role.Guild!.State<GuildFame>().Counts[(int)GuildAction.Hunts]));
    }

    [Fact]
    public async Task Victory_after_the_storm_has_ended_does_not_count()
    {
        FoundGuild();
        await Player.Ask(new guild_myster_choose_c2s(1));
        await Player.Ask(new guild_myster_attack_monster_c2s());
        var battle = await Ask<battle_data_init_s2c>(StartRequest());
        Servers.Clock.Ahead += TimeSpan.FromHours(3);
        await Servers.Restart();
        var end = await Player.Ask(Fighter.Report(battle));
        Assert.IsType<battle_result_common_s2c>(end[^1]);
        Assert.Equal(0, WithRole(static role => role.Guild!.State<HuntRecord>().LastHunt!.Score));
        await Ask<guild_myster_choose_open_s2c>(new guild_myster_quest_enter_c2s());
    }

    [Fact]
    public async Task Daily_fights_are_not_renewed_by_another_guild()
    {
        FoundGuild();
        await Player.Ask(new guild_myster_choose_c2s(1));
        await Fight();
        WithRole(static role =>
        {
            role.Guild!.Leave(role.Id);
            Guild.Create(role.Game, role.Id, "Others", "OTH", 0, GuildJoinRules.Open, 1);
        });
        await Ask<guild_myster_enter_s2c>(new guild_myster_choose_c2s(1));
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_attack_monster_c2s());
        WithRole(static role => role.Today<Hunts.HuntingDay>().Guild = 0);
        await Fight();
    }

    [Fact]
    public async Task Reached_chests_are_sent_once_when_the_player_leaves()
    {
        FoundGuild();
        await Player.Ask(new guild_myster_choose_c2s(1));
        await Fight();
        WithRole(static role => role.Guild!.AddScore(role.Guild.Hunt!, 150));
        await Ask<guild_myster_box_recv_suc_s2c>(new guild_myster_recv_box_c2s(11));
        var messages = await Player.Ask(new guild_disband_c2s());
        Assert.Single(messages.OfType<guild_disband_success_s2c>());
        Assert.Equal(3, Assert.Single(messages.OfType<mail_arrived_s2c>()).mail_info.systemitems.Length);
        Servers.Clock.Ahead += TimeSpan.FromHours(3);
        Assert.Empty((await Player.Ask(null)).OfType<mail_arrived_s2c>());
    }

    [Fact]
    public async Task Guild_can_hunt_once_a_day_and_twice_a_week()
    {
        FoundGuild();
        await Ask<guild_myster_enter_s2c>(new guild_myster_choose_c2s(1));
        EndHunt();
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_choose_c2s(1));
        EndHunt(days: 1);
        await Ask<guild_myster_enter_s2c>(new guild_myster_choose_c2s(1));
        EndHunt(days: 1);
        await AssertRefused<guild_myster_error_s2c>(new guild_myster_choose_c2s(1));
        EndHunt(weeks: 1);
        await Ask<guild_myster_enter_s2c>(new guild_myster_choose_c2s(1));
    }

    /// <summary>Ends the last hunt without rewards, and moves its date back by the given time.</summary>
    void EndHunt(int days = 0, int weeks = 0) => WithRole(role =>
    {
        var hunts = role.Guild!.State<HuntRecord>();
        hunts.LastHunt = null;
        hunts.LastHuntDay = hunts.LastHuntDay - days - weeks;
        hunts.LastHuntWeek = hunts.LastHuntWeek - weeks;
    });

    async Task Fight()
    {
        await Ask<battle_before_info_s2c>(new guild_myster_attack_monster_c2s());
        await Player.Ask(Fighter.Report(await Ask<battle_data_init_s2c>(StartRequest())));
    }

    battle_start_c2s StartRequest() =>
        new([.. WithRole(static role => role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(4).Select(static hero => hero.Id).ToArray())
            .Select(static (id, i) => new battle_location((byte)(i + 1), id))], 0);
}
