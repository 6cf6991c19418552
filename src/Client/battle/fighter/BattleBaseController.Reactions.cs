/*
 * Drains m_reflectList, where effects queue their changes, and applies the hits of skill frames.
 * onUpdateReflect starts useAllReflect, which sums the ordinary health changes, passes other
 * entries to UseReflect and then sends the sums to procHpChange. Counterattacks and help attacks
 * go to p_core as joined commands, except in runReflectAction, which sets the fighter's own
 * command at once. A skill's frame enters at procSpellResult and passes the effects of caster and
 * target before procUseSpellResult changes the health.
 */
using static Shared.BattleDefine;

namespace Client;

// Applies the changes that effects make to the fighter. The changes wait in a list until the next step, so that several gains or losses of health are
// shown as one.
public sealed partial class BattleBaseController
{
    public void onUpdateReflect(int FrameTime)
    {
        if (m_reflectList.Count > 0 && !isDeadHp) useAllReflect();
    }

    /// <summary>
    /// Applies all changes of health, buffs and attributes that were waiting for this step. Changes that result from them wait for the next step.
    /// </summary>
    void useAllReflect()
    {
        long sucked = 0;
        (long Value, BaseCaster? By) lost = default, won = default, mended = default;
        // The count is fixed at the start, so with three entries of which the first queues two
        // more, the loop runs three times and leaves two. The second test is needed because the
        // list can also shrink during the loop, for example through removeBuffByEffectWithReflect.
        for (var left = m_reflectList.Count; left > 0 && m_reflectList.Count > 0; left--)
        {
            var reflect = m_reflectList[0];
            m_reflectList.RemoveAt(0);
            // An earlier entry of this pass can have used up the health, since some entries are
            // applied inside the loop. The rest of the queue is then dropped.
            if (isDeadHp)
            {
                m_reflectList.Clear();
                break;
            }
            var caster = reflect.p_arg1 as BaseCaster;
            switch (reflect.p_type)
            {
                case SpellReflectType.SUCK_HP: sucked += reflect.p_value; break;
                case SpellReflectType.HP_RECOVER_FIX: mended = (mended.Value + reflect.p_value, caster ?? mended.By); break;
                // The order of the cases matters. An HP_CHANGE whose p_arg2 is false is applied
                // alone, and the others are added up. The last caster that is not null gets the
                // whole sum: -30 from one caster and -20 without a caster become -50 from the
                // first.
                case SpellReflectType.HP_CHANGE when reflect.p_arg2 is false: ChangeHealthAtOnce(reflect.p_value, caster); break;
                case SpellReflectType.HP_CHANGE when reflect.p_value < 1: lost = (lost.Value + reflect.p_value, caster ?? lost.By); break;
                case SpellReflectType.HP_CHANGE: won = (won.Value + reflect.p_value, caster ?? won.By); break;
                default: UseReflect(reflect, caster); break;
            }
        }
        // Losses are applied before gains, so healing from the same step cannot cushion a loss.
        // The sum is negative here and is passed on as a positive amount, since the type already
        // tells the kind of change.
        if (lost.Value < 0) ChangeHealth(HP_EFFECT_TYPE_EFFECT_NORMAL, -lost.Value, lost.By);
        if (sucked > 0) ChangeHealth(HP_EFFECT_TYPE_BUFF_SUCKHP, sucked, this);
        if (won.Value > 0) ChangeHealth(HP_EFFECT_TYPE_BUFF_RECOVER, won.Value, won.By);
        // Kept apart from the other gains because it passes false as the fourth argument, where
        // ChangeHealth passes true.
        if (mended.Value > 0) procHpChange(HP_EFFECT_TYPE_BUFF_RECOVER, mended.Value, mended.By, false, true, null);
    }

    void ChangeHealthAtOnce(long value, BaseCaster? caster)
    {
        if (value > 0) ChangeHealth(HP_EFFECT_TYPE_BUFF_RECOVER, value, caster);
        else ChangeHealth(HP_EFFECT_TYPE_EFFECT_NORMAL, -value, caster);
    }

