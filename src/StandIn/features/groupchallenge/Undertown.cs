using static Shared.GroupChallengeDefine;
using GroupStage = Shared.GroupChallengeDefine.Stage;

namespace StandIn;

/// <summary>
/// The Undertown, a game mode for groups of three players. Each player brings three heroes, and all fight the same three outposts. No timer runs on
/// the server. Instead, each request of a member updates the group.
/// </summary>
public sealed class Undertown(Game game) : IFeature, IChatGroup
{
    const int ActivityRow = 4, OutpostsPerDay = 3;
    const byte Open = 1, Closed = 0;

    readonly UndertownGroups groups = new(game);

    public ChatChannelType Channel => ChatChannelType.TEAM;

    public IReadOnlyCollection<long> Members(Role role) => [.. groups.Of(role.Id)?.ActiveMembers.Select(static member => member.Role) ?? []];

    /// <summary>Whether the Undertown was open when the client was last notified, and on which day.</summary>
    [SavedAs("Doors")]
    public sealed class SentOpenState
    {
        [JsonPropertyName("WereOpen")] public bool WasOpen;
        public int Day;
    }

    public void Register(Routes on)
    {
        on.Msg<group_challenge_create_c2s>((role, ask) => Enter(role, ask.entrance, ask.is_force, () => groups.Create(role, ask.entrance, isTeam: true),
            new group_challenge_create_success_s2c(ask.entrance)));
        on.Msg<group_challenge_auto_match_c2s>((role, ask) =>
            Enter(role, ask.entrance, ask.is_force, () => groups.Match(role, ask.entrance), new group_challenge_auto_match_success_s2c(ask.entrance)));
        on.Msg<group_challenge_devote_hero_c2s>((role, ask) => AddHero(role, ask.heroid));
        on.Msg<group_challenge_cancel_devote_hero_c2s>((role, ask) => RemoveHero(role, ask.heroid));
        on.Msg<group_challenge_ready_c2s>((role, _) => MarkReady(role, true));
        on.Msg<group_challenge_cancel_ready_c2s>((role, _) => MarkReady(role, false));
        on.Msg<group_challenge_quit_c2s>((role, _) =>
        {
            groups.Leave(groups.RequireGroup(role), role.Id);
            role.Send(new group_challenge_quit_success_s2c());
        });
        on.Msg<group_challenge_kick_c2s>(Expel);
        on.Msg<group_challenge_disband_c2s>(Disband);
    }

    public void OnLogin(Role role)
    {
        var (group, doors) = (groups.Of(role.Id), role.State<SentOpenState>());
        (doors.WasOpen, doors.Day) = (IsOpen, UndertownDay);
        // Marks records as finished if their group no longer exists. Otherwise, the player could never claim their rewards.
        foreach (var lost in role.State<GroupLog>().Records.Where(record => record.timestamp == 0 && record.groupid != group?.Id)) lost.timestamp = game.Now;
        role.Send(new group_challenge_init_s2c(IsOpen ? Open : Closed, Left, group?.Id ?? 0, group?.Entrance ?? 0, (byte)(group?.IsTeam == true ? 1 : 0),
            group?.Stage ?? 0, Math.Max(0, (group?.PhaseEndTime ?? 0) - game.Now),
            groups.PrepareStageFor(group, role.Id), groups.ChallengeStageFor(group, role.Id), [.. role.State<GroupLog>().Records], Outposts(game),
            [.. role.State<GroupInvitations>().All.Select(invite => invite.ToWire(game))],
            [.. role.Today<MarkGoods>().Counts.Select(static sold => new gc_mall_bought(sold.Key, sold.Value))]));
    }

