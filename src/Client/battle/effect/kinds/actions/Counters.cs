using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Base class for counterattacks. The owner counters attacks that an enemy has chosen or was provoked into, but not counterattacks or follow-up
/// attacks.
/// </summary>
[EffectKind]
public abstract partial class CounterEffect
{
    public sealed override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill)
    {
        if (result.p_damagefromType is not (DAMAGE_FROM_TYPE.DIRECT_SELF or DAMAGE_FROM_TYPE.BEMOCK or DAMAGE_FROM_TYPE.BEMOCK_SINGLE)) return;
        if (result.p_caster is not BattleBaseController attacker || attacker.p_teamIndex == result.p_target.p_teamIndex || GetCounter() is not { } counter)
            return;
        counter.Who.runReflectActionAfterBeAttack(counter.SkillId, attacker, result.p_skilltarget.GuardTarget);
        onEffectTrigger();
    }

    protected abstract (BattleBaseController Who, int SkillId)? GetCounter();

    protected static bool CanAct(BattleBaseController fighter) => fighter.GetCanDoAttackStatu(0) == 0;
}

/// <summary>Gives the owner a chance to counter each attack. The effect's values can require that the owner has a shield.</summary>
[EffectKind(SPELL_EFFECT_REFLECT_AFTER_BE_ATTACK)]
public sealed partial class BattleEffectReflectAfterBeAttack : CounterEffect
{
    const int Always = 1, WithShield = 2;

    protected override (BattleBaseController Who, int SkillId)? GetCounter() =>
        GetIsCanReflectByType() && CanAct(Self) && Roll() <= Arg(1) ? (Self, Arg(2)) : null;

    bool GetIsCanReflectByType() =>
        Arg(0) == Always || Arg(0) == WithShield && Self.p_battleEffectMgr.getAllEffect().OfType<BattleEffectShield>().Any(shield => shield.GetIsSelfShield());
}

/// <summary>When the owner is attacked, the caster of the buff that has this effect counters the attack.</summary>
[EffectKind(SPELL_EFFECT_REFLECT_CASTER_AFTER_CARRIER_BEATTACK)]
public sealed partial class BattleEffectReflectCasterAfterCarrierBeAttack : CounterEffect
{
    protected override (BattleBaseController Who, int SkillId)? GetCounter() =>
        Buff?.p_caster is BattleBaseController friend && CanAct(friend) ? (friend, Arg(0)) : null;
}

/// <summary>Counters the first skill that an enemy uses in each full round (in which both teams act), regardless of the skill's target.</summary>
[EffectKind(SPELL_EFFECT_REFLECT_AFTER_ENEMY_FIRSTATTACK)]
public sealed partial class BattleEffectReflectAfterEnemyFirstAttack
{
    bool m_hadreflectthisround;

    public override void on_big_round_in(bool ismaintarget) => m_hadreflectthisround = false;

    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (m_hadreflectthisround || allSpellResults is not [{ p_caster: BattleBaseController enemy }, ..] || enemy.p_teamIndex != Self.p_enemyTeamIndex)
            return;
        m_hadreflectthisround = true;
        Self.runReflectActionAfterBeAttack(Arg(0), enemy, null);
    }
}

/// <summary>When the owner of this buff is attacked, the fighter who cast the buff may attack the owner, too.</summary>
[EffectKind(SPELL_EFFECT_BE_ATTACK_AGAIN_BY_BUFF_CASTER)]
public sealed partial class BattleEffectBeAttackAgainByBuffCaster
{
    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill)
    {
        if (Buff is null || result.p_damagefromType != DAMAGE_FROM_TYPE.DIRECT_SELF || p_caster is not BattleBaseController helper) return;
        if (helper.GetCanDoAttackStatu(0) == 0 && Roll() <= Arg(0))
            helper.runHelpActionAfterTargetBeAttack(Arg(1), result.p_target, result.p_skilltarget.GuardTarget);
    }
}

/// <summary>
/// Base class for effects that have a chance to give a buff or cast a skill after certain attacks. The effect's values are the type of attack, the
/// chance, whether to give a buff or to cast a skill, the ID of the buff or skill, and the receiver.
/// </summary>
[EffectKind]
public abstract partial class ActionEffect : HitEffect
{
    protected const int State = 0, Skill = 1;

    public override int get_value(object?[] args) => Arg(1);

    protected bool IsConditionMet(bool isMiss, bool isCritical, bool isKill, bool isSingle) => Arg(0) switch
    {
        0 => true,
        1 => !isMiss,
        2 => isMiss,
        3 => isCritical,
        4 => isKill,
        5 => isSingle,
        6 => !isSingle,
        _ => false,
    } && Roll() <= Arg(1);
}

