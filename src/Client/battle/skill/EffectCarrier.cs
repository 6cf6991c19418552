namespace Client;

/// <summary>The source of effects in a battle: a buff or a skill.</summary>
public abstract class EffectCarrier(EffectCarrier.CarrierType type)
{
    public enum CarrierType { TYPE_BUFF = 1, TYPE_DEACTIVE_SKILL = 2, TYPE_SKILL = 3, TYPE_SUMMONER_SKILL = 4 }

    public CarrierType p_CarrierType { get; } = type;

    /// <summary>Returns a key that identifies the buff or skill. Buffs with the same ID and caster share a key.</summary>
    public abstract string getKey();
}

public abstract class BaseBattleSkill(BaseSkillData proto, string key, EffectCarrier.CarrierType type) : EffectCarrier(type)
{
    public bool p_isActive { get; } = proto is ActiveSkillData;
    public BaseSkillData p_baseProto { get; } = proto;
    public string p_key { get; } = key;

    public override string getKey() => p_key;
}

/// <summary>
/// The value of an attribute, or a change of this value. For a value, the key is a constant of <see cref="AttrKeyDefine"/>. For a change, the key is
/// a constant of <see cref="AttrEffectDefine"/>.
/// </summary>
public readonly record struct Attr(uint key, long value)
{
    [ForScripts] public bool isEqual(Attr other) => this == other;

    public override string ToString() => $"key - {key},value - {value}";
}
