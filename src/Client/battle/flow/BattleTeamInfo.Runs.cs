using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;
using static Shared.BattleDefine;

namespace Client;

// Checks which neighbouring beads form a command together, and updates the board when a command uses them.
public sealed partial class BattleTeamInfo
{
    public List<BattleActionUnit> GetUnitsFromToIndex(int fromindex, int toindex) =>
        toindex < fromindex ? [] : m_attackactionunits.GetRange(fromindex, toindex - fromindex + 1);

    /// <summary>
    /// Whether one command can use all these beads. They must belong to the same hero (wildcards fit any hero), or be the whole board when a
    /// breakthrough is possible.
    /// </summary>
    public bool CheckUnitsCanConnect(List<BattleActionUnit> allunits)
    {
        if (allunits.Count == m_attackactionunits.Count && GetBreakThroughCondition()) return true;
        return allunits.Find(unit => !unit.P_IsWanNeng) is not { } reference || allunits.TrueForAll(unit => unit.GetIsCanConnectToUnit(reference));
    }

    public bool GetCanBreakSchemeCastConnect(List<BattleActionUnit> allunits) =>
        allunits.Count == m_attackactionunits.Count && GetBreakThroughCondition() || !CheckUnitsCanConnect(allunits);

    /// <param name="unit_param">The ID of the hero who owns the action units, or a <see cref="BATTLE_UNIT_SPECIAL_TYPE"/> if no single hero owns them.</param>
    public bool GetIsSpecialActionUnit(List<BattleActionUnit> connectunits, out long unit_param)
    {
        unit_param = (long)BATTLE_UNIT_SPECIAL_TYPE.BREAKSCHEME;
        if (GetCanBreakSchemeCastConnect(connectunits)) return true;
        unit_param = connectunits[0].p_unit_param;
        foreach (var unit in connectunits)
        {
            if (!unit.P_IsWanNeng) unit_param = unit.p_unit_param;
            if (!unit.P_IsSpecialUnit) return false;
        }
        return true;
    }

    public bool CheckUnitCanConnectToTheArea(int fromindex, int toindex, int connectindex)
    {
        if (connectindex < 0 || connectindex >= m_attackactionunits.Count) return false;
        if (connectindex >= fromindex && connectindex <= toindex) return true;
        if ((fromindex == 0 || toindex == m_attackactionunits.Count - 1) && GetBreakThroughCondition()) return true;
        var isSpecial = GetIsSpecialActionUnit(GetUnitsFromToIndex(fromindex, toindex), out var parameter);
        var between = connectindex > toindex ? GetUnitsFromToIndex(toindex + 1, connectindex) : GetUnitsFromToIndex(connectindex, fromindex - 1);
        return CheckUnitAreaCanConnectToHadConnect(between, isSpecial, parameter);
    }

    /// <param name="isSpecial">Whether <c>parameter</c> is the type of a special bead, which belongs to no hero. If false, <c>parameter</c> is a hero's ID.</param>
    static bool CheckUnitAreaCanConnectToHadConnect(List<BattleActionUnit> units, bool isSpecial, long parameter)
    {
        foreach (var unit in units)
        {
            if (isSpecial && parameter == (long)BATTLE_UNIT_SPECIAL_TYPE.WANNENG && !unit.P_IsSpecialUnit) (isSpecial, parameter) = (false, unit.p_unit_param);
            else if (unit.P_IsSpecialUnit != isSpecial || unit.p_unit_param != parameter) return false;
        }
        return true;
    }

    [ForScripts] public int GetWanNengNums(int fromindex, int toindex) => GetUnitsFromToIndex(fromindex, toindex).Count(unit => unit.P_IsWanNeng);

    /// <summary>
    /// Removes used beads from the board and fills the board up again. If the used beads separated two groups of another hero's beads, these groups
    /// now touch and are joined. If the next command uses joined beads, the player earns a point for a breakthrough (an attack by the whole team).
    /// </summary>
    void OnCostConnectUnit(int fromindex, int toindex, int command_type)
    {
        var isActive = GetNeedTriggerBreakThrough();
        var left = isActive ? NormalUnitAt(fromindex - 1) : null;
        var right = isActive ? NormalUnitAt(toindex + 1) : null;
        var wasLast = toindex == m_attackactionunits.Count - 1 || right is null;
        var removed = GetUnitsFromToIndex(fromindex, toindex);
        m_attackactionunits.RemoveRange(fromindex, removed.Count);
        var isHeroes = command_type == (int)BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.NORMAL && removed is [{ P_IsSpecialUnit: false }, ..];
        if (isHeroes && isActive) EarnJointPoint(removed, fromindex, toindex);
        var renewed = isHeroes ? ReturnUsedBeads(removed, fromindex) : [];
        var added = OnAddUnits();
        if (isActive)
        {
            if (isHeroes && wasLast) right = added.FirstOrDefault();
            if (left is not null && right is not null && left.P_ControllerId == right.P_ControllerId && left.P_ControllerId != removed[0].P_ControllerId)
                Join(fromindex, left.P_ControllerId);
        }
        OwnScreen?.onUseActionUnitsAndReNew(removed, added, renewed);
    }

