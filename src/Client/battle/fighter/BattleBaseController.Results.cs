/*
 * Carries one frame of a skill to the fighter it hits. procSpellResult ignores dead fighters,
 * useSpellResult lets the effects of both sides alter the frame and react to it, and
 * procUseSpellResult applies effects, buff and health in that order. The frame is the shared
 * state: it is changed on the way and finally records how much health really changed.
 */
namespace Client;

// Applies the results of a skill's frame to its target.
public sealed partial class BattleBaseController
{
    public void procSpellResult(SpellFrameResult frame)
    {
        if (!isDead) useSpellResult(frame);
    }

    void useSpellResult(SpellFrameResult frame)
    {
        var caster = frame.p_caster as BattleBaseController;
        var isShown = frame.p_ownSpellResult.getIsNeedShowAction(frame.p_skillFrameData);
        if (isShown) ShowBlowComing(frame);
        // Lets effects such as shields change the hit before it is applied.
        caster?.p_battleEffectMgr.apply_damage_effect(frame);
        // Comes after the caster's effects, so the target's effects see the hit as those have
        // changed it.
        p_battleEffectMgr.suffer_damage_effect(frame);
        procUseSpellResult(frame);
        if (isShown) ShowBlow(frame, frame.IsFrameShowDamage);
        // The hit may have killed the fighter, so isDead is tested anew.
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
        var wasDeadHp = isDeadHp;
        // Runs on the first damage frame alone, so a skill that hits in several frames applies its
        // effects once.
        if (frame.IsFirstCalDamage) p_battleEffectMgr.apply_effect(frame.p_ownSpellResult.p_effects, frame.p_ownSpellResult.p_isMainTarget);
        if (frame.p_buffAdd is { } buff) TakeBuff(buff, frame);
        if (p_creature is not null) FlyWordManager.Instance.showBattleBuffSpellResultBuffType(p_creature, frame.p_buffType);
        if (!frame.IsCalDamage) return;
        var mayDie = frame.p_caster.isSkillingStop(this) && frame.IsLastCalDamage;
        var change = Math.Abs(procHpChange(frame.p_damageType, frame.p_damage, frame.p_caster, true, mayDie, frame));
        frame.setUsed(change, !wasDeadHp && isDeadHp);
    }

    void TakeBuff(BattleBuff buff, SpellFrameResult frame)
    {
        if (buff.IsTeamBuff)
        {
            p_teaminfo.p_summoner.p_buffMgr.addBuff(buff, frame.p_caster, frame.IsBuffRoundResult);
            return;
        }
        // Applies a buff immediately, instead of adding it, if it acts only once.
        if (buff.isOnce()) p_battleEffectMgr.apply_beattack_effect(buff.GetTargetEffects(this), frame);
        else p_buffMgr.addBuff(buff, frame.p_caster, frame.IsBuffRoundResult);
        // Limited to the main target, so a skill that gives several targets the buff names it
        // once.
        if (frame.p_isMainTarget && !string.IsNullOrEmpty(buff.p_buffproto?.caster_fly_name))
            (frame.p_caster as BattleBaseController)?.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Buff, buff.p_buffid);
    }
}
