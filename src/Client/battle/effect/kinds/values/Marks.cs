using static Client.SpellEffectDefine;

namespace Client;

// Effects without behaviour. Other code checks whether a fighter has them.

/// <summary>The owner's attacks always hit, except for targets with <see cref="BattleEffectCannotDodge"/>.</summary>
[EffectKind(SPELL_EFFECT_ABSOLUTELY_HIT)]
public sealed partial class BattleEffectAbsolutelyHit;

[EffectKind(SPELL_EFFECT_CANNOT_CRITICAL)]
public sealed partial class BattleEffectCannotCritical;

/// <summary>Despite its name, this effect helps the owner: attacks that always hit can miss.</summary>
[EffectKind(SPELL_EFFECT_CANNOT_DODGE)]
public sealed partial class BattleEffectCannotDodge;

/// <summary>Divides a skill's strength by the number of its targets.</summary>
[EffectKind(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_TARGETNUM)]
public sealed partial class BattleEffectSkillPercentChangeByTargetNum;

[EffectKind(SPELL_EFFECT_IGNORE_TARGET_DAMAGE_REDUCE)]
public sealed partial class BattleEffectIgnoreTargetDamageReduce;

[EffectKind(SPELL_EFFECT_SHIELD_IGNORE)]
public sealed partial class BattleEffectShieldIngore;

/// <summary>Adds the target's attack to the owner's.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_ATTACK_BY_TARGET_ATTACK)]
public sealed partial class BattleEffectChangeAttackByTargetAttack;

// Marks for other effects and scripts: broken armour, fire and frost.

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
