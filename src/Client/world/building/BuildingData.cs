namespace Client;

/// <summary>
/// The buildings, floors and obstacles in the player's town, as last sent by the server. Callers must not change the returned lists.
/// </summary>
public sealed class BuildingData
{
    readonly List<BuildingVo> m_buildings = [];
    readonly Dictionary<int, byte> m_floors = [];
    readonly List<int> m_remove_ids_queues = [];
    readonly List<int> m_grid_boxes = [];
    readonly Dictionary<int, int> m_c_times = [];

    public void InitData(building_init_s2c msg) => _initData(msg.buildings, msg.floors, msg.remove_ids_queue, msg.grid_boxes, msg.c_times);
    public void ReInitData(building_reinit_s2c msg) => InitData(msg);

    void _initData(building[] buildings, ground_floor[] floors, int[] removing, int[] boxes, building_constructed_times[] times)
    {
        m_buildings.Clear();
        foreach (var each in buildings) AddBuilding(each);
        m_floors.Clear();
        foreach (var floor in floors) m_floors[floor.coordinate] = floor.type;
        m_remove_ids_queues.Clear();
        m_remove_ids_queues.AddRange(removing);
        m_grid_boxes.Clear();
        m_grid_boxes.AddRange(boxes);
        m_c_times.Clear();
        foreach (var count in times) m_c_times[count.type] = count.times;
    }

    // Buildings. A change is ignored if the town has no building with the given ID.

    public BuildingVo AddBuilding(building data)
    {
        var made = new BuildingVo(data);
        m_buildings.Add(made);
        return made;
    }

    public void DeleteBuilding(int[] buildingIds)
    {
        foreach (var id in buildingIds)
        {
            if (GetBuildingVo(id) is { } removed) m_buildings.Remove(removed);
        }
    }

    public BuildingVo? GetBuildingVo(int buildingId) => m_buildings.Find(building => building.p_id == buildingId);
    public List<BuildingVo> GetAllBuildings() => m_buildings;
    public BuildingVo? GetMainBase() => m_buildings.Find(building => building.p_type == (int)BuildingDefine.BuildingType.MAIN_BASE);

    public void UpdateBuilding(building_base data) => GetBuildingVo(data.id)?.UpdateBuilding(data);
    public void UpdateBuildingEndurance(int buildingId, int endurance) => GetBuildingVo(buildingId)?.UpdateBuildingEndurance(endurance);
    public void UpdateBuildingEffect(building_update_building_effects_s2c msg) => GetBuildingVo(msg.id)?.UpdateBuildingEffect(msg.changed_effects);

    public void UpdateBuildingStock(building_update_stock_s2c msg)
    {
        foreach (var each in msg.list)
            GetBuildingVo(each.building_id)?.UpdateBuildingStock(each.stock, each.collect_delay_seconds, each.collect_start_timestamp);
    }

    public void UpdateBuildingCollectDelaySeconds(building_update_collect_delay_seconds_s2c msg) =>
        GetBuildingVo(msg.building_id)?.UpdateCollectDelaySeconds(msg.collect_delay_seconds);

    public void UpdateBuildingCollectStartTimestamp(building_update_collect_start_timestamp_s2c msg) =>
        GetBuildingVo(msg.building_id)?.UpdateCollectStartTimestamp(msg.collect_start_timestamp);

    public void UpdateBuildingCountDown(building_update_countdown_s2c msg) =>
        GetBuildingVo(msg.building_id)?.UpdateBuildingCountDown(msg.countdown_type, msg.left_sec, msg.send_timestamp, msg.upgrade_duration);

    public void UpdateBuildingMove(building_move_s2c msg) => GetBuildingVo(msg.building_id)?.UpdatePosAndDir(msg.start_coordinate, msg.direction);

    /// <summary>
    /// Refreshes two buildings that have swapped positions. Their positions are already up to date, because earlier messages have changed them.
    /// </summary>
    public void UpdateBuildingReplace(building_replace_s2c msg)
    {
        foreach (var id in new[] { msg.be_replace_id, msg.building_id })
        {
            if (GetBuildingVo(id) is { } building) building.UpdatePosAndDir(building.p_start_coordinate, building.p_direction);
        }
    }

    public void UpdateBuildingDefault(building_update_fault_s2c msg) => GetBuildingVo(msg.building_id)?.UpdateBuildingDefault(msg.is_fault);
    public void UpdateBuildingHelpTag(int buildingId, byte tag) => GetBuildingVo(buildingId)?.UpdateHelpTag(tag);
    public void UpdateBuildingHelpTimes(int buildingId, int times) => GetBuildingVo(buildingId)?.UpdateHelpTimes(times);

    public void UpdateConstructedTimes(int type, int times) => m_c_times[type] = times;
    public int GetBuildingHadConstructedTimes(int type) => m_c_times.GetValueOrDefault(type);

    public void UpdateFloors(Dictionary<int, byte> changefloors)
    {
        foreach (var (coordinate, type) in changefloors) m_floors[coordinate] = type;
    }

    /// <summary>Returns the floor that the player has laid on a tile, or else the tile's original floor.</summary>
    public int GetFloorType(int coordinate) =>
        m_floors.TryGetValue(coordinate, out var type) ? type : topographic_grid_proto.Instance.Find(coordinate.ToString(CultureInfo.InvariantCulture))?.init_floor ?? 0;

    public Dictionary<int, byte> GetFloorDatas() => m_floors;

    // These methods access the queue of obstacles that the player has ordered to be cleared. The first obstacle in the queue is cleared next.

    public void AddRemoveIds(int[] ids) => m_remove_ids_queues.AddRange(ids);
    public void DeleteRemoveIds(int id) => m_remove_ids_queues.Remove(id);
    public bool GetIsInRemoveQueue(int id) => m_remove_ids_queues.Contains(id);
    public int GetInRemoveQueueCount() => m_remove_ids_queues.Count;
    public int GetRemoveIndexInQueue(int id) => m_remove_ids_queues.IndexOf(id);

    // Boxes that the player can open, by tile

    public void AddGridBox(int coordinate) => m_grid_boxes.Add(coordinate);
    public void DeleteGridBox(int coordinate) => m_grid_boxes.Remove(coordinate);
    public List<int> GetAllGridBoxes() => m_grid_boxes;
}
