namespace Client;

/// <summary>Something that the player hears of at home, once nothing else is before him.</summary>
interface IHomeNews
{
    /// <summary>It has still to be told, and can be now.</summary>
    bool IsNews { get; }

    void Tell();
}

/// <summary>
/// Knows when the player stands at home with nothing before him, and who may have his attention then: one at a time, in
/// their order. What one of them shows makes the others wait, and whoever has heard everything is led on.
/// </summary>
public sealed class HomeNewsManager : BaseManager<HomeNewsManager>
{
    const int LookInterval = 250, LooksUntilLed = 3;

    /// <summary>New levels come first, even before a lesson, which gives way to them.</summary>
    readonly IHomeNews levels = MainCharManager.Instance;
    readonly IHomeNews[] others = [WorldManager.Instance, FunctionOpenManager.Instance, ZombieManager.Instance.CityNews, ZombieTideManager.Instance.CityNews, ActiveChargeManager.Instance];

    /// <summary>In which the player was free, and nobody had anything to tell.</summary>
    int quietLooks;

    public HomeNewsManager() => Global.schedulerMgr.register((_, _) => Look(), LookInterval, false);

    /// <summary>The player is at home in the city and has nothing else before him.</summary>
    public static bool IsPlayerFree => IsTownFree && !GuideManager.Instance.IsTeaching;

    /// <summary>Something is told in a moment: what points at the town waits for it.</summary>
    internal bool IsAnyNext => Next is not null;

    static bool IsTownFree =>
        BuildingCityManager.Instance is { P_IsInSelfBuildingScene: true } city && !city.GetIsInBuildingEditor() && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }
        && !BattleManager.Instance.IsInbattleScene && PopWindowManager.Instance.IsSceneFree && !ItemManager.Instance.AreRewardsAhead
        && !TipsManager.Instance.GetIsHadTip() && !TipsManager.Instance.IsLevelTipOpen && !LoadingManager.Instance.ActiveTypes.Any();

    IHomeNews? Next => !IsTownFree ? null : levels.IsNews ? levels : GuideManager.Instance.IsTeaching ? null : Array.Find(others, static each => each.IsNews);

    /// <summary>The player is not led on before he has done something else.</summary>
    internal void LeaveAlone() => quietLooks = LooksUntilLed;

    void Look()
    {
        var next = Next;
        next?.Tell();
        if (next is not null || !IsPlayerFree || GuideManager.Instance.getIsGuiding() || ++quietLooks == LooksUntilLed && GuideManager.Instance.LeadOn()) quietLooks = 0;
    }
}
