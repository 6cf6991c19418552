using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>Changes to the town's ground: moving and demolishing buildings, clearing obstacles, laying floors, and opening boxes.</summary>
public sealed class TownGrounds(Game game) : IFeature
{
    const byte ClearingTimer = (byte)BuildingCountTimeType.REMOVING;

    public void Register(Routes on)
    {
        on.Msg<building_move_c2s>(Move);
        on.Msg<building_replace_c2s>(Swap);
        on.Msg<building_destruct_c2s>(Demolish);
        on.Msg<building_remove_c2s>(Clear);
        on.Msg<building_add_remove_c2s>(QueueJobs);
        on.Msg<building_speedup_remove_c2s>((role, ask) =>
        {
            var building = role.Building(ask.building_id);
            Refusal.If(building.WorkType != ClearingTimer, Refusal.Failed);
            role.Pay(ResourceTypeDefine.GOLD, BuildingRules.SkipPrice(Math.Max(0, building.WorkEndTime - game.Now), role.TownSetting(BUILDING_REMOVE_COS_GOLD_BY_LEFTIME_KEY)));
            Remove(role, BuildingRemoveType.CLEANUP, building);
            StartQueuedJobs(role, game.Now);
            role.Send(new building_speedup_remove_s2c(building.Id));
        });
        on.Msg<building_flooring_c2s>(LayFloors);
        on.Msg<building_recv_grid_box_c2s>(OpenBox);
    }

    /// <summary>Each day, adds a box to the town's ground for the player to find. There are at most three boxes at the same time.</summary>
    public void NewDay(Role role)
    {
        const int max = 3;
        var town = role.Town;
        var taken = town.Buildings.SelectMany(building => TownLand.Tiles(role.TypeRow(building.Type), building.Tile, building.Direction)).ToHashSet();
        // Removes boxes below buildings, since nobody can open them there.
        foreach (var buried in town.BoxTiles.Where(taken.Contains).ToArray())
        {
            town.BoxTiles.Remove(buried);
            role.Send(new building_grid_box_delete_s2c(buried));
        }
        taken.UnionWith(town.BoxTiles);
        int[] free = [.. game.Table<topographic_grid_proto>()._table.Where(row => row.valid == 1).Select(row => row.Number).Where(tile => !taken.Contains(tile))];
        if (town.BoxTiles.Count >= max || free.Length == 0) return;
        town.BoxTiles.Add(Game.Any(free));
        role.Send(new building_grid_box_add_s2c(town.BoxTiles[^1]));
    }

    /// <summary>
    /// Removes obstacles whose clearing time is over, and starts the next clearing jobs in the queue. Jobs continue even while the player is offline.
    /// </summary>
    public void CatchUp(Role role)
    {
        while (role.Town.Buildings.Where(building => building.WorkType == ClearingTimer && building.WorkEndTime <= game.Now).MinBy(building => building.WorkEndTime) is { } cleared)
        {
            Remove(role, BuildingRemoveType.CLEANUP, cleared);
            StartQueuedJobs(role, cleared.WorkEndTime);
        }
    }

    static void Move(Role role, building_move_c2s ask)
    {
        var building = role.Building(ask.building_id);
        if (role.IsBesieged || role.KindRow(building.Type).can_move != 1 || ask.direction is < 1 or > 4
            || !TownLand.Fits(role, role.Town, role.TypeRow(building.Type), ask.start_coordinate, ask.direction, building))
        {
            role.Send(new building_move_fail_s2c());
            return;
        }
        (building.Tile, building.Direction) = (ask.start_coordinate, ask.direction);
        role.Send(new building_move_s2c(building.Id, building.Tile, building.Direction));
    }

    static void Swap(Role role, building_replace_c2s ask)
    {
        var (moved, other) = (role.Building(ask.building_id), role.Building(ask.be_replace_id));
        var left = moved.Tile;
        if (role.IsBesieged || moved == other || role.KindRow(moved.Type).can_move != 1 || role.KindRow(other.Type).can_move != 1 || ask.start_coordinate != other.Tile || ask.direction is < 1 or > 4
            || !TownLand.Fits(role, role.Town, role.TypeRow(moved.Type), other.Tile, ask.direction, moved, other)
            || !TownLand.Fits(role, role.Town, role.TypeRow(other.Type), left, other.Direction, moved, other)
            || TownLand.Tiles(role.TypeRow(moved.Type), other.Tile, ask.direction).Intersect(TownLand.Tiles(role.TypeRow(other.Type), left, other.Direction)).Any())
        {
            role.Send(new building_move_fail_s2c());
            return;
        }
        moved.Tile = other.Tile;
        moved.Direction = ask.direction;
        other.Tile = left;
        role.SendBuilding(moved);
        role.SendBuilding(other);
        role.Send(new building_replace_s2c(moved.Id, moved.Tile, moved.Direction, other.Id));
    }

    static void Demolish(Role role, building_destruct_c2s ask)
    {
        TownBuilding[] buildings = [.. ask.building_ids.Distinct().Select(role.Building)];
        Refusal.If(role.IsBesieged, Refusal.TooEarly);
        Refusal.If(buildings.Length == 0 || buildings.Any(building => role.KindRow(building.Type).can_remove != 1), Refusal.Failed);
        Remove(role, BuildingRemoveType.REMOVE, buildings);
        role.Send(new building_destruct_success_s2c());
    }

