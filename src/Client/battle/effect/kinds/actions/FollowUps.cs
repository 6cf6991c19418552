using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// After an attack, has a chance of starting a series of normal attacks. The effect's values define the number of attacks in a series, and how many
/// series can follow one another.
/// </summary>
[EffectKind(SPELL_EFFECT_SERISE_ATTACK)]
public sealed partial class BattleEffectSeriseAttack : AfterSkillEffect
{
    const int NormalAttacks = 1, AllAttacks = 2;

    int m_singleserisetimes;
    int m_serisetimes = 1;
    bool m_istriggering;

    public bool getIsMustHit() => Arg(3) == 1;
    public bool getIsMustCritical() => Arg(3) == 2;

    public override void on_round_update() => onClearState();

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill || !getIsTriggerSkillType(skill.p_skillProto)) return;
        if ((m_singleserisetimes > 0 || Roll() <= Arg(0)) && TryContinueSeries())
        {
            m_istriggering = true;
            var (caster, target) = (CasterOf(results), results[0].p_target);
            QueueFirst(caster, caster.getNormalSkillData(), target.isDeadHp ? null : target, DAMAGE_FROM_TYPE.SERISER);
            onEffectTrigger();
        }
        else if (m_istriggering)
        {
            onClearState();
            Buff?.resumeDurationValue(1);
        }
    }

    bool getIsTriggerSkillType(ActiveSkillData skill) => Arg(5) switch { NormalAttacks => skill.IsNormalSkill, AllAttacks => skill.IsAttackSkill, _ => false };

    /// <summary>Continues the current series of attacks or, when it is complete, starts the next one. Returns false after the last series.</summary>
    bool TryContinueSeries()
    {
        if (m_singleserisetimes < Arg(4))
        {
            m_singleserisetimes++;
            return true;
        }
        m_singleserisetimes = 0;
        if (m_serisetimes >= Arg(1)) return false;
        m_serisetimes++;
        return true;
    }

    void onClearState()
    {
        m_singleserisetimes = 0;
        m_serisetimes = 1;
        m_istriggering = false;
    }
}

/// <summary>
/// Has a chance of repeating the skill. The chance gets lower with each repetition. The effect's values define when a repetition is possible: after a
/// kill, after an attack without a kill, after any attack, after a heal, or after an attack on a target with a certain buff. In the last case, the
/// repeated skill hits a different enemy.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_SERISEATTACK_WHEN_KILL)]
public sealed partial class BattleEffectSeriseAttackWhenKill : AfterSkillEffect
{
    const int AfterKill = 1, WithoutKill = 2, AfterBuffedTarget = 3, AfterAnyAttack = 4, AfterCure = 5;

    long m_killoverdamage;
    bool m_isCantrigger3;

    int TriggerRate => p_values.Count > 2 ? Arg(2) : PerMille;
    int TriggerType => p_values.Count > 3 ? Arg(3) : AfterKill;
    int TriggerParam => p_values.Count > 4 ? Arg(4) : 0;

    public override void on_round_out() => Self.ClearSeriattackTimes();

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) =>
        m_isCantrigger3 = TriggerType == AfterBuffedTarget && allSpellResults.Exists(result => result.p_target.p_buffMgr.getHadBuff(TriggerParam));

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!GetIsCanTrigger(results[0])) return;
        if (skill.p_skillProto.IsDeBuffSkill) m_killoverdamage = Overkill(results);
        else if (!skill.p_skillProto.IsCureSkill)
        {
            OnTriggerEnd();
            return;
        }
        if (!TryRepeat(results, skill.p_skillProto)) Self.ClearSeriattackTimes();
        OnTriggerEnd();
    }

    bool TryRepeat(List<SpellResult> results, ActiveSkillData skill)
    {
        var hasKilled = results.Exists(result => result.IsResultKill);
        var isMeant = skill.IsCureSkill ? TriggerType == AfterCure : TriggerType switch
        {
            AfterKill => hasKilled,
            WithoutKill => !hasKilled,
            AfterBuffedTarget => m_isCantrigger3,
            AfterAnyAttack => true,
            _ => false,
        };
        if (!isMeant) return false;
        Self.AddSeriattackTimes(1);
        if (Self.GetSeriseAttackTimes() > Arg(0)) return false;
        if (skill.IsCureSkill) return MinHealth(results) <= TriggerParam && Self.setSeriserSkillId(skill, results[0].p_target);
        if (TriggerType == AfterBuffedTarget) return GetTrigger3OtherTarget(results) is { } other && Self.setSeriserSkillId(skill, other);
        return Self.setSeriserSkillId(skill, hasKilled ? null : results[0].p_target);
    }

    static int MinHealth(List<SpellResult> results) =>
        TargetsOf(results).Where(target => !target.isDeadHp).Select(target => target.p_data.getCurHpPrecnet()).Append(PerMille).Min();

    BattleBaseController? GetTrigger3OtherTarget(List<SpellResult> results)
    {
        var others = Core.getTeamAllController(results[0].p_target.p_teamIndex).Except(TargetsOf(results)).ToList();
        return others.Count == 0 ? null : BattleRandom.GetRandonOneFromList(others);
    }

    bool GetIsCanTrigger(SpellResult first)
    {
        var roll = Roll();
        var more = first.p_damagefromType == DAMAGE_FROM_TYPE.DIRECT_SELF ? Self.p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_ADD_SERISEATTACK_RATE, first.p_effects) : 0;
        return roll <= GetSeriseTriggerRate() + more;
    }

    int GetSeriseTriggerRate() => (int)MathF.Floor(MathF.Pow((PerMille - Arg(1)) / (float)PerMille, Self.GetSeriseAttackTimes()) * TriggerRate);

    void OnTriggerEnd()
    {
        if (TriggerType == AfterKill)
            (Self.p_battleEffectMgr.getEffect(SPELL_EFFECT_SERISEATTACK_ADDOVER_FIX_DAMAGE) as BattleEffectSeriseAttackAddOverFixDamage)?.RecordOverDamage(m_killoverdamage);
    }
}

/// <summary>
/// If an attack deals more damage than needed to kill its targets, a share of the excess is added to the damage of the following attacks.
/// </summary>
[EffectKind(SPELL_EFFECT_SERISEATTACK_ADDOVER_FIX_DAMAGE)]
public sealed partial class BattleEffectSeriseAttackAddOverFixDamage
{
    long m_overdamage;

    public void RecordOverDamage(long overdamage) => m_overdamage = overdamage;

    public override int get_value(object?[] args) => (int)Math.Max(0, m_overdamage * Arg(0) / PerMille);
}

/// <summary>Has a chance of repeating a skill that uses more than three beads. Each bead beyond three raises this chance.</summary>
[EffectKind(SPELL_EFFECT_EXTRA_UNIT_ADD_SERISE_ATTACK)]
public sealed partial class BattleEffectExtraUnitAddSeriesAttack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var chance = Arg(0) * ExtraUnits(skill);
        if (chance < 1 || Roll() > chance) return;
        var target = results[0].p_target;
        QueueFirst(Self, skill.p_skillProto, target.isDeadHp ? null : target, DAMAGE_FROM_TYPE.SERISER);
    }
}
