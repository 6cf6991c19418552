using Client;
using static Shared.GroupChallengeDefine;

namespace StandIn.Tests;

/// <summary>Tests group challenges through the server's messages.</summary>
public sealed class UndertownTests : RoleFixture
{
    const int Level = 20, HugeStrength = 1_000_000;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public UndertownTests() => Global.isSessionOpen = false;

    long[] AddHeroes(Player player) => Servers.Host.Server.Run(game =>
    {
        game.ShareTables();
        var role = game.Role(player.RoleId);
        (role[RoleKey.Level], role[RoleKey.Stamina]) = (Level, 100);
        foreach (var hero in (int[])[20101, 20201, 20301, 20401, 20501]) role.Join(hero);
        return role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(3).Select(static hero => hero.Id).ToArray();
    });

    static T SingleOf<T>(IEnumerable<base_message> answer) where T : base_message => Assert.Single(answer.OfType<T>());

    static string MessageIds(IEnumerable<base_message> answer) =>
        string.Join(' ', answer.Where(static message => message.msgid is >= 1921 and <= 1992).Select(static message => $"{message.msgid}"));

    /// <summary>Moves the clock in steps of one second. Sends a request after each step, as a client would, and returns all responses.</summary>
    async Task<List<base_message>> AdvanceSeconds(Player player, int seconds)
    {
        var messages = new List<base_message>();
        for (var i = 0; i < seconds; i++)
        {
            Servers.Clock.Ahead += TimeSpan.FromSeconds(1);
            messages.AddRange(await player.Ask(null));
        }
        return messages;
    }

    Group GroupOf(Player player) =>
        Servers.Host.Server.Run(game => game.Store.Get<GroupBook>("undertown") is var book ? book.Groups[book.GroupIds[player.RoleId]] : null!);

    [Fact]
    public async Task Rewards_of_a_lost_group_can_be_claimed()
    {
        const int group = 99, marks = 3;
        WithRole(static role => GroupLog.Add(role, new gc_record(group, 1, 0, [], marks, 0)));
        Assert.Empty((await Player.Ask(new group_challenge_recv_reward_c2s(group))).OfType<group_challenge_recv_reward_s2c>());
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        Assert.Equal(marks, Assert.Single((await Ask<group_challenge_recv_reward_s2c>(new group_challenge_recv_reward_c2s(group))).rewards).count);
    }

    async Task StartChallenge(Player player, long[] heroes)
    {
        Assert.Equal("1928 1930 1929 1927", MessageIds(await player.Ask(new group_challenge_create_c2s(1, 0))));
        var range = SingleOf<group_challenge_invite_range_s2c>(await player.Ask(new group_challenge_invite_range_c2s())).range;
        await player.Ask(new group_challenge_invite_c2s([.. range.Where(static one => BotPlayers.Is(one.role.roleid)).Take(2).Select(static one => one.role.roleid)]));
        foreach (var hero in heroes) Assert.Equal("1936 1947", MessageIds(await player.Ask(new group_challenge_devote_hero_c2s(hero))));
        var messages = await AdvanceSeconds(player, 15);
        Assert.Equal((2, 2, 2), (messages.OfType<group_challenge_add_member_s2c>().Count(), messages.OfType<group_challenge_update_member_heros_s2c>().Count(),
            messages.OfType<group_challenge_update_ready_tag_s2c>().Count()));
        Assert.Equal("1937 1949 1929", MessageIds(await player.Ask(new group_challenge_ready_c2s())));
        Assert.Equal("1983 1960 1929", MessageIds(await AdvanceSeconds(player, 5)));
    }

