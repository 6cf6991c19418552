/*
 * Drives the battle forward from onUpdate. On each update, updateBattle first advances skills,
 * projectiles and teams. Only when isNoActionNow finds nothing left to wait for does it take the
 * next step or, once WaveWinFaction is decided, end the wave. BattleStepUpdate moves m_fightstatu
 * from the opening team skills through the buff phase to the full rounds. Within a round,
 * ActionUpdate moves m_actionStatu from side to side until BigRoundOutHook closes the round.
 * setNewRounder hands the turn to one fighter, and onRoundOver takes it back.
 */
using static Shared.BattleDefine;

namespace Client;

// Runs the steps of the battle. The next phase only starts when no fighter is acting.
public sealed partial class BattleCore
{
    /// <summary>The delay before the commander uses the skills that the team has brought into the battle, in milliseconds.</summary>
    const int TeamActionTime = 300;

    /// <summary>
    /// Milliseconds spent in the opening TEAM_ACTION phase. Only updates in which nobody acts are
    /// counted, and Enter sets it back to 0.
    /// </summary>
    int m_fightingInTime;
    /// <summary>
    /// Splits a phase in two: 0 before its work has been started, 1 afterwards. The phase is left
    /// on a later idle update, when that work has finished.
    /// </summary>
    int m_fightingInStep;
    int m_actionStep;
    /// <summary>
    /// The number of teams that have finished acting in this full round. In a duel, the teams take turns, so this alternates between 0 and 1 until
    /// neither team has actions left.
    /// </summary>
    int m_actionFinIndex;
    int m_lastActionTeamIndex;

    public bool IsInBuffState => m_fightstatu == BattleFightStatu.BUFF_ACTION;
    public bool IsInSelfChooseSkillCommand => m_selfruncommandStatu == BattleSelfRunCommandStatu.CHOOSE_SKILL;
    public bool IsInSelfAction => m_actionStatu == BattleActionStatu.SELF_ACTION;
    public bool IsInEnemyAction => m_actionStatu == BattleActionStatu.ENEMY_ACTION;
    public bool GetIsEnemyLastAction => m_lastActionTeamIndex == BATTLE_TEAM_DEFENCE_INDEX;
    public bool GetIsCanChooseUnit => IsInSelfAction && WaveWinFaction == AttackStatu.FIGHTING && getSelfTeamInfo().GetIsCanStillChooseUnit();
    public bool GetIsCanDoTeamActionImmetily => WaveWinFaction == AttackStatu.FIGHTING && isNoActionNow(false);
    public bool IsWaitingForChoice => GetIsCanChooseUnit && GetIsCanDoTeamActionImmetily && getSelfTeamInfo() is var team && !team.GetIsHadCommands() && team.CanAnyoneCast();

    /// <summary>
    /// A team that does not exist counts as finished, so IsTurnOf never waits for it.
    /// </summary>
    public bool GetTeamIsFinAction(int teamIndex) => getTeamInfo(teamIndex)?.P_GetIsFinAction ?? true;
    public int GetMaxBattleRound() => Rules.Rounds;

    /// <summary>
    /// While IsHeld is set, the battle stands still but its figures keep moving. In states such as
    /// GAME_PAUSE or CHOOSE_TEAMSKILL, neither is updated.
    /// </summary>
    public void onUpdate(int FrameTime)
    {
        if (m_statu == BattleStatu.BATTLE && !IsHeld) updateBattle(FrameTime);
        else if (m_statu is BattleStatu.BATTLE or BattleStatu.PLAYSHOW or BattleStatu.END) onlyDisplayUpdate(FrameTime);
    }

    /// <summary>Updates the figures and animations on the screen, but not the battle itself.</summary>
    public void onlyDisplayUpdate(int FrameTime)
    {
        m_jointshow?.onUpdate(FrameTime);
        foreach (var team in m_teams)
        {
            foreach (var member in team.getMembers())
            {
                if (member.p_creature is { isDesTroyed: false } figure) figure.onUpdate(FrameTime);
            }
        }
    }

