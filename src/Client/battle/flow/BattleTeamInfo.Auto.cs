using static Client.BattleDefine;

namespace Client;

// The team chooses by itself: for a player who lets it, and always for his opponent.
public sealed partial class BattleTeamInfo
{
    const int UnitScore = 2, BridgeScore = 2, JointScore = 3;

    public void CheckAndDoAuto()
    {
        if (!p_core.GetIsNeedAutoChooseAction) return;
        if (GetIsCanRestUnits() && GetIsCanStillChooseUnit()) OnResetUnits();
        else DoAutoChooseUnit();
    }

    public void DoAutoChooseUnit()
    {
        if (p_summoner.GetIsCanCastSummonerSkill() && !(IsUnharmed && p_summoner.GetAmuletSkill() is { p_skillProto.IsCureSkill: true })) AddTeamSkillCommand();
        else if (GetBreakThroughCondition()) OnUIChooseUnit(0, m_attackactionunits.Count - 1, true);
        else if (GetMaxConnectRange(out var from, out var to)) OnUIChooseUnit(from, to, true);
        // Nobody on the board has a target: others may get their turn.
        else OnResetUnits();
    }

    /// <summary>The run with the highest score, the first of equal ones. A cure waits until somebody lacks something, unless there is nothing else. False when none can be used.</summary>
    public bool GetMaxConnectRange(out int fromindex, out int toindex) =>
        FindRun(!IsUnharmed, out fromindex, out toindex) || FindRun(true, out fromindex, out toindex);

    bool IsUnharmed => p_core.getTeamAllController(p_index).TrueForAll(static member =>
        member.p_data.getCurHp() >= member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX) && member.p_buffMgr.getUnUsefulBuffNums() == 0);

    bool FindRun(bool withCures, out int fromindex, out int toindex)
    {
        (fromindex, toindex) = (0, 0);
        var best = 0;
        for (var start = 0; start < m_attackactionunits.Count;)
        {
            var score = GetMaxConnectToIndexFromIndex(start, out var end, out var next);
            if (score > best && GetChooseIndexState(start, end) == BATTLE_ACTION_UNIT_USE_RESULT_NORMAL && (withCures || !IsCure(start, end))) (best, fromindex, toindex) = (score, start, end);
            start = next;
        }
        return best > 0;
    }

    bool IsCure(int fromindex, int toindex) =>
        !GetIsSpecialActionUnit(GetUnitsFromToIndex(fromindex, toindex), out var hero)
            && p_core.getCreatureById(hero)?.GetRealCastSkillDataByUnitNums(toindex - fromindex + 1, out _) is { p_skillProto.IsCureSkill: true };

    /// <summary>The longest run from there on, and its score.</summary>
    /// <param name="nextstartindex">Units that go with any hero at its end may begin the next run as well.</param>
    int GetMaxConnectToIndexFromIndex(int fromindex, out int toindex, out int nextstartindex)
    {
        var units = m_attackactionunits;
        toindex = fromindex;
        var reference = units[fromindex];
        var trailing = -1;
        for (var next = fromindex + 1; next < units.Count; next++)
        {
            if (!units[next].GetIsCanConnectToUnit(reference) || GetChooseIndexState(fromindex, next) != BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) break;
            if (reference.P_IsWanNeng) reference = units[next];
            toindex = next;
            trailing = !units[next].P_IsWanNeng ? -1 : trailing < 0 ? next : trailing;
        }
        nextstartindex = trailing < 0 || reference.P_IsWanNeng ? toindex + 1 : trailing;
        if (reference.P_IsWanNeng) return 0;
        var score = UnitScore * (toindex - fromindex + 1);
        if (fromindex > 0 && toindex + 1 < units.Count && units[fromindex - 1].GetIsCanConnectToUnit(units[toindex + 1])) score += BridgeScore;
        if (units.GetRange(fromindex, toindex - fromindex).Exists(unit => unit.GetIsBreakSchemeState)) score += JointScore;
        return score;
    }
}
