using static Client.ZombieDefine;

namespace Client;

// How the player hears of the siege, and joins in.
public sealed partial class ZombieManager
{
    /// <summary>Seconds until a finger has come to rest after a night of taps.</summary>
    const float Rest = 2;

    internal CityNews CityNews { get; } = new();

    /// <summary>The player is in the city for the first time in this session.</summary>
    public void OnFirstJoinGame() => OpenZomeWnd(false);

    /// <summary>Shows how far the siege is.</summary>
    /// <param name="isfromclick">Without it each stage is told once a day.</param>
    public void OpenZomeWnd(bool isfromclick)
    {
        if (isfromclick) OnAsked();
        else ShowDailyTip();
    }

    /// <summary>While the siege is fought off, the town stays as it is: tells the player so, and offers to join in.</summary>
    public bool CheckAndDoTipInZombieRegist()
    {
        if (Stage != ZombieStage.REGIST) return false;
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("ZOMBIE_REGIST_CANNOT_DO_TIP_STR"),
            btnLeftFunc = static _ => AskToGuard(),
        });
        return true;
    }

    /// <summary>The alarm is told in any case, but waits for the player.</summary>
    public void OnStartAlert()
    {
        Ring($"{Text("ZOMBIETIDE_ALERT_TIME_STR")} {ServerDataTimeManager.Instance.getHaveDayInfoTime(GetAlertLeftTime())}");
        CityNews.Add(WndNameDefine.ZOMBIEWARNINGWND, () => Stage == ZombieStage.ALERT);
    }

    /// <summary>Whoever has something else before him hears the bell, too: half of the night may be over before he comes home.</summary>
    static void Ring(string words)
    {
        if (!HomeNewsManager.IsPlayerFree && !GuideManager.Instance.IsTeaching) FlyWordManager.Instance.showSystemTips($"{Text("Common_MAOHAO_Str", Text("ZOMBIETIDE_BOSS_TITLE_STR"))} {words}");
    }

    /// <summary>For scripts to fill.</summary>
    public void OnStartTide() { }

    public void OnFinishTide()
    {
        // The last taps of a guard are meant for the gloom, not for the news of how the night went, nor for the town.
        if (PopWindowManager.Instance.isOpen(WndNameDefine.ZOMBIEREGISTWND)) PopWindowManager.Instance.OnVanished(Rest);
        string[] windows = [WndNameDefine.ZOMBIEWARNINGWND, WndNameDefine.ZOMBIEBREAKOUTWND, WndNameDefine.ZOMBIEREGISTWND];
        foreach (var window in windows) PopWindowManager.Instance.hide(window, false);
        if (!GuideManager.Instance.IsTeaching && WorldManager.Instance.GetIsInMainCityAndFin() && !ZombieBossManager.Instance.GetHadBoss())
            PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND);
    }

    /// <summary>The player fights along: he sees the town as it is, and nothing else.</summary>
    public void OnEnterRegist()
    {
        var windows = PopWindowManager.Instance;
        if (windows.isOpen(WndNameDefine.ZOMBIEREGISTWND) || GuideManager.Instance.IsTeaching || !SceneManager.Instance.P_IsInMainCity || !BuildingCityManager.Instance.P_IsInSelfBuildingScene) return;
        windows.hideAllWithOutUIWnd();
        // A building in hand would take all taps, and the buttons of a chosen one would wait for the morning.
        BuildingCityManager.Instance.ChangeIsInBuildingEditor(false);
        BuildingCityManager.Instance.LetGo();
        BuildingCityManager.Instance.SetFocusToZombieAlert(null);
        if (windows.open(WndNameDefine.ZOMBIEREGISTWND)) windows.OnceClosed(WndNameDefine.ZOMBIEREGISTWND, LeaveGuard);
    }

    /// <summary>The gloom comes from the edge of the town. Nobody needs to look there any longer.</summary>
    static void LeaveGuard()
    {
        Global.zombieMgr?.send_zombie_tide_leave_resist_c2s();
        BuildingCityManager.Instance.SetFocusToMainBase(choose: false);
    }

    void OnStageChange()
    {
        if (Stage != ZombieStage.ALERT) PopWindowManager.Instance.hide(WndNameDefine.ZOMBIEWARNINGWND, false);
        if (Stage != ZombieStage.PREPARE) return;
        Ring(Text("ZOMBIETIDE_INSIDE_STR"));
        ShowDailyTip();
    }

    /// <summary>The servers say that a boss has come.</summary>
    internal void OnBossComing() => CityNews.Add(WndNameDefine.ZOMBIE_BOSSCOMING_WND, () => Stage == ZombieStage.BOSS);

    /// <summary>Whoever stands guard can lose a building: no way leads there past the window that says so.</summary>
    static void AskToGuard() => PopWindowManager.Instance.open(WndNameDefine.ZOMBIEBREAKOUTWND);

    void OnAsked()
    {
        switch (Stage)
        {
            case ZombieStage.ALERT: PopWindowManager.Instance.open(WndNameDefine.ZOMBIEWARNINGWND); break;
            case ZombieStage.PREPARE or ZombieStage.REGIST: AskToGuard(); break;
            case ZombieStage.BOSS: ZombieBossManager.Instance.send_zombie_boss_query_info_c2s(); break;
            default: FlyWordManager.Instance.showSystemTipsWithLanguageKey("ZOMBIETIDE_NOALERT_TIP_STR"); break;
        }
    }

    /// <summary>It counts as told once the player has seen it.</summary>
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
