using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>
/// Prepares a town with a guarded tower, a tower under construction, a damaged generator and a ruin, and a list of visits by simulated players.
/// </summary>
public sealed class SampleTown() : Showcase(new()
{
    [BUILDING_CONSTRUCT_INFO_WND] = static () => [new BuildingConstructInfoWndData([Generator, Mill, Tower], 1)],
    [BUILDING_LEVELUP_INFO_WND] = static () => [FirstBuilding(static building => building.p_type == (int)BuildingType.FACTORY)],
    [BUILDING_SPECIAL_INFO_WND] = static () => [FirstBuilding(static building => building.p_type == (int)BuildingType.FACTORY)],
    [BUILDING_INFO_WND] = static () => [FirstBuilding(static building => building.p_garrison.Count > 0)],
    [BUILDING_GARRISON_WND] = static () => [FirstBuilding(static building => building.p_garrison.Count > 0)],
    [BUILDING_RES_WND] = static () => [FirstBuilding(static building => building.GetIsResBuilding())],
    [BUILDING_RES_REPAIR_WND] = static () => [FirstBuilding(static building => building.GetIsResBuilding())],
    [BUILDING_RESTORE_WND] = static () => [FirstBuilding(static building => building.GetIsNeedRestore())],
    [BUILDING_REMOVE_WND] = static () => [FirstBuilding(static building => building.GetIsObstacleBuilding())],
    [BUILDLEVELUP_WND] = static () => [BuildUpType.Build, FirstBuilding(static building => building.GetIsUpGrading())],
    [BUILDING_VISITRECORD_NAME] = static () => [],
})
{
    const int Generator = 801, Mill = 802, Tower = 402, Yard = 103;

    /// <summary>
    /// The heroes who guard the tower. Prepare adds them to the player's heroes, because a new player has no heroes before the first login.
    /// </summary>
    static readonly int[] guards = [50101, 50301];

    static BuildingVo FirstBuilding(Predicate<BuildingVo> match) => BuildingManager.Instance.GetAllBuildings().Find(match)!;

    public override void Prepare(Role role)
    {
        var (town, now) = (role.Town, role.Game.Now);
        role.SetGuards(town.Buildings.Find(static building => building.Type == Tower)!, guards.Select(hero => role.Join(hero).Id));
        var growing = role.Place(town, Tower, 1);
        growing.WorkType = (byte)BuildingCountTimeType.UPGRADING;
        growing.WorkDuration = 60 * Season.Minute;
        growing.WorkEndTime = now + 40 * Season.Minute;
        role.Place(town, Yard, 0);
        town.Buildings.Find(static building => building.Type == Generator)!.Endurance /= 3;
        var profile = role.State<TownProfile>();
        for (byte type = 1; type <= 6; type++)
        {
            int[] things = type is (byte)BuildingInfoDefine.BuildingVisitType.LIKE or (byte)BuildingInfoDefine.BuildingVisitType.WISH_POOL ? [] : [6001, 2, 6002, 1];
            profile.Note(new TownProfile.Visit(now - (7 - type) * 50 * Season.Minute, BotPlayers.IdOf(type), type) { TakenItems = things, PaidCoins = 3 * things.Length });
        }
        profile.UncollectedCoins = 14;
    }

    public override void Open(StandInHost host, string window, string arguments)
    {
        if (window == BUILDING_VISITRECORD_NAME) BuildingInfoManager.Instance.send_building_query_visit_record_c2s();
        else base.Open(host, window, arguments);
    }
}
