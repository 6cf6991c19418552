/*
 * Gives or removes buffs once a skill has produced its results. The base class calls AfterSkill
 * only with a skill and at least one result, so the code here can read results[0] without a check.
 * Typically, an effect tests the skill, a random roll or the results, chooses receivers by a
 * number in its values (Arg), and passes them to GiveBuff. A fighter with several results appears
 * several times in TargetsOf and can get the same buff more than once. The effects keep no state
 * between skills.
 */
using static Client.SpellEffectDefine;

namespace Client;

// Effects that give buffs after a skill. Their random numbers must stay in the same order, since all later random numbers of the battle depend on
// this order.

/// <summary>Gives a buff to targets whose health is less than a certain share of the attacker's health.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_ATTACK_HPLESS_ADDBUFF)]
public sealed partial class BattleEffectAttackHpLessAddBuff : AfterSkillEffect
{
    /// <summary>
    /// Returns the ID of the buff that AfterSkill gives.
    /// </summary>
    public override int get_value(object?[] args) => Arg(1);

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        var caster = CasterOf(results);
        // The limit is fixed before the loop, so buffs given there cannot shift it. For example, a
        // caster with 8000 health and a share of 250 per mille sets a limit of 2000. A target with
        // exactly 2000 health gets no buff.
        var limit = caster.p_data.getCurHp() * Arg(0) / PerMille;
        foreach (var result in results)
        {
            if (!result.getIsMiss && result.p_target.p_data.getCurHp() < limit) result.p_target.addSpellReflectBuffFromEnemy(Arg(1), caster, PerMille, -1);
        }
    }
}

[EffectKind(SPELL_EFFECT_DEACTIVE_ADDBUFF_AFTERSKILL)]
public sealed partial class BattleEffectAddBuffAfterSkill : AfterSkillEffect
{
    const int AnySkill = 1, HelpfulSkill = 2;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // The roll comes first, so it uses up a random number even if the kind of skill then rules
        // out the buff. A roll equal to Arg(0) fails. If Arg(2) is neither AnySkill nor
        // HelpfulSkill, no skill qualifies.
        if (Roll() >= Arg(0) || Arg(2) != AnySkill && (Arg(2) != HelpfulSkill || skill.p_skillProto.IsDeBuffSkill)) return;
        foreach (var target in GetAllTargets(results)) GiveBuff(Arg(3), target, p_creature);
    }

    /// <summary>
    /// Teams are seen from the caster's side. Case 4 can rely on a pick because the results are not
    /// empty, and a fighter with several results is in the list several times.
    /// </summary>
    List<BattleBaseController> GetAllTargets(List<SpellResult> results) => Arg(1) switch
    {
        1 => Core.getTeamAllController(results[0].p_caster.p_enemyTeamIndex),
        2 => Core.getTeamAllController(results[0].p_caster.p_teamIndex),
        3 => TargetsOf(results),
        4 => [PickOne(TargetsOf(results))!],
        _ => [],
    };
}

[EffectKind(SPELL_EFFECT_DEACTIVE_ADDSELFBUFF_AFTERSKILL_HIT)]
public sealed partial class BattleEffectAddSelfBuffAfterSkillHit : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var caster = CasterOf(results);
        List<SpellResult> hits = results.FindAll(result => !result.getIsMiss);
        var team = Core.getTeamAllController(caster.p_teamIndex);
        // Case 1 gives one buff however many hits there were, while case 3 repeats the whole team
        // for each hit: two hits and a team of five make ten calls of GiveBuff. Without a hit,
        // cases 1, 3 and 4 have no receivers.
        List<BattleBaseController> receivers = Arg(1) switch
        {
            1 => hits.Count > 0 ? [caster] : [],
            2 => Core.RondomOrderCreature(team, 1, false, true),
            3 => [.. hits.SelectMany(_ => team)],
            4 => TargetsOf(hits),
            _ => [],
        };
        foreach (var receiver in receivers) GiveBuff(Arg(0), receiver, caster);
    }
}

[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_KILLTARGET)]
public sealed partial class BattleEffectAddBuffWhenKillTarget : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // One kill is enough, and further kills by the same skill add no further buffs.
        if (skill.p_skillProto.IsDeBuffSkill && results.Exists(result => result.IsResultKill)) GiveBuff(Arg(0), CasterOf(results), CasterOf(results));
    }
}

