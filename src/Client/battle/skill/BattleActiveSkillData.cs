namespace Client;

public abstract class BattleActiveSkillData(ActiveSkillData proto, string key, EffectCarrier.CarrierType type) : BaseBattleSkill(proto, key, type)
{
    public ActiveSkillData p_skillProto { get; } = proto;
    public int p_costunitnums { get; set; }

    public override string ToString() => p_skillProto.ToString();
}

/// <param name="istemp">Whether the skill was made for one cast and is not one of the fighter's own.</param>
public sealed class BattleHeroActiveSkillData(ActiveSkillData proto, long creatureId, bool istemp)
    : BattleActiveSkillData(proto, $"{creatureId}s{proto.m_skillId}", CarrierType.TYPE_SKILL)
{
    public bool IsTemp { get; } = istemp;
}

public sealed class BattleDeActiveSkillData(BeActiveSkillData proto, long creatureId)
    : BaseBattleSkill(proto, $"{creatureId}s{proto.m_skillId}", CarrierType.TYPE_DEACTIVE_SKILL)
{
    public BeActiveSkillData p_skillProto { get; } = proto;
    public long p_creatureId { get; } = creatureId;
}
