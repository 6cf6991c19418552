/*
 * Spreads one buff over the members of a team by keeping a separate list of effects for each of
 * them. The constructor builds these lists, and most later steps run through Living, which passes
 * each member who is not dead to an action together with that member's effects. Adding and
 * removing leave the attributes to be recalculated by the caller, BattleBuffManager, whereas
 * onLevelUpdate recalculates them itself.
 */
namespace Client;

/// <summary>A buff of a whole team. It affects the members who were alive when it was given. Members who join later do not get it.</summary>
public sealed class BattleSummonerBuff : BattleBuff
{
    /// <summary>
    /// Keeps the order in which the team was listed, which determines who counts as the first
    /// living member.
    /// </summary>
    readonly OrderedDictionary<BattleBaseController, List<BattleBaseEffect>> p_effects = [];

    public BattleSummonerBuff(BattleSummoner summoner, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult)
        : base(BattleBuffType.TYPE_SUMMONER, summoner, caster, data, isMain, ownSpellResult)
    {
        foreach (var member in summoner.p_core.getTeamAllController(summoner.p_teamIndex)) p_effects[member] = BattleEffectManager.get_effects(this, data.m_skilleffectData, caster, member);
    }

    UICenterManager? Screen => p_carrier.p_core.p_screen;

    /// <summary>
    /// A known member gets the stored list itself. Anyone else gets a new empty list, so changes to
    /// it have no effect on the buff.
    /// </summary>
    public override List<BattleBaseEffect> GetTargetEffects(BattleBaseController target) => p_effects.GetValueOrDefault(target) ?? [];
    /// <summary>
    /// Looks at the stored effects of all members, including those who have died since.
    /// </summary>
    public override bool GethasEffect(int EffectType) => p_effects.Values.Any(effects => BattleEffectManager.hasEffect(EffectType, effects));
    /// <summary>
    /// With the ignoring effect, a buff of level 4 counts as level 1.
    /// </summary>
    public override int GetIgnoreDeAttrLevel() => GethasEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL) ? 1 : p_reallevel;

    public override int GetIgnoreEffectLevel() => LevelFor(p_effects.Values.SelectMany(effects => effects));

    public override void removeOnlyEffect(int EffectType)
    {
        foreach (var effects in p_effects.Values) effects.RemoveAll(effect => effect.EffectType == EffectType);
    }

    public override void initApplyWhenDurationAdd() => Living((member, effects, isFirst) => member.p_battleEffectMgr.apply_effect_when_duration_add(effects, isFirst));

    public override void DoBuffApply() => Living((member, effects, isFirst) =>
    {
        member.p_battleEffectMgr.apply_effect(effects, isFirst);
        NotifyAll();
        if (!string.IsNullOrEmpty(p_buffproto?.fly_name)) member.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, p_buffid, 1);
    });

    protected override void OnBuffDurationChange() => Living((member, effects, _) =>
    {
        member.p_battleEffectMgr.apply_when_buff_duration_change(effects);
        Screen?.OnBuffDurationChange(member, this);
        member.p_creature?.OnBuffDurationChange(this);
    });

    public override void OnBuffRoundChange() => Living((member, _, _) =>
    {
        Screen?.onBuffRoundUpdate(member, this);
        member.p_creature?.onBuffRoundUpdate(this);
    });

    public override void remove_without_compute(bool isreUseDisplay, BattleBaseController? disperser, bool immediatelyendshow) => Living((member, effects, _) =>
    {
        // 0 means that the buff changes no action. The condition mirrors the one in
        // add_without_compute, so additions and removals stay paired.
        if (p_changeaction != 0) member.RemoveChangeAction(p_changeaction);
        Screen?.onBuffRemoved(member.p_data, this);
        member.p_creature?.onBuffRemoved(this);
        // Effects that react to the removal run while the passive attributes are still in place;
        // these are taken out next.
        member.p_battleEffectMgr.apply_on_buff_remove(effects, isDurationout(), disperser);
        member.p_battleEffectMgr.remove_effects_passive_attrs(effects);
        member.p_battleAttrsMgr.remove_buff_effects(p_key);
    });

    public override void add_without_compute()
    {
        Living((member, _, _) =>
        {
            if (p_changeaction != 0) member.AddChangeAction(p_changeaction);
            Screen?.onBeAddBuff(member.p_data, this);
            member.p_creature?.onBeAddBuff(this);
        });
        // Runs after the loop above, so every living member has been notified and has the effects
        // registered before initApply starts.
        add_effects_no_compute();
        initApply();
    }

    public override void add_effects_no_compute() => Living((member, effects, _) => Register(member, effects));

    public override void RenewEffects() => Living((member, effects, _) => Renew(member, effects));

    void Renew(BattleBaseController member, List<BattleBaseEffect> effects)
    {
        // Takes out the old passive attributes before registering the effects again, so that they
        // do not count twice.
        member.p_battleEffectMgr.remove_effects_passive_attrs(effects);
        Register(member, effects);
    }

    public override void onLevelUpdate(int changelevel) => Living((member, effects, _) =>
    {
        Renew(member, effects);
        // Needed here because the manager does not recalculate after a level change. It precedes
        // the level effects, so they see the new attributes.
        member.p_battleAttrsMgr.apply_changed(false);
        member.p_battleEffectMgr.apply_on_buff_level_change(this, changelevel);
        Screen?.onBuffLevelUpdate(member, this);
        member.p_creature?.onBuffLevelUpdate(this);
    });

    /// <param name="action">The last argument is whether this is the first living member.</param>
    void Living(Action<BattleBaseController, List<BattleBaseEffect>, bool> action)
    {
        var isFirst = true;
        foreach (var (member, effects) in p_effects)
        {
            // Checked when the member's turn comes, so someone killed by an earlier action is
            // skipped.
            if (member.isDeadHp) continue;
            action(member, effects, isFirst);
            // Changes only after an action has run: if the first of three members is dead, the
            // second gets true and the third false.
            isFirst = false;
        }
    }
}
