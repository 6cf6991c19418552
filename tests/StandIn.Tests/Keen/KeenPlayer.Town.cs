/*
 * Keeps the town at work in one visit: finished buildings are accepted, boxes and stock are
 * collected, and then buildings are put up or raised until the servers refuse every type. Stock is
 * gathered before the first improvement and again after each one.
 */
using Client;
using static Client.BuildingDefine;

namespace StandIn.Tests;

// The town: always something under construction, as long as there is Power.
sealed partial class KeenPlayer
{
    /// <summary>Whatever makes the most of what comes later is built first.</summary>
    static readonly int[] order = [103, 801, 101, 105, 802, 803, 804, 805, 104];

    async Task KeepTownBusy()
    {
        // The ids are copied out first, because each request changes the town that they are read
        // from.
        foreach (var ready in See(static role => role.Town.Buildings.Where(building => building.Timer == (byte)BuildingCountTimeType.UPGRADING && building.Ends <= role.Game.Now).Select(static building => building.Id).ToArray()))
            await Ask(new building_acceptance_c2s(ready));
        foreach (var box in See(static role => role.Town.Boxes.ToArray())) await Ask(new building_recv_grid_box_c2s(box));
        await Gather();
        while (await Improve()) await Gather();
        // At most one building that can be cleared away is taken on per visit, and only if no
        // timer runs on it.
        if (See(static role => role.Town.Buildings.Find(building => role.KindRow(building.Type).can_cleanup == 1 && building.Timer == 0)?.Id) is { } bush) await Ask(new building_remove_c2s(bush, 0));
    }

    async Task Gather()
    {
        foreach (var type in See(static role => role.Town.Buildings.Where(static building => building.Stock > 0).Select(static building => building.Type).Distinct().ToArray()))
            await Ask(new building_gather_all_stock_c2s(type));
    }

    /// <summary>The lowest building comes next; missing ones are put up.</summary>
    async Task<bool> Improve()
    {
        // A missing type counts as level 0, and ties follow the list above: with 103 at level 2,
        // 801 at 1 and 101 missing, these three are tried as 101, 801, 103.
        foreach (var type in order.OrderBy(type => See(role => role.Town.Buildings.Find(building => building.Type == type)?.Level ?? 0)).ThenBy(static type => Array.IndexOf(order, type)))
        {
            var building = See(role => role.Town.Buildings.Find(building => building.Type == type));
            // The first request that is accepted ends the round, so that the levels are compared
            // afresh for the next one.
            if (await Ask(building is null ? new building_construct_c2s(See(role => TownLand.FreePlace(role, role.Town, role.TypeRow(type))), type, 1, 0) : new building_upgrade_c2s(building.Id, 0))) return true;
        }
        return false;
    }
}
