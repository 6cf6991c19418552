using static Shared.GroupChallengeDefine;
using GroupStage = Shared.GroupChallengeDefine.Stage;

namespace StandIn;

/// <summary>Forms, updates and ends groups, and notifies their members.</summary>
sealed class UndertownGroups(Game game)
{
    const int GatherSeconds = 10 * 60, LoadSeconds = 5, FightSeconds = 30 * 60;
    /// <summary>Members of a matched group who are not ready after this time are removed.</summary>
    const int ReadyTimeoutSeconds = 60;
    /// <summary>The intervals at which simulated players arrive, choose their heroes and attack, in seconds.</summary>
    const int ArrivalInterval = 4, ChooseInterval = 2, AttackInterval = 60;
    const int Size = 3, BotStrengthPerMille = 950, MinForce = 1_500;

    readonly UndertownFights fights = new(game);

    GroupBook Book => game.Store.Get<GroupBook>("undertown");

    public Group? Of(long role) => Book.GroupIds.TryGetValue(role, out var id) ? Book.Groups.GetValueOrDefault(id) : null;

    public Group RequireGroup(Role role) => Of(role.Id) ?? throw new Refusal(Refusal.Failed);

    Group New(int entrance, bool isTeam)
    {
        var group = new Group { Id = ++Book.LastId, Entrance = entrance, IsTeam = isTeam, PhaseEndTime = game.Now + GatherSeconds };
        return Book.Groups[group.Id] = group;
    }

    public void Create(Role role, int entrance, bool isTeam)
    {
        var group = New(entrance, isTeam);
        Join(group, role.Id);
        if (!isTeam) InvitePlayers(group);
    }

    /// <summary>Creates a group with a simulated player as its leader, adds the role, and invites a second simulated player.</summary>
    public void CreateLedByBot(Role role, long leader, int entrance)
    {
        var group = New(entrance, isTeam: true);
        Join(group, leader);
        Join(group, role.Id);
        InvitePlayers(group);
    }

    /// <summary>
    /// Adds the player to an automatically matched group that still needs members, or creates such a group. Players who ignore each other are not put
    /// into the same group.
    /// </summary>
    public void Match(Role role, int entrance)
    {
        if (Book.Groups.Values.FirstOrDefault(group => !group.IsTeam && group.Entrance == entrance && group.CurrentStage == GroupStage.PREPARE && group.PhaseEndTime > game.Now && !group.IsFull
            && !group.ActiveMembers.Any(member => role.IsBlocked(member.Role))) is { } waiting)
            Join(waiting, role.Id);
        else Create(role, entrance, isTeam: false);
    }

    /// <summary>Adds a member to the group. If the first member is a simulated player, that player leads the group.</summary>
    public void Join(Group group, long id)
    {
        Refusal.If(group.CurrentStage != GroupStage.PREPARE || group.IsFull, Refusal.Failed);
        var member = new GroupMember { Role = id, NextActionTime = BotPlayers.Is(id) ? game.Now + ChooseInterval : 0 };
        SendToPlayers(group, viewer => new group_challenge_add_member_s2c(ToWire(member, viewer)));
        group.Members.Add(member);
        group.InvitedBots.Remove(id);
        if (!BotPlayers.Is(id))
        {
            Book.GroupIds[id] = group.Id;
            var role = game.Role(id);
            role.Send(new group_challenge_update_entrance_s2c(group.Id, group.Entrance, (byte)(group.IsTeam ? 1 : 0)));
            role.Send(new group_challenge_update_prepare_stage_s2c(PrepareStageFor(group, id)));
            role.Send(new group_challenge_update_stage_s2c(group.Stage, group.PhaseEndTime - game.Now));
        }
        UpdateDeadlines(group);
    }

    /// <summary>Invites a simulated player. The player joins after a few seconds, unless the group is full by then.</summary>
    public void Invite(Group group, long bot) => group.InvitedBots.TryAdd(bot, game.Now + ArrivalInterval * (group.InvitedBots.Count + 1));

    void InvitePlayers(Group group) =>
        Invite(group, BotPlayers.Newcomer(game, group.Members.Select(static member => member.Role).Concat(group.InvitedBots.Keys), Players(group).Max(static player => player[RoleKey.Level])));

    void UpdateDeadlines(Group group)
    {
        if (group.IsTeam) return;
        foreach (var member in group.ActiveMembers.Where(static member => !BotPlayers.Is(member.Role)))
        {
            var isWaited = group.IsFull && !member.IsReady;
            if (isWaited == member.NextActionTime > 0) continue;
            member.NextActionTime = isWaited ? game.Now + ReadyTimeoutSeconds : 0;
            game.Role(member.Role).Send(new group_challenge_update_prepare_self_cd_s2c((byte)(isWaited ? 1 : 0), isWaited ? ReadyTimeoutSeconds : 0));
        }
    }

