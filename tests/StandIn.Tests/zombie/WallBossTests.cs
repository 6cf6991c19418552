using Client;

namespace StandIn.Tests;

/// <summary>Tests the bosses at the town's wall, and the enemy groups that stay in town.</summary>
public sealed class WallBossTests : RoleFixture
{
    void Prepare() => WithRole(static role =>
    {
        role.Game.ShareTables();
        Lessons.SkipAll(role);
        role[RoleKey.Level] = 20;
        foreach (var proto in (int[])[50101, 50201, 40101]) role.Join(proto).Level = 40;
    });

    WallBoss BossOf(long finder) => Servers.Host.Server.Run(game => game.Get<ZombieBosses>().Of(finder)!);

    battle_location[] Team =>
        WithRole(static role => role.Company.Heroes.Where(static hero => hero.Level >= 40).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)).ToArray());

    async Task<base_message[]> Fight(Player player, long boss, battle_location[] team)
    {
        Assert.Contains(await player.Ask(new zombie_boss_fight_c2s(boss)), static one => one is battle_before_info_s2c);
        var battle = (await player.Ask(new battle_start_c2s(team, 0))).OfType<battle_data_init_s2c>().Single();
        return await player.Ask(Fighter.Report(battle));
    }

    [Fact]
    public async Task Boss_keeps_its_damage_between_fights_and_its_defeat_is_paid_once()
    {
        Global.isSessionOpen = false;
        Prepare();
        await AssertRefused<zombie_boss_error_s2c>(new zombie_boss_fight_c2s(Player.RoleId));
        Assert.Single((await Player.Ask(new zombie_boss_query_info_c2s())).OfType<zombie_boss_query_boss_fail_s2c>());
        WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        var max = BossOf(Player.RoleId).MaxHealth;
        Assert.Equal(3 * WithRole(role => role.Game.Table<creature_proto>().FindById(153_040)!.hpmax), max);
        // Raises the heroes' levels above those that they had when the boss came. Otherwise, the heroes would only be slightly stronger than the
        // boss, and would lose one fight in fifty.
        WithRole(static role => role.Company.Heroes.FindAll(static hero => hero.Level == 40).ForEach(static hero => hero.Level = 50));

        var messages = await Fight(Player, Player.RoleId, Team);
        var left = BossOf(Player.RoleId).Health;
        Assert.InRange(left, 1, max - 1);
        Assert.Equal(left, messages.OfType<zombie_boss_update_self_boss_s2c>().Last().boss_data.hp);
        var result = messages.OfType<battle_result_common_s2c>().Single().result;
        Assert.Equal(1, result.result);
        Assert.Equal((int)((max - left) * 1000 / max / 10 * 10), result.rewards.Sum(static reward => reward.count));

        WithRole(static role => role.Game.Store.Get<Walls>("walls").Bosses[role.Id].Health = 5);
        WithRole(static role => role.Company.Heroes.ForEach(static hero => hero.LostHealth = 0));
        messages = await Fight(Player, Player.RoleId, Team);
        Assert.Equal(1, messages.OfType<zombie_boss_update_self_rewards_tag_s2c>().Last().self_rewards_tag);
        await AssertRefused<zombie_boss_error_s2c>(new zombie_boss_fight_c2s(Player.RoleId));
        var prize = await Ask<zombie_boss_recv_rewards_success_s2c>(new zombie_boss_recv_rewards_c2s(Player.RoleId));
        Assert.Equal(1, WithRole(role => role.Count(prize.rewards.Single().protoid)));
        await AssertRefused<zombie_boss_error_s2c>(new zombie_boss_recv_rewards_c2s(Player.RoleId));
    }

    [Fact]
    public async Task Weak_last_team_is_not_proposed_when_stronger_heroes_are_free()
    {
        Prepare();
        long[] second = WithRole(static role =>
        {
            role.Game.Get<ZombieBosses>().AddBoss(role);
            long[] weak = [role.Join(30101).Id, role.Join(30401).Id];
            role.State<BossHunt>().LastTeam = [.. weak];
            return weak;
        });
        Assert.Empty(await ProposedTeam());
        WithRole(role => Array.ForEach(second, id => role.Hero(id).Level = 40));
        Assert.Equal(second, await ProposedTeam());

        async Task<long[]> ProposedTeam() => (await Ask<zombie_boss_update_battle_array_s2c>(new zombie_boss_fight_c2s(Player.RoleId))).battle_array;
    }

    /// <summary>
    /// Two players are fighting the boss when one of them defeats it. The other player's fight must not count towards the daily limit, although the
    /// heroes keep their wounds.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Fight_that_ends_after_the_bosss_defeat_costs_no_attempt(bool isTidiedUp)
    {
        Global.isSessionOpen = false;
        Prepare();
        var friend = await Player.CreateInGame(Servers, "Friend");
        var team = Servers.Host.Server.Run(game =>
        {
            var (own, other) = (game.Role(Player.RoleId), game.Role(friend.RoleId));
            own.AddRelationship(other.Id, FriendType.FRIEND);
            other.AddRelationship(own.Id, FriendType.FRIEND);
            other[RoleKey.Level] = 20;
            game.Get<ZombieBosses>().AddBoss(own);
            return new[] { new battle_location(1, other.Join(50101).Id) };
        });
        Assert.Single((await friend.Ask(new zombie_boss_fight_c2s(Player.RoleId))).OfType<battle_before_info_s2c>());
        var battle = (await friend.Ask(new battle_start_c2s(team, 0))).OfType<battle_data_init_s2c>().Single();
        WithRole(static role => role.Game.Store.Get<Walls>("walls").Bosses[role.Id].Health = 5);
        await Fight(Player, Player.RoleId, Team);
        if (isTidiedUp) await Ask<zombie_boss_recv_rewards_success_s2c>(new zombie_boss_recv_rewards_c2s(Player.RoleId));
        Assert.Equal(0, (await friend.Ask(Fighter.Report(battle))).OfType<zombie_boss_update_fight_times_s2c>().Single().fight_times);
        Assert.Equal(0, Servers.Host.Server.Run(game => game.Role(friend.RoleId).Today<BossDay>().Fights));
    }

    /// <summary>The boss of the next siege replaces the one that the player is about to fight, or is fighting.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Fight_against_a_replaced_boss_does_not_hurt_the_next_one(bool hasBegun)
    {
        Global.isSessionOpen = false;
        Prepare();
        WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        Assert.Single((await Player.Ask(new zombie_boss_fight_c2s(Player.RoleId))).OfType<battle_before_info_s2c>());
        if (!hasBegun) Replace();
        var battle = (await Player.Ask(new battle_start_c2s(Team, 0))).OfType<battle_data_init_s2c>().SingleOrDefault();
        Assert.Equal(hasBegun, battle is not null);
        if (battle is null) return;
        Replace();
        Assert.Equal(0, (await Player.Ask(Fighter.Report(battle))).OfType<zombie_boss_update_fight_times_s2c>().Single().fight_times);
        Assert.Equal(BossOf(Player.RoleId).MaxHealth, BossOf(Player.RoleId).Health);

        void Replace()
        {
            Servers.Clock.Ahead += TimeSpan.FromMinutes(1);
            WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        }
    }

    [Fact]
    public async Task Unclaimed_rewards_of_a_replaced_boss_are_sent_by_mail()
    {
        Global.isSessionOpen = false;
        Prepare();
        for (var siege = 0; siege < 2; siege++)
        {
            WithRole(static role =>
            {
                role.Game.Get<ZombieBosses>().AddBoss(role);
                role.Game.Store.Get<Walls>("walls").Bosses[role.Id].Health = 5;
                role.Company.Heroes.ForEach(static hero => hero.LostHealth = 0);
            });
            Assert.Equal(0, Letters());
            await Fight(Player, Player.RoleId, Team);
        }
        Assert.Equal(1, Letters());
        await Ask<zombie_boss_recv_rewards_success_s2c>(new zombie_boss_recv_rewards_c2s(Player.RoleId));

        int Letters() => WithRole(static role => role.State<Mailbox>().Letters.Count(static letter => letter.Text == "MAIL_WATCH_PRIZE"));
    }

    /// <summary>
    /// Simulated players who were called for help fight while the player is still logging in. An error in their fights could therefore block the
    /// login.
    /// </summary>
    [Fact]
    public async Task Boss_from_older_content_does_not_block_the_player()
    {
        Global.isSessionOpen = false;
        Prepare();
        WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        await Ask<zombie_boss_open_help_success_s2c>(new zombie_boss_open_help_c2s());
        WithRole(static role => role.Game.Store.Get<Walls>("walls").Bosses[role.Id] is var boss && (boss.MaxHealth *= 2) > (boss.Health = 100));
        await Player.LogIn();
        Servers.Clock.Ahead += TimeSpan.FromMinutes(1);
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<zombie_boss_init_s2c>());
        Assert.True(BossOf(Player.RoleId).IsKilled);
    }

    [Fact]
    public async Task Neighbours_can_be_helped_five_times_a_day_and_help_when_called()
    {
        Global.isSessionOpen = false;
        Prepare();
        var list = await Ask<zombie_boss_friend_list_s2c>(new zombie_boss_query_friend_list_c2s());
        var other = list.list[0];
        var shown = await Ask<zombie_boss_info_s2c>(new zombie_boss_query_friend_boss_c2s(other.id));
        Assert.Equal((other.hp, 1), (shown.boss.hp, shown.members.Length));
        WithRole(static role => role.Today<BossDay>().Fights = 5);
        await AssertRefused<zombie_boss_error_s2c>(new zombie_boss_fight_c2s(other.id));

        WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        await Player.Ask(new zombie_boss_query_info_c2s());
        await Ask<zombie_boss_open_help_success_s2c>(new zombie_boss_open_help_c2s());
        await AssertRefused<zombie_boss_error_s2c>(new zombie_boss_open_help_c2s());
        Servers.Clock.Ahead += TimeSpan.FromMinutes(1);
        var messages = await Player.Ask(null);
        Assert.Single(messages.OfType<zombie_boss_add_member_s2c>());
        Assert.True(messages.OfType<zombie_boss_member_hurt_boss_s2c>().Single().add_damage > 0);

        // After the boss has left, rewards that were earned must still arrive.
        WithRole(static role => role.State<BossHunt>().Prizes[role.Id] = new BossPrize { MailTime = role.Game.Now + 60, Items = [new rw(13101, 1, 0)] });
        Servers.Clock.Ahead += TimeSpan.FromHours(13);
        messages = await Player.Ask(null);
        Assert.Equal(0, messages.OfType<zombie_boss_update_self_boss_s2c>().Last().boss_data.id);
        Assert.Contains(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Items.Any(static thing => thing.protoid == 13101));
        Assert.Single(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Text == "MAIL_WATCH_HELPED" && letter.TextArguments[0].Split(", ").Length == 3);
    }

    [Fact]
    public async Task Friends_and_guild_members_can_be_called_to_the_wall()
    {
        Prepare();
        var (friend, mate, stranger) = (await Player.CreateInGame(Servers, "Friend"), await Player.CreateInGame(Servers, "Comrade"), await Player.CreateInGame(Servers, "Stranger"));
        WithRole(role =>
        {
            foreach (var other in (Player[])[friend, mate, stranger]) role.Game.Role(other.RoleId)[RoleKey.Level] = 20;
            role.AddRelationship(friend.RoleId, FriendType.FRIEND);
            role.Game.Role(friend.RoleId).AddRelationship(role.Id, FriendType.FRIEND);
            Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1).Enter(mate.RoleId);
            role.Game.Features.OfType<ZombieBosses>().Single().AddBoss(role);
        });
        Assert.Equal((Player.RoleId, 2), await First(friend));
        Assert.Equal((Player.RoleId, 1), await First(mate));
        await Ask<zombie_boss_open_help_success_s2c>(new zombie_boss_open_help_c2s());
        foreach (var called in (Player[])[friend, mate])
        {
            var messages = await called.Ask(null);
            Assert.Equal(1, messages.OfType<zombie_boss_update_friend_help_tag_s2c>().Last().friend_help_tag);
            var link = messages.OfType<system_broadcast_s2c>().Single(message => message.caster.roleid == Player.RoleId).param.Single();
            Assert.Equal(((int)BroadCastDefine.BroadCastType.ZOMBIEBOSS, Player.RoleId), (link.type, Convert.ToInt64(link.detail.Single().value)));
            Assert.Equal((Player.RoleId, 3), await First(called));
            Assert.Single((await called.Ask(new zombie_boss_query_friend_boss_c2s(Player.RoleId))).OfType<zombie_boss_info_s2c>());
        }
        Assert.DoesNotContain((await stranger.Ask(null)).OfType<system_broadcast_s2c>(), message => message.caster.roleid == Player.RoleId);
        Assert.NotEqual(Player.RoleId, (await First(stranger)).Id);
        // Strangers cannot reach the boss with a made-up request either.
        Assert.Single((await friend.Ask(new zombie_boss_fight_c2s(Player.RoleId))).OfType<battle_before_info_s2c>());
        Assert.Empty((await stranger.Ask(new zombie_boss_fight_c2s(Player.RoleId))).OfType<battle_before_info_s2c>());

        static async Task<(long Id, int Tag)> First(Player player) =>
            (await player.Ask(new zombie_boss_query_friend_list_c2s())).OfType<zombie_boss_friend_list_s2c>().Single().list[0] is { } boss ? (boss.id, boss.friend_tag) : default;
    }

    [Fact]
    public async Task Explorations_increase_the_gloom_and_each_group_is_fought_once()
    {
        Global.isSessionOpen = false;
        Prepare();
        Assert.Equal(1, (await Player.Ask(null)).OfType<zombie_tide_degree_update_s2c>().Single().danger.stage);
        WithRole(static role => role.Report(PlayerAction.FinishedExploration, 6));
        Assert.Equal(2, (await Player.Ask(null)).OfType<zombie_tide_danger_update_s2c>().Last().danger.stage);
        WithRole(static role => role.Report(PlayerAction.FinishedExploration, 6));
        var coming = (await Player.Ask(null)).OfType<zombie_tide_coming_s2c>().Single();
        Assert.Equal(4, coming.zombie_count);

        await AssertRefused<zombie_tide_error_s2c>(new zombie_tide_clean_corpse_c2s(1));
        Assert.Contains(await Player.Ask(new zombie_tide_attack_c2s(1)), static one => one is battle_before_info_s2c);
        var battle = (await Player.Ask(new battle_start_c2s(Team, 0))).OfType<battle_data_init_s2c>().Single();
        var messages = await Player.Ask(Fighter.Report(battle, out var outcome));
        var update = messages.OfType<zombie_tide_remains_update_s2c>().Single().data;
        Assert.Equal(outcome.IsWon ? (0, 0) : (1, update.hp_permillage), (update.alive_dead, update.hp_permillage));
        WithRole(static role => role.State<TownThreats>().Groups[0].IsBeaten = true);
        await AssertRefused<zombie_tide_error_s2c>(new zombie_tide_attack_c2s(1));
        Assert.NotEmpty((await Ask<zombie_tide_clean_corpse_success_s2c>(new zombie_tide_clean_corpse_c2s(1))).rewards);
        await AssertRefused<zombie_tide_error_s2c>(new zombie_tide_clean_corpse_c2s(1));

        await Player.Ask(new zombie_tide_drive_c2s(2));
        await Player.Ask(new zombie_tide_drive_c2s(3));
        messages = await Player.Ask(new zombie_tide_drive_c2s(4));
        Assert.Equal((byte)ZombieTideDefine.ResistType.NORMAL, messages.OfType<zombie_tide_resist_success_s2c>().Single().type);
        Assert.Equal((1, 0), messages.OfType<zombie_tide_resist_times_update_s2c>().Select(static one => (one.resist_times, one.perfect_times)).Single());
        Assert.Equal((1, 0), messages.OfType<zombie_tide_degree_update_s2c>().Select(static one => ((int)one.danger.stage, one.danger.danger_value)).Single());
    }
}
