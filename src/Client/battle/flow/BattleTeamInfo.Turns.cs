namespace Client;

// Counts the commands that a team has given, and those that have run. The two numbers can differ, since players give commands in advance.
public sealed partial class BattleTeamInfo
{
    int p_roundactiontimes;
    int p_roundhadRunactiontimes;
    // These counters restart each time the player can choose commands again. In this order: the commands that the player has given, those that have
    // run, and the maximum.
    int p_beforeenemyhadsetactiontimes;
    int p_beforemonsterhadrunactiontimes;
    int p_beforemonstermaxactiontimes;

    /// <summary>The number of beads that the previous command used. For the current command, see <see cref="p_thiscostunitnums"/>.</summary>
    public int p_lastcostunitnums { get; private set; } = -1;
    public int p_thiscostunitnums { get; private set; }

    public int P_RoundActionTimes => p_roundactiontimes;
    public int P_LeftRoundActionTimes => Math.Max(0, p_roundactiontimes - p_roundhadRunactiontimes);
    public bool P_GetIsFinAction => p_roundhadRunactiontimes >= p_roundactiontimes;
    public int GetHadRunActionTimes => p_roundhadRunactiontimes;

    public void InitRoundActionTimesBeforeAction()
    {
        p_roundactiontimes = GetAliveMemberNums();
        RecordChoiceStart();
        ResetSelfBeforeEnemyActionTimes();
        p_roundhadRunactiontimes = 0;
    }

    /// <summary>
    /// Resets the counts of the player's commands, unless a command from the last round is still waiting. The counts alone can wrongly suggest that a
    /// command is waiting, for example if an effect has given an action back to the team during the monsters' turn. If the counts were not reset in
    /// this case, the battle would wait for a command that the player cannot choose.
    /// </summary>
    void ResetSelfBeforeEnemyActionTimes()
    {
        if (!GetIsSelfTeam()) return;
        if (p_core.getIsPVEBattle)
        {
            if (p_beforemonsterhadrunactiontimes < p_beforemonstermaxactiontimes && m_actioncommands.Exists(command => command.GetIsNeedRunActionTimes)) return;
            p_beforemonsterhadrunactiontimes = 0;
        }
        p_beforeenemyhadsetactiontimes = 0;
        p_beforemonstermaxactiontimes = p_roundactiontimes;
    }

    void AddHadSetActionTimes() => p_beforeenemyhadsetactiontimes++;
    void DeleteHadSetActionTimes(int times) => p_beforeenemyhadsetactiontimes -= times;

    void AddHadRunActionTimes()
    {
        p_roundhadRunactiontimes++;
        if (!GetIsSelfTeam()) return;
        p_beforemonsterhadrunactiontimes++;
        p_core.p_screen?.onSelfOneCommandRunFin();
    }

    /// <summary>Gives back actions that the team has already used. Called by effects.</summary>
    public void RecoverHadRunActionTimes(int times)
    {
        p_roundhadRunactiontimes -= times;
        if (!GetIsSelfTeam()) return;
        RecordReturnedActions(times);
        p_beforeenemyhadsetactiontimes -= times;
        p_beforemonsterhadrunactiontimes -= times;
        p_core.p_screen?.onSelfRecoverActionTimes(times);
    }

    void SetActionCostUnitNums(int unitnums) => (p_lastcostunitnums, p_thiscostunitnums) = (p_thiscostunitnums, unitnums);

    public bool GetIsCanStillChooseUnit()
    {
        var hasOneLeft = p_beforeenemyhadsetactiontimes < p_beforemonstermaxactiontimes;
        if (p_core.getIsPVEBattle) return hasOneLeft;
        return hasOneLeft && !P_GetIsFinAction && (p_core.GetTeamIsFinAction(p_summoner.p_enemyTeamIndex) || p_core.GetIsEnemyLastAction);
    }

    /// <summary>Whether the player has not given a command in this round yet.</summary>
    public bool GetInInSelfFirstActionInCurRound() => p_beforeenemyhadsetactiontimes == 0;
}