    void updateBattle(int FrameTime)
    {
        m_battleTime += FrameTime;
        UpdateJointSkill(FrameTime);
        UpdateBattleDeadShow();
        updateDynamicThings(FrameTime);
        foreach (var team in m_teams)
        {
            // The first team that returns true ends the loop, so the teams after it are not asked
            // in this update.
            if (team.onUpdateChooseCommand(FrameTime)) break;
        }
        foreach (var team in m_teams) team.updateBattleReflect(FrameTime);
        foreach (var team in m_teams) team.updateBattle(FrameTime);
        // Has to run before WaveWinFaction is read, so that a result caused by these triggers
        // already counts in this update and no further step begins.
        proc_dead_trigger();
        if (WaveWinFaction != AttackStatu.FIGHTING)
        {
            if (isNoActionNow(true)) onOneWaveBattleEnd();
        }
        else if (isNoActionNow(false))
        {
            BattleStepUpdate(FrameTime);
        }
    }

    /// <param name="isEndCheck">Whether this is the check for the end of a wave. This check ignores projectiles in flight, but waits until all fallen
    /// fighters have faded. After a breakthrough, the check does not wait for the fallen enemies.</param>
    public bool isNoActionNow(bool isEndCheck)
    {
        // The && binds first: projectiles only block the normal check, but a breakthrough in
        // progress blocks both checks.
        if (!isEndCheck && hasDynamic || GetIsCastingBreakThrough) return false;
        foreach (var team in m_teams)
        {
            if (team.p_summoner.IsInRound || team.GetIsHadReliveShow) return false;
            var mustFade = isEndCheck && !team.GetIsBePVEBreakThrough();
            foreach (var member in team.getMembers())
            {
                // A dead fighter only blocks the end check, and only until p_isDeadEnd is set. A
                // living one blocks both checks while it has the turn or is still in an action.
                if (member.isDead ? mustFade && !member.p_isDeadEnd : member.p_isInRound || member.getIsInAction(isEndCheck)) return false;
            }
        }
        return true;
    }

    /// <summary>
    /// Takes at most one step per call. Since updateBattle only calls this when nobody acts,
    /// whatever one step starts is over before the next step runs.
    /// </summary>
    void BattleStepUpdate(int FrameTime)
    {
        switch (m_fightstatu)
        {
            case BattleFightStatu.NULL:
                Enter(getSelfTeamInfo().p_summoner.GetIsHadActiveSkill() ? BattleFightStatu.TEAM_ACTION : BattleFightStatu.BUFF_ACTION);
                break;
            case BattleFightStatu.TEAM_ACTION when m_fightingInStep == 0:
                m_fightingInTime += FrameTime;
                // The limit itself still waits: with updates of 100 ms, the sums 100, 200 and 300
                // break here, and the skills are cast at 400.
                if (m_fightingInTime <= TeamActionTime) break;
                getSelfTeamInfo().p_summoner.CastEquipSkills();
                m_fightingInStep = 1;
                break;
            case BattleFightStatu.TEAM_ACTION:
                Enter(BattleFightStatu.BUFF_ACTION);
                break;
            case BattleFightStatu.BUFF_ACTION:
                Enter(BattleFightStatu.PRE_COMMAND_IN);
                break;
            case BattleFightStatu.PRE_COMMAND_IN when m_fightingInStep == 0:
                // The round is prepared in one call and opened in a later one, so effects
                // triggered by OnBigRoundIn can play out first.
                m_fightingInStep = 1;
                PrePareBeforeBigRound();
                break;
            case BattleFightStatu.PRE_COMMAND_IN:
                Show((screen, done) => screen.OnBattleBigRoundIn(() =>
                {
                    OnBigRound?.Invoke();
                    done();
                }));
                m_lastActionTeamIndex = 0;
                Enter(BattleFightStatu.RUN_COMMAND);
                // ACTION_IN with step 0 makes the next ActionUpdate choose the side that begins.
                // Both indexes must be 0 here, or the round would start with the wrong side or not
                // at all.
                m_actionStatu = BattleActionStatu.ACTION_IN;
                m_actionStep = m_actionFinIndex = 0;
                break;
            case BattleFightStatu.RUN_COMMAND:
                ActionUpdate();
                break;
        }
    }

    void Enter(BattleFightStatu statu)
    {
        m_fightstatu = statu;
        m_fightingInTime = m_fightingInStep = 0;
    }