    /// <summary>Updates the role's group. If the Undertown has closed, ends the group before the client is notified of the closing.</summary>
    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        if (groups.Of(role.Id) is { } group)
        {
            if (IsOpen) groups.UpdateGroup(group);
            else groups.End(group, new group_challenge_disband_s2c());
        }
        var doors = role.State<SentOpenState>();
        if ((doors.WasOpen, doors.Day) == (IsOpen, UndertownDay)) return;
        (doors.WasOpen, doors.Day) = (IsOpen, UndertownDay);
        role.Send(IsOpen ? new group_challenge_activity_start_s2c(Open, Left, Outposts(game)) : new group_challenge_activity_end_s2c(Closed, 0));
    }

    public void RemoveRole(Role role)
    {
        if (groups.Of(role.Id) is { } group) groups.Leave(group, role.Id);
    }

    static activity_protoItem Row(Game game) => game.Table<activity_proto>().FindById(ActivityRow)!;

    static int SecondsSinceOpening(Game game) => (game.LocalTime - Row(game).time[0].list[0] * Season.Hour) % Season.Day;

    public bool IsOpen => SecondsSinceOpening(game) < Row(game).duration;

    int Left => IsOpen ? game.RealSecondsOf(Row(game).duration - SecondsSinceOpening(game)) : 0;

    /// <summary>A new day begins when the Undertown opens, not at midnight.</summary>
    int UndertownDay => (game.LocalTime - SecondsSinceOpening(game)) / Season.Day;

    /// <summary>The outposts of the day: rows of group_challenge_outpost_proto.</summary>
    internal static int[] Outposts(Game game)
    {
        int[] all = [.. game.Table<group_challenge_outpost_proto>()._table.Select(static row => row.Number)];
        var first = (game.LocalTime - SecondsSinceOpening(game)) / Season.Day * OutpostsPerDay;
        return [.. Enumerable.Range(first, Math.Min(OutpostsPerDay, all.Length)).Select(i => all[i % all.Length])];
    }

    void Enter(Role role, int entrance, byte force, Action join, base_message done)
    {
        CheckEntrance(role, entrance);
        if (groups.Of(role.Id) is { } old)
        {
            Refusal.If(force != (byte)ChallengeStartType.FORCE, Refusal.Failed);
            groups.Leave(old, role.Id);
        }
        join();
        role.Send(done);
    }

    /// <summary>Refuses the request if the Undertown is closed, or if the player's story has not reached this entrance.</summary>
    internal void CheckEntrance(Role role, int entrance)
    {
        role.Needs(FunctionOpenDefine.FUNC_GROUP_CHALLENGE);
        Refusal.If(!IsOpen, Refusal.TooEarly);
        var row = game.Table<group_challenge_entrance_proto>().GetOrRefuse(entrance);
        Refusal.If(!HasReachedEntrance(role, row), Refusal.TooEarly);
    }

    /// <summary>Stage 0 means that the whole story is finished.</summary>
    internal static bool HasReachedEntrance(Role role, group_challenge_entrance_protoItem door) =>
        role.State<Story>() is var story && (story.Stage == 0 || story.LastCompletedStage >= door.need_steptask);

    (Group Group, GroupMember Member) GatheringGroupOf(Role role)
    {
        var group = groups.RequireGroup(role);
        Refusal.If(group.CurrentStage != GroupStage.PREPARE, Refusal.Failed);
        return (group, group.Find(role.Id)!);
    }

    int MaxHeroes => game.Table<group_challenge_common_proto>().Find(GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY)!.value;

    void AddHero(Role role, long hero)
    {
        var (group, member) = GatheringGroupOf(role);
        var copy = Combatant.CopyOf(role, role.Hero(hero));
        Refusal.If(member.IsReady || member.Heroes.Count >= MaxHeroes || member.Heroes.Exists(other => other.Proto == copy.Proto), Refusal.Failed);
        member.Heroes.Add(copy);
        groups.SendHeroes(group, member);
        role.Send(new group_challenge_devote_hero_success_s2c(hero));
    }

    void RemoveHero(Role role, long hero)
    {
        var (group, member) = GatheringGroupOf(role);
        Refusal.If(member.IsReady || member.Heroes.RemoveAll(brought => brought.Id == hero) == 0, Refusal.Failed);
        groups.SendHeroes(group, member);
        role.Send(new group_challenge_cancel_devote_hero_s2c(hero));
    }

    /// <summary>Members cannot be ready while they could still bring more heroes.</summary>
    void MarkReady(Role role, bool isReady)
    {
        var (group, member) = GatheringGroupOf(role);
        Refusal.If(isReady && member.Heroes.Count < Math.Min(MaxHeroes, role.Company.Heroes.DistinctBy(static hero => hero.Proto).Count()), TooFewHeroesError);
        // Copies the heroes again, with their current equipment. Since the first copy, the player may have moved a robot from one chosen hero to
        // another. Without a new copy, both heroes would have the robot.
        if (isReady)
            member.Heroes = member.Heroes.ConvertAll(brought => role.Company.Heroes.Find(own => own.Id == brought.Id) is { } own ? Combatant.CopyOf(role, own) : brought);
        groups.SetReady(group, member, isReady);
        role.Send(isReady ? new group_challenge_ready_s2c() : new group_challenge_cancel_ready_s2c());
        groups.UpdateGroup(group);
    }

    const int TooFewHeroesError = 181;

    Group LedGroup(Role role)
    {
        var group = groups.RequireGroup(role);
        Refusal.If(!group.IsTeam || group.Members[0].Role != role.Id || group.CurrentStage == GroupStage.CHALLENGE, Refusal.Failed);
        return group;
    }

    void Expel(Role role, group_challenge_kick_c2s ask)
    {
        var group = LedGroup(role);
        Refusal.If(ask.roleid == role.Id || group.Find(ask.roleid) is null, Refusal.Failed);
        groups.Expel(group, ask.roleid, BeKickOutReason.BY_LEADER);
        role.Send(new group_challenge_kick_success_s2c(ask.roleid));
    }

    void Disband(Role role, group_challenge_disband_c2s ask)
    {
        groups.End(LedGroup(role), new group_challenge_disband_s2c());
        role.Send(new group_challenge_disband_success_s2c());
    }
}
