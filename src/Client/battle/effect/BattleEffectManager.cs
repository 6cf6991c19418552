namespace Client;

/// <summary>
/// Creates, sorts and finds the effects that a fighter has from buffs and passive skills. The effects of a skill that is being cast are in its
/// <see cref="SpellResult"/> instead.
/// </summary>
public sealed partial class BattleEffectManager(BattleBaseController creature)
{
    // The fighter's effects. The array is replaced on each change and never modified, so that running enumerations are not disturbed.
    BattleBaseEffect[] m_effectList = [];

    /// <summary>Does slow preparations before the first effect is needed. Can run on any thread.</summary>
    public static void Prepare() => BattleEffectFactory.Prepare();

    /// <summary>Creates the effects of a row for a target.</summary>
    public static List<BattleBaseEffect> get_effects(EffectCarrier carrier, SkillEffectData effectData, BaseCaster? caster, BattleBaseController target)
    {
        List<BattleBaseEffect> effects = [];
        for (var pair = 1; pair <= SkillEffectData.SUPPORT_EFFECT_TYPE_MAX_COUNT; pair++)
        {
            if (effectData.type(pair) is not (var type and not SpellEffectDefine.SPELL_EFFECT_NULL)) continue;
            if (BattleEffectFactory.Create(effectData.m_effectId, type, effectData.args(pair)!, caster, target, carrier) is { } effect) effects.Add(effect);
        }
        return effects;
    }

    /// <summary>Adds effects and returns their changes to attributes, or null if there are none.</summary>
    public List<Attr>? add_effect_passtive_attrs(List<BattleBaseEffect>? addEffects)
    {
        List<Attr>? all = null;
        foreach (var effect in addEffects ?? [])
        {
            if (insert_effect(effect) is { } attrs) (all ??= []).AddRange(attrs);
        }
        return all;
    }

    public void remove_effects_passive_attrs(List<BattleBaseEffect> removeEffects)
    {
        foreach (var effect in removeEffects.ToArray()) delete_effect(effect);
    }

    public void remove_effects_by_carrier(EffectCarrier carrier)
    {
        var key = carrier.getKey();
        foreach (var effect in m_effectList)
        {
            if (effect.p_carrier.getKey() == key) delete_effect(effect);
        }
    }

    public BattleBaseEffect? getEffect(int effect) => getEffect(effect, m_effectList);

    public static BattleBaseEffect? getEffect(int effect, IReadOnlyList<BattleBaseEffect> effectList)
    {
        for (var i = 0; i < effectList.Count; i++)
        {
            if (effectList[i].EffectType == effect) return effectList[i];
        }
        return null;
    }

    public bool hasEffect(int effect) => getEffect(effect) is not null;
    public static bool hasEffect(int effect, IReadOnlyList<BattleBaseEffect> effectList) => getEffect(effect, effectList) is not null;

    // Methods named "WithSelf" check the skill's own effects first, then the fighter's.

    public bool hasEffectWithSelf(int effect, IReadOnlyList<BattleBaseEffect> effectList) => getEffectWithSelf(effect, effectList) is not null;
    public BattleBaseEffect? getEffectWithSelf(int effect, IReadOnlyList<BattleBaseEffect> effectList) => getEffect(effect, effectList) ?? getEffect(effect);

    public IReadOnlyList<BattleBaseEffect> getAllEffect() => m_effectList;
    public List<BattleBaseEffect> getAllEffect(int effect) => getAddEffect(effect, m_effectList);
    public static List<BattleBaseEffect> getAddEffect(int effect, IReadOnlyList<BattleBaseEffect> effectList) => [.. effectList.Where(each => each.EffectType == effect)];

    List<Attr>? insert_effect(BattleBaseEffect addEffect)
    {
        if (addEffect is BattleEffectAttrs attrs) return attrs.getAttrsAdd();
        var order = OrderOf(addEffect);
        var place = m_effectList.Length;
        while (place > 0 && OrderOf(m_effectList[place - 1]) > order) place--;
        addEffect.IsGone = false;
        m_effectList = [.. m_effectList[..place], addEffect, .. m_effectList[place..]];
        return addEffect.on_passtive_attrs();
    }

    void delete_effect(BattleBaseEffect delEffect)
    {
        var place = Array.IndexOf(m_effectList, delEffect);
        if (place >= 0) m_effectList = [.. m_effectList[..place], .. m_effectList[(place + 1)..]];
        delEffect.IsGone = true;
        delEffect.off_passtive_attrs();
    }

    static int OrderOf(BattleBaseEffect effect) => effect_proto.Instance.FindById(effect.p_effectId)?.order ?? 0;
}
