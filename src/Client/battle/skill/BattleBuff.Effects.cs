namespace Client;

// The effects of a buff on the fighters who have it, and what players see of it.
public abstract partial class BattleBuff
{
    UICenterManager? Screen => p_carrier.p_core.p_screen;

    IEnumerable<BattleBaseEffect> AllEffects => p_effects.SelectMany(static each => each.Effects);

    public List<BattleBaseEffect> GetTargetEffects(BattleBaseController target) => p_effects.Find(each => each.Member == target || !IsTeamBuff).Effects ?? [];
    public bool GethasEffect(int EffectType) => p_effects.Exists(each => BattleEffectManager.hasEffect(EffectType, each.Effects));

    /// <summary>Removes effects of a type from the buff, but not from fighters who already have them.</summary>
    public void removeOnlyEffect(int EffectType) => p_effects.ForEach(each => each.Effects.RemoveAll(effect => effect.EffectType == EffectType));

    public int p_Maxlevel => m_buffdata.m_maxLevel + (((p_carrier as BattleBaseController)?.p_battleEffectMgr
        .getEffect(SpellEffectDefine.SPELL_EFFECT_CHANGE_BUFF_MAXLEVEL) as BattleEffectChangeBuffMaxLevel)?.GetAddMaxLevel(p_buffid) ?? 0);

