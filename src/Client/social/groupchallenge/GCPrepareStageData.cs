namespace Client;

/// <summary>The members of the group, and the heroes that they have brought. If the group has a leader, the leader comes first.</summary>
public sealed class GCPrepareStageData
{
    readonly List<GCGroupMemberVo> p_members = [];
    Countdown self;

    public byte p_is_in_prepare_cd { get; private set; }

    public void UpdatePrepareStageData(gc_prepare_stage msg)
    {
        p_members.Clear();
        p_members.AddRange(msg.members.Select(static member => new GCGroupMemberVo(member)));
        UpdatePrepareSelfCd(msg.is_in_prepare_cd, msg.prepare_self_cd);
    }

    public void AddMember(gc_group_member member) => p_members.Add(new GCGroupMemberVo(member));
    public void UpdateMemberHeros(long roleId, display_hero[] heros) => FindMember(roleId)?.UpdateMemberHeros(heros);
    public void UpdatReadyTag(long roleId, byte ready_tag) => FindMember(roleId)?.UpdatReadyTag(ready_tag);

    public void DeleteMember(long roleId)
    {
        if (FindMember(roleId) is { } member) p_members.Remove(member);
    }

    public void UpdatePrepareSelfCd(byte is_in_prepare_cd, int prepare_self_cd) =>
        (p_is_in_prepare_cd, self) = (is_in_prepare_cd, new Countdown(prepare_self_cd));

    public bool GetIsLeaderInGroupTeam() => p_members is [var first, ..] && first.GetIsSelf();
    public bool GetIsSelfReadyInGroupTeam() => p_members.Find(static member => member.GetIsSelf())?.GetIsReady() == true;
    public List<GCGroupMemberVo> GetAllMembers() => p_members;
    /// <summary>Returns how many seconds the player has left to confirm that they are ready.</summary>
    public int GetSelfReadyLeftTime() => self.Value;

    GCGroupMemberVo? FindMember(long roleId) => p_members.Find(member => member.p_role.roleid == roleId);
}

/// <summary>A member of the group, and the heroes that this member has brought. All members can use these heroes.</summary>
public sealed class GCGroupMemberVo(gc_group_member msg)
{
    const byte ReadyTag = 1;

    public display_role p_role { get; } = msg.role;
    public List<display_hero> p_heros { get; } = [.. msg.heros];
    public byte p_ready_tag { get; private set; } = msg.ready_tag;

    public void UpdateMemberHeros(display_hero[] heros)
    {
        p_heros.Clear();
        p_heros.AddRange(heros);
    }

    public void UpdatReadyTag(byte ready_tag) => p_ready_tag = ready_tag;
    public bool GetIsReady() => p_ready_tag == ReadyTag;
    public bool GetIsSelf() => MainCharManager.Instance.getIsSelf(p_role.roleid);
}
