using static Client.SpellEffectDefine;

namespace Client;

// Effects that change attributes for as long as their buff or skill exists

[EffectKind(SPELL_EFFECT_DEACTIVE_ATTR_ADD_BY_ATTR)]
public sealed partial class BattleEffectAttrAddByOtherBaseAttr
{
    List<Attr>? m_addAttrs;

    public override List<Attr> on_passtive_attrs() =>
        m_addAttrs ??= [new((uint)Arg(0), Arg(2) * p_creature.p_battleAttrsMgr.getBaseEffectValue(Arg(1)) / PerMille)];
}

[EffectKind(SPELL_EFFECT_ATTRCHANGE_BY_CREATURE_LEVEL)]
public sealed partial class BattleEffectAttrChangeByCreatureLevel
{
    public override List<Attr> on_passtive_attrs() => [new((uint)Arg(0), (long)Self.p_data.getValueInt32(AttrKeyDefine.ATTR_LEVEL) * Arg(1))];
}

/// <summary>
/// Raises the owner's attack by the value of the buff that has this effect. The effect's values define whether the buff is removed after the owner's
/// next skill.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_ATTACK_AND_RESUME_AFTER_SKILL)]
public sealed partial class BattleEffectChangeAttackAndResumeAfterSkill
{
    const int Once = 1;

    public long GetChangeAttackValue() => RemainingValue;

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Buff is { } buff && Arg(0) == Once) RemoveBuff(buff.p_buffid, Self, Self);
    }
}

/// <summary>
/// Changes attributes. The effect's values are pairs of an attribute and an amount. The fighter gets these changes, but the effect itself is not
/// added to the fighter's list of effects.
/// </summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR)]
public sealed partial class BattleEffectAttrs
{
    public List<Attr> getAttrsAdd() => [.. p_values.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Attr((uint)pair[0], pair[1]))];
}
