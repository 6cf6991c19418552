using static Client.SpellEffectDefine;

namespace Client;

/// <summary>Raises the attack value of a hidden fighter until the fighter attacks with a skill.</summary>
[EffectKind(SPELL_EFFECT_HIDDEN)]
public sealed partial class BattleEffectHidden : AfterSkillEffect
{
    int m_serisetimes;

    public override int get_value(object?[] args) => m_serisetimes;

    protected override void OnAdded()
    {
        clearAttr();
        var share = Arg(0) * Level;
        if (share != 0)
            p_creature.procAttrChangeByBattleEffect(AttrEffectDefine.ATTR_EFFECT_POWER, (long)p_creature.getPower() * share / PerMille, this, p_creature);
    }

    protected override void OnRemoved() => clearAttr();

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill)
        {
            m_serisetimes++;
            return;
        }
        clearAttr();
        Buff?.resumeDurationValue(1);
    }

    void clearAttr()
    {
        m_serisetimes = 0;
        p_creature.p_battleAttrsMgr.remove_effect_attr_and_apply(p_carrier.getKey());
    }
}

[EffectKind(SPELL_EFFECT_MODEL_HIDE)]
public sealed partial class BattleEffectModelHide
{
    protected override void OnAdded() => p_creature.setHideOrShow(true);
    protected override void OnRemoved() => p_creature.setHideOrShow(false);
}

/// <summary>
/// Scales the owner's model. All effects of this type share one scale. Each new effect sets this scale, and the first effect that ends resets it.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_MODEL_SCALE)]
public sealed partial class BattleEffectModelScale
{
    const string Key = "skill_effect";

    protected override void OnAdded() => p_creature.p_creature?.addModelScale(Key, (float)Arg(0) / PerMille);
    protected override void OnRemoved() => p_creature.p_creature?.removeModelScale(Key);
}

/// <summary>
/// Switches the owner between two forms in each full round (in which both teams act). Some other effects work only in one of the forms.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_SELF_MODEL)]
public sealed partial class BattleEffectChangeSelfModel
{
    public override void on_big_round_in(bool ismaintarget) =>
        Self.ChangeSelfModel(Core.p_currentWaveroundNum == 1 ? BattleRandom.uniform(2) : Self.GetSelfModel() == 2 ? 1 : 2);
}
