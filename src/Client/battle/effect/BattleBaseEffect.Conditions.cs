using static Client.SpellEffectConditonType;

namespace Client;

// The conditions of effect_condition_proto. Rows of effects refer to them by ID.
public abstract partial class BattleBaseEffect
{
    const int Always = -1, OwnSide = 1, EnemySide = 2;

    /// <returns>1 if the condition is met, or else 0. Conditions that count rounds or members return a number.</returns>
    public int GetBattleEffectCondition(int conditionId, BattleBaseController? target, BaseCaster? caster)
    {
        if (conditionId == Always) return 1;
        if (effect_condition_proto.Instance.FindById(conditionId) is not { } row) return 0;
        var args = row.args;
        switch (row.type)
        {
            case HAD_BUFF when Tested(args[1], target) is { } tested:
                return tested.p_buffMgr.getHadBuff(args[0]) == (args[2] == 1) ? 1 : 0;
            case HAD_BUFF_NUM when Tested(args[1], target) is { } tested:
                return Compare(args[2] == BuffDefine.BUFF_TYPE_BUFF ? tested.p_buffMgr.getUsefulBuffNums() : tested.p_buffMgr.getUnUsefulBuffNums(), args[0], args[3]);
            case ROUND_MUL:
                return Grow(Core.p_currentWaveroundNum, args, 0);
            case SELF_TARGET_HP when Tested(args[0], caster as BattleBaseController) is { } tested:
                return Compare(tested.p_data.getCurHpPrecnet(), args[2], args[1]);
            case MEMBERCOUND_MUL:
                return Grow(MembersOf(args[0]), args, 1);
            case ATTR_COMPARE when target is not null && p_CarrierBattleController is { } own:
                var key = BattleAttrsManager.getAttrKeyByAttrEffectKey(args[0]);
                return Compare(own.p_data.getValueInt64(key), target.p_data.getValueInt64(key), args[1]);
            default:
                return 0;
        }
    }

    BattleBaseController? Tested(int side, BattleBaseController? other) => side == OwnSide ? p_CarrierBattleController : other;

    int MembersOf(int side) => side switch
    {
        OwnSide => Core.getTeamAliveNum(p_creature.p_teamIndex),
        EnemySide => Core.getTeamAliveNum(p_creature.p_enemyTeamIndex),
        _ => Core.getTeamAliveNum(BattleCore.TEAM_INDEX_NULL),
    };

    static int Compare(long measured, long reference, int way) => way switch
    {
        1 => measured < reference,
        2 => measured <= reference,
        3 => measured == reference,
        4 => measured >= reference,
        5 => measured > reference,
        _ => false,
    } ? 1 : 0;

    /// <summary>
    /// Returns a group's base, plus its step for each point by which the value exceeds its threshold. Uses the group before the last one whose
    /// threshold is above the value. If no threshold is, uses the last group.
    /// </summary>
    protected static int Grow(int value, List<int> args, int first)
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
}
