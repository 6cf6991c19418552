using static Client.SpellEffectDefine;

namespace Client;

// How he looks, and what he wins by it.

/// <summary>Strikes harder out of hiding. An attack gives him away and uses up some of its state.</summary>
[EffectKind(SPELL_EFFECT_HIDDEN)]
public sealed partial class BattleEffectHidden : AfterSkillEffect
{
    int m_serisetimes;

    public override int get_value(object?[] args) => m_serisetimes;

    public override List<Attr>? on_passtive_attrs()
    {
        clearAttr();
        var share = Arg(0) * Level;
        if (share != 0) p_creature.procAttrChangeByBattleEffect(AttrEffectDefine.ATTR_EFFECT_POWER, (long)p_creature.getPower() * share / Whole, this, p_creature);
        return null;
    }

    public override void off_passtive_attrs()
    {
        base.off_passtive_attrs();
        clearAttr();
    }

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
    public override List<Attr>? on_passtive_attrs()
    {
        p_creature.setHideOrShow(true);
        return null;
    }

    public override void off_passtive_attrs()
    {
        base.off_passtive_attrs();
        p_creature.setHideOrShow(false);
    }
}

/// <summary>All of this kind share one scale: the last one counts, and with the first to go it is gone.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_MODEL_SCALE)]
public sealed partial class BattleEffectModelScale
{
    const string Key = "skill_effect";

    public override List<Attr>? on_passtive_attrs()
    {
        p_creature.p_creature?.addModelScale(Key, (float)Arg(0) / Whole);
        return null;
    }

    public override void off_passtive_attrs()
    {
        base.off_passtive_attrs();
        p_creature.p_creature?.removeModelScale(Key);
    }
}

/// <summary>Turns from one shape into the other with each big round. Other effects only act in one of them.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_SELF_MODEL)]
public sealed partial class BattleEffectChangeSelfModel
{
    public override void on_big_round_in(bool ismaintarget) =>
        Self.ChangeSelfModel(Core.p_currentWaveroundNum == 1 ? BattleRandom.uniform(2) : Self.GetSelfModel() == 2 ? 1 : 2);
}
