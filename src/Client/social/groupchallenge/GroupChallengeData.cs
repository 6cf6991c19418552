/*
 * Holds the client's copy of the group challenge state and changes it as server messages arrive.
 * An init or reinit message replaces everything, while the other methods change one part: the
 * activity, the group, the stage, the invitations, the records or the shop purchases. Invitations
 * are found by the inviting player's role ID, records by group ID and purchases by shop ID. The
 * group, activity and stage setters are shared by the full and the partial updates, so both follow
 * the same path.
 */
using static Shared.GroupChallengeDefine;

namespace Client;

/// <summary>The player's group in Undertown, invitations to other groups, and the results of earlier groups.</summary>
public sealed class GroupChallengeData
{
    const byte RunningTag = 1, TeamMode = 1;

    /// <summary>
    /// Both are started from the seconds left that the server sends, and are replaced whenever a
    /// new value arrives.
    /// </summary>
    Countdown activity, stage;
    int m_groupid;

    public byte p_act_tag { get; private set; }
    public int p_entrance { get; private set; }
    /// <summary>The type of the group. 1 for a team with a leader, other values for players whom the server has brought together.</summary>
    public byte p_group_mode { get; private set; }
    public byte p_stage { get; private set; }
    public GCPrepareStageData p_prepare_data { get; } = new();
    public GCChallengeStage p_challenge_data { get; } = new();
    public List<GCRecordVo> p_records { get; } = [];
    /// <summary>The outposts in the order in which they are shown, as IDs of rows in group_challenge_outpost_proto.</summary>
    public List<int> p_outpost_range_ids { get; } = [];
    public List<GCInviteVo> p_invite_list { get; } = [];
    public List<gc_mall_bought> p_mall_list { get; } = [];

    public void InitData(group_challenge_init_s2c msg) => _initData(msg.act_tag, msg.act_left_sec, msg.groupid, msg.entrance, msg.group_mode, msg.stage, msg.stage_left_sec,
        msg.prepare_data, msg.challenge_data, msg.records, msg.outpost_range_ids, msg.invite_list, msg.bought_list);

    /// <summary>
    /// Takes the same path as the first message, so nothing from before survives: lists are
    /// refilled, not merged.
    /// </summary>
    public void ReInitData(group_challenge_reinit_s2c msg) => InitData(msg);

    void _initData(byte act_tag, int act_left_sec, int groupid, int entrance, byte group_mode, byte stage, int stage_left_sec,
        gc_prepare_stage prepare, gc_challenge_stage challenge, gc_record[] records, int[] outposts, gc_invite[] invites, gc_mall_bought[] bought)
    {
        SetActivity(act_tag, act_left_sec);
        SetGroup(groupid, entrance, group_mode);
        SetStage(stage, stage_left_sec);
        p_prepare_data.UpdatePrepareStageData(prepare);
        p_challenge_data.UpdateChallengeStage(challenge);
        Fill(p_records, records.Select(static record => new GCRecordVo(record)));
        Fill(p_outpost_range_ids, outposts);
        Fill(p_invite_list, invites.Select(static invite => new GCInviteVo(invite)));
        Fill(p_mall_list, bought);
    }

    /// <summary>
    /// Sets the activity and the outposts only. The group, stage, invitations and records stay as
    /// they are.
    /// </summary>
    public void UpdateOnActivityStart(group_challenge_activity_start_s2c msg)
    {
        SetActivity(msg.act_tag, msg.act_left_sec);
        Fill(p_outpost_range_ids, msg.outpost_range_ids);
    }

    /// <summary>
    /// The end of the activity does not clear the group or stage, so GetIsInGroupChallenge can
    /// still be true when GetIsInActivity is false.
    /// </summary>
    public void UpdateOnActivityEnd(group_challenge_activity_end_s2c msg) => SetActivity(msg.act_tag, msg.act_left_sec);

    public bool GetIsInActivity() => p_act_tag == RunningTag;
    public int GetActivityLeftTime() => activity.Value;

