using static Shared.ZombieDefine;

namespace Client;

/// <summary>
/// The zombie attack on the player's town: its state, and the player's actions. <see cref="BuildingCityManager"/> displays the zombies.
/// </summary>
public sealed partial class ZombieManager : BaseManager<ZombieManager>
{
    readonly ZombieData m_data = new();

    public ZombieManager()
    {
        regist<ZombieWarningWnd>(WndNameDefine.ZOMBIEWARNINGWND);
        regist<ZombieBreakOutWnd>(WndNameDefine.ZOMBIEBREAKOUTWND);
        regist<ZombieRegistUI>(WndNameDefine.ZOMBIEREGISTWND);
        regist<ZombieResistSuccessWnd>(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND);
        regist<ZombieBossComingWnd>(WndNameDefine.ZOMBIE_BOSSCOMING_WND);
    }

    public int GetZombieStage() => m_data.p_stage;
    public List<ZombieVo> GetAllZombies() => m_data.p_zombies;
    public ZombieVo? GetZombie(int id) => m_data.p_zombies.Find(zombie => zombie.p_id == id);
    public List<int> GetAllAlertPoses() => m_data.p_alert_poses;
    public int GetTideProgress() => m_data.p_tide_progress;
    public int GetTideAccRewardNum(int protoid) => m_data.p_tide_acc_rewards.Find(reward => reward.protoid == protoid)?.count ?? 0;
    public bool GetBuildingIsInBeAttacking(int buildingId) => m_data.p_zombies.Exists(zombie => zombie.GetIsInAttack() && zombie.GetAttackBuildingId() == buildingId);

    public int GetAlertLeftTime() => RemainingSeconds(m_data.p_alert_start_timestamp, m_data.p_alert_total_time);
    [ForScripts] public int GetBombLeftTime() => RemainingSeconds(m_data.p_last_bomb_timestamp, m_data.p_firecdtotaltime);

    /// <summary>Whether to show a badge, because of an attack or an available reward.</summary>
    public bool GetNeedShowTip() => Stage is ZombieStage.PREPARE or ZombieStage.REGIST || ZombieBossManager.Instance.GetSelfCanGetReward();

    public static int GetCommonValue(string key) => zombie_common_proto.Instance.Find(key)?.value ?? 0;

    /// <summary>Whether friends can ask each other for help against a boss.</summary>
    public bool testFriendisOpen() => GetCommonValue(COMMON_BOSS_FRIENDOPEN) == 1;

    /// <param name="tiptype">Unused, but scripts pass it.</param>
    public void UpdateZombieShow(int tiptype) => UICenterManager.Instance.UpdataTips(MainUIDefine.ZOMBIETIP);

    ZombieStage Stage => (ZombieStage)m_data.p_stage;

    static int RemainingSeconds(int start, int length) => start == 0 ? 0 : Math.Max(0, start + length - ServerDataTimeManager.Instance.getCurrentTimeStamp());

    // Announcements of the attack's stages, and guard duty

    /// <summary>After guard duty, taps are ignored for this time, in seconds. The player may still be aiming at zombies.</summary>
    const float TapPauseSeconds = 2;

    internal PendingWindow CityNews { get; } = new();

    public void OnFirstJoinGame() => OpenZomeWnd(false);

    /// <summary>Shows the current stage of the attack.</summary>
    /// <param name="isfromclick">Whether the player has clicked to see the stage. If not, each stage is only shown once a day.</param>
    public void OpenZomeWnd(bool isfromclick)
    {
        if (isfromclick) OnStageClick();
        else ShowDailyTip();
    }

