using static Shared.BattleDefine;

namespace Client;

// Chooses commands automatically, for players who have switched on automatic play, and always for their opponents.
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
        // No hero on the board has a skill with a target. Deals new beads, which may belong to other heroes.
        else OnResetUnits();
    }

    /// <summary>
    /// Finds the neighbouring beads that automatic play should use next. Beads for a healing skill are only chosen if a team member needs healing, or
    /// if no other beads can be used. Returns false if no beads can be used.
    /// </summary>
    public bool GetMaxConnectRange(out int fromindex, out int toindex) =>
        FindBestGroup(!IsUnharmed, out fromindex, out toindex) || FindBestGroup(true, out fromindex, out toindex);

    bool IsUnharmed => IsHealthy && p_core.getTeamAllController(p_index).TrueForAll(static member => member.p_buffMgr.getUnUsefulBuffNums() == 0);

    /// <summary>Whether all living members have full health.</summary>
    internal bool IsHealthy =>
        p_core.getTeamAllController(p_index).TrueForAll(static member => member.p_data.getCurHp() >= member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX));

    bool FindBestGroup(bool withCures, out int fromindex, out int toindex)
    {
        (fromindex, toindex) = (0, 0);
        var best = 0;
        for (var start = 0; start < m_attackactionunits.Count;)
        {
            var score = GetMaxConnectToIndexFromIndex(start, out var end, out var next);
            if (score > best && GetChooseIndexState(start, end) == BATTLE_ACTION_UNIT_USE_RESULT_NORMAL && (withCures || !IsCure(start, end)))
            {
                best = score;
                fromindex = start;
                toindex = end;
            }
            start = next;
        }
        return best > 0;
    }

    bool IsCure(int fromindex, int toindex) =>
        !GetIsSpecialActionUnit(GetUnitsFromToIndex(fromindex, toindex), out var hero)
            && p_core.getCreatureById(hero)?.GetRealCastSkillDataByUnitNums(toindex - fromindex + 1, out _) is { p_skillProto.IsCureSkill: true };

    /// <summary>Finds the longest group of connected beads that begins at an index, and returns the group's score.</summary>
    /// <param name="nextstartindex">The index at which the search for the next group starts. This is usually the index after this group. If a hero's
    /// group ends with wildcards, the search starts at the first of these wildcards, since wildcards can also belong to the next group.</param>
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