    /// <summary>
    /// For most types p_arg1 holds the caster, but for ATTR_CHANGE it holds the attribute's key,
    /// and the caster is in p_arg3. Types without a case here are dropped silently, as is an
    /// ATTR_CHANGE whose p_arg2 is not an effect.
    /// </summary>
    void UseReflect(SpellReflect reflect, BaseCaster? caster)
    {
        switch (reflect.p_type)
        {
            case SpellReflectType.DAMAGE_REFLECT: ChangeHealth(HP_EFFECT_TYPE_REFLECT, reflect.p_value, caster); break;
            case SpellReflectType.SELF_DESTRUCT: ChangeHealth(HP_EFFECT_TYPE_SELFDESTRUCT, reflect.p_value, caster); break;
            case SpellReflectType.OTHER_DESTRUCT: ChangeHealth(HP_EFFECT_TYPE_OTHERDESTRUCT, reflect.p_value, caster); break;
            case SpellReflectType.KILL_HP: ChangeHealth(HP_EFFECT_TYPE_KILL, reflect.p_value, caster); break;
            case SpellReflectType.HP_FIX_TO_TEMP: procHpFixToTemp(HP_EFFECT_TYPE_FIX_TO_TEMP, reflect.p_value, caster); break;
            case SpellReflectType.HP_TEMP_TO_FIX: procHpTempToFix(HP_EFFECT_TYPE_TEMP_TO_FIX, reflect.p_value, caster); break;
            case SpellReflectType.ADD_BUFF: useBuffReflect(reflect); break;
            case SpellReflectType.REMOVE_BUFF: useRemoveBuffReflect(reflect); break;
            case SpellReflectType.ATTR_CHANGE when reflect.p_arg2 is BattleBaseEffect effect:
                procAttrChangeByBattleEffect(Convert.ToInt32(reflect.p_arg1), reflect.p_value, effect, reflect.p_arg3 as BaseCaster);
                break;
        }
    }

    void ChangeHealth(int changeType, long value, BaseCaster? caster) => procHpChange(changeType, value, caster, true, true, null);