/// <summary>Has a chance of giving a buff if any result of the skill meets a condition, such as a hit, a critical hit or a kill.</summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_RATE_AFTER_SKILL)]
public sealed partial class BattleEffectAddBuffRateAfterSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!getCanAddBuff(results)) return;
        List<BattleBaseController> receivers = Arg(4) switch
        {
            1 => [Self],
            2 => TargetsOf(results),
            3 => Self.p_teaminfo.getMembers(),
            4 => p_creature.p_teaminfo.getMembers(),
            _ => [],
        };
        // Arg(2) is the number of levels to add.
        foreach (var receiver in receivers) GiveBuff(Arg(3), receiver, p_creature, Arg(2));
    }

    /// <summary>
    /// Rolls before looking at the results, so each call uses a random number even if no result
    /// matches. A roll equal to Arg(1) succeeds. A single matching result is enough: case 4 is met
    /// by one non-critical result, even if the others are critical.
    /// </summary>
    bool getCanAddBuff(List<SpellResult> results) => Roll() <= Arg(1) && results.Exists(result => Arg(0) switch
    {
        1 => !result.getIsMiss,
        2 => result.getIsMiss,
        3 => result.IsResultCritical,
        4 => !result.IsResultCritical,
        5 => result.IsResultKill,
        6 => !result.IsResultKill,
        _ => false,
    });
}

/// <summary>Gives one buff if the damage is an odd number, and another buff if it is even.</summary>
[EffectKind(SPELL_EFFECT_DAMAGE_ODDEVEN_ADDBUFF)]
public sealed partial class BattleEffectDamageOddEvenAddBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        // Arg(0) and Arg(1) are the receivers and the buff for odd damage, Arg(2) and Arg(3) those
        // for even damage.
        var (odd, even) = (getAllTargets(results, true), getAllTargets(results, false));
        foreach (var result in results)
        {
            // Each result is judged by its own damage, not by the total. Damage of 7, 8 and 10
            // gives the odd buff once and the even buff twice to each entry in the matching list.
            // Zero counts as even.
            var isOdd = result.p_causetotaldamage % 2 != 0;
            foreach (var receiver in isOdd ? odd : even) GiveBuff(Arg(isOdd ? 1 : 3), receiver, CasterOf(results));
        }
    }

    List<BattleBaseController> getAllTargets(List<SpellResult> results, bool isodd) => Arg(isodd ? 0 : 2) switch
    {
        1 => [CasterOf(results)],
        2 => TargetsOf(results),
        3 => Core.getTeamAllController(results[0].p_caster.p_teamIndex),
        4 => Core.getTeamAllController(results[0].p_caster.p_enemyTeamIndex),
        _ => [],
    };
}

[EffectKind(SPELL_EFFECT_ADDBUFF_WHENTARGET_MORETHAN)]
public sealed partial class BattleEffectAddBuffWhenTargetMoreThan : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // Counts results, not different fighters, and needs more than Arg(0): a value of 2
        // requires at least three results.
        if (results.Count <= Arg(0)) return;
        foreach (var result in results) GiveBuff(Arg(1), result.p_target, Self);
    }
}

[EffectKind(SPELL_EFFECT_ADDBUFF_RANDOM_LIST)]
public sealed partial class BattleEffectAddBuffRandomList : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // One roll decides for the whole skill, but the loop then picks a buff separately for each
        // result, so targets can get different buffs.
        if (Roll() > Arg(0)) return;
        var buffs = ListFrom(1);
        foreach (var result in results)
        {
            // A pick of 0 means no buff for this result.
            if (PickOne(buffs) is not 0 and var buff) GiveBuff(buff, result.p_target, p_creature);
        }
    }
}

/// <summary>Gives a buff to a random selection of fighters from both sides.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_RANDOM_AFTERSKILL)]
public sealed partial class BattleEffectAddBuffRandomAfterSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var receiver in GetAllTargets()) GiveBuff(Arg(0), receiver, p_creature);
    }

    List<BattleBaseController> GetAllTargets()
    {
        List<BattleBaseController> all = [.. Core.Living.Where(member => member != Self)];
        // Returns before any random number is drawn.
        if (all.Count == 0) return [];
        // The number of receivers is itself random, limited by Arg(1) and by how many others are
        // alive. It must be drawn before the list of indexes, or both would come out differently.
        var count = BattleRandom.uniform(Math.Min(Arg(1), all.Count));
        return [.. BattleRandom.getRandomList(all.Count).Take(count).Select(index => all[index])];
    }
}

