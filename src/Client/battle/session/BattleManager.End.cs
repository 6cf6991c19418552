namespace Client;

/// <summary>How a battle was left, for the mode that gets the player back.</summary>
/// <param name="IsFinished">Whoever watches a battle again has finished it before, however soon he leaves.</param>
/// <param name="IsWon">By what the servers said, or what was seen of the story's beginning.</param>
/// <param name="IsOwn">The player has fought it, and may have watched it again since.</param>
/// <param name="HadWon">The player had won here before.</param>
/// <param name="LevelId">In its mode; 0 for none.</param>
public sealed record BattleReturn(BattleManager.BattleType Type, bool IsFinished, bool IsWon, bool IsOwn, bool HadWon, int LevelId);

// The end, the result, and the way back to whoever sent the player here.
public sealed partial class BattleManager
{
    /// <summary>Seconds in which the place where a battle leads to can begin its own music.</summary>
    const float HomeMusicDelay = 0.2f;

    public const int WON = 1, LOST = 2;

    BattleIsFinish m_leavefinish;
    bool isLeaving;

    public BattleLevelType m_leavetype { get; private set; } = BattleLevelType.NORMAL;
    public BattleEndShowHandle? p_endshowHandle { get; private set; }

    void onBattleEnd(bool iswin)
    {
        if (Rules.OffersAnotherTry && !iswin && p_replayType == ReplayType.NULL)
            OpenAndFollow(WndNameDefine.BATTLE_RETRY_WND, [new BattleReTryWndData(p_battleType, 1)], ShowBattleEnd);
        else ShowBattleEnd();
    }

    public void ShowBattleEnd()
    {
        CameraManager.Instance.setAntiAliase(true);
        p_statu = BattleMgrStatu.ENDSHOW;
        Global.schedulerMgr.resumeScale();
        UICenterManager.Instance.onBattleEndShow();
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

    /// <summary>Without a result there is nothing to show.</summary>
    public void showResultWnd()
    {
        UICenterManager.Instance.hideAllBattleUIEffect();
        GuideManager.Instance.stopGuide();
        var result = Rules.IsStory ? new battle_result(WON, [], []) : p_data.p_result?.result;
        if (result is null) Finish();
        else OpenAndFollow(WndNameDefine.BATTLE_RESULT_WND,
            [new BattleResultData(p_battleType, result, GetResultShowBaseData(), p_BattleCore!.IsBoosBattle) { IsEnemyAlive = Rules.FoesStayHurt
            && p_BattleCore.getTeamAliveNum(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX) > 0 }], Finish);

        void Finish() => onLeaveBattle(BattleIsFinish.FINISH, BattleLevelType.NORMAL);
    }

    /// <summary>Whoever acted last for the player.</summary>
    BaseData? GetResultShowBaseData() => (p_BattleCore!.GetSelfLastCommandController ?? p_BattleCore.getSelfTeamInfo().getMembers().FirstOrDefault())?.p_data;

    /// <summary>Asks whether to leave, while the battle waits. Between two waves there is nothing to leave yet.</summary>
    public void OnQuitBattle()
    {
        // After the last blow there is nothing left to leave.
        if (LoadingManager.Instance.GetIsShowLoadingTransfer() || p_statu is BattleMgrStatu.NULL or BattleMgrStatu.START_UP or BattleMgrStatu.ENDSHOW) return;
        if (PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) return;
        AskWhileWaiting(Mode.LeaveQuestion(() => onLeaveBattle(BattleIsFinish.UNFINISH, BattleLevelType.NORMAL)));
    }

    /// <summary>Asks whether to fight the battle anew.</summary>
    public void AskForRetry() => AskWhileWaiting(new DialogArgs { info = Text("BATTLE_RETRY_TIP_STR"), btnLeftFunc = _ => Restart(0) });

    bool isRestarted;

    /// <summary>The servers have been asked for the battle anew. They would take the end of this one for that of the new one, so it stands still until they answer.</summary>
    bool AwaitsNewOne() => isRestarted &= NetWorkManager.Instance.IsWaiting;

    /// <param name="isOver">1 after a lost battle, 0 during one.</param>
    public void Restart(byte isOver)
    {
        send_battle_retry_c2s(isOver);
        isRestarted = true;
    }

    static void AskWhileWaiting(DialogArgs question)
    {
        DialogManager.Instance.ShowCommonDialog(question);
        PauseWhileOpen(WndNameDefine.COMMON_DIALOG);
    }

    public void onLeaveBattle(BattleIsFinish isfinish, BattleLevelType leaveway)
    {
        (m_leavetype, m_leavefinish) = (leaveway, isfinish);
        leaveBattle();
    }

    /// <summary>A step that is under way ends first.</summary>
    public void leaveBattle()
    {
        if (p_statu == BattleMgrStatu.NULL) return;
        if (isStepping) isLeaving = true;
        else Leave();
    }

    void Leave()
    {
        isLeaving = false;
        var way = new BattleReturn(p_battleType, m_leavefinish == BattleIsFinish.FINISH
            || p_replayType != ReplayType.NULL, getBattleResult() == WON, p_replayType != ReplayType.SERVER_REPLAY, GetHadWon(), GetAdventureOutPostId());
        BeforeLeaveBattle();
        ModeOf(way.Type).Home(way);
        var sounds = SoundManager.Instance;
        var last = sounds.Track;
        // Where the way leads there may be music of its own; then the town's does not begin before it.
        GameStart.Instance.DelayCall(HomeMusicDelay, () =>
        {
            if (sounds.Track == last) sounds.playSceneSoundWhenLevelBattle();
        });
    }

    public void BeforeLeaveBattle()
    {
        // One that still comes has locked the screen.
        if (LoadingManager.Instance.isInSceneLoading() || LoadingManager.Instance.GetIsShowLoadingTransfer()) HideLoadingScreens();
        InterruptedFight.End();
        Forget();
    }

    void Forget()
    {
        PreloadManager.Instance.clear();
        cleanBattle();
        p_data.onClean();
    }

    void cleanBattle()
    {
        making++;
        (p_statu, isLeaving) = (BattleMgrStatu.NULL, false);
        ForgetTimes();
        PopWindowManager.Instance.hideAll();
        UICenterManager.Instance.closeBattleWnd();
        p_showHandle?.clear();
        p_endshowHandle?.clear();
        p_ScenarioMgr?.End();
        p_BattleCore?.destroyAll();
        HeadManager.Instance.disposeAll();
        CameraManager.Instance.clearAllAction();
        (p_BattleCore, p_ScenarioMgr, p_showHandle, p_endshowHandle, p_battleType) = (null, null, null, null, BattleType.NULL);
        stopTimer();
        Global.schedulerMgr.ForgetPauses();
        Global.schedulerMgr.resumeScale();
        if (p_battleposGo.Exists()) p_battleposGo.Destroy();
        p_battleposGo = null;
        points?.Release();
        points = null;
        ShaderManager.Instance.releaseBattleMats();
    }

    /// <summary>Another place is shown while the battle still runs: the session ends, and the player hears of it in the next.</summary>
    public void OnInterruptLeaveBattle()
    {
        if (IsInbattleScene) Forget();
    }
}