    /// <summary>
    /// Puts some of a hero's used beads back on the board if the hero has an effect for this. These beads now belong to the hero of a neighbouring
    /// bead. Returns these beads.
    /// </summary>
    List<BattleActionUnitReNew> ReturnUsedBeads(List<BattleActionUnit> removed, int fromindex)
    {
        if (HeroOf(removed[0])?.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_UNITS_RENEWUNITS) is not BattleEffectUnitsReNewUnits effect)
            return [];
        List<BattleActionUnit> neighbours = [.. new[] { NormalUnitAt(fromindex - 1), NormalUnitAt(fromindex) }.OfType<BattleActionUnit>()];
        if (neighbours.Count == 0) return [];
        var model = neighbours[p_battlerandom.uniformunit(neighbours.Count) - 1];
        List<BattleActionUnitReNew> renewed = [];
        for (var i = 0; i < removed.Count; i++)
        {
            if (!effect.GetIsCanTrigger()) continue;
            var index = fromindex + renewed.Count;
            var unit = new BattleActionUnit(model.p_type, model.p_unit_param, BATTLE_ACTION_UNIT_STATE_NORMAL);
            m_attackactionunits.Insert(index, unit);
            renewed.Add(new BattleActionUnitReNew(unit, fromindex + i, index));
        }
        return renewed;
    }

    void EarnJointPoint(List<BattleActionUnit> removed, int fromindex, int toindex)
    {
        foreach (var unit in m_attackactionunits) unit.SetState(BATTLE_ACTION_UNIT_STATE_NORMAL);
        if (removed.Exists(unit => unit.GetIsBreakSchemeState)) AddBreakSchemePoint(BATTLE_BREAK_SCHEME_ADD_VALUE, fromindex, toindex);
    }

    void Join(int meeting, long heroId)
    {
        for (var i = meeting - 1; i < m_attackactionunits.Count && m_attackactionunits[i].P_IsControllerUnit(heroId); i++)
            m_attackactionunits[i].SetState(BATTLE_ACTION_UNIT_STATE_JOINT);
        for (var i = meeting - 2; i >= 0 && m_attackactionunits[i].P_IsControllerUnit(heroId); i--)
            m_attackactionunits[i].SetState(BATTLE_ACTION_UNIT_STATE_JOINT);
    }

    BattleActionUnit? NormalUnitAt(int index) =>
        index >= 0 && index < m_attackactionunits.Count && !m_attackactionunits[index].P_IsSpecialUnit ? m_attackactionunits[index] : null;

    // Breakthroughs. Commands that use joined beads earn points. With enough points, a single command can use the whole board

    const int MaxTrialBreakThroughs = 4;

    byte m_breakscheme_point;
    bool m_hadtriggerbreakthrough;
    int m_testbattlebreaktimes;

    public int GetBreakSchemePoint() => m_breakscheme_point;

    /// <summary>
    /// Whether the team can still start a breakthrough (an attack by the whole team) in this wave. If not, the team earns no more points for
    /// breakthroughs.
    /// </summary>
    public bool GetNeedTriggerBreakThrough() =>
        currentEvent?.EarnsPoints ?? (p_core.p_isBreakSchemeOpen && p_core.getIsPVEBattle && GetIsSelfTeam() && !m_hadtriggerbreakthrough);

    public bool GetBreakThroughNumEnough() => m_breakscheme_point >= BATTLE_BREAK_SCHEME_MIN_VALUE;

    public bool GetBreakThroughCondition()
    {
        if (p_core.Rules.IsTrial) return m_testbattlebreaktimes < MaxTrialBreakThroughs;
        return GetNeedTriggerBreakThrough() && GetBreakThroughNumEnough() && GetInInSelfFirstActionInCurRound();
    }

    public void AddBreakSchemePoint(int addpoint, int fromindex, int toindex)
    {
        var added = Math.Min(addpoint, BATTLE_BREAK_SCHEME_MAX_VALUE - m_breakscheme_point);
        m_breakscheme_point += (byte)added;
        if (added > 0) OwnScreen?.onAddBreakSchemePoint(added, fromindex, toindex);
    }

    void SetNewBreakScheme()
    {
        m_hadtriggerbreakthrough = false;
        OwnScreen?.onNewTriggerBreakThrough();
    }

    /// <summary>
    /// Uses a selection of beads that does not belong to a single hero. If all beads of the board are selected, a breakthrough (an attack by the
    /// whole team) starts. If only wildcards are selected, the wildcards are just removed from the board.
    /// </summary>
    void UseSpecialUnits(int fromindex, int toindex, BATTLE_UNIT_SPECIAL_TYPE kind)
    {
        if (kind != BATTLE_UNIT_SPECIAL_TYPE.BREAKSCHEME)
        {
            UseUnits(fromindex, toindex, CommandType.NORMAL);
            return;
        }
        var record = new command_seq((byte)CommandType.BREAK_THROUGH, m_breakscheme_point, (ushort)fromindex, (ushort)toindex, 0);
        UseUnits(fromindex, toindex, CommandType.BREAK_THROUGH);
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.BREAK_THROUGH, m_breakscheme_point, null) { p_record = record });
    }

    /// <summary>
    /// Whether a recorded breakthrough (an attack by the whole team) with this number of points is possible at this time. Breakthroughs are only
    /// possible against monsters, and once per wave. Whether the player really had these points is checked after the replay.
    /// </summary>
    bool CouldBreakThrough(long points) =>
        p_core.Rules.IsTrial || p_core.getIsPVEBattle && !m_hadtriggerbreakthrough && points is >= BATTLE_BREAK_SCHEME_MIN_VALUE and <= BATTLE_BREAK_SCHEME_MAX_VALUE;

    /// <summary>Called when a breakthrough runs. It uses up the team's points and all actions that are left in the round.</summary>
    public void SetHadTriggerBreakScheme()
    {
        SpendPoints();
        m_hadtriggerbreakthrough = true;
        m_testbattlebreaktimes++;
        EndRound();
        p_beforeenemyhadsetactiontimes = p_beforemonsterhadrunactiontimes = p_beforemonstermaxactiontimes;
        OwnScreen?.onHadTriggerBreakScheme();
        OwnScreen?.OnBattleCommandRunEnd(p_index);
    }
}
