/*
 * Holds the effects that act on one fighter and tells them about the battle. get_effects builds
 * effects, add_effect_passtive_attrs adds them, and the two remove methods take them out again.
 * These go through insert_effect and delete_effect, where the list is replaced. The apply methods
 * end in Call, which runs a hook over an array that stays the same even if hooks add or remove
 * effects. IsGone connects both sides: insert_effect clears it, delete_effect sets it, and Call
 * skips effects that have it.
 */
namespace Client;

/// <summary>
/// Creates, sorts and finds the effects that a fighter has from buffs and passive skills. The effects of a skill that is being cast are in its
/// <see cref="SpellResult"/> instead.
/// </summary>
public sealed partial class BattleEffectManager(BattleBaseController creature)
{
    // The fighter's effects. Each change replaces the array instead of modifying it, because a loop may still be running over the old one.
    BattleBaseEffect[] m_effectList = [];

    /// <summary>
    /// Builds effects without adding them to a fighter. Pairs that yield no effect leave no gap, so
    /// an index in the result does not tell the number of the pair.
    /// </summary>
    public static List<BattleBaseEffect> get_effects(EffectCarrier carrier, SkillEffectData effectData, BaseCaster? caster, BattleBaseController target)
    {
        List<BattleBaseEffect> effects = [];
        // Pairs are numbered from 1, and the maximum is itself a valid number.
        for (var pair = 1; pair <= SkillEffectData.SUPPORT_EFFECT_TYPE_MAX_COUNT; pair++)
        {
            if (effectData.type(pair) is not (var type and not SpellEffectDefine.SPELL_EFFECT_NULL)) continue;
            // The arguments are read after the type is known to be set, and must not be null then.
            // Create returns null for a type that has a constant but no class, and that pair is
            // dropped silently.
            if (BattleEffectFactory.Create(effectData.m_effectId, type, effectData.args(pair)!, caster, target, carrier) is { } effect) effects.Add(effect);
        }
        return effects;
    }

    /// <summary>Adds effects to the fighter and returns their changes to attributes, or null if there are none.</summary>
    public List<Attr>? add_effect_passtive_attrs(List<BattleBaseEffect>? addEffects)
    {
        List<Attr>? all = null;
        // Reads the caller's list without a copy, so on_passtive_attrs must not change it. A null
        // list counts as empty.
        foreach (var effect in addEffects ?? [])
        {
            // An effect that returns an empty list also creates the result, so the result can be
            // empty without being null.
            if (insert_effect(effect) is { } attrs) (all ??= []).AddRange(attrs);
        }
        return all;
    }

    public void remove_effects_passive_attrs(List<BattleBaseEffect> removeEffects)
    {
        // Loops over a copy, because off_passtive_attrs runs inside the loop and could change the
        // list that was passed in.
        foreach (var effect in removeEffects.ToArray()) delete_effect(effect);
    }

    public void remove_effects_by_carrier(EffectCarrier carrier)
    {
        var key = carrier.getKey();
        // Needs no copy, since delete_effect replaces the array and this loop stays on the old
        // one. Attribute effects are not in the array, so they are not found here. Carriers match
        // by key, even if they are different objects.
        foreach (var effect in m_effectList)
        {
            if (effect.p_carrier.getKey() == key) delete_effect(effect);
        }
    }

    public BattleBaseEffect? getEffect(int effect) => getEffect(effect, m_effectList);

    /// <summary>
    /// Returns the first match. In the fighter's list this is the one with the lowest order, and
    /// among equal orders the one added first.
    /// </summary>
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

    // Methods named "WithSelf" also search the effects of the skill that is being cast, which come before the fighter's own effects.

    public bool hasEffectWithSelf(int effect, IReadOnlyList<BattleBaseEffect> effectList) => getEffectWithSelf(effect, effectList) is not null;
    public BattleBaseEffect? getEffectWithSelf(int effect, IReadOnlyList<BattleBaseEffect> effectList) => getEffect(effect, effectList) ?? getEffect(effect);

    /// <summary>
    /// Returns the array itself. It works as a snapshot, because later changes build a new array.
    /// Callers that need the current effects must ask again.
    /// </summary>
    public IReadOnlyList<BattleBaseEffect> getAllEffect() => m_effectList;
    public List<BattleBaseEffect> getAllEffect(int effect) => getAddEffect(effect, m_effectList);
    public static List<BattleBaseEffect> getAddEffect(int effect, IReadOnlyList<BattleBaseEffect> effectList) => [.. effectList.Where(each => each.EffectType == effect)];