[EffectKind(SPELL_EFFECT_DO_ACTION_WHEN_ATTACK)]
public sealed partial class BattleEffectDoActionWhenAttack : ActionEffect
{
    const int OtherFriends = 4;

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not { p_skillProto.IsDeBuffSkill: true } || allSpellResults is not [{ p_caster: BattleBaseController caster }, ..]) return;
        foreach (var result in allSpellResults)
        {
            if (!IsConditionMet(result.getIsMiss, result.IsResultCritical, result.IsResultKill, result.IsSingleAttack)) continue;
            if (Arg(2) == Skill) QueueFirst(caster, ActiveSkillData.Of(Arg(3)), Arg(4) == 2 ? result.p_target : null, DAMAGE_FROM_TYPE.DIRECT_SELF);
            if (Arg(2) != State) continue;
            foreach (var receiver in ReceiversOf(caster, result.p_target, allSpellResults))
                GiveBuff(Arg(3), receiver, Arg(4) == OtherFriends ? p_creature : caster);
        }
    }

    List<BattleBaseController> ReceiversOf(BattleBaseController caster, BattleBaseController target, List<SpellResult> results) => Arg(4) switch
    {
        1 => [caster],
        2 => [target],
        OtherFriends => Core.getTeamAllController(caster.p_teamIndex).FindAll(friend => friend != caster),
        5 => Core.getTeamAllController(caster.p_enemyTeamIndex),
        6 => [.. results.Select(result => result.p_target)],
        _ => [],
    };
}

[EffectKind(SPELL_EFFECT_DO_ACTION_WHEN_BEATTACK)]
public sealed partial class BattleEffectDoActionWhenBeAttack : ActionEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || !IsConditionMet(result.IsResultMiss, result.IsResultCritical, result.IsResultKill, result.IsSingleAttack)) return;
        if (Arg(2) == Skill) QueueFirst(p_creature, ActiveSkillData.Of(Arg(3)), null, DAMAGE_FROM_TYPE.DIRECT_SELF);
        if (Arg(2) != State) return;
        foreach (var receiver in ReceiversOf((BattleBaseController)result.p_caster)) GiveBuff(Arg(3), receiver, p_creature);
    }

    List<BattleBaseController> ReceiversOf(BattleBaseController attacker) => Arg(4) switch
    {
        1 => [p_creature],
        2 => [attacker],
        3 => Core.getTeamAllController(p_creature.p_teamIndex).FindAll(friend => friend != p_creature),
        4 => Core.getTeamAllController(p_creature.p_enemyTeamIndex),
        _ => [],
    };
}

/// <summary>Damages fighters who attack the owner. The damage is a share of the owner's attack value.</summary>
[EffectKind(SPELL_EFFECT_REACT_ONLY_DAMAGE)]
public sealed partial class BattleEffectReactOnlyDamage : HitEffect
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!IsLastFighterHit(result) || result.IsResultMiss || p_creature.isDeadHp) return;
        var attacker = (BattleBaseController)result.p_caster;
        ChangeHealth(attacker, -(Arg(0) * p_creature.getPower() / PerMille), p_creature);
        attacker.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, 1);
    }
}

/// <summary>Heals or damages the targets by a share of the health that the owner lost during the last full round (in which both teams act).</summary>
[EffectKind(SPELL_EFFECT_BACKTRACK)]
public sealed partial class BattleEffectBackTrack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var target in TargetsOf(results))
            ChangeHealth(target, p_creature.LastRoundLoseHp * RatioTo(target) * Arg(1) / (PerMille * PerMille), p_creature);
    }

    /// <summary>
    /// Returns the factor by which the change of health is multiplied, in thousandths. Depending on the effect's values, it is 1,000 or the ratio of
    /// the owner's attack to the target's.
    /// </summary>
    long RatioTo(BattleBaseController target) => Arg(0) switch
    {
        1 => PerMille,
        2 when target.getPower() != 0 => (long)p_creature.getPower() * PerMille / target.getPower(),
        _ => 0,
    };
}

/// <summary>After the next skill of this buff's owner, the fighter who cast the buff attacks the owner.</summary>
[EffectKind(SPELL_EFFECT_INHIBIT)]
public sealed partial class BattleEffectInhibit : AfterSkillEffect
{
    bool m_haInhibit;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (m_haInhibit || p_caster is not BattleBaseController striker || striker == Self) return;
        m_haInhibit = true;
        striker.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, 1);
        QueueFirst(striker, striker.getNormalSkillData(), p_creature, DAMAGE_FROM_TYPE.INHIBIT);
    }
}
