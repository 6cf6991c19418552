using static Client.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

// Amounts that are added to or subtracted from a hit after all factors.

[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEADD)]
public sealed partial class BattleEffectDamageValueAdd
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>Lowers the owner's fixed damage reduction.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEDEC)]
public sealed partial class BattleEffectDamageValueDec
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>Adds a share of the owner's attack to the damage, by chance.</summary>
[EffectKind(SPELL_EFFECT_DAMAGE_ADDITIONAL_BY_POWER)]
public sealed partial class BattleEffectDamageAdditionalByPower
{
    public override int get_value(object?[] args) => Roll() > Arg(0) ? 0 : p_creature.getPower() * Arg(1) * Level / Whole;
}

/// <summary>Adds a share of the remaining value of one of the target's buffs to the damage.</summary>
[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_BUFF_CAPACITY)]
public sealed partial class BattleEffectFixDamageByBuffCapacity
{
    public override int get_value(object?[] args) => (int)((((BattleBaseController)args[0]!).p_buffMgr.getBuffById(Arg(0))?.getDecDurationValue() ?? 0) * Arg(1) / Whole);
}

[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_SELF_HP)]
public sealed partial class BattleEffectFixDamageBySelfHp
{
    public override int get_value(object?[] args) => (int)(Self.p_data.getCurHp() * Arg(0) / Whole);
}

[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_SELFSHIELD)]
public sealed partial class BattleEffectFixDamageBySelfShield
{
    public override int get_value(object?[] args) => (int)(OwnShields(Self).Sum(shield => shield.getDecDurationValue()) * Arg(0) / Whole);
}

/// <summary>Raises the owner's fixed damage reduction by a share of the owner's attack.</summary>
[EffectKind(SPELL_EFFECT_REDUCE_FIXDAMAGE_BY_SELF_ATTACK)]
public sealed partial class BattleEffectReduceFixDamageBySelfAttack
{
    public override int get_value(object?[] args) => Self.getPower() * Arg(0) / Whole;
}

[EffectKind(SPELL_EFFECT_ACTIVE_IGNORETARGETDEFEND)]
public sealed partial class BattleEffectIgnoreTargetDefend
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>Changes damage that does not come from a hit.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_BEDAMAGEVALUE)]
public sealed partial class BattleEffectChangeBeDamageValue
{
    public long ChangeBeDamageValue(int changetype, long value) =>
        value < 0 && changetype is HP_EFFECT_TYPE_EFFECT_NORMAL or HP_EFFECT_TYPE_REFLECT or HP_EFFECT_TYPE_OTHERDESTRUCT ? value + value * Arg(0) / Whole : value;
}
