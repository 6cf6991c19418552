/*
 * Wraps the skills of a team's commander for battle, with keys built from team and skill, so that
 * skill 20 of team 1 becomes "1sa20" if active and "1sd20" if passive.
 */
namespace Client;

public sealed class BattleSummonerActiveSkill(ActiveSkillData proto, int teamIndex) : BattleActiveSkillData(proto, $"{teamIndex}sa{proto.m_skillId}", CarrierType.TYPE_SUMMONER_SKILL)
{
    /// <summary>
    /// Nothing here resets it, so one object allows a single use.
    /// </summary>
    bool p_ishadCast;

    public BattleSummonerActiveSkill(int skillId, int teamIndex) : this(ActiveSkillData.Of(skillId), teamIndex) { }

    public bool getIsCanUse() => !p_ishadCast;
    public void setUsed() => p_ishadCast = true;
}

public sealed class BattleSummonerDeActiveSkill(BeActiveSkillData proto, int teamIndex) : BaseBattleSkill(proto, $"{teamIndex}sd{proto.m_skillId}", CarrierType.TYPE_DEACTIVE_SKILL)
{
    public BeActiveSkillData p_skillProto { get; } = proto;
    public bool IsForOwnTeam => p_skillProto.p_deactiveType is SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA or SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA_WITHOUT_CLEAR;

    public override string ToString() => p_key;
}
