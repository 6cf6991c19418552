/*
 * Works out what one hit of a skill does and stores the type and amount in the SpellResult,
 * without touching the target's health. caclSkillDamage collects the skill's amount and rate with
 * the effects that adjust them, then passes them to the healing or the hurting branch. The hurting
 * branch decides on a miss first, then on a critical hit, and finally gathers all factors in a
 * HitValues for calcNormalDamage. Healing cannot miss and has its own, shorter formula. Both
 * branches share IsCritical, AttackValueAgainst and Divide.
 */
using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

// Calculates hits, damage and healing. All numbers are integers, factors are in thousandths, and divisions drop the remainder. Random numbers must
// always be generated in the same order, so that a replay has the same result as the original battle.
public sealed partial class BattleBaseController
{
    /// <summary>
    /// The base chances of 50 are 5 percent each, and a critical hit does 1.5 times the damage
    /// before further bonuses.
    /// </summary>
    const int PerMille = 1000, BaseMissChance = 50, BaseCriticalChance = 50, CriticalFactor = 1500;

    /// <summary>
    /// Counts the hits this fighter has evaded; the attacker's calculation raises it on the target.
    /// </summary>
    public int p_dodge_num { get; private set; }
    /// <summary>
    /// Counts this fighter's critical results as caster, healing included.
    /// </summary>
    public int p_crtical_num { get; private set; }

    protected override void caclSkillDamage(BaseCaster caster, BattleBaseController target, ActiveSkillData skill, SpellResult result, bool iscalmiss)
    {
        // Leaves before any random number is drawn. A skill with rate 0 does nothing here even if
        // it has a base damage.
        if (skill.IsBuffSkill || skill.m_damage_rate == 0)
        {
            result.p_damageType = HP_EFFECT_TYPE_NULL;
            result.initDamage(0);
            return;
        }
        // Stays null unless this result comes from a follow-up hit, so the checks of further below
        // then have no influence.
        var further = result.p_damagefromType == DAMAGE_FROM_TYPE.SERISER ? p_battleEffectMgr.getEffectWithSelf(SPELL_EFFECT_SERISE_ATTACK, result.p_effects) as BattleEffectSeriseAttack : null;
        var isSure = further?.getIsMustCritical() == true || p_battleEffectMgr.hasEffectWithSelf(SPELL_EFFECT_CRITICAL_MUST_AND_DAMAGECHANGE, result.p_effects);
        var amount = skill.m_base_damage + p_battleEffectMgr.getDamageAdjustSkillAddValue(result);
        var rate = skill.m_damage_rate + p_battleEffectMgr.getDamageAdjustSkillPercentValue(result)
            + (FindEffect<BattleEffectSkillPercentChangeByResumeBuff>(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_RESUMEBUFF)?.GetSkillPercentAdd(skill) ?? 0);
        if (skill.IsCureSkill)
        {
            caclSkillCureDamage(target, amount, rate, result, isSure);
            return;
        }
        // Splits the rate among the targets, for example 1000 for 6 targets becomes 167. Unlike
        // the other divisions, this one rounds. Healing has already returned and is not split.
        if (p_battleEffectMgr.hasEffectWithSelf(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_TARGETNUM, result.p_effects))
            rate = (int)MathF.Round((float)rate / getAllTargetNum());
        // A miss is possible only if the caller allows it and no follow-up effect forces a hit.
        caclSkillHurtDamage(target, amount, rate, result, iscalmiss && further?.getIsMustHit() != true, isSure);
    }

