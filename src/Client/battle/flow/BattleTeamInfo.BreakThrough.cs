using static Client.BattleDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// The team's part of a break-through. Joined beads earn points, and enough points turn the whole board into one command.
public sealed partial class BattleTeamInfo
{
    /// <summary>The number of break-throughs in a trial battle.</summary>
    const int MaxInTest = 4;

    byte m_breakscheme_point;
    bool m_hadtriggerbreakthrough;
    int m_testbattlebreaktimes;

    public int GetBreakSchemePoint() => m_breakscheme_point;

    /// <summary>Whether the team can still have a break-through in this wave. Until then, joining beads earns points for it.</summary>
    public bool GetNeedTriggerBreakThrough() => currentEvent?.EarnsPoints ?? (p_core.p_isBreakSchemeOpen && p_core.getIsPVEBattle && GetIsSelfTeam() && !m_hadtriggerbreakthrough);

    public bool GetBreakThroughNumEnough() => m_breakscheme_point >= BATTLE_BREAK_SCHEME_MIN_VALUE;

    /// <summary>Whether the whole board can be used as one command.</summary>
    public bool GetBreakThroughCondition()
    {
        if (p_core.Rules.IsTrial) return m_testbattlebreaktimes < MaxInTest;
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

    /// <summary>Uses beads that belong to no hero: the whole board, or special ones.</summary>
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
    /// Whether a record can contain a break-through at this point: only against monsters, and once per wave. The check of the board shows whether the
    /// team had the points.
    /// </summary>
    bool CouldBreakThrough(long points) =>
        p_core.Rules.IsTrial || p_core.getIsPVEBattle && !m_hadtriggerbreakthrough && points is >= BATTLE_BREAK_SCHEME_MIN_VALUE and <= BATTLE_BREAK_SCHEME_MAX_VALUE;

    /// <summary>Uses up all actions that are left in the round.</summary>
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