    List<Attr>? insert_effect(BattleBaseEffect addEffect)
    {
        // Attribute effects end here and never enter the list, so sums, searches and hooks over
        // the fighter's effects do not meet them. The changes are only returned, and the caller
        // must apply them.
        if (addEffect is BattleEffectAttrs attrs) return attrs.getAttrsAdd();
        var order = OrderOf(addEffect);
        // Searches from the end and stops at the first effect whose order is not higher, so equal
        // orders stay in the order of adding. With orders 1, 2, 2, 5 and a new 2, the index goes
        // from 4 to 3 and stops, which gives 1, 2, 2, 2, 5.
        var index = m_effectList.Length;
        while (index > 0 && OrderOf(m_effectList[index - 1]) > order) index--;
        // An effect that was removed before and is added again still has the mark, and Call would
        // go on skipping it.
        addEffect.IsGone = false;
        m_effectList = [.. m_effectList[..index], addEffect, .. m_effectList[index..]];
        // Runs once the effect is in the list, so a search from inside this call finds it.
        return addEffect.on_passtive_attrs();
    }

    void delete_effect(BattleBaseEffect delEffect)
    {
        var index = Array.IndexOf(m_effectList, delEffect);
        // The index is -1 for effects outside the list, such as attribute effects. The list then
        // stays as it is, but the two steps below still run.
        if (index >= 0) m_effectList = [.. m_effectList[..index], .. m_effectList[(index + 1)..]];
        // A running loop may still hold an older array with this effect, and the mark makes Call
        // pass over it. It is set before off_passtive_attrs, so hooks that start from there skip
        // the effect too.
        delEffect.IsGone = true;
        delEffect.off_passtive_attrs();
    }

    /// <summary>
    /// An effect without a row in effect_proto gets order 0 and comes before those with a positive
    /// order.
    /// </summary>
    static int OrderOf(BattleBaseEffect effect) => effect_proto.Instance.FindById(effect.p_effectId)?.order ?? 0;

    // Methods that call the same hook on several effects. For a special skill, these methods only call the hook on the skill's own effects, and not
    // on the fighter's effects

    void CallOwn(Action<BattleBaseEffect> hook) => Call(m_effectList, hook);

    void CallOwnUnlessSpecial(ActiveSkillData? skill, Action<BattleBaseEffect> hook)
    {
        if (skill is not { IsSpecialSkill: true }) CallOwn(hook);
    }

    /// <summary>
    /// For a special skill, just the given effects are called. They are copied after the fighter's
    /// effects have run, so changes that those make to the given list count. Null means that there
    /// are none.
    /// </summary>
    void CallOwnAndGiven(ActiveSkillData? skill, List<BattleBaseEffect>? given, Action<BattleBaseEffect> hook)
    {
        CallOwnUnlessSpecial(skill, hook);
        CallGiven(given ?? [], hook);
    }

    static void CallGiven(List<BattleBaseEffect> effects, Action<BattleBaseEffect> hook) => Call([.. effects], hook);

    /// <summary>Calls a hook on each effect. Skips effects that an earlier call has removed.</summary>
    static void Call(BattleBaseEffect[] effects, Action<BattleBaseEffect> hook)
    {
        foreach (var effect in effects)
        {
            // The mark is checked right before each call, not once for the whole array. If the
            // first effect removes the third, the third is skipped in this same pass. An effect
            // that is added meanwhile is not in this array and waits for the next event.
            if (!effect.IsGone) hook(effect);
        }
    }

    public void apply_on_big_round_in(bool ismaintarget) => CallOwn(effect => effect.on_big_round_in(ismaintarget));
    public void apply_on_big_round_out() => CallOwn(static effect => effect.on_big_round_out());
    public void apply_on_round_in() => CallOwn(static effect => effect.on_round_in());
    public void apply_on_round_out() => CallOwn(static effect => effect.on_round_out());
    public void apply_on_some_one_round_out(BattleBaseController controller) => CallOwn(effect => effect.on_some_one_round_out(controller));
    public void apply_on_round_update() => CallOwn(static effect => effect.on_round_update());

    public void apply_before_cacl_spellresult(BattleActiveSkillData skilldata) =>
        CallOwnUnlessSpecial(skilldata.p_skillProto, static effect => effect.before_cacl_spellresult());

