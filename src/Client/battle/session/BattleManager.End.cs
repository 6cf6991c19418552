namespace Client;

/// <summary>How a battle has ended for the player. The game mode uses this to decide where the player returns to.</summary>
/// <param name="IsFinished">Whether the battle was fought to its end. Always true for replays.</param>
/// <param name="IsWon">Whether the player has won. Decided by the servers, or by the battle itself in the prologue.</param>
/// <param name="IsOwn">Whether the player has fought this battle, even if the player then watched a replay of it.</param>
/// <param name="HadWon">Whether the player had already won this stage in an earlier battle.</param>
/// <param name="LevelId">The level's ID in its game mode, or 0 if the mode has no levels.</param>
public sealed record BattleReturn(BattleType Type, bool IsFinished, bool IsWon, bool IsOwn, bool HadWon, int LevelId);

// Ends a battle: shows its result, and leads the player back to the city or to the game mode.
public sealed partial class BattleManager
{
    /// <summary>The delay before the default music starts, in seconds. It gives the next scene time to start its own music instead.</summary>
    const float HomeMusicDelay = 0.2f;

    public const int WON = BattleRules.Won, LOST = BattleRules.Lost;

    BattleIsFinish m_leavefinish;
    bool isLeaving;

    public BattleLevelType m_leavetype { get; private set; } = BattleLevelType.NORMAL;
    public BattleEndShowHandle? p_endshowHandle { get; private set; }

    void onBattleEnd(bool iswin)
    {
        if (Rules.OffersRetry && !iswin && p_replayType == ReplayType.NULL)
            OpenWithoutPausing(WndNameDefine.BATTLE_RETRY_WND, [new BattleReTryWndData(p_battleType, 1)], ShowBattleEnd);
        else ShowBattleEnd();
    }

    public void ShowBattleEnd()
    {
        CameraManager.Instance.setAntiAliase(true);
        p_statu = BattleMgrStatu.ENDSHOW;
        Global.schedulerMgr.resumeScale();
        UICenterManager.Instance.onBattleEndShow();
        // Removes notices, and the skill description that is visible while the player holds beads. Both would cover the result.
        FlyWordManager.Instance.p_tipsFly.destoryAll();
        UICenterManager.Instance.OnBattleWaveEnd();
        if (Rules.IsDemonstration || p_replayType != ReplayType.NULL)
        {
            onLeaveBattle(BattleIsFinish.FINISH, BattleLevelType.NORMAL);
            return;
        }
        p_endshowHandle = new BattleEndShowHandle();
        p_endshowHandle.runOnBattle(p_battleType);
    }

    public int getBattleResult() => Rules.IsStory
        ? p_BattleCore?.WinFaction == BattleCore.AttackStatu.FACTION_ATTACK ? WON : LOST
        : p_data.p_result?.result.result ?? 0;

    /// <summary>Opens the result window. If the servers have sent no result, leaves the battle immediately.</summary>
    public void showResultWnd()
    {
        UICenterManager.Instance.hideAllBattleUIEffect();
        GuideManager.Instance.stopGuide();
        var result = Rules.IsStory ? new battle_result(WON, [], []) : p_data.p_result?.result;
        if (result is null) Finish();
        else OpenWithoutPausing(WndNameDefine.BATTLE_RESULT_WND,
            [new BattleResultData(p_battleType, result, GetResultShowBaseData(), p_BattleCore!.IsBoosBattle)
            {
                IsEnemyAlive = Rules.EnemiesStayWounded && p_BattleCore.getTeamAliveNum(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX) > 0, Advice = GetAdvice(),
            }], Finish);

        void Finish() => onLeaveBattle(BattleIsFinish.FINISH, BattleLevelType.NORMAL);
    }

    /// <summary>Returns advice on how to counter the enemies. Empty if the player's team lacks a combat role, since that matters more.</summary>
    string GetAdvice()
    {
        var trends = p_BattleCore!.getSelfTeamInfo().getWithBeSubstituteMembers().Select(static hero => HeroUtil.Row(hero.p_data)?.trend ?? 0);
        return DefaultTeam.Priorities.Except(trends).Any() ? "" : DangerousFights.Advice(p_BattleCore.p_battledata.p_battle_outpostid);
    }

    /// <summary>Returns the data of the player's hero who acted last.</summary>
    BaseData? GetResultShowBaseData() => (p_BattleCore!.GetSelfLastCommandController ?? p_BattleCore.getSelfTeamInfo().getMembers().FirstOrDefault())?.p_data;

    /// <summary>Pauses the battle and asks the player whether to leave it.</summary>
    public void OnQuitBattle()
    {
        // Does nothing while the battle is loading, between two waves, or after the last hit.
        if (LoadingManager.Instance.GetIsShowLoadingTransfer() || p_statu is BattleMgrStatu.NULL or BattleMgrStatu.START_UP or BattleMgrStatu.ENDSHOW) return;
        if (PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) return;
        AskWhilePaused(Mode.LeaveQuestion(() => onLeaveBattle(BattleIsFinish.UNFINISH, BattleLevelType.NORMAL)));
    }

