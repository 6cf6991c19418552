using System.Numerics;

namespace Client;

// Neighbours of one hero do more together. Whoever only taps is shown so.
public sealed partial class BattleCommandUnitSetWnd
{
    [Node("RightBottom/unitpos/draghint")] BattleCommandDragHint m_draghint;

    void NoteHowTheyAreUsed()
    {
        var isForAll = m_leftindex == 0 && m_rightindex == m_unitcells.Count - 1 && m_selfteaminfo.GetBreakThroughCondition();
        if (m_rightindex > m_leftindex) m_draghint.OnDragged(isForAll);
        else if (RunAt(m_leftindex) is var (first, last) && last > first) m_draghint.OnTapped();
    }

    /// <summary>All neighbours of the same hero.</summary>
    (int First, int Last) RunAt(int index)
    {
        var units = m_selfteaminfo.GetAllActionUnits();
        var (first, last) = (index, index);
        while (IsJoined(first - 1)) first--;
        while (IsJoined(last + 1)) last++;
        return (first, last);

        bool IsJoined(int other) => other >= 0 && other < units.Count && !units[other].P_IsSpecialUnit && units[other].p_unit_param == units[index].p_unit_param;
    }

    /// <summary>Where a finger could slide now, from the left to the right. Nothing while the player cannot choose, or is being taught.</summary>
    (Vector3 From, Vector3 To)? FindRun(bool isForAll)
    {
        if (GuideTarget.IsTeamBusy || Battle.GetIsNeedAutoChooseAction || GuideManager.Instance.getIsGuiding() || !GetUnitIsRemoveAndCreateActionFin()) return null;
        // New ones are still on their way to the board.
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