    /// <summary>
    /// Returns the factor for the buff's changes to attributes. This is the buff's level, or 1 if an effect makes these changes independent of the
    /// level.
    /// </summary>
    public int GetIgnoreDeAttrLevel() => GethasEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL) ? 1 : p_reallevel;

    /// <summary>
    /// Returns the factor for the buff's effects. This is normally the buff's level. The factor is 1 if the buff has an effect that makes the factor
    /// independent of the level. Changes to attributes have their own factor: <see cref="GetIgnoreDeAttrLevel"/>.
    /// </summary>
    public int GetIgnoreEffectLevel() =>
        AllEffects.OfType<BattleEffectDeactiveAttrIgnoreLevel>().Any(static effect => effect.GetIsIgnoreEffect()) ? 1 : p_reallevel;

    /// <summary>Calls an action for each fighter with the buff. If the whole team has the buff, skips dead members.</summary>
    /// <param name="action">The last argument is whether this is the first fighter.</param>
    void ForEach(Action<BattleBaseController, List<BattleBaseEffect>, bool> action)
    {
        var isFirst = true;
        foreach (var (member, effects) in p_effects)
        {
            if (IsTeamBuff && member.isDeadHp) continue;
            action(member, effects, isFirst);
            isFirst = false;
        }
    }

    /// <summary>Called when this new buff extends an existing buff instead of being added.</summary>
    public void initApplyWhenDurationAdd() =>
        ForEach(static (member, effects, isFirst) => member.p_battleEffectMgr.apply_effect_when_duration_add(effects, isFirst));

    public void DoBuffApply() => ForEach((member, effects, isFirst) =>
    {
        member.p_battleEffectMgr.apply_effect(effects, isFirst);
        foreach (var anybody in p_carrier.p_core.Living) anybody.p_battleEffectMgr.apply_when_anyone_buff_effect(this);
        if (!string.IsNullOrEmpty(p_buffproto?.fly_name)) member.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, p_buffid, 1);
    });

    void OnBuffDurationChange() => ForEach((member, effects, _) =>
    {
        member.p_battleEffectMgr.apply_when_buff_duration_change(effects);
        Screen?.OnBuffDurationChange(member, this);
        member.p_creature?.OnBuffDurationChange(this);
    });

    public void OnBuffRoundChange() => ForEach((member, _, _) =>
    {
        Screen?.onBuffRoundUpdate(member, this);
        member.p_creature?.onBuffRoundUpdate(this);
    });

    public void remove_without_compute(bool isreUseDisplay, BattleBaseController? disperser, bool immediatelyendshow) => ForEach((member, effects, _) =>
    {
        if (p_changeaction != 0) member.RemoveChangeAction(p_changeaction);
        Screen?.onBuffRemoved(member.p_data, this);
        member.p_creature?.onBuffRemoved(this);
        member.p_battleEffectMgr.apply_on_buff_remove(effects, isDurationout(), disperser);
        member.p_battleEffectMgr.remove_effects_passive_attrs(effects);
        member.p_battleAttrsMgr.remove_buff_effects(p_key);
    });

    public void add_without_compute()
    {
        ForEach((member, _, _) =>
        {
            if (p_changeaction != 0) member.AddChangeAction(p_changeaction);
            Screen?.onBeAddBuff(member.p_data, this);
            member.p_creature?.onBeAddBuff(this);
        });
        add_effects_no_compute();
        initApply();
    }

    public void add_effects_no_compute() => ForEach((member, effects, _) => Register(member, effects));

    public void RefreshEffects() => ForEach((member, effects, _) => Refresh(member, effects));

    public void onLevelUpdate(int changelevel) => ForEach((member, effects, _) =>
    {
        Refresh(member, effects);
        member.p_battleAttrsMgr.apply_changed(false);
        member.p_battleEffectMgr.apply_on_buff_level_change(this, changelevel);
        Screen?.onBuffLevelUpdate(member, this);
        member.p_creature?.onBuffLevelUpdate(this);
    });

    void Refresh(BattleBaseController member, List<BattleBaseEffect> effects)
    {
        member.p_battleEffectMgr.remove_effects_passive_attrs(effects);
        Register(member, effects);
    }

    /// <summary>Registers the buff's effects with a fighter. The changes of attributes are multiplied by the buff's level.</summary>
    void Register(BattleBaseController member, List<BattleBaseEffect> effects)
    {
        if (member.p_battleEffectMgr.add_effect_passtive_attrs(effects) is not { } attrs) return;
        var level = GetIgnoreDeAttrLevel();
        member.p_battleAttrsMgr.add_buff_effects(p_key, level == 1 ? attrs : [.. attrs.Select(attr => attr with { value = attr.value * level })]);
    }

    // Visual effects of the buff, on the fighter or at the centre of the team

    const string NoSound = "0";

    readonly List<BattleDisPlayEffect> p_displayEffectList = [];

    List<BattleBaseController> Bearers => p_carrier is BattleBaseController fighter ? [fighter] : p_carrier.p_core.getTeamAllController(p_carrier.p_teamIndex);

    void addDisplayEffect()
    {
        if (m_buffdata.m_displaytype != 0 && !m_isMain) return;
        Display(m_buffdata.m_displayid);
        if (Screen is not null) Bearers.ForEach(bearer => bearer.ShowBuffStart(EffectRows.BuffStartOf(m_buffdata.m_displayid, !GetIsDeBuff())));
    }

    /// <summary>Plays the visual effect and the sound of a buff that has just acted at one of its regular intervals.</summary>
    void addInterDisplayEffect()
    {
        Display(m_buffdata.m_interdisplayid);
        if (Screen is not null && m_buffdata.m_intersound is not (NoSound or ""))
            Bearers.ForEach(bearer => bearer.p_creature?.playHurtSound(m_buffdata.m_intersound));
    }

    void Display(int id)
    {
        if (id == 0 || Screen is null) return;
        if (m_buffdata.m_displaytype != 0) Add(p_carrier);
        else Bearers.ForEach(Add);

        void Add(BaseCaster bearer)
        {
            if (bearer.p_displayEffectMgr.addDisPlayEffect(id, m_buffdata.m_displaytype, p_caster) is not { } shown) return;
            shown.UpdateShowLevel(p_reallevel);
            p_displayEffectList.Add(shown);
        }
    }

    void UpdateDisplayEffect() => p_displayEffectList.ForEach(shown => shown.UpdateShowLevel(p_reallevel));

    public void disposeEffect(bool immediatelyendshow)
    {
        p_displayEffectList.ForEach(shown => shown.Release(immediatelyendshow));
        p_displayEffectList.Clear();
    }
}
