/*
 * Presents an effect's action as a flying word, a model effect and a sound, taken from the
 * effect_show_proto row for its EffectType. The carrier and the target each have a field for their
 * running model effect, which a later trigger replaces and onRemoveEffect ends when
 * off_passtive_attrs calls it.
 */
namespace Client;

// Shows that an effect has acted, as its row of effect_show_proto defines.
public abstract partial class BattleBaseEffect
{
    /// <summary>
    /// The sound value for silence. A word is left out by an empty text instead, and a model effect
    /// by ID 0.
    /// </summary>
    const string None = "0";

    BaseEffect? m_casterEffect;
    BaseEffect? m_targetEffect;

    /// <summary>Counts the effect in the battle's records.</summary>
    protected void onEffectTrigger() => p_CarrierBattleController?.AddRecordBattleEffectTrigger(EffectType);

    /// <summary>Shows the passive skill that brought the effect and, if requested, the item that did.</summary>
    protected void onTempEffectTrigger(bool needshowstuff)
    {
        if (p_carrier is BaseBattleSkill { p_isActive: false } passive) p_creature.p_battleDeActiveSkillManager.applyDisplayEffect(passive, true);
        if (needshowstuff && effect_proto.Instance.FindById(p_effectId) is { stuffId: not 0 } row) Core.addStuffShow(row.stuffId);
    }

    protected virtual void onEffectShowCarrierTrigger()
    {
        if (p_CarrierBattleController is { p_creature: not null } carrier && Row is { } row) Show(carrier, 0, row.caster_fly_name, row.caster_effectId, row.caster_sound, ref m_casterEffect);
    }

    protected virtual void onEffectShowTargetTrigger(BattleBaseController target)
    {
        // All targets share one field: after triggers on A and then B, only B's model effect is
        // still running, provided B has a model.
        if (target.p_creature is not null && Row is { } row) Show(target, 1, row.target_fly_name, row.target_effectId, row.target_sound, ref m_targetEffect);
    }

    protected virtual void onRemoveEffect()
    {
        End(ref m_targetEffect);
        End(ref m_casterEffect);
    }

    effect_show_protoItem? Row => effect_show_proto.Instance.FindById(EffectType);

    void Show(BattleBaseController fighter, int side, string word, int effectId, string sound, ref BaseEffect? running)
    {
        if (word.Length > 0) fighter.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, side);
        if (effectId != 0 && fighter.p_creature!.p_Model is { } model)
        {
            // Must come before the assignment, which overwrites the only reference kept here to
            // the earlier effect.
            End(ref running);
            running = EffectManager.Instance.createEffectByModel(effectId, model);
            running?.play();
        }
        if (sound != None) fighter.p_creature!.playSkillSound(sound, false);
    }

    static void End(ref BaseEffect? running)
    {
        running?.endAndDispose(false);
        // Makes a repeated End harmless.
        running = null;
    }
}