    public void UpdateEntrance(group_challenge_update_entrance_s2c msg) => SetGroup(msg.groupid, msg.entrance, msg.group_mode);
    public void UpdateStage(group_challenge_update_stage_s2c msg) => SetStage(msg.stage, msg.stage_left_sec);

    /// <summary>The ID of the player's group, or 0. The setter also clears the team's chat if the player has left the group.</summary>
    public int GroupId
    {
        get => m_groupid;
        private set
        {
            // Called after the field is written, so that the chat sees the new ID. It runs on
            // every assignment, even if the ID is unchanged.
            m_groupid = value;
            ChatManager.Instance.updateTeamData();
        }
    }

    public bool GetIsInGroupTeamMode() => p_group_mode == TeamMode;
    public int GetStageLeftTime() => stage.Value;
    public bool GetIsInGroupChallenge() => p_stage != (byte)Stage.NULL;
    /// <summary>
    /// The leader stored in the preparation data counts only in team mode. A matched group has no
    /// leader here.
    /// </summary>
    public bool GetIsLeaderInGroupTeam() => GetIsInGroupTeamMode() && p_prepare_data.GetIsLeaderInGroupTeam();

    public void AddInvite(gc_invite invite) => p_invite_list.Add(new GCInviteVo(invite));
    /// <summary>
    /// An update for an unknown role is ignored. It does not add an invitation.
    /// </summary>
    public void UpdateInvite(gc_invite invite) => GetInviteData(invite.role.roleid)?.UpdateData(invite);

    public void DeleteInvite(long roleId)
    {
        if (GetInviteData(roleId) is { } invite) p_invite_list.Remove(invite);
    }

    public void DeleteAllInvited() => p_invite_list.Clear();
    public GCInviteVo? GetInviteData(long roleId) => p_invite_list.Find(invite => invite.p_role.roleid == roleId);

    /// <summary>
    /// Updates the record if the group is already known, so that a repeated message does not create
    /// a second one. UpdateRecord, by contrast, ignores unknown groups.
    /// </summary>
    public void addRecord(gc_record record)
    {
        if (FindRecord(record.groupid) is { } known) known.UpdateData(record);
        else p_records.Add(new GCRecordVo(record));
    }

    public void UpdateRecord(gc_record record) => FindRecord(record.groupid)?.UpdateData(record);
    public void deleteRecord(int groupid) => p_records.RemoveAll(record => record.p_groupid == groupid);
    public void UpdateLogData(int groupid, int group_point, int goodwill) => FindRecord(groupid)?.UpdateLogData(groupid, group_point, goodwill);

    public void UpdateMall(gc_mall_bought entry)
    {
        // The number from the server is a total and replaces the old one: if 2 is stored and 3
        // arrives, the result is 3, not 5.
        if (p_mall_list.Find(known => known.id == entry.id) is { } known) known.bought_times = entry.bought_times;
        else p_mall_list.Add(entry);
    }

    public void ClearMall() => p_mall_list.Clear();
    /// <summary>
    /// A shop item without an entry has not been bought yet, which gives 0.
    /// </summary>
    public int GetHadBoughtTimes(int mallId) => p_mall_list.Find(entry => entry.id == mallId)?.bought_times ?? 0;

    public GCRecordVo? FindRecord(int groupid) => p_records.Find(record => record.p_groupid == groupid);

    void SetActivity(byte tag, int seconds) => (p_act_tag, activity) = (tag, new Countdown(seconds));
    void SetGroup(int groupid, int entrance, byte mode)
    {
        // The setter updates the chat at once, so during that call the entrance and mode still
        // have their previous values.
        GroupId = groupid;
        p_entrance = entrance;
        p_group_mode = mode;
    }
    void SetStage(byte value, int seconds) => (p_stage, stage) = (value, new Countdown(seconds));

    /// <summary>
    /// Keeps the same list object, so references to it remain valid. The items must not be a lazy
    /// query over the list itself, because the list is cleared before they are read.
    /// </summary>
    static void Fill<T>(List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
