using static Client.SpellEffectDefine;

namespace Client;

// Effects that restore or cost health when the owner casts a skill

/// <summary>
/// Drains health from the targets, but leaves each of them at least one point. Raises the owner's maximum health by the same amount.
/// </summary>
[EffectKind(SPELL_EFFECT_DRAW_HP)]
public sealed partial class BattleEffectDrawHp : AfterSkillEffect
{
    long m_totalDrawHp;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_totalDrawHp = 0;
        foreach (var target in TargetsOf(allSpellResults))
        {
            if (target.isDeadHp) continue;
            var drawn = Math.Min(MaxHp(target) * Arg(0) / PerMille, target.p_data.getCurHp() - 1);
            m_totalDrawHp += drawn;
            ChangeHealth(target, -drawn, Self);
            target.procHurtAction(false);
        }
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (m_totalDrawHp <= 0 || Self.isDeadHp) return;
        Self.procBaseAttrChange(AttrEffectDefine.ATTR_EFFECT_HPMAX, m_totalDrawHp);
        Self.procHpChange(BattleDefine.HP_EFFECT_TYPE_BUFF_SUCKHP, m_totalDrawHp, Self, true, true, null);
        onEffectShowCarrierTrigger();
    }
}

/// <summary>
/// Heals the owner by a share of the damage that a skill has caused. Depending on the effect's values, counts the damage to all targets, or only to
/// those that had more health than the owner.
/// </summary>
[EffectKind(SPELL_EFFECT_SUCK_HP)]
public partial class BattleEffectSuckHp : AfterSkillEffect
{
    protected const int HealthierTargets = 1, AllTargets = 2;

    readonly HashSet<long> m_targets = [];

    protected virtual int From => Arg(1);

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_targets.Clear();
        if (From != HealthierTargets || skill is not { p_skillProto.IsDeBuffSkill: true }) return;
        m_targets.UnionWith(TargetsOf(allSpellResults).Where(target => target.p_data.getCurHp() > Self.p_data.getCurHp()).Select(target => target.p_id));
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var result in results)
        {
            if (!result.getIsMiss && (From == AllTargets || m_targets.Contains(result.p_target.p_id)))
                Self.addSpellReflectEffect(SpellReflectType.SUCK_HP, result.p_causetotaldamage * Arg(0) / PerMille, result.p_target);
        }
    }
}

/// <summary>Heals the owner by a share of the damage to targets that had more health than the owner. Only scripts use this effect.</summary>
public sealed class BattleEffectSuckHpByTargetHp(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
    : BattleEffectSuckHp(effectId, type, args, caster, target, carrier)
{
    protected override int From => HealthierTargets;
}

[EffectKind(SPELL_EFFECT_SUCK_HP_BY_TEMP_HP)]
public sealed partial class BattleEffectSuckHpByTempHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var total = 0L;
        foreach (var result in results)
        {
            var temporary = result.p_target.p_data.getCurTempHp();
            if (result.getIsMiss || temporary <= 0) continue;
            ChangeHealth(result.p_target, -temporary, Self);
            total += temporary;
        }
        if (total > 0) Self.addSpellReflectEffect(SpellReflectType.SUCK_HP, total, Self);
    }
}

[EffectKind(SPELL_EFFECT_RECOVERHP_AFTER_SKILL)]
public sealed partial class BattleEffectRecoverHpAfterSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill) =>
        HealAndStoreExcess(Self, MaxHp(Self) * Arg(0) / PerMille, Arg(1), Self);
}

[EffectKind(SPELL_EFFECT_RECOVERHP_WHEN_KILL_OVER)]
public sealed partial class BattleEffectRecoverHpWhenKillOver : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill || Overkill(results) is not (> 0 and var over)) return;
        var caster = CasterOf(results);
        ChangeHealth(caster, over * Arg(0) / PerMille, caster);
    }
}

[EffectKind(SPELL_EFFECT_RECOVER_HP_DIF_SKILL_SAMEWAVE)]
public sealed partial class BattleEffectRecoverHpDifSkillSameWave : AfterSkillEffect
{
    BattleHeroActiveSkillData? m_lastskill;

