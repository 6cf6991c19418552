/*
 * Passes battle events on to effects. A helper chooses who hears of an event: Own takes the
 * fighter's list, OwnUnlessSpecial takes it unless the skill is special, Given takes a list from
 * the caller, and OfSkill takes the effects of a cast's first result. The loop then calls the hook
 * method with the same name as the EffectHook value. Nothing but the loop ties that value to the
 * method, so both must be changed together. Where a method has two loops, the fighter's effects
 * come before those of the skill.
 */
namespace Client;

// Calls the hooks. Special skills skip the fighter's own effects, but not those that the skill itself brings.
public sealed partial class BattleEffectManager
{
    /// <summary>
    /// Takes the array that the field holds at this moment. A hook that adds an effect puts a new
    /// array into the field, so the added effect takes part from the next event on.
    /// </summary>
    HookedEffects Own(EffectHook hook) => new(m_effectList, hook);

    /// <summary>
    /// Copies the list, because it belongs to the caller and a hook may change it while the loop
    /// runs. The list must not be null.
    /// </summary>
    static HookedEffects Given(List<BattleBaseEffect> effects, EffectHook hook) => new([.. effects], hook);

    /// <summary>
    /// The first result stands for the whole cast. With three results, the effects of the first get
    /// the hook once, and effects found just in the other two get none. Without results there is
    /// nothing to call.
    /// </summary>
    static HookedEffects OfSkill(List<SpellResult> results, EffectHook hook) => results is [var first, ..] ? Given(first.p_effects, hook) : new([], hook);

    /// <summary>
    /// A missing skill counts as not special, so events without a skill still reach the fighter's
    /// effects.
    /// </summary>
    HookedEffects OwnUnlessSpecial(ActiveSkillData? skill, EffectHook hook) => skill is { IsSpecialSkill: true } ? new([], hook) : Own(hook);

    // Rounds

    public void apply_on_big_round_in(bool ismaintarget)
    {
        foreach (var effect in Own(EffectHook.on_big_round_in)) effect.on_big_round_in(ismaintarget);
    }

    public void apply_on_big_round_out()
    {
        foreach (var effect in Own(EffectHook.on_big_round_out)) effect.on_big_round_out();
    }

    public void apply_on_round_in()
    {
        foreach (var effect in Own(EffectHook.on_round_in)) effect.on_round_in();
    }

    public void apply_on_round_out()
    {
        foreach (var effect in Own(EffectHook.on_round_out)) effect.on_round_out();
    }

    public void apply_on_some_one_round_out(BattleBaseController controller)
    {
        foreach (var effect in Own(EffectHook.on_some_one_round_out)) effect.on_some_one_round_out(controller);
    }

    public void apply_on_round_update()
    {
        foreach (var effect in Own(EffectHook.on_round_update)) effect.on_round_update();
    }

    // Casts

    public void apply_before_cacl_spellresult(BattleActiveSkillData skilldata)
    {
        // There is no second loop for the skill's effects, so a special skill triggers nothing
        // here.
        foreach (var effect in OwnUnlessSpecial(skilldata.p_skillProto, EffectHook.before_cacl_spellresult)) effect.before_cacl_spellresult();
    }

