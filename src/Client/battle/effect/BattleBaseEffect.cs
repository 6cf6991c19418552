namespace Client;

/// <summary>
/// One effect that a state or a skill brings into a battle. A kind of effect overrides the hooks that it needs: only those are called.
/// A hook changes others through their reactions (<see cref="BaseCaster.addSpellReflectEffect"/>), never at once, unless its rule says so.
/// </summary>
/// <param name="args">The values of the effect's own row, not a copy: additions to the skill reach them.</param>
/// <param name="target">Whom it acts on.</param>
public abstract partial class BattleBaseEffect(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
{
    public int p_effectId { get; } = effectId;
    public int EffectType { get; set; } = type;
    public List<int> p_values { get; } = args;
    public BaseCaster? p_caster { get; } = caster;
    public BattleBaseController p_creature { get; } = target;
    public EffectCarrier p_carrier { get; } = carrier;

    protected BattleCore Core => p_creature.p_core;

    /// <summary>On whose behalf it acts: the owner, or for the skill that a fighter casts the caster.</summary>
    public BaseCaster? p_BattleControllerCarrier => p_carrier.p_CarrierType == EffectCarrier.CarrierType.TYPE_SKILL ? p_caster : p_creature;

    public BattleBaseController? p_CarrierBattleController => p_BattleControllerCarrier as BattleBaseController;

    /// <summary>A passive skill shows itself only when all its effects agree.</summary>
    public virtual bool isShowFx() => true;

    // Rounds. A big round is one in which both sides act, a round one turn of one fighter.

    /// <param name="ismaintarget">The first living one of its team.</param>
    public virtual void on_big_round_in(bool ismaintarget) { }
    public virtual void on_big_round_out() { }
    public virtual void on_round_in() { }
    public virtual void on_round_out() { }
    public virtual void on_some_one_round_out(BattleBaseController controller) { }
    /// <summary>After the owner's states have aged by a big round.</summary>
    public virtual void on_round_update() { }

    // Casts

    /// <summary>Before what a cast does is reckoned.</summary>
    public virtual void before_cacl_spellresult() { }
    public virtual void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void after_team_skill_use(bool ismaintarget) { }
    public virtual void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) { }

    // Its carrier takes effect

    public virtual void apply_effected(bool isMainTarget) { }
    public virtual void apply_when_anyone_buff_effect(BattleBuff effectbuff) { }
    /// <summary>Its state did not arrive itself, but made another last longer.</summary>
    public virtual void apply_effect_when_duration_add(bool isMainTarget) { }
    public virtual void apply_when_buff_duration_change() { }
    public virtual void apply_bespelled_effect(SpellFrameResult result) { }

    // Blows and cures, in this order

    public virtual void apply_damage_effect(SpellFrameResult result) { }
    public virtual void suffer_damage_effect(SpellFrameResult result) { }
    public virtual void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result) { }
    public virtual void after_use_spellresult_target_deacive(SpellFrameResult result) { }

    /// <summary>What it adds to the owner's attributes for as long as it is there; none for nothing.</summary>
    public virtual List<Attr>? on_passtive_attrs() => null;
    public virtual void off_passtive_attrs() => onRemoveEffect();

    public virtual void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype) { }
    public virtual void on_self_dead() { }
    public virtual void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp) { }
    /// <param name="changeHp">What was asked for, negative for damage, not what was left to take.</param>
    public virtual void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp) { }

    // The battle

    public virtual void on_start_battle() { }
    public virtual void on_restart_battle() { }
    public virtual void on_one_wave_end() { }
    public virtual void on_goto_next_wave() { }
    public virtual void apply_on_battle_end() { }
    /// <summary>Each step.</summary>
    public virtual void onUpdate() { }

    public virtual void apply_on_buff_level_change(BattleBuff buff, int changelevel) { }
    public virtual void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser) { }

    // Numbers

    /// <summary>Its part of a sum over all effects of its kind. Who asks says with the arguments for whom or what.</summary>
    public virtual int get_value(object?[] args) => 0;
    /// <param name="damageadjusttype">One of <see cref="DamageAdjustDefine"/>.</param>
    public virtual int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => 0;
    /// <summary>The same for the whole team of the owner.</summary>
    public virtual int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => 0;

    /// <summary>Adds values by their keys, both in turns; a new key comes along with its value.</summary>
    public static void kv_values_add(List<int> values, List<int> addValues)
    {
        for (var i = 0; i + 1 < addValues.Count; i += 2) addKV(values, addValues[i], addValues[i + 1]);
    }

    static void addKV(List<int> values, int key, int value)
    {
        for (var i = 0; i + 1 < values.Count; i += 2)
        {
            if (values[i] != key) continue;
            values[i + 1] += value;
            return;
        }
        values.Add(key);
        values.Add(value);
    }
}