    public override void on_start_battle() => m_lastskill = null;
    public override void on_restart_battle() => m_lastskill = null;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var isOther = m_lastskill is { } last && !IsSameSkill(last, skill);
        m_lastskill = skill;
        if (isOther) ChangeHealth(Self, Health(Arg(0)) * Arg(1) / PerMille, Self);
    }
}

/// <summary>
/// After a skill, restores a share of the health that the owner has paid for buffs. If the owner has the buff with the ID Arg(0), also restores the
/// full amount once for each level of this buff, and removes the buff.
/// </summary>
[EffectKind(SPELL_EFFECT_RECOVER_FIXANDTEMP_HP_BY_RESUMEBUFF)]
public sealed partial class BattleEffectRecoverFixAndTempHpByResumeBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var cost = Self.GetRecordSelfCostHp();
        Self.CleanRecordSelfCostHp();
        var heal = cost * Arg(1) / PerMille;
        if (Self.p_buffMgr.getBuffById(Arg(0)) is { } used)
        {
            RemoveBuff(Arg(0), Self, Self);
            heal += cost * used.getLevel();
        }
        if (heal > 0) HealAndStoreExcess(Self, heal, Arg(2), Self, 1);
    }
}

/// <summary>Takes a share of the targets' current health, and gives the owner a share of the taken health.</summary>
[EffectKind(SPELL_EFFECT_DAMAGEADD_AND_RECOVERHP)]
public sealed partial class BattleEffectDamageAddAndRecoverHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var total = 0L;
        foreach (var target in TargetsOf(results))
        {
            if (target.isDeadHp) continue;
            var taken = target.p_data.getCurHp() * Arg(0) / PerMille;
            ChangeHealth(target, -taken, Self);
            total += taken;
        }
        if (total * Arg(1) >= PerMille) HealAndStoreExcess(Self, total * Arg(1) / PerMille, Arg(2), Self);
    }
}

[EffectKind(SPELL_EFFECT_UNITS_RECOVER_HP_BY_COST)]
public sealed partial class BattleEffectUnitsRecoverHpByCost : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_costunitnums < 1 || !Self.P_IsPlayer) return;
        ChangeHealth(Self, (Arg(0) == 1 ? MaxHp(Self) : Self.p_data.getCurFixHp()) * skill.p_costunitnums * Arg(1) / PerMille, Self);
    }
}

[EffectKind(SPELL_EFFECT_SELFHP_LOSE_AFTER_ATTACK)]
public sealed partial class BattleEffectSelfHpLoseAfterAttack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill) =>
        ChangeHealth(Self, -Health(Arg(1)) * Arg(0) / PerMille, Self);
}

[EffectKind(SPELL_EFFECT_UNITS_LOST_HP_BY_COSTUNITS)]
public sealed partial class BattleEffectUnitsLoseHpByCostUnits : AfterSkillEffect
{
    const int ForEachUnit = 1, Once = 2;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!Self.P_IsPlayer) return;
        var times = Arg(1) switch { ForEachUnit => skill.p_costunitnums, Once => 1, _ => 0 };
        if (times > 0) ChangeHealth(Self, -(MaxHp(Self) * Arg(0) / PerMille * times), Self);
    }
}

/// <summary>
/// Kills the targets that are low on health. The damage is limited to a share of the owner's maximum health, so targets with more health survive.
/// </summary>
[EffectKind(SPELL_EFFECT_KILL_WHEN_HP_LESS)]
public sealed partial class BattleEffectKillWhenHpLess : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        foreach (var target in HitTargetsOf(results))
        {
            if (target.isDeadHp || target.p_data.getCurHpPrecnet() >= Arg(0)) continue;
            target.addSpellReflectEffect(SpellReflectType.KILL_HP, Math.Min(target.p_data.getCurHp(), MaxHp(Self) * Arg(1) / PerMille), Self);
            onEffectShowTargetTrigger(target);
            onEffectTrigger();
        }
    }
}
