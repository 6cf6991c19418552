namespace Client;

/// <summary>The results of a group in Undertown, with the rewards that the player has not claimed yet.</summary>
public sealed class GCRecordVo
{
    public GCRecordVo(gc_record msg) => UpdateData(msg);

    public int p_groupid { get; private set; }
    public int p_entrance { get; private set; }
    /// <summary>The time at which the group ended. 0 while the group is active.</summary>
    public int p_timestamp { get; private set; }
    public List<GCRecordMemberVo> p_members { get; private set; } = [];
    public int p_group_point { get; private set; }
    public int p_goodwill { get; private set; }

    public bool HasReward => p_group_point > 0 || p_goodwill > 0;

    /// <summary>
    /// Whether the record holds fewer Team Marks than the player's victories are worth. Either there were none because of the daily limit, or the
    /// player has already claimed them.
    /// </summary>
    public bool HasUnpaidVictories =>
        p_group_point < GroupChallengeDefine.MarksPerVictory(group_challenge_common_proto.Instance, p_entrance) * (p_members.Find(static member => member.IsSelf)?.Victories ?? 0);

    public void UpdateData(gc_record msg)
    {
        p_groupid = msg.groupid;
        p_entrance = msg.entrance;
        p_timestamp = msg.timestamp;
        p_group_point = msg.group_point;
        p_goodwill = msg.goodwill;
        p_members = [.. msg.members.Select(static member => new GCRecordMemberVo(member))];
    }

    public void UpdateLogData(int groupid, int group_point, int goodwill)
    {
        if (groupid == p_groupid) (p_group_point, p_goodwill) = (group_point, goodwill);
    }
}

public sealed class GCRecordMemberVo(gc_record_member msg)
{
    const byte Friend = 1;

    public display_role p_role { get; } = msg.role;
    /// <summary>For each outpost, the result of the member's battle: 0 for not fought, 1 for won, and other values for lost.</summary>
    public List<byte> p_battle_result { get; } = [.. msg.battle_result];
    public List<GCRecordHeroVo> p_heros { get; } = [.. msg.heros.Select(static hero => new GCRecordHeroVo(hero))];
    public byte p_friend_tag { get; } = msg.friend_tag;

    public int Victories => p_battle_result.Count(static result => result == GroupResult.Won);
    public bool IsFriend => p_friend_tag == Friend;
    public bool IsSelf => MainCharManager.Instance.getIsSelf(p_role.roleid);
}

/// <summary>
/// A hero in the record of a group challenge. <see cref="p_group_point"/> is the number of victories in which this hero has fought.
/// </summary>
public sealed class GCRecordHeroVo(gc_record_hero msg)
{
    public display_hero p_ori_hero { get; } = msg.ori_hero;
    public int p_group_point { get; } = msg.group_point;
}