    public void AskForRetry() => AskWhilePaused(new DialogArgs { info = Text("BATTLE_RETRY_TIP_STR"), btnLeftFunc = _ => Restart(0) });

    bool isRestartRequested;

    /// <summary>
    /// Whether the player has asked for a restart and the servers have not answered yet. The battle must not end before the answer, since the result
    /// of the old battle would then count for the new one.
    /// </summary>
    bool IsRestartPending() => isRestartRequested &= NetWorkManager.Instance.IsWaiting;

    /// <param name="isOver">1 if the player has lost the battle, or 0 if it is still running.</param>
    public void Restart(byte isOver)
    {
        send_battle_retry_c2s(isOver);
        isRestartRequested = true;
    }

    static void AskWhilePaused(DialogArgs question)
    {
        DialogManager.Instance.ShowCommonDialog(question);
        PauseWhileOpen(WndNameDefine.COMMON_DIALOG);
    }

    public void onLeaveBattle(BattleIsFinish isfinish, BattleLevelType leaveway)
    {
        (m_leavetype, m_leavefinish) = (leaveway, isfinish);
        leaveBattle();
    }

    /// <summary>Leaves the battle. If the battle is being updated at the moment, it ends after this update.</summary>
    public void leaveBattle()
    {
        if (p_statu == BattleMgrStatu.NULL) return;
        if (isStepping) isLeaving = true;
        else Leave();
    }

    void Leave()
    {
        isLeaving = false;
        var isFinished = m_leavefinish == BattleIsFinish.FINISH || p_replayType != ReplayType.NULL;
        var result = new BattleReturn(p_battleType, isFinished, getBattleResult() == WON, p_replayType != ReplayType.SERVER_REPLAY, GetHadWon(), GetAdventureOutPostId());
        BeforeLeaveBattle();
        ModeOf(result.Type).Leave(result);
        var sounds = SoundManager.Instance;
        var last = sounds.Track;
        // Starts the default music after a delay, unless the next scene has started its own.
        GameStart.Instance.DelayCall(HomeMusicDelay, () =>
        {
            if (sounds.Track == last) sounds.playSceneSoundWhenLevelBattle();
        });
    }

    public void BeforeLeaveBattle()
    {
        // Hides the loading screen if a scene is still loading, since it would block all input after the battle.
        if (LoadingManager.Instance.isInSceneLoading() || LoadingManager.Instance.GetIsShowLoadingTransfer()) HideLoadingScreens();
        InterruptedFight.End();
        ClearBattle();
    }

    void ClearBattle()
    {
        PreloadManager.Instance.clear();
        cleanBattle();
        p_data.onClean();
    }

    void cleanBattle()
    {
        loadId++;
        p_statu = BattleMgrStatu.NULL;
        isLeaving = m_battleispausedelay = m_battleisslow = m_battleisslowdelay = false;
        PopWindowManager.Instance.hideAll();
        UICenterManager.Instance.closeBattleWnd();
        p_showHandle?.clear();
        p_endshowHandle?.clear();
        p_ScenarioMgr?.End();
        p_BattleCore?.destroyAll();
        HeadManager.Instance.disposeAll();
        CameraManager.Instance.clearAllAction();
        p_BattleCore = null;
        p_ScenarioMgr = null;
        p_showHandle = null;
        p_endshowHandle = null;
        p_battleType = BattleType.NULL;
        stopTimer();
        Global.schedulerMgr.ClearPauses();
        Global.schedulerMgr.resumeScale();
        if (p_battleposGo.Exists()) p_battleposGo.Destroy();
        p_battleposGo = null;
        points?.Release();
        points = null;
        ShaderManager.Instance.releaseBattleMats();
    }

    /// <summary>
    /// Discards the battle when a different scene replaces it. Does not call <see cref="InterruptedFight.End"/>, so that the player is told after the
    /// next login that the fight was interrupted.
    /// </summary>
    public void OnInterruptLeaveBattle()
    {
        if (IsInbattleScene) ClearBattle();
    }

    // A safeguard: if the player is in a battle's scene although no battle is running, returns the player to the city

    const int StrandedCheckMilliseconds = 500;

    /// <summary>
    /// Whether the previous check already found the player in a battle's scene without a battle. Only a second such check in a row returns the player
    /// to the city.
    /// </summary>
    bool wasStranded;

    void ReturnIfStranded(int duration, int time)
    {
        var isStranded = Global.gameState == GameState.GAMING && !IsInbattleScene && SceneManager.Instance.getIsInBattleScene() && !IsAnythingPending();
        if (isStranded && wasStranded) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        wasStranded = isStranded && !wasStranded;
    }

    static bool IsAnythingPending() => LoadingManager.Instance.ActiveTypes.Any() || LoadingManager.Instance.GetIsShowLoadingTransfer()
        || NetWorkManager.Instance.IsWaiting || PopWindowManager.Instance.OpenWindowNames.Any(static window => window != WndNameDefine.GUIDE_WND_NAME);
}
