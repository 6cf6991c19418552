using static Client.SpellEffectDefine;

namespace Client;

// Effects that change the chances of hits and critical hits

[EffectKind(SPELL_EFFECT_DEACTIVE_HITVALUECHANGE)]
public sealed partial class BattleEffectHitValueChange
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>Raises the owner's chance to dodge normal attacks and skills with several targets.</summary>
[EffectKind(SPELL_EFFECT_DODGE_CHANGE_WHEN_BETARGETS)]
public sealed partial class BattleEffectDodgeChangeWhenBeTargets
{
    public override int get_value(object?[] args) =>
        args[0] is BattleActiveSkillData { p_skillProto: { IsNormalSkill: false, m_target_effect_num: SkillDefine.SKILL_TARGET_EFFECT_TYPE_ONE } } ? 0 : Arg(0);
}

[EffectKind(SPELL_EFFECT_HITVALUE_CHANGE_WHEN_ATTACK_HPLESS)]
public sealed partial class BattleEffectHitValueChangeWhenAttackHpLess
{
    public override int get_value(object?[] args) => ((BattleBaseController)args[0]!).p_data.getCurHpPrecnet() < Arg(0) ? Arg(1) : 0;
}

[EffectKind(SPELL_EFFECT_EXTRA_UNIT_ADD_HIT)]
public sealed partial class BattleEffectExtraUnitAddHit
{
    public override int get_value(object?[] args) =>
        args[0] is BattleActiveSkillData { p_skillProto.IsThirdSkill: true } skill ? Math.Max(0, skill.p_costunitnums - SkillDefine.SKILL_MAX_UNITS) * Arg(0) : 0;
}

/// <summary>
/// Changes the critical chance for each percent of health that the target still has. Depending on the effect's values, counts the percentage that the
/// target has lost instead.
/// </summary>
[EffectKind(SPELL_EFFECT_CRITICAL_CHANGE_BY_TARGET_HP)]
public sealed partial class BattleEffectCriticalChangeByTargetHp
{
    public override int get_value(object?[] args) => Arg(0) * PercentOfHealth((BattleBaseController)args[0]!, Arg(1));
}

[EffectKind(SPELL_EFFECT_CRITICAL_CHANGE_BE_ATTACK)]
public sealed partial class BattleEffectCriticalChangeBeAttack
{
    public override int get_value(object?[] args) => Arg(0);
}
