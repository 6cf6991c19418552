namespace Client;

/// <summary>A buff of a single fighter.</summary>
public sealed class BattleBaseControllerBuff : BattleBuff
{
    readonly List<BattleBaseEffect> p_effects;

    public BattleBaseControllerBuff(BattleBaseController creature, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult)
        : base(BattleBuffType.TYPE_CREATURE, creature, caster, data, isMain, ownSpellResult)
    {
        p_creature = creature;
        p_effects = BattleEffectManager.get_effects(this, data.m_skilleffectData, caster, creature);
    }

    public BattleBaseController p_creature { get; }

    BattleEffectManager Effects => p_creature.p_battleEffectMgr;
    UICenterManager? Screen => p_creature.p_core.p_screen;
    GOBaseCreature? Figure => p_creature.p_creature;

    public override List<BattleBaseEffect> GetTargetEffects(BattleBaseController target) => p_effects;
    public override bool GethasEffect(int EffectType) => BattleEffectManager.hasEffect(EffectType, p_effects);
    /// <summary>Removes effects of a type from the buff, but not from its carrier if they are already registered there.</summary>
    public override void removeOnlyEffect(int EffectType) => p_effects.RemoveAll(effect => effect.EffectType == EffectType);

    public override int GetIgnoreDeAttrLevel() => GethasEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL) ? 1 : p_reallevel;

    public override int GetIgnoreEffectLevel() => LevelFor(p_effects);

    public override int p_Maxlevel =>
        base.p_Maxlevel + ((Effects.getEffect(SpellEffectDefine.SPELL_EFFECT_CHANGE_BUFF_MAXLEVEL) as BattleEffectChangeBuffMaxLevel)?.GetAddMaxLevel(p_buffid) ?? 0);

    public override void initApplyWhenDurationAdd() => Effects.apply_effect_when_duration_add(p_effects, true);

    public override void DoBuffApply()
    {
        Effects.apply_effect(p_effects, true);
        NotifyAll();
        if (!string.IsNullOrEmpty(p_buffproto?.fly_name)) p_creature.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, p_buffid, 1);
    }

    protected override void OnBuffDurationChange()
    {
        Effects.apply_when_buff_duration_change(p_effects);
        Screen?.OnBuffDurationChange(p_creature, this);
        Figure?.OnBuffDurationChange(this);
    }

    public override void OnBuffRoundChange()
    {
        Screen?.onBuffRoundUpdate(p_creature, this);
        Figure?.onBuffRoundUpdate(this);
    }

    public override void remove_without_compute(bool isreUseDisplay, BattleBaseController? disperser, bool immediatelyendshow)
    {
        if (p_changeaction != 0) p_creature.RemoveChangeAction(p_changeaction);
        Screen?.onBuffRemoved(p_creature.p_data, this);
        Figure?.onBuffRemoved(this);
        Effects.apply_on_buff_remove(p_effects, isDurationout(), disperser);
        Effects.remove_effects_passive_attrs(p_effects);
        p_creature.p_battleAttrsMgr.remove_buff_effects(p_key);
    }

    public override void add_without_compute()
    {
        if (p_changeaction != 0) p_creature.AddChangeAction(p_changeaction);
        Screen?.onBeAddBuff(p_creature.p_data, this);
        Figure?.onBeAddBuff(this);
        add_effects_no_compute();
        initApply();
    }

    public override void add_effects_no_compute() => Register(p_creature, p_effects);

    public override void RenewEffects()
    {
        Effects.remove_effects_passive_attrs(p_effects);
        add_effects_no_compute();
    }

    public override void onLevelUpdate(int changelevel)
    {
        RenewEffects();
        p_creature.p_battleAttrsMgr.apply_changed(false);
        Effects.apply_on_buff_level_change(this, changelevel);
        Screen?.onBuffLevelUpdate(p_creature, this);
        Figure?.onBuffLevelUpdate(this);
    }
}