    void useBuffReflect(SpellReflect reflect)
    {
        if (TryRemoveLevels(reflect)) return;
        var data = BuffOf((int)reflect.p_value);
        var resist = p_battleEffectMgr.getEffectsAccValue(SpellEffectDefine.SPELL_EFFECT_RESISTANT_DEBUFF_RATE, data.m_type, data.m_buffId);
        // Rolls only if there is resistance, so a random number is used up in that case alone. The
        // buff is resisted if the roll lies in the top part of the range: with a resistance of a
        // quarter of PerMille, above three quarters of it.
        if (resist > 0 && BattleRandom.uniform(PerMille) > PerMille - resist)
        {
            if (p_creature is not null) FlyWordManager.Instance.showBattleBuffSpellResultBuffType(p_creature, SpellBuffedType.RESIST);
            return;
        }
        var buff = new BattleBaseControllerBuff(this, reflect.p_arg1 as BaseCaster ?? this, data, true, null);
        AddBuff(reflect, buff);
        if (buff.p_buffproto?.caster_fly_name is not (null or "" or "0"))
            (buff.p_caster as BattleBaseController)?.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, data.m_buffId);
    }

    /// <summary>
    /// Tries to add a buff that comes from an enemy, and returns whether it worked. Always generates one random number, so that the buff's chance
    /// does not affect the later random numbers of the battle.
    /// </summary>
    /// <param name="duration">The duration in rounds, or -1 for the buff's usual duration.</param>
    public bool addSpellReflectBuffFromEnemy(int buffid, BattleBaseController caster, int buffrate, int duration)
    {
        // Succeeds if the roll is not above buffrate: with 300, a roll of 300 passes and 301
        // fails. Success only means that the buff is queued, and useBuffReflect can still refuse
        // it because of resistance.
        if (buffrate < BattleRandom.uniform(PerMille))
        {
            if (p_creature is not null) FlyWordManager.Instance.showBattleResistFly(p_creature, BuffOf(buffid).m_skilleffectData.type(1), 0);
            return false;
        }
        addSpellReflectEffect(SpellReflectType.ADD_BUFF, buffid, caster, null, duration == -1 ? null : duration);
        return true;
    }

    /// <summary>Removes buffs with a certain type of effect, including buffs that are still waiting to be added.</summary>
    [ForScripts] public void removeBuffByEffectWithReflect(int effecttype)
    {
        p_buffMgr.removeBuffByEffectType(effecttype);
        // Without this, a buff queued earlier in the step would still arrive after the removal.
        // For ADD_BUFF entries p_value holds the buff's id.
        m_reflectList.RemoveAll(reflect => reflect.p_type == SpellReflectType.ADD_BUFF && BuffOf((int)reflect.p_value).m_skilleffectData.type(1) == effecttype);
    }

    [ForScripts] public bool hadEffectWithReflect(int effecttype) => p_battleEffectMgr.hasEffect(effecttype)
        || m_reflectList.Exists(reflect => reflect.p_type == SpellReflectType.ADD_BUFF && BuffOf((int)reflect.p_value).m_skilleffectData.checkType(effecttype));

    [ForScripts] public void removeOnlyEffectWithReflect(int effecttype) => p_buffMgr.removeOnlyEffect(effecttype);

    /// <summary>Queues a counterattack, which takes place before any other fighter's turn.</summary>
    public void runReflectActionAfterBeAttack(int skillId, BattleBaseController? target, BattleBaseController? beguard) =>
        QueueReaction(skillId, target, beguard, DAMAGE_FROM_TYPE.REACT);

    public void runHelpActionAfterTargetBeAttack(int skillId, BattleBaseController? target, BattleBaseController? beguard) =>
        QueueReaction(skillId, target, beguard, DAMAGE_FROM_TYPE.HELP_ATTACK);

    /// <summary>
    /// Sets the command directly instead of joining the battle's queue, and returns false if the
    /// fighter cannot act or no target is left. An unsuitable or missing target is replaced by the
    /// first valid one only if isAutoChoose is true.
    /// </summary>
    [ForScripts] public bool runReflectAction(ActiveSkillData skill, BattleBaseController? target, bool isAutoChoose)
    {
        if (GetCanDoAttackStatu(skill.m_skillId) != 0) return false;
        if (!canBeTarget(target, skill)) target = isAutoChoose ? getSkillAllConditionsTargetsList(skill).FirstOrDefault() : null;
        if (target is null) return false;
        setSkillSetCommand(new BattleBaseControllerCommand(skill, target, DAMAGE_FROM_TYPE.REACT, null, 0));
        return true;
    }

    void QueueReaction(int skillId, BattleBaseController? target, BattleBaseController? beguard, DAMAGE_FROM_TYPE from) =>
        p_core.pushJoinCommand(new BattleActionCommand(this, new BattleBaseControllerCommand(MakeTemporarySkill(skillId).p_skillProto, target, from, beguard, 0)));

    public void procSpellResult(SpellFrameResult frame)
    {
        if (!isDead) useSpellResult(frame);
    }

    void useSpellResult(SpellFrameResult frame)
    {
        var caster = frame.p_caster as BattleBaseController;
        var isShown = frame.p_ownSpellResult.getIsNeedShowAction(frame.p_skillFrameData);
        if (isShown) AnnounceHit(frame);
        // Lets effects such as shields change the hit before it is applied.
        caster?.p_battleEffectMgr.apply_damage_effect(frame);
        p_battleEffectMgr.suffer_damage_effect(frame);
        procUseSpellResult(frame);
        if (isShown) ShowHit(frame, frame.IsFrameShowDamage);
        if (isShown && frame.IsShowHurtAction && !isDead)
        {
            if (frame.IsResultMiss) procStatuMiss(frame.IsFirstShowHurt);
            else if (frame.IsFrameShowDamage) procHurtAction(false);
        }
        if (caster is { isDead: false }) caster.p_battleEffectMgr.after_use_spellresult_caster_active_and_deactive(frame);
        p_battleEffectMgr.after_use_spellresult_target_deacive(frame);
    }

    void procUseSpellResult(SpellFrameResult frame)
    {
        // Remembered so that only the hit that takes the fighter from some health to none is
        // reported as the kill. A further hit on a fighter without health is not.
        var wasDeadHp = isDeadHp;
        if (frame.IsFirstCalDamage) p_battleEffectMgr.apply_effect(frame.p_ownSpellResult.p_effects, frame.p_ownSpellResult.p_isMainTarget);
        if (frame.p_buffAdd is { } buff) ReceiveBuff(buff, frame);
        if (p_creature is not null) FlyWordManager.Instance.showBattleBuffSpellResultBuffType(p_creature, frame.p_buffType);
        if (!frame.IsCalDamage) return;
        // True at the earliest on the last frame with damage, so a skill with three such frames
        // passes false for the first two.
        var mayDie = frame.p_caster.isSkillingStop(this) && frame.IsLastCalDamage;
        var change = Math.Abs(procHpChange(frame.p_damageType, frame.p_damage, frame.p_caster, true, mayDie, frame));
        frame.setUsed(change, !wasDeadHp && isDeadHp);
    }

    void ReceiveBuff(BattleBuff buff, SpellFrameResult frame)
    {
        if (buff.IsTeamBuff)
        {
            p_teaminfo.p_summoner.p_buffMgr.addBuff(buff, frame.p_caster, frame.IsBuffRoundResult);
            return;
        }
        // If a buff acts only once, applies it immediately instead of adding it to the fighter.
        if (buff.isOnce()) p_battleEffectMgr.apply_beattack_effect(buff.GetTargetEffects(this), frame);
        else p_buffMgr.addBuff(buff, frame.p_caster, frame.IsBuffRoundResult);
        if (frame.p_isMainTarget && !string.IsNullOrEmpty(buff.p_buffproto?.caster_fly_name))
            (frame.p_caster as BattleBaseController)?.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, buff.p_buffid);
    }
}
