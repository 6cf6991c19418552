namespace Client;

/// <summary>A feature with announcements that are shown when the player is at home and nothing else is open.</summary>
interface IHomeNews
{
    /// <summary>Whether there is an announcement that can be shown now.</summary>
    bool CanShow { get; }

    void Show();
}

/// <summary>
/// Shows announcements when the player is at home and nothing else is open, one at a time and in a fixed order. When there are none left, the
/// tutorial shows the way to the next task.
/// </summary>
public sealed class HomeNewsManager : BaseManager<HomeNewsManager>
{
    const int CheckInterval = 250, ChecksUntilHint = 3;

    /// <summary>
    /// The announcement that the player has reached a new level. It comes before all other announcements, and is shown even during a tutorial.
    /// </summary>
    readonly IHomeNews levels = MainCharManager.Instance;
    readonly IHomeNews[] otherNews = [WorldManager.Instance, FunctionOpenManager.Instance, ZombieManager.Instance.CityNews, ZombieTideManager.Instance.CityNews, ActiveChargeManager.Instance];

    /// <summary>
    /// The number of successive checks in which the player was free and there was nothing to announce. When it reaches ChecksUntilHint, the tutorial
    /// points out the next task.
    /// </summary>
    int idleChecks;

    public HomeNewsManager() => Global.schedulerMgr.register((_, _) => CheckNews(), CheckInterval, false);

    /// <summary>Whether the player is at home in the city, nothing else is open, and no tutorial is active.</summary>
    public static bool IsPlayerFree => IsTownFree && !GuideManager.Instance.IsTeaching;

    internal bool IsAnnouncementDue => Next is not null;

    static bool IsTownFree =>
        BuildingCityManager.Instance is { P_IsInSelfBuildingScene: true } city && !city.GetIsInBuildingEditor() && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }
        && !BattleManager.Instance.IsInbattleScene && PopWindowManager.Instance.IsSceneFree && !ItemManager.Instance.IsRewardPopupPending
        && !TipsManager.Instance.GetIsHadTip() && !TipsManager.Instance.IsLevelTipOpen && !LoadingManager.Instance.ActiveTypes.Any();

    IHomeNews? Next =>
        !IsTownFree ? null : levels.CanShow ? levels : GuideManager.Instance.IsTeaching ? null : Array.Find(otherNews, static each => each.CanShow);

    /// <summary>
    /// Stops the hints about the next task until the player has done something else, such as opening a window or fighting a battle.
    /// </summary>
    internal void PauseHints() => idleChecks = ChecksUntilHint;

    void CheckNews()
    {
        var next = Next;
        next?.Show();
        if (next is not null || !IsPlayerFree || GuideManager.Instance.getIsGuiding() || ++idleChecks == ChecksUntilHint && GuideManager.Instance.StartHint())
            idleChecks = 0;
    }
}
