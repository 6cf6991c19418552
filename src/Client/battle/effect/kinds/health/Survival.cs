using static Client.SpellEffectDefine;

namespace Client;

/// <summary>Base class for effects that let the owner survive the loss of all health.</summary>
[EffectKind]
public abstract partial class SurvivalEffect
{
    /// <param name="needresumevalue">False if more hits of the same cast follow. Surviving such a hit uses up no levels of the buff.</param>
    /// <returns>The health that remains, or 0 if the owner dies.</returns>
    public abstract long DoEffect(bool needresumevalue);
}

/// <summary>Lets the owner survive while the buff lasts. Depending on the effect's values, this uses up levels of the buff.</summary>
[EffectKind(SPELL_EFFECT_KEEP_ALIVE)]
public sealed partial class BattleEffectKeepAlive : SurvivalEffect
{
    public override long DoEffect(bool needresumevalue)
    {
        if (Buff is null) return 0;
        if (!needresumevalue) return 1;
        if (Arg(0) > 0) ChangeOwnLevel(-Arg(0));
        onEffectShowCarrierTrigger();
        return 1;
    }
}

/// <summary>
/// Gives the owner a chance to survive fatal damage with one point of health. Each time the owner survives in this way, the chance gets smaller.
/// </summary>
[EffectKind(SPELL_EFFECT_KEEP_ALIVE_BY_RATE)]
public sealed partial class BattleEffectKeepAliveByRate : SurvivalEffect
{
    int m_hadtriggertimes;

    public override long DoEffect(bool needresumevalue)
    {
        if (!GetIsCanTrigger()) return 0;
        m_hadtriggertimes++;
        if (needresumevalue) onEffectShowCarrierTrigger();
        return 1;
    }

    bool GetIsCanTrigger() => Roll() <= Arg(0) - Arg(1) * m_hadtriggertimes;
}

/// <summary>
/// Prevents the owner's attacks from killing their targets while any of the owner's teammates is alive. The targets keep one point of health.
/// </summary>
[EffectKind(SPELL_EFFECT_CANNOT_KILL_TARGET)]
public sealed partial class BattleEffectCannotKillTarget
{
    public override void apply_damage_effect(SpellFrameResult result)
    {
        var health = result.p_target.p_data.getCurHp();
        if (!result.p_skillData.IsDeBuffSkill || Friends.Count < 2 || result.p_damage <= 0 || result.p_damage < health) return;
        result.updateDamage(health - 1);
        result.p_damageType = BattleDefine.HP_EFFECT_TYPE_CANNOT_KILL;
    }
}

/// <summary>Heals or damages the owner after each of the owner's attacks.</summary>
[EffectKind(SPELL_EFFECT_MARKING)]
public sealed partial class BattleEffectMarking : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!getCanTrigger(skill.p_skillProto)) return;
        var caster = p_caster as BattleBaseController;
        long amount = Arg(1) switch
        {
            1 => caster?.getPower() ?? 0,
            2 => caster?.p_data.getCurHp() ?? 0,
            3 => p_creature.getPower(),
            4 => p_creature.p_data.getCurHp(),
            _ => 0,
        };
        ChangeHealth(p_creature, amount * Arg(2) / PerMille, caster);
    }

    bool getCanTrigger(ActiveSkillData skill) =>
        skill.IsDeBuffSkill && Arg(0) switch { 0 => true, 1 => skill.IsNormalSkill, 2 => skill.IsAcitveSkill, _ => false };
}
