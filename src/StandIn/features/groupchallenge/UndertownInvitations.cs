using static Shared.GroupChallengeDefine;
using GroupStage = Shared.GroupChallengeDefine.Stage;

namespace StandIn;

public sealed class GroupInvitations
{
    public List<Invitation> All = [];
    public bool RefusesAll;
}

public sealed class Invitation
{
    public long From;
    public int Entrance, Time;
    /// <summary>False once the player has dismissed the notice of the invitation.</summary>
    [JsonPropertyName("Floats")] public bool IsNoticeShown = true;

    public gc_invite ToWire(Game game) => new(game.Role(From).Display(), Time, Entrance, (byte)(IsNoticeShown ? 1 : 0));
}

/// <summary>Invitations to groups. Simulated players accept invitations, and send each player one a day.</summary>
public sealed class UndertownInvitations(Game game) : IFeature
{
    const int MaxInvitableBots = 12, MaxAtOnce = 12, FirstInvitationSeconds = 3 * 60;

    readonly UndertownGroups groups = new(game);

    /// <summary>The daily invitation by a simulated player.</summary>
    [SavedAs("Call")]
    public sealed class BotInvitation
    {
        [JsonPropertyName("At")] public int Time;
        [JsonPropertyName("HasCome")] public bool HasArrived;
    }

    public void Register(Routes on)
    {
        on.Msg<group_challenge_invite_range_c2s>((role, _) => role.Send(new group_challenge_invite_range_s2c([.. InvitablePlayers(role)])));
        on.Msg<group_challenge_invite_c2s>(Invite);
        on.Msg<group_challenge_agree_invite_c2s>(AcceptInvitation);
        on.Msg<group_challenge_refuse_invite_c2s>((role, ask) =>
        {
            DeclineInvitation(role, RequireInvitation(role, ask.roleid));
            role.Send(new group_challenge_refuse_invite_s2c(ask.roleid));
            role.Send(new group_challenge_delete_invite_s2c(ask.roleid));
        });
        on.Msg<group_challenge_refuse_all_invite_c2s>((role, _) =>
        {
            foreach (var invitation in role.State<GroupInvitations>().All.ToArray()) DeclineInvitation(role, invitation);
            role.Send(new group_challenge_refuse_all_invite_s2c());
        });
        on.Msg<group_challenge_delete_invite_float_c2s>((role, ask) => RequireInvitation(role, ask.roleid).IsNoticeShown = false);
        on.Msg<group_challenge_auto_refuse_all_invite_c2s>(static (role, _) => role.State<GroupInvitations>().RefusesAll = true);
        on.Msg<group_challenge_cancel_auto_refuse_all_invite_c2s>(static (role, _) => role.State<GroupInvitations>().RefusesAll = false);
    }

