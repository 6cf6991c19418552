using static Client.SpellEffectConditonType;

namespace Client;

// Checks the conditions in effect_condition_proto, to which effects refer by ID.
public abstract partial class BattleBaseEffect
{
    const int Always = -1, OwnSide = 1, EnemySide = 2;

    /// <returns>0 if the condition is not met, otherwise 1. Conditions that count rounds or fighters can return more than 1.</returns>
    public int GetBattleEffectCondition(int conditionId, BattleBaseController? target, BaseCaster? caster)
    {
        if (conditionId == Always) return 1;
        if (effect_condition_proto.Instance.FindById(conditionId) is not { } row) return 0;
        var args = row.args;
        switch (row.type)
        {
            case HAD_BUFF when FighterToTest(args[1], target) is { } tested:
                return tested.p_buffMgr.getHadBuff(args[0]) == (args[2] == 1) ? 1 : 0;
            case HAD_BUFF_NUM when FighterToTest(args[1], target) is { } tested:
                return Compare(args[2] == BuffDefine.BUFF_TYPE_BUFF ? tested.p_buffMgr.getUsefulBuffNums() : tested.p_buffMgr.getUnUsefulBuffNums(), args[0], args[3]);
            case ROUND_MUL:
                return TieredValue(Core.p_currentWaveroundNum, args, 0);
            case SELF_TARGET_HP when FighterToTest(args[0], caster as BattleBaseController) is { } tested:
                return Compare(tested.p_data.getCurHpPrecnet(), args[2], args[1]);
            case MEMBERCOUND_MUL:
                return TieredValue(MemberCountOf(args[0]), args, 1);
            case ATTR_COMPARE when target is not null && p_CarrierBattleController is { } own:
                var key = BattleAttrsManager.getAttrKeyByAttrEffectKey(args[0]);
                return Compare(own.p_data.getValueInt64(key), target.p_data.getValueInt64(key), args[1]);
            default:
                return 0;
        }
    }

    BattleBaseController? FighterToTest(int side, BattleBaseController? other) => side == OwnSide ? p_CarrierBattleController : other;

    int MemberCountOf(int side) => side switch
    {
        OwnSide => Core.getTeamAliveNum(p_creature.p_teamIndex),
        EnemySide => Core.getTeamAliveNum(p_creature.p_enemyTeamIndex),
        _ => Core.getTeamAliveNum(BattleCore.TEAM_INDEX_NULL),
    };

    static int Compare(long measured, long reference, int comparison) => comparison switch
    {
        1 => measured < reference,
        2 => measured <= reference,
        3 => measured == reference,
        4 => measured >= reference,
        5 => measured > reference,
        _ => false,
    } ? 1 : 0;

    /// <summary>
    /// Returns a number that grows with the given value. The list contains groups of three numbers: a threshold, the result at the threshold, and the
    /// increase of the result for each point above it. If the value has reached all thresholds, uses the last group. Otherwise, finds the last
    /// threshold that is higher than the value, and uses the group before it. Returns 0 if there is no group before it. With three or more groups,
    /// the threshold of the used group can also be higher than the value.
    /// </summary>
    protected static int TieredValue(int value, List<int> args, int first)
    {
        var count = (args.Count - first) / 3;
        var index = count;
        for (var i = 0; i < count; i++)
        {
            if (args[first + 3 * i] > value) index = i;
        }
        if (index == 0) return 0;
        var at = first + 3 * (index - 1);
        return args[at + 1] + (value - args[at]) * args[at + 2];
    }

    // Visible signs that the effect has acted, as defined in effect_show_proto

    const string None = "0";

    BaseEffect? m_casterEffect;
    BaseEffect? m_targetEffect;

    protected void onEffectTrigger() => p_CarrierBattleController?.AddRecordBattleEffectTrigger(EffectType);

    /// <summary>Shows on the screen that the effect has acted: displays its passive skill and, if requested, its item.</summary>
    protected void onTempEffectTrigger(bool needshowstuff)
    {
        if (p_carrier is BaseBattleSkill { p_isActive: false } passive) p_creature.p_battleDeActiveSkillManager.applyDisplayEffect(passive, true);
        if (needshowstuff && effect_proto.Instance.FindById(p_effectId) is { stuffId: not 0 } row) Core.addStuffShow(row.stuffId);
    }

    protected virtual void onEffectShowCarrierTrigger()
    {
        if (p_CarrierBattleController is { p_creature: not null } carrier && Row is { } row)
            Show(carrier, 0, row.caster_fly_name, row.caster_effectId, row.caster_sound, ref m_casterEffect);
    }

    protected virtual void onEffectShowTargetTrigger(BattleBaseController target)
    {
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
            End(ref running);
            running = EffectManager.Instance.createEffectByModel(effectId, model);
            running?.play();
        }
        if (sound != None) fighter.p_creature!.playSkillSound(sound, false);
    }

    static void End(ref BaseEffect? running)
    {
        running?.endAndDispose(false);
        running = null;
    }
}

public static class SpellEffectConditonType
{
    public const int HAD_BUFF = 1;
    public const int HAD_BUFF_NUM = 2;
    public const int ROUND_MUL = 3;
    public const int SELF_TARGET_HP = 4;
    public const int MEMBERCOUND_MUL = 5;
    public const int ATTR_COMPARE = 6;
}
