using static Client.SpellEffectDefine;

namespace Client;

// Effects that give buffs after hits, misses and critical hits. Most act only after the last hit of a cast.

[EffectKind(SPELL_EFFECT_DEACTIVE_BEATTACK_ADD_BUFF)]
public sealed partial class BattleEffectBeAttackAddBuff : HitEffect
{
    const int Owner = 1;

    public override int get_value(object?[] args) => Arg(1);

    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || result.IsResultMiss || GetBattleEffectCondition(Arg(2), null, null) == 0 || Roll() > Arg(3)) return;
        GiveBuff(Arg(0), Arg(1) == Owner ? p_creature : result.p_caster, p_creature, Arg(4));
    }
}

/// <summary>Gives or removes a buff when the owner dodges.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_MISS_ADD_BUFF)]
public sealed partial class BattleEffectMissAddBuff : HitEffect
{
    const int GiveAction = 1;

    public override int get_value(object?[] args) => Arg(1);

    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || !result.IsResultMiss) return;
        foreach (var receiver in OwnerOrOthers(Arg(2))) DoAction(receiver);
    }

    void DoAction(BattleBaseController controller)
    {
        if (Arg(3) == GiveAction) GiveBuff(Arg(0), controller, p_creature, Arg(1));
        else RemoveBuff(Arg(0), controller, p_creature, Arg(1));
    }
}

[EffectKind(SPELL_EFFECT_DEACTIVE_CRITICAL_ADD_BUFF)]
public sealed partial class BattleEffectAttackCriticalAddBuff : HitEffect
{
    public override int get_value(object?[] args) => Arg(1);

    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || !result.IsResultCritical) return;
        foreach (var receiver in OwnerOrOthers(Arg(1))) GiveBuff(Arg(0), receiver, p_creature);
    }
}

/// <summary>Gives the owner a buff for each non-critical hit that the owner lands. Counts all hits of a skill, not only the last one.</summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_WHEN_HIT_NOT_CRITCAL)]
public sealed partial class BattleEffectAddBuffWhenHitNotCritcal
{
    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result)
    {
        if (!result.IsResultMiss && !result.IsResultCritical) GiveBuff(Arg(0), Self, Self);
    }
}

/// <summary>
/// Gives the target a buff for each critical hit of a skill with random targets. For each hit of the skill, the effect has two values: the buff's ID
/// and the number of levels to add.
/// </summary>
[EffectKind(SPELL_EFFECT_SEGMENG_ADDBUFF_WHEN_CRITICAL)]
public sealed partial class BattleEffectSegmengAddBuffWhenCritical
{
    public override void apply_damage_effect(SpellFrameResult result)
    {
        var index = 2 * result.p_skillFrameData.frameindex;
        if (result.p_skillData.getIsRomdomChoose() && result.IsResultCritical && index + 1 < p_values.Count)
            GiveBuff(p_values[index], result.p_target, Self, p_values[index + 1]);
    }
}

/// <summary>Changes the level of the buff that has this effect whenever an attack hits the owner.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_LEVEL_AFTERBE_ATTACK)]
public sealed partial class BattleEffectAddBuffLevelAfterBeAttack : HitEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (Buff is { } buff && IsLastHit(result) && !result.IsResultMiss && GetBattleEffectCondition(Arg(1), result.p_target, result.p_caster) != 0)
            GiveBuff(buff.p_buffid, Self, Self, Arg(0));
    }
}

/// <summary>
/// Gives the owner a buff after an attack on the owner. The buff's value is a share of the damage that the owner's defence has prevented.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_DIFFDAMAGE)]
public sealed partial class BattleEffectAddBuffCapacityByDiffDamage : HitEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!IsLastHit(result)) return;
        var held = (result.p_ownSpellResult.p_baseDamge - result.p_ownSpellResult.p_causetotaldamage) * Arg(0) / PerMille;
        if (held > 0) GiveBuff(Arg(1), Self, Self, value: held);
    }
}

/// <summary>Gives the owner a buff with each hit that the owner takes. The buff's value is a share of an attribute.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_ATTRVALUE)]
public sealed partial class BattleEffectAddBuffCapacityByAttrValue : HitEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result) => GiveAttributeBuff();
}

/// <summary>
/// Gives the owner a buff after the last hit of an attack, if the owner was the attack's main target. The buff's value is a share of an attribute.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_ATTRVALUE_ONCE)]
public sealed partial class BattleEffectAddBuffCapacityByAttrValueOnce : HitEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (result is { p_isMainTarget: true, IsLastCalDamage: true }) GiveAttributeBuff();
    }
}