    public void SendHeroes(Group group, GroupMember member) =>
        SendToPlayers(group, viewer => new group_challenge_update_member_heros_s2c(member.Role, Heroes(member, viewer)));

    public void SetReady(Group group, GroupMember member, bool isReady)
    {
        member.IsReady = isReady;
        SendToPlayers(group, _ => new group_challenge_update_ready_tag_s2c(member.Role, (byte)(isReady ? 1 : 0)));
        UpdateDeadlines(group);
    }

    public void UpdateGroup(Group group)
    {
        if (group.CurrentStage == GroupStage.PREPARE) UpdatePreparation(group);
        if (group.CurrentStage == GroupStage.LOADING && game.Now >= group.PhaseEndTime) StartChallenge(group);
        if (group.CurrentStage != GroupStage.CHALLENGE) return;
        if (game.Now >= group.PhaseEndTime) End(group, new group_challenge_disband_s2c());
        else foreach (var bot in group.ActiveMembers.Where(static member => BotPlayers.Is(member.Role)).ToArray()) SimulateAttacks(group, bot);
    }

    void UpdatePreparation(Group group)
    {
        foreach (var guest in group.InvitedBots.Where(guest => game.Now >= guest.Value).Select(static guest => guest.Key).ToArray())
        {
            group.InvitedBots.Remove(guest);
            if (!group.IsFull && BotPlayers.ExistsIn(game, guest) && group.Find(guest) is null) Join(group, guest);
        }
        if (!group.IsTeam && group.InvitedBots.Count == 0 && !group.IsFull) InvitePlayers(group);
        foreach (var member in group.ActiveMembers.Where(member => member.NextActionTime > 0 && game.Now >= member.NextActionTime && !member.IsReady).ToArray())
        {
            if (BotPlayers.Is(member.Role)) Prepare(group, member);
            else Expel(group, member.Role, BeKickOutReason.BY_OVERTIME);
        }
        if (group.IsFull && group.ActiveMembers.All(static member => member.IsReady)) Go(group, GroupStage.LOADING, LoadSeconds);
        else if (game.Now >= group.PhaseEndTime) End(group, new group_challenge_be_kicked_s2c((byte)BeKickOutReason.BY_OVERTIME));
    }

    /// <summary>
    /// Chooses a simulated player's heroes at the first call, and marks the player as ready at the second. The heroes are about as strong as the real
    /// players' heroes, and their level is not higher.
    /// </summary>
    void Prepare(Group group, GroupMember bot)
    {
        if (bot.Heroes.Count > 0)
        {
            SetReady(group, bot, true);
            return;
        }
        Role[] players = [.. Players(group)];
        var strongest = players.Select(static player => BotPlayers.StrengthOf(player, Size)).DefaultIfEmpty().Max();
        var highest = players.SelectMany(static player => player.Company.Heroes).Select(static hero => hero.Level).DefaultIfEmpty().Max();
        bot.Heroes = [.. BotPlayers.Team(game.Role(bot.Role), group.Id, Math.Max(MinForce, strongest * BotStrengthPerMille / Units.PerMille), Size, highest, group.HeroTypes)];
        bot.NextActionTime = game.Now + ChooseInterval;
        SendHeroes(group, bot);
    }

    void StartChallenge(Group group)
    {
        var order = game.Table<group_challenge_entrance_proto>().FindById(group.Entrance)!.order;
        group.Outposts = [.. Undertown.Outposts(game).Select(outpost => game.Table<group_challenge_outpost_proto>().FindById(outpost)!.levelids[order - 1])];
        foreach (var member in group.ActiveMembers)
        {
            (member.Results, member.VideoIds) = (new byte[group.Outposts.Length], new long[group.Outposts.Length]);
            if (BotPlayers.Is(member.Role)) member.NextActionTime = game.Now + AttackInterval;
        }
        foreach (var player in Players(group)) GroupLog.Add(player, RecordFor(group, player.Id));
        SendToPlayers(group, viewer => new group_challenge_update_challenge_stage_s2c(ChallengeStageFor(group, viewer)));
        Go(group, GroupStage.CHALLENGE, FightSeconds);
    }

    void Go(Group group, GroupStage stage, int seconds)
    {
        (group.Stage, group.PhaseEndTime) = ((byte)stage, game.Now + seconds);
        SendToPlayers(group, _ => new group_challenge_update_stage_s2c(group.Stage, seconds));
    }