    /// <summary>
    /// Allows invitations again at each login, even if the player has chosen to refuse them all, since the client also resets this setting at login.
    /// </summary>
    public void OnLogin(Role role) => role.State<GroupInvitations>().RefusesAll = false;

    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        var holds = game.Table<group_challenge_common_proto>().Find(GROUP_CHALLENGE_COMMON_INVITE_TIME_KEY)!.value;
        foreach (var old in role.State<GroupInvitations>().All.Where(invitation => game.Now - invitation.Time >= holds).ToArray()) RemoveInvitation(role, old);
        LetBotInvite(role);
    }

    public void RemoveRole(Role role) => role.State<GroupInvitations>().All.Clear();

    void LetBotInvite(Role role)
    {
        if (!role.Has(FunctionOpenDefine.FUNC_GROUP_CHALLENGE) || !IsOpen || role.State<GroupInvitations>().RefusesAll) return;
        var call = role.Today<BotInvitation>();
        if (call.Time == 0) call.Time = game.Now + FirstInvitationSeconds;
        if (call.HasArrived || game.Now < call.Time || groups.Of(role.Id) is not null) return;
        call.HasArrived = true;
        var bot = BotPlayers.Newcomer(game, [role.Id], role[RoleKey.Level]);
        var entrance = game.Table<group_challenge_entrance_proto>()._table.Where(row => Undertown.HasReachedEntrance(role, row)).Max(static row => row.Number);
        if (!role.IsBlocked(bot)) Receive(role, bot, entrance);
    }

    bool IsOpen => game.Get<Undertown>().IsOpen;

    IEnumerable<gc_invite_range> InvitablePlayers(Role role)
    {
        var group = groups.RequireGroup(role);
        var taken = group.ActiveMembers.Select(static member => member.Role).ToHashSet();
        var entrance = game.Table<group_challenge_entrance_proto>().FindById(group.Entrance)!;
        var friends = role.RelationshipsOf(FriendType.FRIEND).Select(static relationship => relationship.Role).ToHashSet();
        var players = game.Players.Where(id => game.Role(id) is { IsActive: true } player && player.Has(FunctionOpenDefine.FUNC_GROUP_CHALLENGE) && Undertown.HasReachedEntrance(player, entrance));
        var bots = friends.Where(BotPlayers.Is).Concat(Enumerable.Range(game.Today, BotPlayers.Count).Select(static i => BotPlayers.IdOf(i * 7 % BotPlayers.Count)))
            .Distinct().Where(id => BotPlayers.ExistsIn(game, id));
        return players.Concat(bots.Take(MaxInvitableBots)).Where(id => !taken.Contains(id) && !role.IsBlocked(id))
            .Select(id => new gc_invite_range(game.Role(id).Display(), (byte)(friends.Contains(id) ? 1 : 0), 0));
    }

    void Invite(Role role, group_challenge_invite_c2s ask)
    {
        var group = groups.RequireGroup(role);
        Refusal.If(!group.IsTeam || group.Members[0].Role != role.Id || group.CurrentStage != GroupStage.PREPARE || ask.roleids.Length > MaxAtOnce, Refusal.Failed);
        var range = InvitablePlayers(role).Select(static one => one.role.roleid).ToHashSet();
        foreach (var id in ask.roleids.Distinct().Where(range.Contains))
        {
            if (BotPlayers.Is(id)) groups.Invite(group, id);
            else if (game.Role(id).State<GroupInvitations>().RefusesAll) role.Send(new group_challenge_someone_refuse_invite_s2c(game.Role(id).Name));
            else Receive(game.Role(id), role.Id, group.Entrance);
        }
        role.Send(new group_challenge_invite_success_s2c(ask.roleids));
    }

    void Receive(Role role, long from, int entrance)
    {
        // If the player has dismissed an invitation and the sender repeats it within this many seconds, the client does not show a notice again.
        const int soon = 30;
        var all = role.State<GroupInvitations>().All;
        var known = all.Find(invitation => invitation.From == from);
        if (known is not null) all.Remove(known);
        var invitation = new Invitation { From = from, Entrance = entrance, Time = game.Now, IsNoticeShown = known is null or { IsNoticeShown: true } || game.Now - known.Time >= soon };
        all.Add(invitation);
        role.Send(known is not null ? new group_challenge_update_invite_s2c(invitation.ToWire(game)) : new group_challenge_add_invite_s2c(invitation.ToWire(game)));
    }

    static Invitation RequireInvitation(Role role, long from) =>
        role.State<GroupInvitations>().All.Find(invitation => invitation.From == from) ?? throw new Refusal(Refusal.Failed);

    void DeclineInvitation(Role role, Invitation invitation)
    {
        role.State<GroupInvitations>().All.Remove(invitation);
        if (!BotPlayers.Is(invitation.From)) game.Role(invitation.From).Send(new group_challenge_someone_refuse_invite_s2c(role.Name));
    }

    static void RemoveInvitation(Role role, Invitation invitation)
    {
        role.State<GroupInvitations>().All.Remove(invitation);
        role.Send(new group_challenge_delete_invite_s2c(invitation.From));
    }

    /// <summary>Accepts an invitation. If a simulated player has sent it, creates that player's group.</summary>
    void AcceptInvitation(Role role, group_challenge_agree_invite_c2s ask)
    {
        var invitation = RequireInvitation(role, ask.roleid);
        game.Get<Undertown>().CheckEntrance(role, invitation.Entrance);
        var group = BotPlayers.Is(ask.roleid) ? null : groups.Of(ask.roleid);
        Refusal.If(!BotPlayers.Is(ask.roleid) && (group is not { IsTeam: true, CurrentStage: GroupStage.PREPARE, IsFull: false } || group.Find(role.Id) is not null
            // Refuses the request if the sender has changed to another entrance or group since sending the invitation.
            || group.Entrance != invitation.Entrance || group.Members[0].Role != ask.roleid), GroupIsClosed);
        if (groups.Of(role.Id) is { } old) groups.Leave(old, role.Id);
        if (group is null) groups.CreateLedByBot(role, ask.roleid, invitation.Entrance);
        else groups.Join(group, role.Id);
        role.Send(new group_challenge_agree_invite_s2c(ask.roleid));
        RemoveInvitation(role, invitation);
        role.Send(new group_challenge_join_s2c());
    }

    /// <summary>The error code if the group has started without the player, or is full.</summary>
    const int GroupIsClosed = 182;
}
