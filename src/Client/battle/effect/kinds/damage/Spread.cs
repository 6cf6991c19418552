using static Client.SpellEffectDefine;

namespace Client;

// Effects that increase damage during a skill, or spread it to other fighters

/// <summary>Ends the buff that has this effect, and adds a share of the buff's value to the damage.</summary>
[EffectKind(SPELL_EFFECT_ADD_FIXDAMAGE_BY_BUFFCAPACITY)]
public sealed partial class BattleEffectAddFixDamageByBuffCapaCity
{
    public override void apply_damage_effect(SpellFrameResult result)
    {
        if (Buff is not { } buff || result is not { p_skillData.IsDeBuffSkill: true, IsCalDamage: true }) return;
        result.updateDamage(result.p_damage + RemainingValue * Arg(0) / PerMille);
        ChangeOwnLevel(-buff.p_reallevel);
    }
}

/// <summary>If the owner has more health than the target, adds a share of the difference to the damage.</summary>
[EffectKind(SPELL_EFFECT_ADDITIONAL_DAMAGE_BY_HP_BEFORE_ATTACK)]
public sealed partial class BattleEffectAdditionalDamageByHpBeforeAttack
{
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not { p_skillProto.IsDeBuffSkill: true }) return;
        foreach (var result in allSpellResults)
        {
            var ahead = Self.p_data.getCurHp() - result.p_target.p_data.getCurHp();
            if (ahead > 0) result.ChangeDamage(ahead * Arg(0) / PerMille);
        }
    }
}

/// <summary>When the owner hits a target, all other members of the target's team take a share of the damage, too.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_DAMAGE_SPUTTER)]
public sealed partial class BattleEffectDamageSputter : HitEffect
{
    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || result.IsResultMiss) return;
        foreach (var other in Core.getTeamAllController(result.p_target.p_teamIndex))
        {
            if (other == result.p_target) continue;
            ChangeHealth(other, -(result.p_ownSpellResult.p_causetotaldamage * Arg(0)) / PerMille, p_creature);
            other.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, 1);
        }
    }
}

/// <summary>
/// If an attack deals more damage than was needed to kill its targets, the other members of their team take a share of the excess damage. Depending
/// on the effect's values, each member takes the whole share, or the share is divided among them.
/// </summary>
[EffectKind(SPELL_EFFECT_KILL_OVER_SPUTTERING)]
public sealed partial class BattleEffectKillOverSputtering : AfterSkillEffect
{
    const int DividedDamage = 1;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var left = Core.getTeamAllController(results[0].p_target.p_teamIndex);
        if (!skill.p_skillProto.IsDeBuffSkill || left.Count == 0 || Overkill(results) is not (> 0 and var over)) return;
        var damage = over * Arg(0) / PerMille;
        if (Arg(1) == DividedDamage) damage /= left.Count;
        foreach (var other in left) ChangeHealth(other, -damage, CasterOf(results));
    }
}

/// <summary>
/// If an attack deals more damage than was needed to kill its targets, increases an attribute by a share of the excess damage. The effect's values
/// define whose attribute is increased.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_KILL_OVERFLOW_ADD_ATTACK)]
public sealed partial class BattleEffectKillOverflowAddAttack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        var amount = Overkill(results) * Arg(1) / PerMille;
        foreach (var receiver in ReceiversOf(results)) receiver.addSpellReflectEffect(SpellReflectType.ATTR_CHANGE, amount, Arg(2), this, p_creature);
    }

    List<BattleBaseController> ReceiversOf(List<SpellResult> results) => Arg(0) switch
    {
        1 => [CasterOf(results)],
        2 => TargetsOf(results.FindAll(result => !result.IsResultKill)),
        3 => Core.getTeamAllController(CasterOf(results).p_teamIndex),
        4 => Core.getTeamAllController(CasterOf(results).p_enemyTeamIndex),
        _ => [],
    };
}

/// <summary>Increases the damage to targets that the owner's previous attack hit.</summary>
[EffectKind(SPELL_EFFECT_APPLYDAMAGE_WHEN_HIT_AGAIN)]
public sealed partial class BattleEffectApplyDamageWhenHitAgain : AfterSkillEffect
{
    const int NormalAttacks = 1, StrongerSkills = 2;

    readonly HashSet<long> m_lasthitheroIds = [];

    public override void apply_damage_effect(SpellFrameResult result)
    {
        if (!result.p_skillData.IsDeBuffSkill || Arg(1) != (result.p_skillData.IsNormalSkill ? NormalAttacks : StrongerSkills)) return;
        if (result is { IsShowDamage: true, IsResultMiss: false } && m_lasthitheroIds.Contains(result.p_target.p_id))
            result.updateDamage(result.p_damage * (Arg(0) + PerMille) / PerMille);
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        m_lasthitheroIds.Clear();
        m_lasthitheroIds.UnionWith(results.Where(result => !result.getIsMiss).Select(result => result.p_target.p_id));
    }
}

/// <summary>If a skill with random targets hits the same target several times, each further hit causes more damage.</summary>
[EffectKind(SPELL_EFFECT_SEGMENG_DAMAGE_ADD_BY_HITNUM)]
public sealed partial class BattleEffectSegmentDamageAddByHitNum
{
    public override void apply_damage_effect(SpellFrameResult result)
    {
        if (result.p_skillData.IsDeBuffSkill && result.p_skillData.getIsRomdomChoose())
            result.updateDamage(result.p_damage * (Self.GetRandomHadHitNums(result) * Arg(0) + PerMille) / PerMille);
    }
}

/// <summary>
/// If the owner has a higher percentage of health than the target, increases the damage by the difference between the two percentages.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_DAMAGE_ACTIVE)]
public sealed partial class BattleEffectChangeDamageActive
{
    readonly Dictionary<long, int> m_percent = [];

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_percent.Clear();
        foreach (var result in allSpellResults)
        {
            var ahead = Self.p_data.getCurHpPrecnet() - result.p_target.p_data.getCurHpPrecnet();
            if (ahead > 0) m_percent.TryAdd(result.p_target.p_id, ahead);
        }
    }

    public override void apply_damage_effect(SpellFrameResult result)
    {
        if (m_percent.TryGetValue(result.p_target.p_id, out var more)) result.updateDamage(result.p_damage + result.p_damage * more / PerMille);
    }
}
