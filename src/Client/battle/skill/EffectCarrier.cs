namespace Client;

/// <summary>What brings effects into a battle: a state, or a skill.</summary>
public abstract class EffectCarrier(EffectCarrier.CarrierType type)
{
    public enum CarrierType { TYPE_BUFF = 1, TYPE_DEACTIVE_SKILL = 2, TYPE_SKILL = 3, TYPE_SUMMONER_SKILL = 4 }

    public CarrierType p_CarrierType { get; } = type;

    /// <summary>The same for all that come from the same source.</summary>
    public abstract string getKey();
}

/// <summary>A skill in the hands of somebody who fights.</summary>
public abstract class BaseBattleSkill(BaseSkillData proto, string key, EffectCarrier.CarrierType type) : EffectCarrier(type)
{
    public bool p_isActive { get; } = proto is ActiveSkillData;
    public BaseSkillData p_baseProto { get; } = proto;
    public string p_key { get; } = key;

    public override string getKey() => p_key;
}

/// <summary>A change of an attribute. Contributions name it as <see cref="AttrEffectDefine"/> does, results as <see cref="AttrKeyDefine"/>.</summary>
public readonly record struct Attr(uint key, long value)
{
    [ForScripts] public bool isEqual(Attr other) => this == other;

    public override string ToString() => $"key - {key},value - {value}";
}