    static void Remove(Role role, BuildingRemoveType why, params TownBuilding[] buildings)
    {
        role.Town.Buildings.RemoveAll(buildings.Contains);
        if (why == BuildingRemoveType.CLEANUP) role.Report(PlayerAction.ClearedObstacle);
        role.Send(new building_delete_building_s2c([.. buildings.Select(building => building.Id)], (byte)why));
    }

    void Clear(Role role, building_remove_c2s ask)
    {
        if (ask.is_immediately == 1 && role.Town.RemovalQueue.Remove(ask.building_id)) RefundQueuedJob(role, ask.building_id);
        var (building, row) = ClearableObstacle(role, ask.building_id);
        if (ask.is_immediately == 1)
        {
            role.Pay(ResourceTypeDefine.GOLD, BuildingRules.SkipPrice(row.cost_time, role.TownSetting(BUILDING_REMOVE_COS_GOLD_BY_LEFTIME_KEY)));
            Remove(role, BuildingRemoveType.CLEANUP, building);
        }
        else
        {
            Refusal.If(!HasFreeTeam(role), Refusal.TooEarly);
            role.Pay(ResourceTypeDefine.ELECTOR, row.cost_elector);
            Start(role, building, row, game.Now);
        }
        role.Send(new building_remove_s2c(building.Id, ask.is_immediately));
    }

    void RefundQueuedJob(Role role, int id)
    {
        role.Give(ResourceTypeDefine.ELECTOR, game.Table<obstacle_proto>().FindById(id)!.cost_elector);
        role.Send(new building_delete_remove_id_s2c(id));
    }

    void QueueJobs(Role role, building_add_remove_c2s ask)
    {
        int[] ids = [.. ask.ids.Distinct()];
        Refusal.If(ids.Length == 0, Refusal.Failed);
        foreach (var id in ids) role.Pay(ResourceTypeDefine.ELECTOR, ClearableObstacle(role, id).Row.cost_elector, isSpent: false);
        role.Town.RemovalQueue.AddRange(ids);
        role.Send(new building_add_remove_ids_s2c(ids));
        role.Send(new building_add_remove_success_s2c());
        StartQueuedJobs(role, game.Now);
    }

    static (TownBuilding Building, obstacle_protoItem Row) ClearableObstacle(Role role, int id)
    {
        var building = role.Building(id);
        Refusal.If(role.KindRow(building.Type).can_cleanup != 1 || building.WorkType != 0 || role.Town.RemovalQueue.Contains(id), Refusal.Failed);
        var row = role.Game.Table<obstacle_proto>().GetOrRefuse(id);
        Refusal.If(role.TownLevel < row.mainbase_level, Refusal.TooEarly);
        return (building, row);
    }

    static bool HasFreeTeam(Role role) =>
        role.Town.Buildings.Count(building => building.WorkType == ClearingTimer) < role.TownEffect((int)BuildingEffectType.REMOVE_CAR_NUM);

    /// <summary>Starts as many clearing jobs as there are free teams.</summary>
    /// <param name="time">The start time of the jobs. If a team became free while the player was offline, this time is in the past.</param>
    void StartQueuedJobs(Role role, int time)
    {
        while (role.Town.RemovalQueue is [var next, ..] && HasFreeTeam(role))
        {
            role.Town.RemovalQueue.RemoveAt(0);
            role.Send(new building_delete_remove_id_s2c(next));
            var row = game.Table<obstacle_proto>().FindById(next)!;
            role.Report(PlayerAction.SpentPower, row.cost_elector);
            Start(role, role.Building(next), row, time);
        }
    }

    static void Start(Role role, TownBuilding building, obstacle_protoItem row, int time)
    {
        building.WorkType = ClearingTimer;
        building.WorkDuration = row.cost_time;
        building.WorkEndTime = time + row.cost_time;
        role.SendCountdown(building);
    }

    void LayFloors(Role role, building_flooring_c2s ask)
    {
        foreach (var floor in ask.change_floors)
        {
            var row = game.Table<ground_floor_proto>().GetOrRefuse(floor.type);
            Refusal.If(game.Table<topographic_grid_proto>().FindById(floor.coordinate) is null or { init_floor: -1 }, Refusal.Failed);
            foreach (var price in row.cost) role.Pay(price.list[0], price.list[1]);
            role.Town.Paving[floor.coordinate] = floor.type;
        }
        role.Send(new building_flooring_success_s2c());
    }

    static void OpenBox(Role role, building_recv_grid_box_c2s ask)
    {
        Refusal.If(!role.Town.BoxTiles.Remove(ask.grid_box), Refusal.Failed);
        rw[] rewards = [new(ResourceTypeDefine.ITEM_PROTO_ID_STONE, 2, 0), new(ResourceTypeDefine.ELECTOR, 60, 0)];
        role.Give(rewards);
        role.Send(new building_grid_box_delete_s2c(ask.grid_box));
        role.Send(new building_recv_grid_box_success_s2c(ask.grid_box, rewards));
    }
}
