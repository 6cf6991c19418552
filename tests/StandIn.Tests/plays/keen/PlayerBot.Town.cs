using static Shared.BuildingDefine;

namespace StandIn.Tests;

// Construction in the town. The player always builds or upgrades something, as long as there are enough resources.
sealed partial class PlayerBot
{
    /// <summary>
    /// Building types with a higher number than this produce something and store it. The town can have several buildings of each of these types.
    /// </summary>
    const int ProducerTypesAbove = 800;

    /// <summary>The order in which buildings are preferred. The first ones help most with the construction of others.</summary>
    static readonly int[] order = [103, 801, 101, 105, 802, 803, 804, 805, 104];

    sealed class Building : IHabit
    {
        public int Order => 20;
        public Task BeforeEachLevel(PlayerBot player) => player.ManageTown();
    }

    sealed class Clearing : IHabit
    {
        public int Order => 22;

        public async Task Arrive(PlayerBot player)
        {
            if (player.WithRole(static role => role.Town.Buildings.Find(building => role.KindRow(building.Type).can_cleanup == 1 && building.WorkType == 0)?.Id) is { } bush)
                await player.Ask(new building_remove_c2s(bush, 0));
        }
    }

    async Task ManageTown()
    {
        foreach (var ready in WithRole(static role => role.Town.Buildings.Where(building => building.WorkType == (byte)BuildingCountTimeType.UPGRADING && building.WorkEndTime <= role.Game.Now)
            .Select(static building => building.Id).ToArray()))
            await Ask(new building_acceptance_c2s(ready));
        foreach (var box in WithRole(static role => role.Town.BoxTiles.ToArray())) await Ask(new building_recv_grid_box_c2s(box));
        await GatherResources();
        while (await UpgradeBuilding()) await GatherResources();
    }

    async Task GatherResources()
    {
        foreach (var type in WithRole(static role => role.Town.Buildings.Where(static building => building.Stock > 0).Select(static building => building.Type).Distinct().ToArray()))
            await Ask(new building_gather_all_stock_c2s(type));
    }

    /// <summary>Upgrades the building with the lowest level, or builds a missing one, which counts as level 0.</summary>
    async Task<bool> UpgradeBuilding()
    {
        foreach (var (building, type) in WithRole(UpgradeChoices))
            if (await Ask(building == 0 ? new building_construct_c2s(WithRole(role => TownLand.FindFreePosition(role, role.Town, role.TypeRow(type))), type, 1, 0) : new building_upgrade_c2s(building, 0)))
                return true;
        return false;
    }

    static bool CanPay(Role role, int type, int level) => role.LevelRow(type, level) is { } row && role.TownLevel >= row.need_level
        && row.cost_res.TrueForAll(price => role.Count(price.list[0]) >= price.list[1]);

    static (int Building, int Type)[] UpgradeChoices(Role role)
    {
        var standing = order.SelectMany(type => role.Town.Buildings.Where(building => building.Type == type && building.WorkType == 0 && CanPay(role, type, building.Level + 1))
            .Select(building => (building.Id, type, building.Level)));
        var missing = order.Where(type => type > ProducerTypesAbove && role.Town.Buildings.Count(building => building.Type == type) < role.TownEffect(GetEffectBuildingMaxFormBuildingType(type)))
            .Select(static type => (Id: 0, type, Level: 0));
        return [.. standing.Concat(missing).OrderBy(static choice => choice.Level).ThenBy(static choice => Array.IndexOf(order, choice.type)).Select(static choice => (choice.Id, choice.type))];
    }
}