    /// <summary>
    /// Discards what is left of the last round's monster commands. All teams get their action
    /// counts before any team's OnBigRoundIn runs, so these hooks find both teams ready.
    /// </summary>
    void PrePareBeforeBigRound()
    {
        m_monsterprecommands.Clear();
        m_monstercommandIndex = m_joinedSinceTurn = 0;
        foreach (var team in m_teams) team.InitRoundActionTimesBeforeAction();
        foreach (var team in m_teams) team.OnBigRoundIn();
    }

    void ActionUpdate()
    {
        // Commands that squeeze in go before substitutions and normal turns. Returning at once
        // lets the fighter finish before anything else is chosen.
        if (feachJoinActionCommand() is { } squeezedIn)
        {
            setNewRounder(squeezedIn, false);
            return;
        }
        if (DoTeamSubstitute()) return;
        switch (m_actionStatu)
        {
            case BattleActionStatu.ACTION_IN when m_actionStep == 0:
                m_actionStep = 1;
                ActionRoundInFin(ChooseNextAction());
                break;
            case BattleActionStatu.SELF_ACTION:
                // If a command was started or the player still has to choose, the side keeps
                // SELF_ACTION and is asked again on the next idle update. Otherwise its action
                // ends.
                if (IsTurnOf(BATTLE_TEAM_ATTACK_INDEX, BATTLE_TEAM_DEFENCE_INDEX) && ChooseSelfCommand()) break;
                p_screen?.onSelfCommandGoEnemy();
                OnActionEnd();
                break;
            case BattleActionStatu.ENEMY_ACTION:
                if (!IsTurnOf(BATTLE_TEAM_DEFENCE_INDEX, BATTLE_TEAM_ATTACK_INDEX) || !ChooseEnemyCommand()) OnActionEnd();
                break;
            case BattleActionStatu.FIN:
                BigRoundOutHook();
                break;
        }
    }

    /// <summary>Whether a team may act. In duels, the teams take turns, unless the other team has no actions left.</summary>
    bool IsTurnOf(int teamIndex, int other) => getIsPVEBattle || m_lastActionTeamIndex != teamIndex || GetTeamIsFinAction(other);

    bool DoTeamSubstitute()
    {
        var hasBegun = false;
        // Uses |= rather than ||, so that the second team is checked even if the first has already
        // begun a substitution.
        foreach (var team in m_teams) hasBegun |= team.CheckAndDoSubstituteMember();
        return hasBegun;
    }

    /// <summary>
    /// With GetIsSelfFirstAttack, index 0 gives the player's side, 1 the enemy and 2 the end of the
    /// round. Without it, the first two are swapped.
    /// </summary>
    BattleActionStatu ChooseNextAction() => m_actionFinIndex switch
    {
        0 => GetIsSelfFirstAttack ? BattleActionStatu.SELF_ACTION : BattleActionStatu.ENEMY_ACTION,
        1 => GetIsSelfFirstAttack ? BattleActionStatu.ENEMY_ACTION : BattleActionStatu.SELF_ACTION,
        _ => BattleActionStatu.FIN,
    };

