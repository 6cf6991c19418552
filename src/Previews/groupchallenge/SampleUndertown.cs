/*
 * Builds a group on the server at the stage that a window needs, then waits for the client to
 * reach that stage before asking for the window. The table of windows links both halves: Open
 * creates the group for the listed stage, and Advance compares the client's stage with the same
 * entry. Windows listed with NULL need no group, and Open opens them directly. Open must run
 * before Advance, which is then called again until it returns true.
 */
using GroupStage = Shared.GroupChallengeDefine.Stage;

namespace StandIn;

/// <summary>Takes the player of <see cref="SampleLogin"/> to the Undertown, with a group.</summary>
public sealed class SampleUndertown : IWindowSetup
{
    const int EntranceId = 1, HeroCount = 3;

    static readonly Dictionary<string, GroupStage> windows = new()
    {
        [GROUP_CHALLENGE_ENTRANCE_WND] = GroupStage.NULL, [GROUP_CHALLENGE_INFO_WND] = GroupStage.NULL, [GROUP_CHALLENGE_INVITED_WND] = GroupStage.NULL, [GROUP_CHALLENGE_LOG_WND] = GroupStage.NULL,
        [GROUP_CHALLENGE_PREPARE_WND] = GroupStage.PREPARE, [GROUP_CHALLENGE_APPLY_WND] = GroupStage.PREPARE, [GROUP_MONSTERINFO_WND] = GroupStage.PREPARE, [GROUP_SELFINFO_WND] = GroupStage.PREPARE,
        [GROUP_CHALLENGE_CHOOSE_WND] = GroupStage.CHALLENGE, [GROUP_BATTLE_PREPARE_WND] = GroupStage.CHALLENGE, [GROUP_BATTLE_LOG_WND] = GroupStage.CHALLENGE,
        [GROUP_CHALLENGE_STARTTIP_WND] = GroupStage.CHALLENGE, [GROUP_CHALLENGESELFFIN_WND] = GroupStage.CHALLENGE,
    };

    /// <summary>
    /// Set once Advance has asked for the window, so that later calls wait instead of asking again.
    /// Open clears it for the next window.
    /// </summary>
    bool hasRequested;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public bool CanOpen(string window) => windows.ContainsKey(window);

    public void Prepare(Role role)
    {
        var now = role.Game.Now;
        // Replaces the whole list, so preparing twice still leaves two invitations.
        role.State<GroupInvitations>().All = [new Invitation { From = BotPlayers.IdOf(3), Entrance = 2, Time = now - 40, IsNoticeShown = false },
            new Invitation { From = BotPlayers.IdOf(8), Entrance = EntranceId, Time = now - 200, IsNoticeShown = false }];
    }

    static void AddRecords(Role role)
    {
        // Open runs this for every window, so without this check each call would add the same two
        // records again.
        if (role.State<GroupLog>().Records.Count > 0) return;
        GroupLog.Add(role, CreateRecord(role, 1, role.Game.Now - 86_000, 20));
        GroupLog.Add(role, CreateRecord(role, 2, role.Game.Now - 4_000, 0));
    }

    /// <summary>
    /// The members are the player and the bots number and number + 4, so record 1 has bots 1 and 5.
    /// Marks of 20 give 20 / 20 = 1 as the last value, and marks of 0 give 0.
    /// </summary>
    static gc_record CreateRecord(Role role, int number, int time, int marks)
    {
        var game = role.Game;
        return new gc_record(-number, number, time,
            [.. ((Role[])[role, game.Role(BotPlayers.IdOf(number)), game.Role(BotPlayers.IdOf(number + 4))])
            .Select((member, index) => new gc_record_member(member.Display(), [1, 1, (byte)(index == 1 ? 2 : 1)],
            [.. TeamOf(role, member).Select(static (hero, i) => new gc_record_hero(hero.Display(), HeroCount - i))], 0))], marks, marks / 20);
    }

    /// <summary>
    /// The player brings the first copy of up to three different heroes, and taken has no effect on
    /// that choice. It is passed on for bots only.
    /// </summary>
    static IEnumerable<Combatant> TeamOf(Role role, Role member, params int[] taken) => member == role
        ? Combatant.CopiesOf(role, role).DistinctBy(static hero => hero.Proto).Take(HeroCount) : BotPlayers.Team(member, 1, 5_000, HeroCount, taken: taken);

    public void Open(StandInHost host, string window, string arguments)
    {
        hasRequested = false;
        host.ChangePlayer(AddRecords);
        if (windows[window] != GroupStage.NULL) host.ChangePlayer(role => CreateGroup(role, windows[window]));
        else if (window == GROUP_CHALLENGE_INFO_WND) PopWindowManager.Instance.open(window, [EntranceId]);
        else PopWindowManager.Instance.open(window);
    }

    static void CreateGroup(Role role, GroupStage stage)
    {
        var groups = new UndertownGroups(role.Game);
        // Leaves the group of an earlier call before a new one is created.
        if (groups.Of(role.Id) is { } old) groups.Leave(old, role.Id);
        groups.Create(role, EntranceId, isTeam: true);
        var group = groups.RequireGroup(role);
        groups.Join(group, BotPlayers.IdOf(5));
        if (stage == GroupStage.CHALLENGE) groups.Join(group, BotPlayers.IdOf(9));
        foreach (var member in group.ActiveMembers)
        {
            // Reads group.HeroTypes anew for each member, and sets the heroes before they are sent
            // and the member is marked as ready.
            member.Heroes = [.. TeamOf(role, role.Game.Role(member.Role), group.HeroTypes)];
            groups.SendHeroes(group, member);
            // At PREPARE the bot is ready and the player is not. At CHALLENGE all three members
            // are made ready.
            if (stage == GroupStage.CHALLENGE || member.Role != role.Id) groups.SetReady(group, member, true);
        }
    }

    public bool Advance(string window, string arguments)
    {
        if (PopWindowManager.Instance.IsFullyOpen(window))
            return window != GROUP_CHALLENGE_APPLY_WND || PopWindowManager.Instance.getWndByname(window)!.Node.Child("NormalNode").Active;
        // While the client's stage differs from the table's, each call forces a heartbeat and
        // opens nothing. Windows listed with NULL stop here too, since Open has already opened
        // them.
        if (windows[window] == GroupStage.NULL || Groups.GetGroupChallengeStage() != (int)windows[window])
        {
            if (windows[window] != GroupStage.NULL) Global.httpClietnMgr.ForceHeartBeat();
            return false;
        }
        if (hasRequested) return false;
        hasRequested = true;
        // Uses the first outpost, so the client's list must have been filled by now.
        if (window == GROUP_BATTLE_PREPARE_WND) Groups.send_group_challenge_fight_c2s(Groups.GetOutpostDatas()[0].p_outpostid);
        else if (window == GROUP_BATTLE_LOG_WND) Groups.send_group_challenge_battle_situation_c2s();
        else if (window is GROUP_CHALLENGE_PREPARE_WND or GROUP_CHALLENGE_CHOOSE_WND) Groups.OnGoEnterGroupChallenge(false, 0);
        else PopWindowManager.Instance.open(window);
        return false;
    }
}
