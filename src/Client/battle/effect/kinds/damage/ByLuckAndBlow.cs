using static Client.SpellEffectDefine;

namespace Client;

// Effects that change damage depending on the hit itself or on chance

/// <summary>
/// Changes damage if a condition is met. Some conditions count rounds or fighters, and the change is multiplied by this count. Depending on the
/// effect's values, the change applies to all hits, only to critical hits, or only to hits that are not critical. The change can also be multiplied
/// by the number of living fighters in the target's team.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGEADD)]
public sealed partial class BattleEffectDamageAdd : DamageChangeEffect
{
    protected override int PairStart => 2;

    protected override int Times(SpellResult hit)
    {
        var met = GetBattleEffectCondition(Arg(1), hit.p_target, hit.p_caster);
        if (met <= 0) return 0;
        return Arg(0) switch
        {
            0 => met * Level,
            1 => hit.IsResultCritical ? 0 : met * Level,
            2 => hit.IsResultCritical ? met * Level : 0,
            3 => met * Core.getTeamAliveNum(hit.p_skilltarget.RealTarget.p_teamIndex) * Level,
            _ => 0,
        };
    }
}

[EffectKind(SPELL_EFFECT_DEACTIVE_BEDAMAGEADD)]
public sealed partial class BattleEffectBeDamageAdd : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => Arg(0) switch
    {
        0 => Level,
        2 => LevelIf(hit.IsResultCritical),
        3 => Core.getTeamAliveNum(hit.p_caster.p_teamIndex) * Level,
        _ => 0,
    };
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_WHEN_ATTACK)]
public sealed partial class BattleEffectDamageChangeWithAttack : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Level;
}

[EffectKind(SPELL_EFFECT_RANDOM_ADD_DAMAGE)]
public sealed partial class BattleEffectRandomAddDamage
{
    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) =>
        TryGetValue(0, damageadjusttype, out var max) ? BattleCore.getBattleRandom(max, battlerandomcale) : 0;
}

[EffectKind(SPELL_DAMAGE_CHANGE_RANDOM_VALUE)]
public sealed partial class BattleEffectDamageChangeRandomValue
{
    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) =>
        damageadjusttype == Arg(0) ? BattleRandom.uniform(Arg(1), Arg(2)) : 0;
}

/// <summary>
/// Changes damage depending on how many of the skill's hits did not miss. The effect's values are a list of adjustment types, each followed by its
/// amounts for one, two, three, and four or more hits.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BYHITNUM)]
public sealed partial class BattleEffectDamageChangeByHitNum
{
    const int m_hitmaxnum = 4;

    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale)
    {
        if (result.p_hitNums == 0) return 0;
        for (var i = 0; i < p_values.Count; i += m_hitmaxnum + 1)
        {
            if (p_values[i] == damageadjusttype) return Arg(i + Math.Min(result.p_hitNums, m_hitmaxnum));
        }
        return 0;
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TARGETSELF)]
public sealed partial class BattleEffectDamageCHangeTargetSelf : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Once(hit.p_caster == Self && hit.p_target == Self);
}

/// <summary>
/// Changes damage to targets with a higher percentage of health than the owner's. The change is multiplied by the number of beads that the skill
/// used.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_COSTUNITS)]
public sealed partial class BattleEffectDamageChangeByCostUnits : DamageChangeEffect
{
    protected override int Times(SpellResult hit) =>
        Self.p_data.getCurHpPrecnet() < hit.p_target.p_data.getCurHpPrecnet() ? Math.Max(0, hit.p_skillData.p_costunitnums) : 0;
}

/// <summary>Changes the damage of skills with a single target.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SKILLEFFECTNUM)]
public sealed partial class BattleEffectDamageChangeBySkillEffectNum : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => LevelIf(hit.p_skillData.p_skillProto.IsSingleAttack);
}

/// <summary>
/// Makes all of the owner's hits critical. Since the owner's critical chance then has no other use, each percent of it increases the damage.
/// </summary>
[EffectKind(SPELL_EFFECT_CRITICAL_MUST_AND_DAMAGECHANGE)]
public sealed partial class BattleEffectCriticalMustAndDamageChange : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Self.GetDamageCritical(hit, hit.p_target) / 10;
}

[EffectKind(SPELL_EFFECT_DAMAGE_CHANGE_BY_TARGETNUM)]
public sealed partial class BattleEffectDamageChangeByTargetNum : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => LevelIf(hit.p_caster.getAllTargetNum() <= Arg(0));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TO_MAINTARGET)]
public sealed partial class BattleEffectDamageChangeToMainTarget : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => LevelIf(hit.p_isMainTarget);
}
