using static Client.SpellEffectDefine;

namespace Client;

// Effects that heal or damage the owner when something happens to the owner

/// <summary>
/// Heals or damages the owner when the skill or the buff with this effect acts. Depending on the effect's values, the amount is a share of an attack,
/// of a fighter's health, or of the buff's value.
/// </summary>
[EffectKind(SPELL_EFFECT_ACTIVE_HP)]
public sealed partial class BattleEffectActiveHP
{
    const int CompareCaster = 1;

    /// <summary>The health that a skill has restored through this effect. Counts as part of the skill's heal.</summary>
    public long RestoredHealth { get; private set; }

    public override void apply_effected(bool isMainTarget)
    {
        var change = MathUtil.GetCalFinalValue(Amount, Arg(2), PerMille) * Level;
        // Heals from skills, but not those from buffs, are increased by the target's bonus for received heals.
        if (change > 0 && Buff is null) change = change * (PerMille + p_creature.p_data.getValueInt32(AttrKeyDefine.ATTR_TREAT_RECOVERY)) / PerMille;
        RestoredHealth += Math.Max(0, change);
        ChangeHealth(p_creature, change, p_caster);
    }

    BattleBaseController getCompareController() => Arg(0) == CompareCaster && p_caster is BattleBaseController caster ? caster : p_creature;

    long Amount => Arg(1) switch
    {
        1 => getCompareController().caclBaseNormalDamageValue(p_creature),
        2 => Buff?.p_ownSpellResult?.p_causetotaldamage ?? 0,
        3 => getCompareController().getPower(),
        4 => MaxHp(getCompareController()),
        6 => getCompareController().p_data.getCurHp(),
        7 => RemainingValue,
        _ => 0,
    };
}

/// <summary>Heals the owner after each attack on the owner, even if the attack missed.</summary>
[EffectKind(SPELL_EFFECT_RECOVER_HP_AFTER_BEATTACK)]
public sealed partial class BattleEffectRecoverHpAfterBeAttack
{
    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not { p_skillProto.IsDeBuffSkill: true }) return;
        foreach (var result in allSpellResults)
        {
            if (result.p_target == Self) ChangeHealth(Self, Health(Arg(0)) * Arg(1) / PerMille, Self);
        }
    }
}

/// <summary>
/// Heals the owner after the first attack on the owner in each full round (in which both teams act). The buff that has this effect then loses a
/// level, and the owner gets a different buff.
/// </summary>
[EffectKind(SPELL_EFFECT_RECOVER_HP_AFTER_FIRST_BEATTACK)]
public sealed partial class BattleEffectRecoverHpAfterFirstBeAttack
{
    bool m_wasattacked;

    public override void on_big_round_in(bool ismaintarget) => m_wasattacked = false;

    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (m_wasattacked || Self.isDeadHp || skill is not { p_skillProto.IsDeBuffSkill: true } || !allSpellResults.Exists(result => result.p_target == Self))
            return;
        m_wasattacked = true;
        ChangeHealth(Self, Health(Arg(0)) * Arg(1) / PerMille, Self);
        ChangeOwnLevel(-1);
        GiveBuff(Arg(2), Self, Self);
    }
}

[EffectKind(SPELL_EFFECT_ADD_HP_WHEN_BE_CURE)]
public sealed partial class BattleEffectAddHpWhenBeCure
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (IsFighter(result.p_caster) && result is { p_skillData.IsCureSkill: true, IsResultMiss: false, IsLastCalDamage: true })
            ChangeHealth(Self, result.p_ownSpellResult.p_damage * Arg(0) / PerMille, Self);
    }
}

/// <summary>Each time a skill heals the owner, a share of the heal is subtracted from the value of this effect's buff.</summary>
[EffectKind(SPELL_EFFECT_BE_CURE_REDUCE)]
public sealed partial class BattleEffectBeCureReduce
{
    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill)
    {
        if (skill is { p_skillProto.IsCureSkill: true }) Buff?.setDurationAddValue(result.p_damage * Arg(0) / -PerMille);
    }
}

[EffectKind(SPELL_EFFECT_HPCHANGE_WHEN_ENEMY_BECURE)]
public sealed partial class BattleEffectHpChangeWhenEnemyBeCure
{
    public override void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp)
    {
        if (becurecontroller.p_teamIndex == Self.p_enemyTeamIndex) ChangeHealth(Self, -(becureHp * Arg(0) / PerMille), Self);
    }
}

[EffectKind(SPELL_EFFECT_DEACTIVE_IMMEDIATE_KILL)]
public sealed partial class BattleEffectImmediatlyBeKill
{
    public override void apply_effected(bool isMainTarget) => ChangeHealth(p_creature, -p_creature.p_data.getCurHp(), p_caster);
}

/// <summary>
/// Damages the owner by a share of the total attack of the caster's team, divided by the number of fighters in the owner's team. The owner may take
/// the same damage a second time. The more health the owner has left, the more likely this is.
/// </summary>
[EffectKind(SPELL_EFFECT_HP_CHANGE_TO_ALL_ENEMY_AND_RANDOM_ADD)]
public sealed partial class BattleEffectHpChangeToAllEnemyAndRandomAdd
{
    public override void apply_effected(bool isMainTarget)
    {
        if (p_caster is null) return;
        var total = Core.getTeamAllController(p_caster.p_teamIndex).Sum(member => (long)member.getPower());
        var damage = Friends.Count == 0 ? 0 : total * Arg(0) / (Friends.Count * PerMille);
        ChangeHealth(Self, -damage, p_caster);
        var left = Self.p_data.getCurHp() - damage;
        if (left > 0 && Roll() <= left * PerMille / Math.Max(1, MaxHp(Self))) Self.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -damage, p_caster, false);
    }
}

/// <summary>Changes the owner's health when the buff that has this effect ends or loses levels.</summary>
[EffectKind(SPELL_EFFECT_HP_LOSE_WHEN_BUFFREMOVE)]
public sealed partial class BattleEffectHpLoseWhenBuffRemove
{
    const int WhenExpired = 1, WhenRemoved = 2, Always = 3;

    long Change => Arg(2) == 1 ? Arg(3) : MaxHp(Self) * Arg(3) / PerMille;
    bool IsForEachLevel => Arg(1) == 1;

    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser)
    {
        if (Arg(0) != Always && Arg(0) != (is_timeout ? WhenExpired : WhenRemoved)) return;
        var change = IsForEachLevel && Buff is { } buff ? Change * buff.p_reallevel : Change;
        if (change != 0) ChangeHealth(Self, change, Self);
    }

    public override void apply_on_buff_level_change(BattleBuff buff, int changelevel)
    {
        if (buff == Buff && IsForEachLevel && changelevel < 0) ChangeHealth(Self, Change * -changelevel, Self);
    }
}

/// <summary>
/// The fighter who has the buff loses health: a share of the value that is stored in the buff. The stored value falls by the same amount. The fighter
/// can also get a random buff from a list.
/// </summary>
[EffectKind(SPELL_EFFECT_BUFF_APPLY_DODAMAGE)]
public sealed partial class BattleEffectBuffApplyDoDamage
{
    public override void apply_effected(bool isMainTarget)
    {
        if (Buff is not { } buff) return;
        var change = RemainingValue * Arg(0) / -PerMille;
        buff.setDurationAddValue(change);
        ChangeHealth(Self, change, Self);
        if (PickOne(ListFrom(1)) is not 0 and var state) GiveBuff(state, Self, Self);
    }
}