    async Task<base_message[]> Fight(Player player, int outpost, long[] team)
    {
        SingleOf<battle_before_info_s2c>(await player.Ask(new group_challenge_fight_c2s(outpost)));
        var begun = await player.Ask(new battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0));
        return await player.Ask(Fighter.Report(SingleOf<battle_data_init_s2c>(begun)));
    }

    void StrengthenHeroes(Player player, params long[] heroes) => Servers.Host.Server.Run(game =>
    {
        var book = game.Store.Get<GroupBook>("undertown");
        foreach (var hero in book.Groups[book.GroupIds[player.RoleId]].Members.SelectMany(static member => member.Heroes))
            (hero.Attributes[AttrKeyDefine.ATTR_ATTACK], hero.Attributes[AttrKeyDefine.ATTR_HPMAX]) = (HugeStrength, HugeStrength);
    });

    [Fact]
    public async Task Three_outposts_are_cleared_rewarded_once_and_can_be_replayed()
    {
        var heroes = AddHeroes(Player);
        await StartChallenge(Player, heroes);
        StrengthenHeroes(Player);
        var group = GroupOf(Player);
        var neighbour = group.Members[1];
        long[] team = [heroes[0], heroes[1], .. neighbour.Heroes.Where(hero => WithRole(role => role.Company.Heroes.Where(own => heroes.Contains(own.Id)).All(own => own.Proto != hero.Proto)))
            .Take(1).Select(static hero => hero.Id)];
        foreach (var outpost in group.Outposts)
        {
            var end = await Fight(Player, outpost, team);
            Assert.Equal("1982 1985", MessageIds(end));
            Assert.Equal(1, SingleOf<group_challenge_update_outpost_beaten_s2c>(end).battle_result);
        }
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_fight_c2s(group.Outposts[0]));

        // The simulated players fight one outpost per minute.
        await AdvanceSeconds(Player, 61);
        var all = (await Ask<group_challenge_battle_situation_s2c>(new group_challenge_battle_situation_c2s())).members;
        Assert.Equal([3, 1, 1], all.Select(static member => member.situation.Count(static battle => battle.battle_result == 1)));
        var video = (await Ask<group_challenge_video_s2c>(new group_challenge_look_video_c2s(all[1].situation[0].videoid))).data;
        var data = new BattleData();
        data.initBattle(video.instance_protoid, video.attack, video.defense, video.random_key, video.s_extra_args);
        data.addSkillCommandSeqs(video.commands, video.teamskillIndexs, video.extra_args);
        Assert.True(BattleRun.Replay(data, BattleType.GROUP_CHALLENGE).IsWon);

        // The log gives a hero one point for each victory. This hero has won the player's three fights, and may also have helped the other two
        // members in theirs.
        Assert.InRange(WithRole(role => role.State<GroupLog>().Records.Single().members[0].heros.Single(hero => hero.ori_hero.heroid == heroes[0]).group_point), 3, 5);

        Assert.Equal("1985 1929 1928 1934", MessageIds(await Player.Ask(new group_challenge_quit_c2s())));
        Assert.Equal(60, (await Ask<group_challenge_recv_reward_s2c>(new group_challenge_recv_reward_c2s(group.Id))).rewards.Single(static reward =>
            reward.protoid == ResourceTypeDefine.GROUP_POINT).count);
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_recv_reward_c2s(group.Id));
        Assert.Equal((60, 0), WithRole(static role => ((int)role.Count(ResourceTypeDefine.GROUP_POINT), role.Company.Heroes.Count(static hero => hero.LostHealth > 0))));
    }

    [Fact]
    public async Task Dyed_hero_keeps_the_colours_in_the_battle()
    {
        var heroes = AddHeroes(Player);
        WithRole(role => role.Hero(heroes[0]).ClothesColours = [[1, 9000, 9000]]);
        await StartChallenge(Player, heroes);
        SingleOf<battle_before_info_s2c>(await Player.Ask(new group_challenge_fight_c2s(GroupOf(Player).Outposts[0])));
        var begun = await Ask<battle_data_init_s2c>(new battle_start_c2s([new battle_location(1, heroes[0])], 0));
        Assert.Contains(begun.attack[0].members[0].hero_info.attrs, static attribute => attribute.key == AttrKeyDefine.ATTR_SELF_TINTS);
    }

    [Fact]
    public async Task Foreign_heroes_and_too_many_borrowed_ones_are_refused()
    {
        var heroes = AddHeroes(Player);
        await Player.Ask(new group_challenge_create_c2s(1, 0));
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_devote_hero_c2s(999));
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_ready_c2s());
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_kick_c2s(Player.RoleId));
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_create_c2s(1, 0));
        Assert.Equal("1929 1928 1952 1932", MessageIds(await Player.Ask(new group_challenge_disband_c2s())));
        await StartChallenge(Player, heroes);
        var outpost = GroupOf(Player).Outposts[0];
        SingleOf<battle_before_info_s2c>(await Player.Ask(new group_challenge_fight_c2s(outpost)));
        foreach (var team in (long[][])[heroes, [heroes[0], WithRole(role => role.Company.Heroes.First(hero => !heroes.Contains(hero.Id)).Id)]])
            Assert.DoesNotContain(await Player.Ask(new battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0)),
                static message => message is battle_data_init_s2c);
        Assert.Equal(100, WithRole(static role => role[RoleKey.Stamina]));
    }

    [Fact]
    public async Task Robot_can_be_used_by_only_one_borrowed_hero()
    {
        const int robot = 14011;
        var heroes = AddHeroes(Player);
        WithRole(static role => role.Give(robot, 1));
        await Player.Ask(new group_challenge_create_c2s(1, 0));
        foreach (var hero in heroes)
        {
            await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(robot), hero, 1));
            await Ask<group_challenge_devote_hero_success_s2c>(new group_challenge_devote_hero_c2s(hero));
        }
        await Ask<group_challenge_ready_s2c>(new group_challenge_ready_c2s());
        Assert.Equal([heroes[^1]], GroupOf(Player).Members[0].Heroes.Where(static hero => hero.Attributes[AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1] != 0).Select(static hero => hero.Id));
    }

    [Fact]
    public async Task Bots_with_the_same_portrait_bring_different_heroes()
    {
        var heroes = AddHeroes(Player);
        await Player.Ask(new group_challenge_create_c2s(1, 0));
        foreach (var hero in heroes) await Player.Ask(new group_challenge_devote_hero_c2s(hero));
        Servers.Host.Server.Run(game =>
        {
            var group = game.Store.Get<GroupBook>("undertown").Groups.Values.Single();
            foreach (var twin in (string[])["beatrix", "paloma"]) group.InvitedBots.Add(game.Registry.Roles[twin], game.Now);
        });
        await AdvanceSeconds(Player, 4);
        var brought = GroupOf(Player).HeroTypes;
        Assert.Equal((9, 9), (brought.Length, brought.Distinct().Count()));
    }

    /// <summary>
    /// If the player is a beginner, the simulated players in the group must not have heroes that the player could only have after months.
    /// </summary>
    [Fact]
    public async Task Bots_in_a_group_are_about_as_strong_as_the_player()
    {
        const int highest = 26, near = 6;
        AddHeroes(Player);
        Servers.Host.Server.Run(game =>
        {
            foreach (var hero in game.Role(Player.RoleId).Company.Heroes) hero.Level = highest;
        });
        await Player.Ask(new group_challenge_auto_match_c2s(1, 0));
        await AdvanceSeconds(Player, 15);
        var strangers = GroupOf(Player).Members.Skip(1).ToArray();
        Assert.Equal(2, strangers.Count(static one => one.Heroes.Count > 0));
        Assert.All(strangers, one => Assert.InRange(WithRole(role => role.Game.Role(one.Role).Display().rolelevel), Level - near, Level + near));
        Assert.All(strangers.SelectMany(static one => one.Heroes), static hero => Assert.InRange(hero.Display().level, 1, highest));
    }

    [Fact]
    public async Task Matchmaking_never_groups_players_who_ignore_each_other()
    {
        var other = await Player.CreateInGame(Servers, "Ottokar");
        foreach (var player in (Player[])[Player, other]) AddHeroes(player);
        await Player.Ask(new add_friend_c2s((byte)FriendType.BLACKLIST, other.RoleId));
        await Player.Ask(new group_challenge_auto_match_c2s(1, 0));
        await other.Ask(new group_challenge_auto_match_c2s(1, 0));
        Assert.NotEqual(GroupOf(Player).Id, GroupOf(other).Id);
    }

    [Fact]
    public async Task Two_players_are_matched_and_one_continues_alone()
    {
        var other = await Player.CreateInGame(Servers, "Ottokar");
        var (own, theirs) = (AddHeroes(Player), AddHeroes(other));
        await Player.Ask(new group_challenge_auto_match_c2s(1, 0));
        Assert.Equal("1928 1930 1929 1958", MessageIds(await other.Ask(new group_challenge_auto_match_c2s(1, 0))));
        Assert.Contains(await Player.Ask(null), static message => message is group_challenge_add_member_s2c);
        await Player.Ask(new chat_c2s((int)ChatChannelType.TEAM, 1, 0, "Mind the step", [""], 1, ""));
        Assert.Contains(await other.Ask(null), static message => message is chat_s2c { info.msginfo: "Mind the step" });
        foreach (var hero in own) await Player.Ask(new group_challenge_devote_hero_c2s(hero));
        await Player.Ask(new group_challenge_ready_c2s());
        await AdvanceSeconds(Player, 20);
        // The second player does not respond, and is removed from the group after a while.
        var messages = await AdvanceSeconds(Player, 90);
        Assert.Contains(messages, message => message is group_challenge_delete_member_s2c deleted && deleted.roleid == other.RoleId);
        Assert.Equal(2, SingleOf<group_challenge_be_kicked_s2c>(await other.Ask(null)).type);
        Assert.Contains(messages, static message => message is group_challenge_update_stage_s2c { stage: (byte)GroupChallengeDefine.Stage.CHALLENGE });

        Assert.Equal("1928 1930 1929 1927", MessageIds(await other.Ask(new group_challenge_create_c2s(1, 0))));
        await Player.Ask(new group_challenge_quit_c2s());
        await other.Ask(new group_challenge_invite_c2s([Player.RoleId]));
        Assert.Equal(other.RoleId, SingleOf<group_challenge_add_invite_s2c>(await Player.Ask(null)).data.role.roleid);
        await Player.Ask(new group_challenge_delete_invite_float_c2s(other.RoleId));
        await other.Ask(new group_challenge_invite_c2s([Player.RoleId]));
        Assert.Equal(0, SingleOf<group_challenge_update_invite_s2c>(await Player.Ask(null)).data.float_window_tag);
        Servers.Clock.Ahead += TimeSpan.FromMinutes(6);
        Assert.Equal(other.RoleId, SingleOf<group_challenge_delete_invite_s2c>(await Player.Ask(null)).roleid);
        await other.Ask(new group_challenge_invite_c2s([Player.RoleId]));
        Assert.EndsWith("1928 1930 1929 1962 1968 1959", MessageIds(await Player.Ask(new group_challenge_agree_invite_c2s(other.RoleId))));
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_agree_invite_c2s(other.RoleId));
        Assert.EndsWith("1929 1928 1952 1932", MessageIds(await other.Ask(new group_challenge_disband_c2s())));
        Assert.Equal("1929 1928 1952", MessageIds((await Player.Ask(null)).Where(static message => message is not group_challenge_add_member_s2c)));
    }

    /// <summary>
    /// A friend invites the player to a group. Before the player accepts, the group may have chosen a different entrance to the dungeon, or the
    /// friend may have joined a different group. The invitation is no longer valid in these cases.
    /// </summary>
    [Fact]
    public async Task Invitation_leads_only_to_its_own_group()
    {
        var (friend, stranger) = (await Player.CreateInGame(Servers, "Ottokar"), await Player.CreateInGame(Servers, "Ursula"));
        foreach (var player in (Player[])[Player, friend, stranger]) AddHeroes(player);
        await friend.Ask(new group_challenge_create_c2s(1, 0));
        await friend.Ask(new group_challenge_invite_c2s([Player.RoleId]));
        GroupOf(friend).Entrance++;
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_agree_invite_c2s(friend.RoleId));

        await stranger.Ask(new group_challenge_create_c2s(1, 0));
        await stranger.Ask(new group_challenge_invite_c2s([friend.RoleId]));
        await friend.Ask(new group_challenge_agree_invite_c2s(stranger.RoleId));
        Assert.Equal(GroupOf(stranger).Id, GroupOf(friend).Id);
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_agree_invite_c2s(friend.RoleId));
    }

    [Fact]
    public async Task Bot_never_becomes_leader_of_a_group_with_a_player()
    {
        var other = await Player.CreateInGame(Servers, "Ottokar");
        foreach (var player in (Player[])[Player, other]) AddHeroes(player);
        await Player.Ask(new group_challenge_create_c2s(1, 0));
        var range = SingleOf<group_challenge_invite_range_s2c>(await Player.Ask(new group_challenge_invite_range_c2s())).range;
        await Player.Ask(new group_challenge_invite_c2s([range.First(static one => BotPlayers.Is(one.role.roleid)).role.roleid]));
        await AdvanceSeconds(Player, 5);
        await Player.Ask(new group_challenge_invite_c2s([other.RoleId]));
        await other.Ask(new group_challenge_agree_invite_c2s(Player.RoleId));
        Assert.Equal(3, GroupOf(Player).ActiveMembers.Count());
        await Player.Ask(new group_challenge_quit_c2s());
        Assert.Equal([other.RoleId], GroupOf(other).ActiveMembers.Select(static member => member.Role));
    }

    [Fact]
    public async Task Group_ends_when_its_time_is_over_and_before_closing_time()
    {
        var heroes = AddHeroes(Player);
        await StartChallenge(Player, heroes);
        Servers.Clock.Ahead += TimeSpan.FromMinutes(30);
        Assert.Contains("1929 1928 1952", MessageIds(await Player.Ask(null)));
        await Player.Ask(new group_challenge_create_c2s(1, 0));
        // Tests begin at noon, and half an hour has passed. 16 hours later, it is half past four in the morning, when no group challenges are
        // offered.
        Servers.Clock.Ahead += TimeSpan.FromHours(16);
        Assert.Contains("1929 1928 1952 1925", MessageIds(await Player.Ask(null)));
        await AssertRefused<group_challenge_error_s2c>(new group_challenge_create_c2s(1, 0));
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        Assert.Contains("1924", MessageIds(await Player.Ask(null)));
    }

    [Fact]
    public async Task Only_players_with_access_to_the_level_can_be_invited()
    {
        var other = await Player.CreateInGame(Servers, "Ottokar");
        foreach (var player in (Player[])[Player, other]) AddHeroes(player);
        WithRole(static role => role.State<Story>().Stage = 0);
        foreach (var (door, canCome) in ((int, bool)[])[(1, true), (4, false)])
        {
            await Player.Ask(new group_challenge_create_c2s(door, (byte)ChallengeStartType.FORCE));
            var range = SingleOf<group_challenge_invite_range_s2c>(await Player.Ask(new group_challenge_invite_range_c2s())).range;
            Assert.Equal(canCome, Array.Exists(range, one => one.role.roleid == other.RoleId));
        }
    }
}
