using static Client.SpellEffectDefine;

namespace Client;

// Effects that give buffs whose value depends on a skill's damage or heal

/// <summary>
/// Gives a buff whose value is a share of the damage. The effect can limit the buff's value to a share of one of the owner's attributes.
/// </summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_CAPACITY_BY_DAMAGE_PERCENT)]
public sealed partial class BattleEffectAddBuffCapaCityByDamagePercent : AfterSkillEffect
{
    const int Owner = 1, LimitedAmount = 1;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsAttackSkill) return;
        foreach (var result in results)
        {
            var receiver = Arg(2) == Owner ? Self : result.p_target;
            var amount = result.p_causetotaldamage * Arg(0) / PerMille;
            if (Arg(3) == LimitedAmount) amount = Math.Min(amount, RemainingCapacityOf(receiver));
            if (amount > 0) GiveBuff(Arg(1), receiver, Self, value: amount);
        }
    }

    long RemainingCapacityOf(BattleBaseController receiver) =>
        Math.Max(0, Attribute(Self, Arg(4)) * Arg(5) / PerMille - (receiver.p_buffMgr.getBuffById(Arg(1))?.getDecDurationValue() ?? 0));
}

[EffectKind(SPELL_EFFECT_ADDBUFF_CAPACITY_BYTARGET_MAXHP)]
public sealed partial class BattleEffectAddBuffCapacityByTargetMaxHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var result in results)
        {
            var amount = MaxHp(Arg(2) == 1 ? result.p_target : Self) * Arg(0) / PerMille;
            if (amount > 0) GiveBuff(Arg(1), result.p_target, Self, value: amount);
        }
    }
}

/// <summary>
/// After a heal, gives each target a buff whose value is a share of the restored health. The buff's value is limited to a share of the target's
/// maximum health.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_CURE)]
public sealed partial class BattleEffectAddBuffWhenCure : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsCureSkill) return;
        foreach (var result in results)
        {
            var amount = (result.p_damage + result.p_effects.OfType<BattleEffectActiveHP>().Sum(static effect => effect.RestoredHealth)) * Arg(0) / PerMille;
            if (amount < 1) continue;
            var held = result.p_target.p_buffMgr.getBuffById(Arg(1))?.getDecDurationValue() ?? 0;
            // If the existing buff is already above the limit, the value that is added here is negative, which reduces the buff to the limit.
            GiveBuff(Arg(1), result.p_target, p_creature, value: Math.Min(amount, MaxHp(result.p_target) * Arg(2) / PerMille - held));
        }
    }
}

/// <summary>Gives a buff whose value is a share of the heal that exceeded the target's maximum health.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WITHDUARTION_WHEN_CUREOVER)]
public sealed partial class BattleEffectAddBuffWithDurationWhenCureOver : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsCureSkill) return;
        foreach (var result in results)
        {
            var amount = Math.Max(0, result.p_causetotaldamage - result.p_applyedHpChange) * Arg(0) / PerMille;
            if (amount > 0) GiveBuff(Arg(1), result.p_target, Self, 1, 1, amount);
        }
    }
}

/// <summary>After an attack by the owner, gives a random team member a buff whose value is a share of the attack's total damage.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WITH_DURATION_AFTER_HIT)]
public sealed partial class BattleEffectAddBuffWithDurationAfterHit : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var total = results.Sum(result => result.p_causetotaldamage);
        if (skill.p_skillProto.IsAttackSkill && total > 0 && GetTarget() is { } friend) GiveBuff(Arg(1), friend, Self, 1, value: total * Arg(0) / PerMille);
    }

    BattleBaseController? GetTarget() => PickOne(Friends);
}

/// <summary>Removes the targets' shields and gives the owner a buff with their total value.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_CLEAN_SELFSHIELD)]
public sealed partial class BattleEffectAddBuffByCleanSelfShield : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var total = 0L;
        foreach (var result in results)
        {
            if (result.p_target.isDeadHp) continue;
            foreach (var shield in OwnShields(result.p_target).Where(shield => shield.GetIsCanbeForceClear()).ToArray())
            {
                total += shield.getDecDurationValue();
                RemoveBuff(shield.p_buffid, result.p_target, Self);
            }
        }
        if (total > 0) GiveBuff(Arg(0), Self, Self, value: total);
    }
}

/// <summary>Gives the owner a buff. In return, the owner loses a share of its health, but never the last point.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_AND_RECORD_COSTHP)]
public sealed partial class BattleEffectAddBuffAndRecordCostHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var health = Self.p_data.getCurHp();
        var cost = Math.Min(health * Arg(0) / PerMille, health - 1);
        Self.RecordSelfCostHp(Math.Max(1, cost));
        if (cost > 0) Self.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -cost, Self);
        GiveBuff(Arg(1), Self, Self);
    }
}
