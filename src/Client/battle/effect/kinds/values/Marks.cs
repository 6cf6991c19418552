using static Client.SpellEffectDefine;

namespace Client;

// It counts only that they are there.

/// <summary>Blows never miss, unless the target cannot be hit that way.</summary>
[EffectKind(SPELL_EFFECT_ABSOLUTELY_HIT)]
public sealed partial class BattleEffectAbsolutelyHit;

[EffectKind(SPELL_EFFECT_CANNOT_CRITICAL)]
public sealed partial class BattleEffectCannotCritical;

/// <summary>Despite its name it helps its owner: those who never miss may miss him.</summary>
[EffectKind(SPELL_EFFECT_CANNOT_DODGE)]
public sealed partial class BattleEffectCannotDodge;

/// <summary>The targets of a skill share its strength.</summary>
[EffectKind(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_TARGETNUM)]
public sealed partial class BattleEffectSkillPercentChangeByTargetNum;

[EffectKind(SPELL_EFFECT_IGNORE_TARGET_DAMAGE_REDUCE)]
public sealed partial class BattleEffectIgnoreTargetDamageReduce;

[EffectKind(SPELL_EFFECT_SHIELD_IGNORE)]
public sealed partial class BattleEffectShieldIngore;

/// <summary>His attack and the target's count together.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_ATTACK_BY_TARGET_ATTACK)]
public sealed partial class BattleEffectChangeAttackByTargetAttack;

// Marks that other effects and scripts look for: broken armour, fire and frost.

[EffectKind(SPELL_EFFECT_MARK_POJIA)]
public sealed partial class BattleEffectMarkPoJia;

[EffectKind(SPELL_EFFECT_MARK_BURN)]
public sealed partial class BattleEffectMarkBurn;

[EffectKind(SPELL_EFFECT_MARK_FROZEN)]
public sealed partial class BattleEffectMarkFrozen
{
    public override List<Attr>? on_passtive_attrs()
    {
        WearIce();
        return null;
    }

    public override void off_passtive_attrs()
    {
        base.off_passtive_attrs();
        ShedIce();
    }
}