    public void apply_before_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        foreach (var effect in OwnUnlessSpecial(skill?.p_skillProto, EffectHook.before_skill_use_deactive)) effect.before_skill_use_deactive(allSpellResults, skill);
        // The skill's effects are copied after the first loop has ended. If one of the fighter's
        // effects changes that list, the change already counts here.
        foreach (var effect in OfSkill(allSpellResults, EffectHook.before_skill_use_deactive)) effect.before_skill_use_deactive(allSpellResults, skill);
    }

    public void apply_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        // Needs at least one result, a caster that is a BattleBaseController, and a skill.
        // Otherwise nothing is recorded, but the hooks still run. Special skills are recorded too.
        // If the skill has several results, just the target of the first is passed on.
        if (allSpellResults is [{ p_caster: BattleBaseController caster } first, ..] && skill is not null) caster.RecordLastSkillTargets(skill.p_skillProto.m_cost_magic, first.p_target.p_id);
        foreach (var effect in OwnUnlessSpecial(skill?.p_skillProto, EffectHook.after_skill_use_deactive)) effect.after_skill_use_deactive(allSpellResults, skill);
        foreach (var effect in OfSkill(allSpellResults, EffectHook.after_skill_use_deactive)) effect.after_skill_use_deactive(allSpellResults, skill);
    }

    public void apply_on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill)
    {
        foreach (var effect in OwnUnlessSpecial(skill?.p_skillProto, EffectHook.on_after_be_skill_use)) effect.on_after_be_skill_use(result, skill);
        // Uses the effects of the result that was passed in, which need not be the first result of
        // the cast.
        foreach (var effect in Given(result.p_effects, EffectHook.on_after_be_skill_use)) effect.on_after_be_skill_use(result, skill);
    }

    public void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        foreach (var effect in OwnUnlessSpecial(skill?.p_skillProto, EffectHook.apply_on_any_after_skill_use)) effect.apply_on_any_after_skill_use(allSpellResults, skill);
        foreach (var effect in OfSkill(allSpellResults, EffectHook.apply_on_any_after_skill_use)) effect.apply_on_any_after_skill_use(allSpellResults, skill);
    }

    public void apply_after_team_skill_use(bool ismaintarget)
    {
        foreach (var effect in Own(EffectHook.after_team_skill_use)) effect.after_team_skill_use(ismaintarget);
    }

    // Carriers take effect

    public void apply_effect(List<BattleBaseEffect> addEffects, bool isMainTarget)
    {
        // These effects need not be in the fighter's list. Attribute effects never enter that
        // list, so they can get a hook only through a list like this one.
        foreach (var effect in Given(addEffects, EffectHook.apply_effected)) effect.apply_effected(isMainTarget);
    }

    public void apply_when_anyone_buff_effect(BattleBuff effectbuff)
    {
        // The buff is just an argument. Its own effects get no call unless they are in this
        // fighter's list.
        foreach (var effect in Own(EffectHook.apply_when_anyone_buff_effect)) effect.apply_when_anyone_buff_effect(effectbuff);
    }

    public void apply_effect_when_duration_add(List<BattleBaseEffect> addEffects, bool isMainTarget)
    {
        foreach (var effect in Given(addEffects, EffectHook.apply_effect_when_duration_add)) effect.apply_effect_when_duration_add(isMainTarget);
    }

    public void apply_when_buff_duration_change(List<BattleBaseEffect> addEffects)
    {
        foreach (var effect in Given(addEffects, EffectHook.apply_when_buff_duration_change)) effect.apply_when_buff_duration_change();
    }

    public void apply_beattack_effect(List<BattleBaseEffect> addEffects, SpellFrameResult result)
    {
        // Without this check, effects would also react to frames that are not marked as showing
        // damage.
        if (!result.IsShowDamageFrame) return;
        foreach (var effect in Given(addEffects, EffectHook.apply_bespelled_effect)) effect.apply_bespelled_effect(result);
    }

    // Hits

    public void apply_damage_effect(SpellFrameResult result)
    {
        if (!result.IsShowDamageFrame) return;
        // For a special skill this loop has nothing to do, but the next one still runs, so effects
        // that the skill brings can react to its damage.
        foreach (var effect in OwnUnlessSpecial(result.p_skillData, EffectHook.apply_damage_effect)) effect.apply_damage_effect(result);
        foreach (var effect in Given(result.p_ownSpellResult.p_effects, EffectHook.apply_damage_effect)) effect.apply_damage_effect(result);
    }

    public void suffer_damage_effect(SpellFrameResult result)
    {
        if (!result.IsShowDamageFrame) return;
        // Effects in p_ownSpellResult get no call here, unlike in apply_damage_effect.
        foreach (var effect in OwnUnlessSpecial(result.p_skillData, EffectHook.suffer_damage_effect)) effect.suffer_damage_effect(result);
    }

    public void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result)
    {
        // A special skill ends the method before both loops, so even the effects that it brings
        // are left out. p_skillData is read without a null check, so it must be set on a frame
        // that shows damage.
        if (!result.IsShowDamageFrame || result.p_skillData.IsSpecialSkill) return;
        foreach (var effect in Own(EffectHook.after_use_spellresult_caster_active_and_deactive)) effect.after_use_spellresult_caster_active_and_deactive(result);
        foreach (var effect in Given(result.p_ownSpellResult.p_effects, EffectHook.after_use_spellresult_caster_active_and_deactive)) effect.after_use_spellresult_caster_active_and_deactive(result);
    }

    public void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (!result.IsShowDamageFrame || result.p_skillData.IsSpecialSkill) return;
        foreach (var effect in Own(EffectHook.after_use_spellresult_target_deacive)) effect.after_use_spellresult_target_deacive(result);
        foreach (var effect in Given(result.p_ownSpellResult.p_effects, EffectHook.after_use_spellresult_target_deacive)) effect.after_use_spellresult_target_deacive(result);
    }

    // Health

    public void apply_on_some_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changeType, SpellFrameResult? frameresult)
    {
        // A death without a frame result has no skill, so the fighter's effects are told about it.
        foreach (var effect in OwnUnlessSpecial(frameresult?.p_skillData, EffectHook.on_someone_dead)) effect.on_someone_dead(deadcontroller, caster, changeType);
    }

    public void apply_on_self_dead()
    {
        // Takes no skill, so it also runs when a special skill caused the death, while
        // apply_on_some_dead skips the fighter's effects in that case.
        foreach (var effect in Own(EffectHook.on_self_dead)) effect.on_self_dead();
    }

    public void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp, SpellFrameResult? frameresult)
    {
        // Nothing here compares becurecontroller with the fighter that owns this manager. An
        // effect for which this matters must check it.
        foreach (var effect in OwnUnlessSpecial(frameresult?.p_skillData, EffectHook.apply_on_be_cure)) effect.apply_on_be_cure(becurecontroller, caster, becureHp);
    }

    public void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp, SpellFrameResult? frameresult)
    {
        foreach (var effect in OwnUnlessSpecial(frameresult?.p_skillData, EffectHook.apply_on_hp_change)) effect.apply_on_hp_change(becurecontroller, caster, changeHp);
    }

    // The battle

    public void apply_start_battle()
    {
        foreach (var effect in Own(EffectHook.on_start_battle)) effect.on_start_battle();
    }

    public void apply_restart_battle()
    {
        foreach (var effect in Own(EffectHook.on_restart_battle)) effect.on_restart_battle();
    }

    public void apply_on_battle_end()
    {
        foreach (var effect in Own(EffectHook.apply_on_battle_end)) effect.apply_on_battle_end();
    }

    public void onUpdate()
    {
        foreach (var effect in Own(EffectHook.onUpdate)) effect.onUpdate();
    }

    public void on_one_wave_end()
    {
        foreach (var effect in Own(EffectHook.on_one_wave_end)) effect.on_one_wave_end();
    }

    public void on_goto_next_wave()
    {
        foreach (var effect in Own(EffectHook.on_goto_next_wave)) effect.on_goto_next_wave();
    }

    public void apply_on_buff_level_change(BattleBuff buff, int changelevel)
    {
        foreach (var effect in Own(EffectHook.apply_on_buff_level_change)) effect.apply_on_buff_level_change(buff, changelevel);
    }

    public void apply_on_buff_remove(List<BattleBaseEffect> buffEffects, bool istimeout, BattleBaseController? disperser)
    {
        // The caller chooses the effects, and they are not looked up in the fighter's list. The
        // disperser can be null, so a hook must check it before use.
        foreach (var effect in Given(buffEffects, EffectHook.apply_on_buff_remove)) effect.apply_on_buff_remove(istimeout, disperser);
    }
}
