namespace Client;

/// <summary>A skill that somebody casts in a battle.</summary>
public abstract class BattleActiveSkillData(ActiveSkillData proto, string key, EffectCarrier.CarrierType type) : BaseBattleSkill(proto, key, type)
{
    public ActiveSkillData p_skillProto { get; } = proto;
    /// <summary>Units of the board that this cast has taken.</summary>
    public int p_costunitnums { get; set; }

    public override string ToString() => p_skillProto.ToString();
}

/// <param name="istemp">Made for one cast: not among the fighter's own skills.</param>
public sealed class BattleHeroActiveSkillData(ActiveSkillData proto, long creatureId, bool istemp)
    : BattleActiveSkillData(proto, $"{creatureId}s{proto.m_skillId}", CarrierType.TYPE_SKILL)
{
    public bool IsTemp { get; } = istemp;
}

/// <summary>A skill of a fighter that is simply there.</summary>
public sealed class BattleDeActiveSkillData(BeActiveSkillData proto, long creatureId)
    : BaseBattleSkill(proto, $"{creatureId}s{proto.m_skillId}", CarrierType.TYPE_DEACTIVE_SKILL)
{
    public BeActiveSkillData p_skillProto { get; } = proto;
    public long p_creatureId { get; } = creatureId;
}
