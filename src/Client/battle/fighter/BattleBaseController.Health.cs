/*
 * Applies damage and healing to a fighter and deals with the consequences. procHpChange gives the
 * amount its sign, lets effects alter it, changes the health through ChangeHp and shows the
 * number. If no health is left, TryToSurvive gets its chance before HandleDeath marks the fighter
 * as dead. Only then do the effects that react to healing and health changes run. The smaller
 * methods convert between fixed and temporary health or change attributes.
 */
using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

public sealed partial class BattleBaseController
{
    /// <summary>
    /// Tried in this order; the second is used only if the first leaves the health at 0.
    /// </summary>
    static readonly int[] survivalEffects = [SPELL_EFFECT_KEEP_ALIVE, SPELL_EFFECT_KEEP_ALIVE_BY_RATE];
    /// <summary>
    /// Passed along with a health change to tell whether it belongs to the last hit of a cast.
    /// </summary>
    static readonly object?[] lastHit = [true], moreHitsFollow = [false];

    /// <param name="changeType">One of the HP_EFFECT_TYPE constants. It determines whether the health rises or falls.</param>
    /// <param name="triggerDead">Whether the fighter may die immediately when no health is left.</param>
    /// <returns>The actual change of the health.</returns>
    public long procHpChange(int changeType, long value, BaseCaster? caster, bool temphpfirst, bool triggerDead, SpellFrameResult? spellresult)
    {
        if (changeType == HP_EFFECT_TYPE_NULL || isDead) return 0;
        // A change of 0 shows a number, except for a miss, but triggers no effects.
        if (value == 0)
        {
            if (changeType != HP_EFFECT_TYPE_MISS) ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, changeType, 0);
            return 0;
        }
        // Callers pass the amount without a sign: 300 damage becomes -300 here, and 300 healing
        // stays 300.
        var isDamage = !GetIsRecoverHpType(changeType);
        if (isDamage) value = -value;
        // Further hits on a fighter without health are only displayed, and the returned change is
        // 0. With triggerDead, they also complete a death that was held back.
        if (isDeadHp)
        {
            ShowChange(changeType, value, spellresult);
            if (!triggerDead) return 0;
            updateDeadStatu();
            p_data.update(AttrKeyDefine.ATTR_HP, 0L, lastHit);
            return 0;
        }
        // A change without a spell result counts as a last hit.
        var isLast = spellresult?.IsLastCalDamage ?? true;
        if (!isDamage && p_battleEffectMgr.getEffect(SPELL_EFFECT_ADDBUFF_WHEN_BECURE) is BattleEffectAddBuffWhenBeCure swallowing)
            value = swallowing.ChangeBeDamageValue(value);
        // Runs after the healing effect above, so it receives the value which that one may have
        // altered.
        if (p_battleEffectMgr.getEffect(SPELL_EFFECT_CHANGE_BEDAMAGEVALUE) is BattleEffectChangeBeDamageValue harm)
            value = harm.ChangeBeDamageValue(changeType, value);
        var change = ChangeHp(value, temphpfirst, isLast ? lastHit : moreHitsFollow);
        // The attacker is credited with the change that ChangeHp returns, while the display shows
        // the requested value.
        if (isDamage && caster is BattleBaseController attacker) attacker.total_damage += Math.Abs(change);
        ShowChange(changeType, value, spellresult);
        if (changeType == HP_EFFECT_TYPE_OTHERDESTRUCT) procHurtAction(false);
        // The health is read again after this call, so a successful rescue prevents HandleDeath.
        if (p_data.getCurHp() == 0) TryToSurvive(isLast);
        if (p_data.getCurHp() == 0) HandleDeath(changeType, caster, triggerDead, spellresult);
        if (GetIsCureHpType(changeType))
        {
            foreach (var member in p_core.Living) member.p_battleEffectMgr.apply_on_be_cure(this, caster, value, spellresult);
        }
        p_battleEffectMgr.apply_on_hp_change(this, caster, value, spellresult);
        return change;
    }

    void TryToSurvive(bool isLast)
    {
        foreach (var effectType in survivalEffects)
        {
            // The health is checked on each pass, so that an effect is not triggered once another
            // has restored some.
            if (p_data.getCurHp() == 0 && FindEffect<SurvivalEffect>(effectType) is { } effect) ChangeHp(effect.DoEffect(isLast), false, lastHit);
        }
    }

    /// <summary>
    /// Goes through the check below even for rescues. With 300 health, a change of -300 records the
    /// heroes, but -299 does not.
    /// </summary>
    public long ChangeHp(long changevalue, bool temphpfirst, params object?[] parames)
    {
        // If the fighter is about to die, RecordHeroChange must run before the health reaches 0. It stores the list of living heroes, which must
        // still contain this fighter.
        if (p_data.getCurHp() + changevalue <= 0) p_teaminfo.RecordHeroChange();
        return p_data.ChangeHp(changevalue, m_origionbattleHp, parames);
    }

    /// <summary>
    /// Does nothing once the health is gone. It runs no death handling and no effects, unlike
    /// procHpChange.
    /// </summary>
    public void procHpFixToTemp(int changeType, long value, BaseCaster? caster)
    {
        if (isDeadHp) return;
        p_data.ChangeHpFixToTemp(value, lastHit);
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, changeType, value);
    }

    public void procHpTempToFix(int changeType, long value, BaseCaster? caster)
    {
        if (isDeadHp) return;
        p_data.ChangeHpTempToFix(value, lastHit);
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, changeType, value);
    }

    public void ReInitHp(long newHp) => p_data.ReInitHp(newHp, m_origionbattleHp);

    public void procAttrChangeByBattleEffect(int attreffecttype, long attrchangevelue, BattleBaseEffect battleeffect, BaseCaster? caster) =>
        procAttrChangeByBattleEffect([new Attr((uint)attreffecttype, attrchangevelue)], battleeffect, caster);

    /// <summary>
    /// Files the attributes under the key of the effect's carrier and applies them at once, so
    /// callers need no further step.
    /// </summary>
    public void procAttrChangeByBattleEffect(List<Attr> attrs, BattleBaseEffect battleeffect, BaseCaster? caster)
    {
        p_battleAttrsMgr.add_effect_attr(battleeffect.p_carrier.getKey(), attrs);
        p_battleAttrsMgr.apply_changed(false);
    }

    public void procBaseAttrChange(int attreffecttype, long attrchangevelue)
    {
        p_battleAttrsMgr.ChangeBaseEffectValue(attreffecttype, attrchangevelue);
        p_battleAttrsMgr.apply_changed(false);
    }

    /// <summary>
    /// Sets the state first, so that the effects triggered below already find this fighter dead.
    /// </summary>
    void HandleDeath(int changeType, BaseCaster? caster, bool triggerDead, SpellFrameResult? spellresult)
    {
        p_data.init(AttrKeyDefine.ATTR_STATE, CREATURE_STATE_DEAD);
        p_core.teamMembersForeach(member =>
        {
            // Other members without health are left out, but this fighter must be included
            // although its own health is gone.
            if (member == this || !member.isDeadHp) member.p_battleEffectMgr.apply_on_some_dead(this, caster, changeType, spellresult);
        });
        // Comes after the death effects, so any revival they cause is already counted.
        if (p_teaminfo.GetAliveMemberNums() == 0) p_teaminfo.ReliveNeedReliveMembers();
        m_killer = caster;
        (caster as BattleBaseController)?.AddRecordBattleKill(this);
        // Without triggerDead, updateDeadStatu is left to a later change, which reaches it through
        // the isDeadHp branch of procHpChange.
        if (triggerDead) updateDeadStatu();
    }

    /// <summary>
    /// The value is signed and is the requested one. Only casts by the own team count towards the
    /// damage on the screen.
    /// </summary>
    void ShowChange(int changeType, long value, SpellFrameResult? spellresult)
    {
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, changeType, value);
        if (spellresult is not null && spellresult.p_caster.p_teaminfo.GetIsSelfTeam()) p_core.p_screen?.OnBattleAddDamage(value);
    }
}