    void ActionRoundInFin(BattleActionStatu next)
    {
        (m_actionStatu, m_actionStep) = (next, 0);
        // Must follow the change of m_actionStatu, since the mark is only shown during
        // SELF_ACTION.
        UpdateChosenMark(true);
        if (next == BattleActionStatu.SELF_ACTION) p_screen?.onGoSelfCommand();
        // Only monsters get their commands here, at the start of their side's action. In a duel,
        // ChooseEnemyPlayerCommand supplies the enemy's commands.
        if (next != BattleActionStatu.ENEMY_ACTION || !getIsPVEBattle) return;
        foreach (var monster in getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX)) monster.OnMonsterInBigRound();
        AddMonsterCommand();
    }

    /// <summary>
    /// Returns false once no command could be started and the team has finished or the wave is
    /// decided. ActionUpdate then passes the action on.
    /// </summary>
    bool ChooseSelfCommand()
    {
        var team = getSelfTeamInfo();
        if (!team.CanAnyoneCast()) team.EndRound();
        if (team.DoTeamActionCommand()) return true;
        if (team.P_GetIsFinAction || WaveWinFaction != AttackStatu.FIGHTING) return false;
        SetSelfChooseSkillStatu();
        return true;
    }

    bool ChooseEnemyCommand() => getIsPVEBattle ? ChooseMonsterCommand() : ChooseEnemyPlayerCommand();

    void OnActionEnd()
    {
        (m_actionStatu, m_actionStep) = (BattleActionStatu.ACTION_IN, 0);
        UpdateChosenMark(false);
        var isOver = getIsPVEBattle || GetTeamIsFinAction(BATTLE_TEAM_ATTACK_INDEX) && GetTeamIsFinAction(BATTLE_TEAM_DEFENCE_INDEX);
        // Against monsters the index runs 0, 1, 2, and 2 ends the round. In a duel it goes 0, 1,
        // 0, 1 while a team has actions left. When both have finished, it rises without wrapping:
        // from 1 straight to 2, from 0 to 1 and then 2.
        m_actionFinIndex = isOver ? m_actionFinIndex + 1 : (m_actionFinIndex + 1) % 2;
    }

    /// <summary>
    /// Runs when both sides are done. The round is counted before the limit is checked, and going
    /// past GetMaxBattleRound without a result gives the victory to the defending team.
    /// </summary>
    void BigRoundOutHook()
    {
        goNextRound();
        m_actionStatu = BattleActionStatu.NULL;
        Enter(BattleFightStatu.PRE_COMMAND_IN);
        p_screen?.onRoundOut(m_roundNum);
        if (p_currentWaveroundNum <= GetMaxBattleRound()) return;
        WinFaction = AttackStatu.FACTION_DEFENCE;
        onBattleEnd();
    }

    /// <summary>Ends a full round (in which both teams act), and shortens the remaining time of all buffs. Also called when a wave ends.</summary>
    void goNextRound()
    {
        // Beyond the last round, buffs and effects no longer change, but the round is still
        // recorded and counted.
        if (p_currentWaveroundNum <= GetMaxBattleRound())
        {
            foreach (var member in Living) member.p_battleEffectMgr.apply_on_big_round_out();
            foreach (var team in m_teams) team.p_summoner.p_buffMgr.onUpdateInverval();
            foreach (var team in m_teams) team.p_summoner.p_buffMgr.onUpdateRound();
            // Each stage runs for all living fighters before the next begins, so no fighter's
            // round update comes before another's interval update. Living is read again for each
            // pass.
            foreach (var member in Living) member.p_buffMgr.onUpdateInverval();
            foreach (var member in Living)
            {
                member.p_buffMgr.onUpdateRound();
                member.p_battleEffectMgr.apply_on_round_update();
            }
            foreach (var member in Living) member.RecordOnBigRoundEnd();
        }
        // Must come before the increment, so that the record is made while m_roundNum still names
        // the round that ends.
        RecordRound();
        m_roundNum++;
    }

    /// <summary>
    /// In duels, IsTurnOf compares this index to decide whose turn is next. The screen is only told
    /// when it really changes.
    /// </summary>
    public void SetLastActionTeamIndex(int teamIndex)
    {
        if (m_lastActionTeamIndex == teamIndex) return;
        m_lastActionTeamIndex = teamIndex;
        p_screen?.onRunTeamIndexChange();
    }

    /// <summary>
    /// The command must already hold a p_command, which is not checked here.
    /// </summary>
    public void SetNewRounderFromTeamAction(BattleTeamInfoActionCommand command) => setNewRounder(command.p_command!, true);

    void setNewRounder(BattleActionCommand command, bool isRoundChoose)
    {
        p_roundController = command.p_actioner;
        // Counts the turns squeezed in since the last chosen one: a chosen turn gives 0, and two
        // that join after it give 1 and 2.
        m_joinedSinceTurn = isRoundChoose ? 0 : m_joinedSinceTurn + 1;
        UpdateChecksum();
        command.p_actioner.setInRound(command.p_command, isRoundChoose);
    }

    public void onRoundOver()
    {
        var actor = p_roundController;
        // Cleared before procRoundOver, since clearing it afterwards would erase a new actor set
        // during that call. A repeated call finds null and does nothing.
        p_roundController = null;
        actor?.procRoundOver();
    }
}
