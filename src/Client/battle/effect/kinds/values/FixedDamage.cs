using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

// Effects that add an amount to a hit's damage, or subtract one, after all factors have been applied

[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEADD)]
public sealed partial class BattleEffectDamageValueAdd
{
    public override int get_value(object?[] args) => Arg(0);
}

[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEDEC)]
public sealed partial class BattleEffectDamageValueDec
{
    public override int get_value(object?[] args) => Arg(0);
}

[EffectKind(SPELL_EFFECT_DAMAGE_ADDITIONAL_BY_POWER)]
public sealed partial class BattleEffectDamageAdditionalByPower
{
    public override int get_value(object?[] args) => Roll() > Arg(0) ? 0 : p_creature.getPower() * Arg(1) * Level / PerMille;
}

[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_BUFF_CAPACITY)]
public sealed partial class BattleEffectFixDamageByBuffCapacity
{
    public override int get_value(object?[] args) =>
        (int)((((BattleBaseController)args[0]!).p_buffMgr.getBuffById(Arg(0))?.getDecDurationValue() ?? 0) * Arg(1) / PerMille);
}

[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_SELF_HP)]
public sealed partial class BattleEffectFixDamageBySelfHp
{
    public override int get_value(object?[] args) => (int)(Self.p_data.getCurHp() * Arg(0) / PerMille);
}

[EffectKind(SPELL_EFFECT_FIXDAMAGE_BY_SELFSHIELD)]
public sealed partial class BattleEffectFixDamageBySelfShield
{
    public override int get_value(object?[] args) => (int)(OwnShields(Self).Sum(shield => shield.getDecDurationValue()) * Arg(0) / PerMille);
}

[EffectKind(SPELL_EFFECT_REDUCE_FIXDAMAGE_BY_SELF_ATTACK)]
public sealed partial class BattleEffectReduceFixDamageBySelfAttack
{
    public override int get_value(object?[] args) => Self.getPower() * Arg(0) / PerMille;
}

[EffectKind(SPELL_EFFECT_ACTIVE_IGNORETARGETDEFEND)]
public sealed partial class BattleEffectIgnoreTargetDefend
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>Changes the damage that the owner takes from sources other than hits, such as reflected damage.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_BEDAMAGEVALUE)]
public sealed partial class BattleEffectChangeBeDamageValue
{
    public long ChangeBeDamageValue(int changetype, long value) =>
        value < 0 && changetype is HP_EFFECT_TYPE_EFFECT_NORMAL or HP_EFFECT_TYPE_REFLECT or HP_EFFECT_TYPE_OTHERDESTRUCT ? value + value * Arg(0) / PerMille : value;
}
