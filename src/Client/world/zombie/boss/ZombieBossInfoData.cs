namespace Client;

public sealed class ZombieBossMemberVo(zombie_boss_member msg)
{
    const int Yes = 1;

    public display_role p_role { get; } = msg.role;
    /// <summary>1 if this participant is the player whose town the boss attacks.</summary>
    public byte p_fighter_tag { get; } = msg.fighter_tag;
    public byte p_fight_times { get; private set; } = msg.fight_times;
    public long p_total_damage { get; private set; } = msg.total_damage;
    public byte p_combat_tag { get; private set; } = msg.combat_tag;

    public bool IsFinder => p_fighter_tag == Yes;

    public void UpdateMemberHurt(byte fight_times, long total_damage, byte combat_tag)
    {
        p_fight_times = fight_times;
        p_total_damage = total_damage;
        p_combat_tag = combat_tag;
    }
    public void UpdateMemberCombatTag(byte tag) => p_combat_tag = tag;
    public bool GetIsInComBat() => p_combat_tag == Yes;
}

/// <summary>A boss and all players who fight it, in the order in which the servers list them.</summary>
public sealed class ZombieBossInfoData(zombie_boss_info_s2c msg)
{
    const int Yes = 1;

    public ZombieBossVo p_bossdata { get; } = new(msg.boss);
    public List<ZombieBossMemberVo> p_members { get; } = [.. msg.members.Select(static member => new ZombieBossMemberVo(member))];
    public byte p_rewards_tag { get; private set; } = msg.rewards_tag;
    public byte p_helped_tag { get; private set; } = msg.helped_tag;

    ZombieBossMemberVo? Finder => p_members.Find(static member => member.IsFinder);

    public List<ZombieBossMemberVo> GetOrderMembers() => p_members;
    public ZombieBossMemberVo? GetMemberByRoleId(long roleid) => p_members.Find(member => member.p_role.roleid == roleid);

    public bool GetIsHadHelped() => p_helped_tag == Yes;
    public void UpdateHelpedTag(byte tag) => p_helped_tag = tag;
    public bool GetIsCanGetReward() => p_rewards_tag == Yes;
    public void SetHadRecvedReward() => p_rewards_tag = 0;

    public void UpdateMemberHureBoss(zombie_boss_member_hurt_boss_s2c msg)
    {
        var isBlow = !p_bossdata.GetIsBossBeKill() && msg.hp < 1;
        p_bossdata.UpdateHp(msg.hp);
        GetMemberByRoleId(msg.roleid)?.UpdateMemberHurt(msg.fight_times, msg.total_damage, msg.combat_tag);
        // When the boss dies, the player can claim a reward if the boss attacked the player's own town, or if the player has damaged the boss.
        if (isBlow && p_members.Exists(static member => MainCharManager.Instance.getIsSelf(member.p_role.roleid) && (member.IsFinder || member.p_total_damage > 0)))
            p_rewards_tag = Yes;
    }

    public void UpdateMemberCombatTag(zombie_boss_update_member_combat_tag_s2c msg) => GetMemberByRoleId(msg.roleid)?.UpdateMemberCombatTag(msg.combat_tag);

    public ZombieBossMemberVo AddMemberData(zombie_boss_add_member_s2c msg)
    {
        var member = new ZombieBossMemberVo(msg.member);
        p_members.Add(member);
        return member;
    }

    public ZombieBossMemberVo? RemoveMemberData(long roleid)
    {
        var removed = GetMemberByRoleId(roleid);
        if (removed is not null) p_members.Remove(removed);
        return removed;
    }

    public bool GetIsSelfBoss() => Finder is { } finder && MainCharManager.Instance.getIsSelf(finder.p_role.roleid);
    public long GetBossWonId() => Finder?.p_role.roleid ?? 0;
}
