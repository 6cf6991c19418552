using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Compares a client that was running during an event with a client that logs in afterwards. Both must have the same data. Run with "--long".
/// </summary>
public sealed class ClientStateTests
{
    /// <summary>Values in which the two clients may differ, since they are temporary or not used any more.</summary>
    static readonly string[] ignoredValues =
    [
        // Data that a running client keeps, but a new client does not receive: heroes that the player no longer has, and the speciality that was
        // chosen last.
        "FavorManager.m_data.m_list", "SkillManager.m_allSkillData", "HeroUpManager.specialdata",
        // Data that a running client keeps, but a new client does not receive: things that are over, such as a hunt, a group, a boss or the last
        // battle.
        "GuildManager.m_data.p_hunt_end", "GroupChallengeManager.m_data.p_prepare_data", "ExpeditionManager.m_data.p_cur_site", "ZombieBossManager.m_data.p_zombieboss.p_total_time",
        "BattleManager.m_last_battle_type", "AutoBenefitManager.m_flyoutTimeNodes", "CollectManager.m_data.p_last_recv_timestamp",
        // m_dataDict[5002] is a copy of a player's name, which may be out of date. p_toname is the name that a mail's recipient had when the mail
        // arrived.
        "m_dataDict[5002]", "p_toname",
        // The level and the hearts that friends had when their gifts arrived.
        "FriendManager.m_data.m_receivelist",
        // The last page of the guest list shows the name of any player with access to it. The two clients may show different names.
        "RecruitManager.m_data.p_list has {p_type:3",
    ];

    public static TheoryData<string, bool> Interruptions
    {
        get
        {
            TheoryData<string, bool> all = [];
            foreach (var what in Interruption.All.Where(static one => !one.Value.EndsSession).Select(static one => one.Key).Prepend(""))
                foreach (var ends in (bool[])[false, true]) all.Add(what, ends);
            return all;
        }
    }

    sealed class Visit(TestWorld home) : ServedBattleFixture(home.Servers, () =>
        SampleLogin.Enter(home.Captain.Uid, home.Captain.RoleId, home.Servers.Host.Ports.Web, home.Servers.Host.Server.Secrets.LoginPassword))
    {
        public void Ask(base_message? request)
        {
            if (request is null) Global.httpClietnMgr.ForceHeartBeat();
            else NetWorkManager.Instance.SendMsg(request, isLock: true, needKey: true);
            World.Run(10);
            SpinUntil(static () => !WebCall.HasActiveRequests && !NetWorkManager.Instance.IsWaiting, "nobody answers");
            World.Run(30);
        }

        public HashSet<string> CaptureState()
        {
            PopWindowManager.Instance.hideAll();
            Ask(null);
            Ask(null);
            return ClientState.Now();
        }

        public string ErrorText => string.Join('\n', Errors);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(Interruptions))]
    public async Task Running_client_has_the_same_state_as_a_new_one(string what, bool ends)
    {
        Global.isSessionOpen = false;
        await using var home = await TestWorld.Create();
        // Leaves out the activity that deletes the role, since the role would be gone after a week.
        var ventures = OngoingActivity.All.Where(static each => each.Key != "farewell" && each.Value is { LeavesTown: false, LeavesGuild: false }).Select(static each => each.Value).ToArray();
        foreach (var venture in ventures) await venture.Begin(home);
        HashSet<string> there, newcomer, other;
        string faults;
        using (var visit = new Visit(home))
        {
            home.SendThroughClient = visit.Ask;
            if (Interruption.All.TryGetValue(what, out var accident)) await accident.Trigger(home);
            if (ends) foreach (var venture in ventures) await venture.End(home);
            there = visit.CaptureState();
            faults = visit.ErrorText;
        }
        home.SendThroughClient = null;
        using (var visit = new Visit(home)) newcomer = visit.CaptureState();
        // Logs in again a second later, to find values that depend on when the client was started, such as timers. They are not compared.
        Thread.Sleep(1000);
        using (var visit = new Visit(home)) other = visit.CaptureState();
        // Ignores the data of a guild that the player has left. The running client still has it, but a new client does not request it.
        if (newcomer.Contains("GuildManager.m_data.p_guildid = 0"))
            foreach (var lines in (HashSet<string>[])[there, newcomer])
                lines.RemoveWhere(static line => line.StartsWith("GuildManager.m_data.", StringComparison.Ordinal));
        HashSet<string> vague = [.. newcomer.Except(other).Concat(other.Except(newcomer)).Select(Subject)];
        string[] different = [.. there.Except(newcomer).Select(static line => $"- {line}").Concat(newcomer.Except(there).Select(static line => $"+ {line}"))
            .Where(line => Subject(line[2..]) is var subject && !vague.Contains(subject) && !ignoredValues.Any(line.Contains)).OrderBy(static line => line[2..])];
        Assert.True(faults.Length == 0 && different.Length == 0, $"{faults}\n{string.Join('\n', different)}");
    }

    static string Subject(string line) => line.Split(" = ")[0].Split(" has ")[0];
}
