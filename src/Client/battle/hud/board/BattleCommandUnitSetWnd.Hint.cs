namespace Client;

// Shows players who only tap that a hero's neighbouring beads do more together.
public sealed partial class BattleCommandUnitSetWnd
{
    [Node("RightBottom/unitpos/draghint")] BattleCommandDragHint m_draghint;

    void UpdateDragHint()
    {
        var isForAll = m_leftindex == 0 && m_rightindex == m_unitcells.Count - 1 && m_selfteaminfo.GetBreakThroughCondition();
        if (m_rightindex > m_leftindex) m_draghint.OnDragged(isForAll);
        else if (RunAt(m_leftindex) is var (first, last) && last > first) m_draghint.OnTapped();
    }

    /// <summary>Returns the range of neighbouring beads that belong to the same hero.</summary>
    (int First, int Last) RunAt(int index)
    {
        var units = m_selfteaminfo.GetAllActionUnits();
        var (first, last) = (index, index);
        while (IsJoined(first - 1)) first--;
        while (IsJoined(last + 1)) last++;
        return (first, last);

        bool IsJoined(int other) => other >= 0 && other < units.Count && !units[other].P_IsSpecialUnit && units[other].p_unit_param == units[index].p_unit_param;
    }

    /// <summary>
    /// Returns the start and end of a possible drag, from left to right. Null while the player cannot choose beads or is in a tutorial.
    /// </summary>
    (Vector3 From, Vector3 To)? FindRun(bool isForAll)
    {
        if (GuideTarget.IsTeamBusy || Battle.GetIsNeedAutoChooseAction || GuideManager.Instance.getIsGuiding() || !GetUnitIsRemoveAndCreateActionFin()) return null;
        // Shows no hint while new beads are on their way to the board.
        if (m_unitcells.Count != m_selfteaminfo.GetAllActionUnits().Count) return null;
        if (isForAll) return m_unitcells.Count > 1 && m_selfteaminfo.GetBreakThroughCondition() ? WayOver(0, m_unitcells.Count - 1) : null;
        for (var i = 0; i < m_unitcells.Count; i++)
        {
            if (RunAt(i) is var (first, last) && last > first && m_selfteaminfo.GetChooseIndexState(first, last) == BattleDefine.BATTLE_ACTION_UNIT_USE_RESULT_NORMAL)
                return WayOver(first, last);
        }
        return null;
    }

    (Vector3 From, Vector3 To) WayOver(int first, int last) => (GetUnitCellPos(last), GetUnitCellPos(first));
}