    /// <summary>
    /// Without results, the given list is null and just the fighter's effects are called.
    /// </summary>
    public void apply_before_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) =>
        CallOwnAndGiven(skill?.p_skillProto, allSpellResults.FirstOrDefault()?.p_effects, effect => effect.before_skill_use_deactive(allSpellResults, skill));

    public void apply_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        // Recorded before the hooks run, and also for special skills, since this condition does
        // not ask about them.
        if (allSpellResults is [{ p_caster: BattleBaseController caster } first, ..] && skill is not null)
            caster.RecordLastSkillTargets(skill.p_skillProto.m_cost_magic, first.p_target.p_id);
        CallOwnAndGiven(skill?.p_skillProto, allSpellResults.FirstOrDefault()?.p_effects, effect => effect.after_skill_use_deactive(allSpellResults, skill));
    }

    public void apply_on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) =>
        CallOwnAndGiven(skill?.p_skillProto, result.p_effects, effect => effect.on_after_be_skill_use(result, skill));

    public void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) =>
        CallOwnAndGiven(skill?.p_skillProto, allSpellResults.FirstOrDefault()?.p_effects, effect => effect.apply_on_any_after_skill_use(allSpellResults, skill));

    public void apply_after_team_skill_use(bool ismaintarget) => CallOwn(effect => effect.after_team_skill_use(ismaintarget));

    public void apply_effect(List<BattleBaseEffect> addEffects, bool isMainTarget) => CallGiven(addEffects, effect => effect.apply_effected(isMainTarget));
    public void apply_when_anyone_buff_effect(BattleBuff effectbuff) => CallOwn(effect => effect.apply_when_anyone_buff_effect(effectbuff));
    public void apply_effect_when_duration_add(List<BattleBaseEffect> addEffects, bool isMainTarget) => CallGiven(addEffects, effect => effect.apply_effect_when_duration_add(isMainTarget));
    public void apply_when_buff_duration_change(List<BattleBaseEffect> addEffects) => CallGiven(addEffects, static effect => effect.apply_when_buff_duration_change());

    public void apply_beattack_effect(List<BattleBaseEffect> addEffects, SpellFrameResult result)
    {
        if (result.IsShowDamageFrame) CallGiven(addEffects, effect => effect.apply_bespelled_effect(result));
    }

    public void apply_damage_effect(SpellFrameResult result)
    {
        if (result.IsShowDamageFrame) CallOwnAndGiven(result.p_skillData, result.p_ownSpellResult.p_effects, effect => effect.apply_damage_effect(result));
    }

    public void suffer_damage_effect(SpellFrameResult result)
    {
        // The effects that the skill brings are left out, so a special skill triggers nothing
        // here.
        if (result.IsShowDamageFrame) CallOwnUnlessSpecial(result.p_skillData, effect => effect.suffer_damage_effect(result));
    }

    public void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result) =>
        CallAfterHit(result, effect => effect.after_use_spellresult_caster_active_and_deactive(result));

    public void after_use_spellresult_target_deacive(SpellFrameResult result) =>
        CallAfterHit(result, effect => effect.after_use_spellresult_target_deacive(result));

    void CallAfterHit(SpellFrameResult result, Action<BattleBaseEffect> hook)
    {
        // Stricter than CallOwnAndGiven alone: a special skill reaches neither list. The pattern
        // also fails if p_skillData is null, whereas CallOwnUnlessSpecial treats a missing skill
        // as an ordinary one.
        if (result is { IsShowDamageFrame: true, p_skillData.IsSpecialSkill: false })
            CallOwnAndGiven(result.p_skillData, result.p_ownSpellResult.p_effects, hook);
    }

    public void apply_on_some_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changeType, SpellFrameResult? frameresult) =>
        CallOwnUnlessSpecial(frameresult?.p_skillData, effect => effect.on_someone_dead(deadcontroller, caster, changeType));

    /// <summary>
    /// Does not depend on the skill, so the fighter's effects learn of its death even if a special
    /// skill caused it.
    /// </summary>
    public void apply_on_self_dead() => CallOwn(static effect => effect.on_self_dead());
    public void apply_on_team_member_joined() => CallOwn(static effect => effect.on_team_member_joined());

    public void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp, SpellFrameResult? frameresult) =>
        CallOwnUnlessSpecial(frameresult?.p_skillData, effect => effect.apply_on_be_cure(becurecontroller, caster, becureHp));

    /// <summary>
    /// Without a frame result, the change counts as not coming from a special skill, and the
    /// effects are called.
    /// </summary>
    public void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp, SpellFrameResult? frameresult) =>
        CallOwnUnlessSpecial(frameresult?.p_skillData, effect => effect.apply_on_hp_change(becurecontroller, caster, changeHp));

    public void apply_start_battle() => CallOwn(static effect => effect.on_start_battle());
    public void apply_restart_battle() => CallOwn(static effect => effect.on_restart_battle());
    public void apply_on_battle_end() => CallOwn(static effect => effect.apply_on_battle_end());
    public void onUpdate() => CallOwn(static effect => effect.onUpdate());
    public void on_one_wave_end() => CallOwn(static effect => effect.on_one_wave_end());
    public void on_goto_next_wave() => CallOwn(static effect => effect.on_goto_next_wave());
    public void apply_on_buff_level_change(BattleBuff buff, int changelevel) => CallOwn(effect => effect.apply_on_buff_level_change(buff, changelevel));

    /// <summary>
    /// Must run before the effects are removed. delete_effect marks them as gone, and Call would
    /// then skip them.
    /// </summary>
    public void apply_on_buff_remove(List<BattleBaseEffect> buffEffects, bool istimeout, BattleBaseController? disperser) =>
        CallGiven(buffEffects, effect => effect.apply_on_buff_remove(istimeout, disperser));
}