    /// <summary>
    /// The miss comes before the critical hit, so a missed hit uses up no random number for the
    /// latter.
    /// </summary>
    void caclSkillHurtDamage(BattleBaseController target, int amount, int rate, SpellResult result, bool iscalmiss, bool ismustcalcritical)
    {
        if (iscalmiss && IsMissed(target, result))
        {
            // Besides the damage, a miss also clears the buff fields of the result.
            result.p_damageType = HP_EFFECT_TYPE_MISS;
            result.initDamage(0);
            (result.p_buffType, result.p_buffAdd) = (SpellBuffedType.NULL, null);
            target.p_dodge_num++;
            return;
        }
        // The chance is passed as a function, since it is needed only when the outcome is open.
        var isCritical = IsCritical(() => GetDamageCritical(result, target), ismustcalcritical);
        result.p_damageType = isCritical ? HP_EFFECT_TYPE_CRITICAL : HP_EFFECT_TYPE_NORMAL;
        var (own, other) = (p_battleEffectMgr, target.p_battleEffectMgr);
        // The caster's effects supply the attack side and the target's effects the taken side.
        // With a critical damage attribute of 200, a critical hit has the factor 1700.
        var blow = new HitValues
        {
            Amount = amount,
            Rate = rate,
            Critical = isCritical ? p_data.getValueInt32(ATTR_CRITICAL_DAMAGE) + CriticalFactor : PerMille,
            AttackMultiplier = own.getDamageAdjustAttackAddValue(result),
            AttackDivisor = own.getDamageAdjustAttackReduceValue(result),
            TakenMultiplier = other.getDamageAdjustBeDamageAddValue(result),
            TakenDivisor = other.getDamageAdjustBeDamageReduceValue(result),
            AddedDamage = Sum(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEADD) + Sum(SPELL_EFFECT_DAMAGE_ADDITIONAL_BY_POWER) + Sum(SPELL_EFFECT_FIXDAMAGE_BY_BUFF_CAPACITY, target)
                + Sum(SPELL_EFFECT_FIXDAMAGE_BY_SELF_HP) + Sum(SPELL_EFFECT_SERISEATTACK_ADDOVER_FIX_DAMAGE) + Sum(SPELL_EFFECT_FIXDAMAGE_BY_SELFSHIELD),
            LostReduction = other.getEffectsAccValue(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEDEC) - other.getEffectsAccValue(SPELL_EFFECT_REDUCE_FIXDAMAGE_BY_SELF_ATTACK),
            IgnoredDefence = Sum(SPELL_EFFECT_ACTIVE_IGNORETARGETDEFEND),
            IgnoresReduction = own.hasEffectWithSelf(SPELL_EFFECT_IGNORE_TARGET_DAMAGE_REDUCE, result.p_effects),
        };
        result.initDamage(calcNormalDamage(target, blow, result, out var baseDamage));
        result.p_baseDamge = baseDamage;

        int Sum(int effect, params object?[] args) => own.getEffectsAccValueWithSelf(effect, result.p_effects, args);
    }

