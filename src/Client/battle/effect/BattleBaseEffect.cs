namespace Client;

/// <summary>
/// Base class for the effects that a buff or a skill brings into a battle. Subclasses override the hooks that they need. To change a fighter, a hook
/// queues the change with <see cref="BaseCaster.addSpellReflectEffect"/>. Immediate changes are only allowed if the effect's rule requires them.
/// </summary>
/// <param name="args">The effect's values. This is the list of the <see cref="SkillEffectData"/> and not a copy, so that rows of skilladd_proto can change it.</param>
/// <param name="target">The fighter that the effect acts on.</param>
public abstract partial class BattleBaseEffect(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
{
    public int p_effectId { get; } = effectId;
    public int EffectType { get; set; } = type;
    public List<int> p_values { get; } = args;
    public BaseCaster? p_caster { get; } = caster;
    public BattleBaseController p_creature { get; } = target;
    public EffectCarrier p_carrier { get; } = carrier;

    protected BattleCore Core => p_creature.p_core;

    /// <summary>
    /// Whether the effect has been removed from its owner. If this happens while a hook is being called for several effects, the removed effect is
    /// skipped.
    /// </summary>
    internal bool IsGone { get; set; }

    /// <summary>If the effect belongs to an active skill, the fighter who casts the skill. Otherwise, the effect's owner.</summary>
    public BaseCaster? p_BattleControllerCarrier => p_carrier.p_CarrierType == EffectCarrier.CarrierType.TYPE_SKILL ? p_caster : p_creature;

    public BattleBaseController? p_CarrierBattleController => p_BattleControllerCarrier as BattleBaseController;

    /// <summary>
    /// Whether the game may show the visual effect of the passive skill to which this effect belongs. The visual effect is only shown if all effects
    /// of the skill return true.
    /// </summary>
    public virtual bool isShowFx() => true;

    // Hooks for rounds. A "big round" is a full round, in which both teams act. A "round" alone is the turn of one fighter.

    /// <param name="ismaintarget">Whether the owner is the first living member of its team.</param>
    public virtual void on_big_round_in(bool ismaintarget) { }
    public virtual void on_big_round_out() { }
    public virtual void on_round_in() { }
    public virtual void on_round_out() { }
    public virtual void on_some_one_round_out(BattleBaseController controller) { }
    /// <summary>Called at the end of a full round, after the remaining time of the owner's buffs has been reduced.</summary>
    public virtual void on_round_update() { }

    public virtual void before_cacl_spellresult() { }
    public virtual void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void after_team_skill_use(bool ismaintarget) { }
    public virtual void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) { }
    public virtual void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) { }

    // Hooks that are called when a buff or a skill with effects acts on a fighter

    public virtual void apply_effected(bool isMainTarget) { }
    public virtual void apply_when_anyone_buff_effect(BattleBuff effectbuff) { }
    /// <summary>Called when a new buff has extended an existing buff instead of being added.</summary>
    public virtual void apply_effect_when_duration_add(bool isMainTarget) { }
    public virtual void apply_when_buff_duration_change() { }
    public virtual void apply_bespelled_effect(SpellFrameResult result) { }

    // Hooks for hits and heals, called in this order

    public virtual void apply_damage_effect(SpellFrameResult result) { }
    public virtual void suffer_damage_effect(SpellFrameResult result) { }
    public virtual void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result) { }
    public virtual void after_use_spellresult_target_deacive(SpellFrameResult result) { }

    /// <summary>
    /// Called when the effect is added to the owner. Returns the changes to the owner's attributes that last as long as the effect, or null if there
    /// are none.
    /// </summary>
    public virtual List<Attr>? on_passtive_attrs()
    {
        OnAdded();
        return null;
    }

    public virtual void off_passtive_attrs()
    {
        onRemoveEffect();
        OnRemoved();
    }

    // Overridden by effects that do more than change attributes
    protected virtual void OnAdded() { }
    protected virtual void OnRemoved() { }

    public virtual void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype) { }
    public virtual void on_self_dead() { }
    /// <summary>Called when the owner's team gets a revived or new member, who can be the owner.</summary>
    public virtual void on_team_member_joined() { }
    public virtual void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp) { }
    /// <param name="changeHp">The requested change, negative for damage. The actual change may be smaller.</param>
    public virtual void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp) { }

    public virtual void on_start_battle() { }
    public virtual void on_restart_battle() { }
    public virtual void on_one_wave_end() { }
    public virtual void on_goto_next_wave() { }
    public virtual void apply_on_battle_end() { }
    public virtual void onUpdate() { }

    public virtual void apply_on_buff_level_change(BattleBuff buff, int changelevel) { }
    public virtual void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser) { }

    /// <summary>
    /// Returns the amount that this effect adds to a number in the battle, such as the cooldown of a skill. The caller adds up the amounts of all
    /// effects of the same type. The meaning of the arguments depends on this type.
    /// </summary>
    public virtual int get_value(object?[] args) => 0;
    /// <param name="damageadjusttype">A constant of <see cref="DamageAdjustDefine"/>.</param>
    public virtual int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => 0;
    /// <summary>Like <see cref="get_damage_adjust_value"/>, but applies to the owner's whole team.</summary>
    public virtual int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => 0;

    /// <summary>Adds values by key. In both lists, keys and values alternate. Missing keys are appended.</summary>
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
