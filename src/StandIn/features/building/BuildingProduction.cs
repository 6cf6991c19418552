using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>Fills the stock of production buildings at regular intervals, up to a maximum.</summary>
public sealed class BuildingProduction(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<building_gather_stock_c2s>((role, ask) =>
        {
            var building = role.Building(ask.building_id);
            role.Send(new building_gather_stock_success_s2c(building.Id, Collect(role, building)));
        });
        on.Msg<building_gather_all_stock_c2s>((role, ask) =>
        {
            TownBuilding[] buildings = [.. role.Town.Buildings.Where(building => building.Type == ask.type && building.Stock > 0)];
            role.Send(new building_gather_all_stock_success_s2c([.. buildings.Select(building => building.Id)], Collect(role, buildings)));
        });
    }

    public void CatchUp(Role role)
    {
        building_stock[] grown = [.. role.Town.Buildings.Where(building => AddProduction(role, building)).Select(role.StockOf)];
        if (grown.Length > 0) role.Send(new building_update_stock_s2c(grown, (byte)BuildingStockUpdateType.AUTO));
    }

    bool AddProduction(Role role, TownBuilding building)
    {
        var cycle = role.TownSetting(BUILDING_RES_TOTALTIME_KEY);
        if (building.ProductionStartTime == 0 || building.Fault == 1 || cycle <= 0 || game.Now - building.ProductionStartTime < cycle) return false;
        var (times, limit) = ((game.Now - building.ProductionStartTime) / cycle, role.MaxStockOf(building));
        building.Stock = (int)Math.Min(limit, building.Stock + (long)times * role.YieldOf(building));
        building.ProductionStartTime = building.Stock >= limit ? 0 : building.ProductionStartTime + times * cycle;
        return true;
    }

    /// <summary>Collects as much as the town can store. The rest stays in the buildings' stock.</summary>
    rw[] Collect(Role role, params TownBuilding[] buildings)
    {
        Refusal.If(buildings.Sum(building => building.Stock) == 0, Refusal.Failed);
        var resource = GetBuildingResTypeFormBuildingType(buildings[0].Type);
        var room = (int)Math.Clamp(CapacityFor(role, resource) - role.Count(resource), 0, int.MaxValue);
        var sum = 0;
        foreach (var building in buildings)
        {
            var taken = Math.Min(building.Stock, room - sum);
            sum += taken;
            building.Stock -= taken;
            if (taken > 0 && building.ProductionStartTime == 0) building.ProductionStartTime = game.Now;
        }
        Refusal.If(sum == 0, Refusal.StoreIsFull);
        role.Give(resource, sum);
        role.Report(PlayerAction.CollectedResources);
        role.Send(new building_update_stock_s2c([.. buildings.Select(role.StockOf)], (byte)BuildingStockUpdateType.COLLECT));
        return [new rw(resource, sum, 0)];
    }

    static long CapacityFor(Role role, int resource) =>
        resource is ResourceTypeDefine.ELECTOR or ResourceTypeDefine.ESSENCE ? role.TownEffect(GetEffectLimitTypeFormResType(resource)) : int.MaxValue;
}
