using static Client.BattleDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// The break-through as far as its team is concerned: joined units earn points, and enough of them make the whole board one command.
public sealed partial class BattleTeamInfo
{
    /// <summary>How often it can be tried out in a test.</summary>
    const int MaxInTest = 4;

    byte m_breakscheme_point;
    bool m_hadtriggerbreakthrough;
    int m_testbattlebreaktimes;

    public int GetBreakSchemePoint() => m_breakscheme_point;

    /// <summary>While it can still come in this wave, joined units and their points count.</summary>
    public bool GetNeedTriggerBreakThrough() => moment?.EarnsPoints ?? (p_core.p_isBreakSchemeOpen && p_core.getIsPVEBattle && GetIsSelfTeam() && !m_hadtriggerbreakthrough);

    public bool GetBreakThroughNumEnough() => m_breakscheme_point >= BATTLE_BREAK_SCHEME_MIN_VALUE;

    /// <summary>The whole board is one command.</summary>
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

    /// <summary>A run that is no hero's: the whole board, or special units.</summary>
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

    /// <summary>For a record: against monsters, and once in a wave. Whether the team had the points, its board tells.</summary>
    bool CouldBreakThrough(long points) =>
        p_core.Rules.IsTrial || p_core.getIsPVEBattle && !m_hadtriggerbreakthrough && points is >= BATTLE_BREAK_SCHEME_MIN_VALUE and <= BATTLE_BREAK_SCHEME_MAX_VALUE;

    /// <summary>It takes the place of all actions that the round still had.</summary>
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
