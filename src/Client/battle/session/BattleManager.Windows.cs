namespace Client;

public sealed partial class BattleManager
{
    void RegisterWindows()
    {
        regist<BattlePauseWnd>(WndNameDefine.BATTLE_PAUSE_WND);
        regist<BattleEndShowWnd>(WndNameDefine.BATTLE_ENDSHOW_WND);
        regist<BattleHeroDeadWnd>(WndNameDefine.BATTLE_HERO_DEAD_WND);
        regist<BattleWaveUI>(WndNameDefine.BATTLE_WAVEUI_WND);
        regist<BattleChooseSkillWnd>(WndNameDefine.BATTLE_CHOOSE_SKILL_WND);
        regist<BattleAssistantTargetWnd>(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND);
        regist<BattleCheckInfoWnd>(WndNameDefine.BATTLE_CHECKINFO_WND);
        regist<BattleResultWnd>(WndNameDefine.BATTLE_RESULT_WND);
        regist<BattleReTryWnd>(WndNameDefine.BATTLE_RETRY_WND);
        regist<BattlePrepareWnd>(WndNameDefine.BATTLE_PREPARE_WND);
        regist<BattleMonsterInfoWnd>(WndNameDefine.BATTLE_MONSTERINFO_WND);
        regist<BattleMeetMonsterFeatureWnd>(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND);
    }

    /// <summary>Opens the details of a fighter. Does nothing while the fighter is acting.</summary>
    public void DoOpenBattleBuffInfoWnd(BattleBaseController? controller, BattleCheckInfoWnd.BattleCheckInfoWndType type, object? firstparames)
    {
        if (controller is not null && IsInbattle && !controller.getIsInAction(true))
            OpenPausing(WndNameDefine.BATTLE_CHECKINFO_WND, [new BattleCheckInfoWndData(controller, type, firstparames)]);
    }

    // Windows that pause or delay the battle

    /// <summary>Opens a window that pauses the battle.</summary>
    /// <param name="closed">Called once when the window has closed for any reason, or immediately if the window cannot open. Not called after the
    /// player has left the battle.</param>
    public void OpenPausing(string wndName, object?[] list, Action? closed = null)
    {
        OpenWithoutPausing(wndName, list, closed);
        if (PopWindowManager.Instance.isOpen(wndName)) PauseWhileOpen(wndName);
    }

    void OpenWithoutPausing(string wndName, object?[] list, Action? closed)
    {
        if (!PopWindowManager.Instance.OpenIfRegistered(wndName, list))
        {
            closed?.Invoke();
            return;
        }
        var mine = loadId;
        PopWindowManager.Instance.RunWhenClosed(wndName, () =>
        {
            if (mine == loadId) closed?.Invoke();
        });
    }

    static void PauseWhileOpen(string wndName)
    {
        var hold = new object();
        Global.schedulerMgr.pauseGame(hold);
        PopWindowManager.Instance.RunWhenClosed(wndName, () => Global.schedulerMgr.resumeGame(hold));
    }
}
