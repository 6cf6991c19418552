using Client;

namespace StandIn.Tests;

public sealed class UndertownLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    /// <summary>The group has already started or is full.</summary>
    const int GroupClosedError = 182;
    const int MissingHeroesError = 181;

    static GroupBook GroupBookOf(Role role) => role.Game.Store.Get<GroupBook>("undertown");

    static GroupMember GroupMemberOf(Role role) => GroupBookOf(role).Groups[GroupBookOf(role).GroupIds[role.Id]].Find(role.Id)!;

    static Hero[] HeroesOf(Role role) => [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto)];

    static Group CreateTeam(params Role[] players)
    {
        var (game, book) = (players[0].Game, GroupBookOf(players[0]));
        var group = book.Groups[++book.LastId] = new Group { Id = book.LastId, Entrance = 1, IsTeam = true, PhaseEndTime = game.Now + 600 };
        foreach (var player in players)
        {
            group.Members.Add(new GroupMember { Role = player.Id });
            book.GroupIds[player.Id] = group.Id;
        }
        return group;
    }

    /// <summary>Invites a player to the other player's team, and returns the request that accepts the invitation.</summary>
    group_challenge_agree_invite_c2s AcceptInvitation(Role role)
    {
        role.State<GroupInvitations>().All.Add(new Invitation { From = Other(role).Id, Entrance = 1, Time = role.Game.Now });
        return new group_challenge_agree_invite_c2s(Other(role).Id);
    }

    [Fact]
    public Task Team_has_three_members() => AssertRefusedAtLimit(GroupClosedError, (role, isFull) =>
    {
        var team = CreateTeam(Other(role));
        for (var i = 0; i < (isFull ? 2 : 1); i++) team.Members.Add(new GroupMember { Role = BotPlayers.IdOf(i) });
        return AcceptInvitation(role);
    });

    [Fact]
    public Task Team_cannot_be_joined_after_its_start() => AssertRefusedAtLimit(GroupClosedError, (role, hasStarted) =>
    {
        CreateTeam(Other(role)).Stage = (byte)(hasStarted ? GroupChallengeDefine.Stage.LOADING : GroupChallengeDefine.Stage.PREPARE);
        return AcceptInvitation(role);
    });

    [Fact]
    public async Task Only_the_leader_of_a_team_invites_and_removes_players()
    {
        await AssertRefusedAtLimit(Refusal.Failed, (role, isMember) =>
        {
            CreateTeam(isMember ? [Other(role), role] : [role, Other(role)]);
            return new group_challenge_invite_c2s([BotPlayers.IdOf(1)]);
        });
        await AssertRefusedAtLimit(Refusal.Failed, (role, isMember) =>
        {
            CreateTeam(isMember ? [Other(role), role] : [role, Other(role)]);
            return new group_challenge_kick_c2s(Other(role).Id);
        });
        // Groups that were matched automatically have no leader.
        await AssertRefusedAtLimit(Refusal.Failed, (role, isMatched) =>
        {
            CreateTeam(role, Other(role)).IsTeam = !isMatched;
            return new group_challenge_kick_c2s(Other(role).Id);
        });
    }

    [Fact]
    public Task Team_cannot_be_disbanded_during_the_challenge() => AssertRefusedAtLimit(Refusal.Failed, static (role, hasStarted) =>
    {
        CreateTeam(role).Stage = (byte)(hasStarted ? GroupChallengeDefine.Stage.CHALLENGE : GroupChallengeDefine.Stage.PREPARE);
        return new group_challenge_disband_c2s();
    });

    [Fact]
    public Task Member_brings_one_hero_of_each_kind() => AssertRefusedAtLimit(Refusal.Failed, static (role, isTwin) =>
    {
        CreateTeam(role);
        var heroes = HeroesOf(role);
        GroupMemberOf(role).Heroes = [Combatant.CopyOf(role, heroes[0])];
        return new group_challenge_devote_hero_c2s(isTwin ? role.Join(heroes[0].Proto).Id : heroes[1].Id);
    });

    [Fact]
    public Task Member_is_only_ready_with_all_heroes() => AssertRefusedAtLimit(MissingHeroesError, static (role, isOneMissing) =>
    {
        CreateTeam(role);
        GroupMemberOf(role).Heroes = [.. HeroesOf(role).Take(isOneMissing ? 2 : 3).Select(hero => Combatant.CopyOf(role, hero))];
        return new group_challenge_ready_c2s();
    });

    [Fact]
    public Task Member_brings_so_many_heroes() => AssertRefusedAtLimit(Refusal.Failed, static (role, isOneMore) =>
    {
        var max = role.Game.Table<group_challenge_common_proto>().Find(GroupChallengeDefine.GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY)!.value;
        var heroes = HeroesOf(role);
        GroupMemberOf(role).Heroes = [.. heroes.Take(isOneMore ? max : max - 1).Select(hero => Combatant.CopyOf(role, hero))];
        return new group_challenge_devote_hero_c2s(heroes[^1].Id);
    }, new group_challenge_create_c2s(1, 0));

    [Fact]
    public Task Member_who_is_ready_cannot_take_heroes_back() => AssertRefusedAtLimit(Refusal.Failed, static (role, isReady) =>
    {
        var hero = role.Company.Heroes[0];
        (GroupMemberOf(role).Heroes, GroupMemberOf(role).IsReady) = ([Combatant.CopyOf(role, hero)], isReady);
        return new group_challenge_cancel_devote_hero_c2s(hero.Id);
    }, new group_challenge_create_c2s(1, 0));

    [Fact]
    public Task Entrance_opens_with_the_story() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isEarly) =>
    {
        var entrance = role.Game.Table<group_challenge_entrance_proto>()._table.MaxBy(static row => row.need_steptask)!;
        (role.State<Story>().Stage, role.State<Story>().LastCompletedStage) = (1, entrance.need_steptask - (isEarly ? 1 : 0));
        return new group_challenge_create_c2s(entrance.Number, 0);
    });
}