    /// <summary>
    /// Whether the town cannot be changed because it is being defended. If so, a dialog explains this and offers guard duty to the player.
    /// </summary>
    public bool CheckAndDoTipInZombieRegist()
    {
        if (Stage != ZombieStage.REGIST) return false;
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("ZOMBIE_REGIST_CANNOT_DO_TIP_STR"),
            btnLeftFunc = static _ => OfferGuardDuty(),
        });
        return true;
    }

    /// <summary>
    /// Announces the alarm. Players who are busy get a message immediately, and the window about the alarm opens when they are free.
    /// </summary>
    public void OnStartAlert()
    {
        NotifyBusyPlayer($"{Text("ZOMBIETIDE_ALERT_TIME_STR")} {ServerDataTimeManager.Instance.getHaveDayInfoTime(GetAlertLeftTime())}");
        CityNews.Add(WndNameDefine.ZOMBIEWARNINGWND, () => Stage == ZombieStage.ALERT);
    }

    /// <summary>Shows a message to players who are busy. Otherwise, they could miss most of the attack before they return to the town.</summary>
    static void NotifyBusyPlayer(string words)
    {
        if (!HomeNewsManager.IsPlayerFree && !GuideManager.Instance.IsTeaching)
            FlyWordManager.Instance.showSystemTips($"{Text("Common_MAOHAO_Str", Text("ZOMBIETIDE_BOSS_TITLE_STR"))} {words}");
    }

    /// <summary>Does nothing unless a script overrides it.</summary>
    public void OnStartTide() { }

    public void OnFinishTide()
    {
        // Ignores taps for a moment, since the player may still be tapping on zombies and must not hit the result window or the town.
        if (PopWindowManager.Instance.isOpen(WndNameDefine.ZOMBIEREGISTWND)) DoubleTapGuard.OnVanished(TapPauseSeconds);
        string[] windows = [WndNameDefine.ZOMBIEWARNINGWND, WndNameDefine.ZOMBIEBREAKOUTWND, WndNameDefine.ZOMBIEREGISTWND];
        foreach (var window in windows) PopWindowManager.Instance.hide(window, false);
        if (!GuideManager.Instance.IsTeaching && WorldManager.Instance.GetIsInMainCityAndFin() && !ZombieBossManager.Instance.GetHadBoss())
            PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND);
    }

    /// <summary>Called when the player starts guard duty. Closes all other windows, so that the whole town is visible.</summary>
    public void OnEnterRegist()
    {
        var windows = PopWindowManager.Instance;
        if (windows.isOpen(WndNameDefine.ZOMBIEREGISTWND) || GuideManager.Instance.IsTeaching || !SceneManager.Instance.P_IsInMainCity || !BuildingCityManager.Instance.P_IsInSelfBuildingScene)
            return;
        windows.hideAllWithOutUIWnd();
        // Closes the editor and clears the selection. A building that is being moved would take all taps, and the buttons of a selected one would
        // stay on the screen.
        BuildingCityManager.Instance.ChangeIsInBuildingEditor(false);
        BuildingCityManager.Instance.ClearSelection();
        BuildingCityManager.Instance.SetFocusToZombieAlert(null);
        if (windows.open(WndNameDefine.ZOMBIEREGISTWND)) windows.RunWhenClosed(WndNameDefine.ZOMBIEREGISTWND, EndGuardDuty);
    }

    /// <summary>Also moves the camera back from the edge of the town, where the zombies appear.</summary>
    static void EndGuardDuty()
    {
        Global.zombieMgr?.send_zombie_tide_leave_resist_c2s();
        BuildingCityManager.Instance.SetFocusToMainBase(choose: false);
    }

    void OnStageChange()
    {
        if (Stage != ZombieStage.ALERT) PopWindowManager.Instance.hide(WndNameDefine.ZOMBIEWARNINGWND, false);
        if (Stage != ZombieStage.PREPARE) return;
        NotifyBusyPlayer(Text("ZOMBIETIDE_INSIDE_STR"));
        ShowDailyTip();
    }

    internal void OnBossComing() => CityNews.Add(WndNameDefine.ZOMBIE_BOSSCOMING_WND, () => Stage == ZombieStage.BOSS);

    /// <summary>
    /// Opens the window in which the player can start guard duty. Guard duty does not start directly, since this window first warns the player that
    /// buildings can be damaged.
    /// </summary>
    static void OfferGuardDuty() => PopWindowManager.Instance.open(WndNameDefine.ZOMBIEBREAKOUTWND);

    void OnStageClick()
    {
        switch (Stage)
        {
            case ZombieStage.ALERT: PopWindowManager.Instance.open(WndNameDefine.ZOMBIEWARNINGWND); break;
            case ZombieStage.PREPARE or ZombieStage.REGIST: OfferGuardDuty(); break;
            case ZombieStage.BOSS: ZombieBossManager.Instance.send_zombie_boss_query_info_c2s(); break;
            default: Notify("ZOMBIETIDE_NOALERT_TIP_STR"); break;
        }
    }

    /// <summary>Shows the current stage of the attack once a day. It only counts as shown when its window has opened.</summary>
    void ShowDailyTip()
    {
        var days = SettingManager.Instance;
        switch (Stage)
        {
            case ZombieStage.ALERT: Tell(WndNameDefine.ZOMBIEWARNINGWND, days.GetIsNeedShowZombieAlert, days.SetRecordZombieAlertTime); break;
            case ZombieStage.PREPARE: Tell(WndNameDefine.ZOMBIEBREAKOUTWND, days.GetIsNeedShowZombiePrepare, days.SetRecordZombiePrepareTime); break;
            case ZombieStage.BOSS: Tell(WndNameDefine.ZOMBIE_BOSSCOMING_WND, days.GetIsNeedShowZombieBoss, days.SetRecordZombieBossTime); break;
        }

        void Tell(string window, Func<bool> isDue, Action record)
        {
            var stage = Stage;
            if (isDue()) CityNews.Add(window, () => Stage == stage, record);
        }
    }
}