    bool IsMissed(BattleBaseController target, SpellResult result)
    {
        if (p_battleEffectMgr.hasEffectWithSelf(SPELL_EFFECT_ABSOLUTELY_HIT, result.p_effects) && !target.p_battleEffectMgr.hasEffect(SPELL_EFFECT_CANNOT_DODGE))
            return false;
        // The lead of dodge over hit has a diminishing influence that stays below 1000 either way:
        // a lead of 250 adds 250 * 1000 / 1250 = 200, and a lag of 250 subtracts 200. With the
        // base chance, a lead of 250 gives 250 thousandths.
        var ahead = target.p_data.getValueInt32(ATTR_DODGE) - p_data.getValueInt32(ATTR_HIT);
        var chance = BaseMissChance
            - p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_DEACTIVE_HITVALUECHANGE, result.p_effects)
            - p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_HITVALUE_CHANGE_WHEN_ATTACK_HPLESS, result.p_effects, target)
            - p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_EXTRA_UNIT_ADD_HIT, result.p_effects, result.p_skillData)
            + target.p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_DODGE_CHANGE_WHEN_BETARGETS, result.p_effects, result.p_skillData)
            + ahead * PerMille / (Math.Abs(ahead) + PerMille);
        // The random number is drawn even if the chance is 0 or 1000, so the number of draws does
        // not depend on the attributes.
        return Math.Clamp(chance, 0, PerMille) >= BattleRandom.uniform(PerMille);
    }

    /// <summary>
    /// A sure critical hit skips both the effect that forbids critical hits and the draw. The
    /// counter rises in either case.
    /// </summary>
    bool IsCritical(Func<int> chance, bool isSure)
    {
        if (!isSure)
        {
            if (p_battleEffectMgr.hasEffect(SPELL_EFFECT_CANNOT_CRITICAL)) return false;
            var limit = chance();
            if (BattleRandom.uniform(PerMille) > limit) return false;
        }
        p_crtical_num++;
        return true;
    }

    /// <summary>
    /// Used for damage and healing alike, so a change here affects both.
    /// </summary>
    public int GetAddCritical(SpellResult result, BattleBaseController target) =>
        p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_CRITICAL_CHANGE_BY_TARGET_HP, result.p_effects, target);

    /// <summary>
    /// For example, critical 200 against a resistance of 100 gives 200 + 50 - 100 = 150 without
    /// effects. Healing uses neither the base chance nor the target's resistance.
    /// </summary>
    public int GetDamageCritical(SpellResult result, BattleBaseController target) =>
        p_data.getValueInt32(ATTR_CRITICAL) + GetAddCritical(result, target) + BaseCriticalChance - target.p_data.getValueInt32(ATTR_DECRITICAL)
        + target.p_battleEffectMgr.getEffectsAccValueWithSelf(SPELL_EFFECT_CRITICAL_CHANGE_BE_ATTACK, result.p_effects);

    /// <summary>Returns the damage of a normal attack that neither misses nor is critical, without the effects that change damage.</summary>
    public long caclBaseNormalDamageValue(BattleBaseController target) => calcNormalDamage(target, new HitValues { Rate = PerMille }, null, out _);

    /// <param name="baseDamage">The damage before the target's defence reduces it.</param>
    long calcNormalDamage(BattleBaseController target, HitValues blow, SpellResult? result, out long baseDamage)
    {
        // A defence of 800 with 250 ignored counts as 600. If more than 1000 is ignored, the
        // defence is 0 and never negative.
        long defence = Math.Max(0, (long)target.p_data.getValueInt32(ATTR_DEFENSE) * (PerMille - blow.IgnoredDefence) / PerMille);
        // The fixed amount joins after the rate, so only the later factors scale it. Attack 1000,
        // rate 1500, amount 100, critical 1500 and multiplier 1200 give 1600, then 2400, then
        // 2880.
        baseDamage = Divide((AttackValueAgainst(target, result) * blow.Rate / PerMille + blow.Amount) * blow.Critical / PerMille * blow.AttackMultiplier, blow.AttackDivisor);
        // Grows with the attacker's level, for example 200 at level 21, so the same defence
        // protects less against higher levels.
        long scale = 5 * p_data.getValueInt32(ATTR_LEVEL) + 95;
        // The share that gets through is scale / (defence + scale). With base damage 2880, scale
        // 200 and defence 600, a quarter remains, which is 720. A defence equal to the scale
        // halves the damage.
        var damage = Divide(baseDamage * blow.TakenMultiplier * scale, (defence + scale) * (blow.IgnoresReduction ? PerMille : blow.TakenDivisor));
        // These points are added after the defence, which therefore does not reduce them.
        damage += blow.AddedDamage + p_data.getValueInt32(ATTR_DAMAGE_ADD);
        // Ignoring reductions skips the divisor above as well as the fixed reduction here.
        return blow.IgnoresReduction ? damage : damage - (target.p_data.getValueInt32(ATTR_DAMAGE_REDUCE) - blow.LostReduction);
    }

    void caclSkillCureDamage(BattleBaseController target, int amount, int rate, SpellResult result, bool ismustcalcritical)
    {
        var isCritical = IsCritical(() => p_data.getValueInt32(ATTR_CRITICAL) + GetAddCritical(result, target), ismustcalcritical);
        result.p_damageType = isCritical ? HP_EFFECT_TYPE_CURE_CRITICAL : HP_EFFECT_TYPE_CURE;
        long factor = isCritical ? p_data.getValueInt32(ATTR_CRITICAL_DAMAGE) + CriticalFactor : PerMille;
        // Attack 1000, rate 800 and amount 50 give 850. A critical factor of 1500 makes it 1275,
        // and a recovery attribute of 200 on the target makes it 1530.
        var cure = (AttackValueAgainst(target, result) * rate / PerMille + amount) * factor / PerMille * (target.p_data.getValueInt32(ATTR_TREAT_RECOVERY) + PerMille) / PerMille;
        var more = p_battleEffectMgr.getDamageAdjustCuleAddValue(result);
        result.initDamage(Divide(cure * more, p_battleEffectMgr.getDamageAdjustCuleReduceValue(result)));
    }

    /// <summary>
    /// Returns a long so that the callers' products are calculated in 64 bits. The result may be
    /// null when no skill is involved; the effect check then gets an empty list.
    /// </summary>
    long AttackValueAgainst(BattleBaseController target, SpellResult? result)
    {
        var attack = p_data.getValueInt32(ATTR_ATTACK)
            + ((p_battleEffectMgr.getEffect(SPELL_EFFECT_CHANGE_ATTACK_AND_RESUME_AFTER_SKILL) as BattleEffectChangeAttackAndResumeAfterSkill)?.GetChangeAttackValue() ?? 0);
        return p_battleEffectMgr.hasEffectWithSelf(SPELL_EFFECT_CHANGE_ATTACK_BY_TARGET_ATTACK, result?.p_effects ?? []) ? attack + target.p_data.getValueInt32(ATTR_ATTACK) : attack;
    }

    /// <summary>
    /// A divisor of 0 gives 0 instead of an exception. In calcNormalDamage, the fixed points are
    /// still added afterwards.
    /// </summary>
    static long Divide(long value, long divisor) => divisor == 0 ? 0 : value / divisor;

    /// <summary>Amount, AddedDamage and LostReduction are in points of damage. All other numbers are in thousandths.</summary>
    readonly struct HitValues()
    {
        public int Amount { get; init; }
        public int Rate { get; init; }
        /// <summary>
        /// PerMille as the default means a factor of 1, so callers set only what differs, as
        /// caclBaseNormalDamageValue does. These defaults apply with new HitValues but not with
        /// default, which would leave zeros.
        /// </summary>
        public int Critical { get; init; } = PerMille;
        public int AttackMultiplier { get; init; } = PerMille;
        public int AttackDivisor { get; init; } = PerMille;
        public int TakenMultiplier { get; init; } = PerMille;
        public int TakenDivisor { get; init; } = PerMille;
        public int AddedDamage { get; init; }
        /// <summary>
        /// Subtracted from the target's fixed reduction, so a positive number raises the damage.
        /// </summary>
        public int LostReduction { get; init; }
        public int IgnoredDefence { get; init; }
        public bool IgnoresReduction { get; init; }
    }
}