    /// <summary>Lets a simulated player attack once a minute: the same outpost until it falls, and then the next one.</summary>
    void SimulateAttacks(Group group, GroupMember bot)
    {
        while (game.Now >= bot.NextActionTime && Array.FindIndex(bot.Results, static result => result != GroupLog.Won) is >= 0 and var outpost)
        {
            bot.NextActionTime += AttackInterval;
            fights.SimulateAttack(group, bot, outpost);
            SendRecords(group);
        }
    }

    public void SendRecords(Group group)
    {
        foreach (var player in Players(group)) GroupLog.Update(player, RecordFor(group, player.Id));
    }

    public void Leave(Group group, long id)
    {
        var hasLed = group.CurrentStage == GroupStage.PREPARE && !BotPlayers.Is(id) && group.ActiveMembers.First().Role == id;
        RemoveMember(group, group.Find(id)!);
        SendToPlayers(group, _ => new group_challenge_delete_member_s2c(id));
        // When the leader leaves, the next member becomes the leader. If this is a simulated player, removes that player too, since simulated leaders
        // do not invite anybody.
        while (hasLed && Players(group).Any() && group.ActiveMembers.First().Role is var next && BotPlayers.Is(next)) Leave(group, next);
        UpdateDeadlines(group);
        if (!Players(group).Any()) Book.Groups.Remove(group.Id);
    }

    public void Expel(Group group, long id, BeKickOutReason reason)
    {
        Leave(group, id);
        if (!BotPlayers.Is(id)) game.Role(id).Send(new group_challenge_be_kicked_s2c((byte)reason));
    }

    /// <param name="notification">The message that members receive after their removal from the group.</param>
    public void End(Group group, base_message notification)
    {
        foreach (var player in Players(group).ToArray())
        {
            RemoveMember(group, group.Find(player.Id)!);
            player.Send(notification);
        }
        Book.Groups.Remove(group.Id);
    }

    /// <summary>Removes a member. If the fights have started, the member stays in the group's records.</summary>
    void RemoveMember(Group group, GroupMember member)
    {
        var hasSetOut = group.CurrentStage == GroupStage.CHALLENGE;
        member.HasLeft = true;
        if (!hasSetOut) group.Members.Remove(member);
        if (BotPlayers.Is(member.Role)) return;
        Book.GroupIds.Remove(member.Role);
        var role = game.Role(member.Role);
        if (hasSetOut)
        {
            var record = RecordFor(group, member.Role);
            record.timestamp = game.Now;
            GroupLog.Update(role, record);
        }
        role.Send(new group_challenge_update_stage_s2c((byte)GroupStage.NULL, 0));
        role.Send(new group_challenge_update_entrance_s2c(0, 0, 0));
    }

    IEnumerable<Role> Players(Group group) => group.ActiveMembers.Where(static member => !BotPlayers.Is(member.Role)).Select(member => game.Role(member.Role));

    void SendToPlayers(Group group, Func<long, base_message> message)
    {
        foreach (var player in Players(group)) player.Send(message(player.Id));
    }

    /// <summary>
    /// Returns a member's heroes for the viewer's client. The heroes of other players get new IDs, since heroes of different players can have the
    /// same ID.
    /// </summary>
    static display_hero[] Heroes(GroupMember member, long viewer) =>
        [.. member.Heroes.Select(hero => UndertownFights.HeroForViewer(viewer, member, hero).Display())];

    gc_group_member ToWire(GroupMember member, long viewer) => new(game.Role(member.Role).Display(), Heroes(member, viewer), (byte)(member.IsReady ? 1 : 0));

    public gc_prepare_stage PrepareStageFor(Group? group, long viewer)
    {
        var left = group?.IsTeam == false && group.Find(viewer) is { NextActionTime: > 0 } own ? Math.Max(0, own.NextActionTime - game.Now) : 0;
        return new gc_prepare_stage([.. (group?.ActiveMembers ?? []).Select(member => ToWire(member, viewer))], (byte)(left > 0 ? 1 : 0), left);
    }

    public gc_challenge_stage ChallengeStageFor(Group? group, long viewer) =>
        new([.. (group?.Outposts ?? []).Select((outpost, i) => new gc_outpost(outpost, group!.Find(viewer)!.Results[i]))]);

    gc_record RecordFor(Group group, long viewer)
    {
        var own = group.Members.Find(member => member.Role == viewer)!;
        return new gc_record(group.Id, group.Entrance, 0, [.. group.Members.Select(member => new gc_record_member(game.Role(member.Role).Display(), [.. member.Results],
            [.. member.Heroes.Select(hero => new gc_record_hero(UndertownFights.HeroForViewer(viewer, member, hero).Display(), member.HeroVictories.GetValueOrDefault(hero.Id)))],
            (byte)(game.Role(viewer).RelationshipWith(member.Role, FriendType.FRIEND) is null ? 0 : 1)))], own.UnclaimedMarks, own.UnclaimedGoodwill);
    }
}
