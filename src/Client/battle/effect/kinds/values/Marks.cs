using static Client.SpellEffectDefine;

namespace Client;

// Effects without code of their own. The battle's rules check whether a fighter has them.

/// <summary>Makes the owner's attacks always hit, except for targets with <see cref="BattleEffectCannotDodge"/>.</summary>
[EffectKind(SPELL_EFFECT_ABSOLUTELY_HIT)]
public sealed partial class BattleEffectAbsolutelyHit;

[EffectKind(SPELL_EFFECT_CANNOT_CRITICAL)]
public sealed partial class BattleEffectCannotCritical;

/// <summary>Lets the owner dodge attacks that would otherwise always hit. The name, which says the opposite, is part of the game's data.</summary>
[EffectKind(SPELL_EFFECT_CANNOT_DODGE)]
public sealed partial class BattleEffectCannotDodge;

/// <summary>Divides a skill's strength by the number of its targets.</summary>
[EffectKind(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_TARGETNUM)]
public sealed partial class BattleEffectSkillPercentChangeByTargetNum;

[EffectKind(SPELL_EFFECT_IGNORE_TARGET_DAMAGE_REDUCE)]
public sealed partial class BattleEffectIgnoreTargetDamageReduce;

[EffectKind(SPELL_EFFECT_SHIELD_IGNORE)]
public sealed partial class BattleEffectShieldIngore;

[EffectKind(SPELL_EFFECT_CHANGE_ATTACK_BY_TARGET_ATTACK)]
public sealed partial class BattleEffectChangeAttackByTargetAttack;

// Marks that only other effects and scripts use: broken armour, fire and frost

[EffectKind(SPELL_EFFECT_MARK_POJIA)]
public sealed partial class BattleEffectMarkPoJia;

[EffectKind(SPELL_EFFECT_MARK_BURN)]
public sealed partial class BattleEffectMarkBurn;

[EffectKind(SPELL_EFFECT_MARK_FROZEN)]
public sealed partial class BattleEffectMarkFrozen
{
    protected override void OnAdded() => ShowFrozen();
    protected override void OnRemoved() => EndFrozen();
}