[EffectKind(SPELL_EFFECT_ADD_BUFF_BY_BOSS)]
public sealed partial class BattleEffectAddBuffByBoss : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // Arg(0) is the buff for bosses, Arg(1) the buff for other targets.
        foreach (var result in results) GiveBuff(Arg(result.p_target.P_IsBoss ? 0 : 1), result.p_target, Self);
    }
}

/// <summary>
/// If a condition is met, gives buffs to all living fighters or removes buffs from them. The effect's values can exclude the owner.
/// </summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_BY_CONDITION)]
public sealed partial class BattleEffectAddBuffByCondition : AfterSkillEffect
{
    const int All = 1, AllOthers = 2, GiveAction = 1;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // Only the first result's target and caster are tested, and the outcome applies to all
        // receivers.
        if (GetBattleEffectCondition(Arg(0), results[0].p_target, results[0].p_caster) == 0) return;
        // The receivers are chosen once, so each pair of values acts on the same fighters.
        var receivers = GetAllTarget();
        // From Arg(2) on, the values are pairs of an action and a buff ID. For example, 1, 501, 2,
        // 502 gives buff 501 and removes buff 502. A last value without a partner is ignored.
        for (var i = 2; i + 1 < p_values.Count; i += 2)
        {
            foreach (var receiver in receivers)
            {
                if (p_values[i] == GiveAction) GiveBuff(p_values[i + 1], receiver, Self);
                else RemoveBuff(p_values[i + 1], receiver, Self);
            }
        }
    }

    List<BattleBaseController> GetAllTarget() => Arg(1) is All or AllOthers
        ? [.. Core.Living.Where(member => Arg(1) == All || member != Self)]
        : [];
}

/// <summary>Gives a random buff from a list after skills that use a certain number of beads.</summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_BY_CAST_SKILL)]
public sealed partial class BattleEffectAddBuffByCastSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        // The order matters for the random numbers: a skill with the wrong cost draws none, and a
        // buff is picked only after a successful roll. A pick of 0 ends the method.
        if (skill.p_skillProto.m_cost_magic != Arg(0) || Roll() > Arg(1) || PickOne(ListFrom(3)) is not (not 0 and var buff)) return;
        // All receivers get the same buff, since it was picked once.
        foreach (var receiver in Arg(2) == 1 ? [Self] : TargetsOf(results)) GiveBuff(buff, receiver, Self);
    }
}

[EffectKind(SPELL_ADDBUFF_WHEN_CURE_FULLHP)]
public sealed partial class BattleEffectAddBuffWhenCureFullHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsCureSkill) return;
        foreach (var result in results)
        {
            // Compares only the current health, so a target that was already at full health before
            // the cure qualifies too.
            if (result.p_target.p_data.getCurHp() >= MaxHp(result.p_target)) GiveBuff(Arg(0), result.p_target, Self);
        }
    }
}

/// <summary>Gives a buff for each target that survives the skill, either to the target or to the caster.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_TARGET_STILL_ALIVE)]
public sealed partial class BattleEffectAddBuffWhenTargetStillAlive : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var result in results)
        {
            if (result.p_target.isDeadHp) continue;
            var receiver = Arg(0) == 1 ? (BattleBaseController)result.p_caster : result.p_target;
            // The receiver needs its own check because the caster can be dead although the target
            // survived.
            if (!receiver.isDeadHp) GiveBuff(Arg(1), receiver, Self, Arg(2));
        }
    }
}

/// <summary>Gives a buff to targets that a skill with random targets has hit several times.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_TARGET_WHEN_BEHIT)]
public sealed partial class BattleEffectAddBuffToTargetWhenBeHit : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.getIsRomdomChoose()) return;
        // Groups keep the order in which their targets first appear in the results, so the buffs
        // are given in a fixed order. With Arg(1) at 3, a fighter with three results gets one
        // buff, and a fighter with two gets none.
        foreach (var hits in results.GroupBy(result => result.p_target))
        {
            if (hits.Count() >= Arg(1)) GiveBuff(Arg(0), hits.Key, Self, Arg(2));
        }
    }
}
