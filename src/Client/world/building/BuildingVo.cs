using static Shared.BuildingDefine;

namespace Client;

/// <summary>
/// A building as last sent by the server, in the player's own town or in a visited one. A new building that the player has not placed yet has the ID
/// 0.
/// </summary>
public sealed partial class BuildingVo
{
    /// <summary>Used in place of a missing table row, so that the town can still be loaded if it contains a building of an unknown type.</summary>
    static readonly building_protoItem unknownType = new()
    {
        id = "0", namekey = "", usekey = "", size = [1, 1], in_scene_name = "", in_scene_modelname = "",
        initlevel = [], ownarea = [], bg_icon = "", click_sound = "0", random_effects = [], random_effects_time = [],
    };

    static readonly building_main_type_protoItem defaultMainType = new() { id = "0" };

    Countdown left;

    public BuildingVo(building msg)
    {
        p_id = msg.base_data.id;
        InitBuilding(msg.base_data);
        InitEffects(msg.effects);
    }

    /// <summary>Creates a building that the player has not placed yet.</summary>
    public BuildingVo(int bulidingtype, int temposition, byte direction)
    {
        SetType(bulidingtype, 0);
        UpdatePosAndDir(temposition, direction);
    }

    public int p_id { get; }
    /// <summary>
    /// The latest object with this building's data. Code that stores a building must use this property, because all objects are replaced after a
    /// reconnection.
    /// </summary>
    public BuildingVo Current => BuildingManager.Instance.GetBuildingVo(p_id) ?? this;
    public int p_type { get; private set; }
    public building_protoItem p_protodata { get; private set; } = unknownType;
    /// <summary>The building's level. 0 for a ruin, and during the first construction.</summary>
    public int p_level { get; set; }
    public int p_endurance { get; private set; }
    public List<long> p_garrison { get; private set; } = [];
    public byte p_is_fault { get; private set; }
    public byte p_helptag { get; private set; }
    public int p_helptimes { get; private set; }

    /// <summary>
    /// The table row of the building's category. It defines what the player can do with the building, such as moving or removing it.
    /// </summary>
    public building_main_type_protoItem MainType => building_main_type_proto.Instance.FindById(p_protodata.own_type) ?? defaultMainType;

    public void InitBuilding(building_base msg)
    {
        SetType(msg.type, msg.level);
        p_countdown_type = msg.countdown_type;
        left = new Countdown(msg.left_sec);
        p_upgrade_duration = msg.upgrade_duration;
        p_endurance = msg.endurance;
        (p_garrison, p_stocks) = ([.. msg.garrison], [.. msg.stock]);
        (p_grid_efficiency, p_garrison_efficiency) = (msg.grid_efficiency, msg.garrison_efficiency);
        p_is_fault = msg.is_fault;
        p_helptag = msg.help_tag;
        p_helptimes = msg.help_times;
        (p_collect_delay_seconds, p_collect_start_timestamp) = (msg.collect_delay_seconds, msg.collect_start_timestamp);
        UpdatePosAndDir(msg.start_coordinate, msg.direction);
    }

    public void UpdateBuilding(building_base msg)
    {
        var (fault, level) = (p_is_fault, p_level);
        InitBuilding(msg);
        if (p_is_fault != fault) Event.BUILDING_DEFAULT_CHANGE.Publish(p_id);
        if (p_level > level) MarlSDK.track_buildevent(p_type, p_level);
    }

    public void UpdateBuildingEndurance(int endurance) => p_endurance = endurance;
    public void UpdateBuildingDefault(byte is_fault) => p_is_fault = is_fault;
    public void UpdateHelpTag(byte tag) => p_helptag = tag;
    public void UpdateHelpTimes(int times) => p_helptimes = times;

    public bool GetIsNewTempData() => p_id == 0;
    public bool GetIsHaveFunc() => p_level > 0;
    public bool GetIsFault() => p_is_fault == 1;
    public bool GetIsInScene() => p_protodata.in_scene == 1;
    public bool GetIsCanBatchBuild() => p_protodata.can_batch_build == (int)BuildingBatchBuild.CAN_BATCH;
    public bool GetIsDefenseBuilding() => Is(BuildingMainOwnType.COM_DEFENSE);
    [ForScripts] public bool GetIsAdornmentBuilding() => Is(BuildingMainOwnType.COM_ADORNMENT);
    public bool GetIsObstacleBuilding() => Is(BuildingMainOwnType.OBSTACLE);
    /// <summary>Whether buttons appear around the building when it is selected. Obstacles open a window instead.</summary>
    public bool GetHadChooseAction() => !GetIsObstacleBuilding();
    public bool GetIsPool() => Is(BuildingMainOwnType.POOL);
    public bool GetIsResBuilding() => Is(BuildingMainOwnType.RES);
    public bool GetIsFruitTree() => Is(BuildingMainOwnType.FRUIT_TREE);
    [ForScripts] public bool GetIsGameMachine() => Is(BuildingMainOwnType.GAME_MACHINE);

    public int GetBuildingShowType() => MainType.show_type;
    public bool GetIsCanSpeedUp() => MainType.can_speedup == 1;
    public bool GetCanMove() => MainType.can_move == 1;
    public bool GetCanRemove() => MainType.can_remove == 1;
    public bool GetCanCleanUp() => MainType.can_cleanup == 1;
    public bool GetCanGarrison() => MainType.can_garrison == 1;
    public bool GetIsNeedShowCanLevelUp() => MainType.show_canlevel_tip == 1;
    public bool GetCanImmeLevelUp() => MainType.can_immediately_levelUp == 1;

    /// <summary>Whether the state of the building allows a hero to be placed there.</summary>
    public bool GetIsCanInterHero() => !GetIsNewTempData() && GetIsHaveFunc() && !GetIsFault() && !GetIsCountTime();

    bool Is(BuildingMainOwnType type) => p_protodata.own_type == (int)type;

    void SetType(int type, int level)
    {
        if (p_type != type)
        {
            p_protodata = building_proto.Instance.FindById(type) ?? unknownType;
            if (p_protodata == unknownType) LoggerHelper.Error($"building_proto has no type {type}");
        }
        (p_type, p_level) = (type, level);
        p_rim = LevelRow(level)?.rim ?? 0;
    }

    building_level_protoItem? LevelRow(int level) => building_level_proto.Instance.Find($"{p_type}_{level}");

    List<int> m_occupypos = [];
    List<int> m_rimpos = [];

    /// <summary>The coordinate of the building's corner tile with the lowest x and y, as x * 1000 + y.</summary>
    public int p_start_coordinate { get; private set; }
    /// <summary>The building's direction, a <see cref="BuildingDirection"/>.</summary>
    public byte p_direction { get; private set; }
    /// <summary>The width of the border around the building, in tiles. Free tiles in the border increase the building's effects.</summary>
    public int p_rim { get; private set; }

    /// <summary>The building's size in tiles along X and Y, in its current direction.</summary>
    public Vector2Int P_size => SizeIn(p_direction);
    public Vector2Int P_WithOutDirectsize => new(p_protodata.size[0], p_protodata.size[1]);
    public Vector2Int P_AreaSize => P_size + new Vector2Int(2 * p_rim, 2 * p_rim);

    public Vector2Int SizeIn(byte direction)
    {
        var size = P_WithOutDirectsize;
        return (BuildingDirection)direction is BuildingDirection.RIGHT or BuildingDirection.LEFT ? size : new(size.y, size.x);
    }

    /// <summary>Returns the tiles under the building, without its border.</summary>
    public List<int> GetOccupyPos() => m_occupypos;
    public List<int> GetRimTilePos() => m_rimpos;
    public Vector3 GetWorldPos() => BuildingCityManager.Instance.GetBuildingWorldPos(this);

    public void UpdatePos(int position) => UpdatePosAndDir(position, p_direction);

    public void UpdatePosAndDir(int position, byte direction)
    {
        (p_start_coordinate, p_direction) = (position, direction);
        var start = BuildingCityManager.GetTitleCoordinateToVectorPos(position);
        m_occupypos = BuildingCityManager.GetTiles(start, P_size);
        m_rimpos = BuildingCityManager.GetBuildingRoundArea(start, P_size, p_rim);
    }

    public int GetModelResId()
    {
        if (GetIsFault() && GetBrokenModelResId() != 0) return GetBrokenModelResId();
        if (GetIsFruitTree()) return fruit_tree_proto.Instance.FindById(p_type)?.ripe_modelId ?? 0;
        return LevelRow(p_level)?.resId ?? 0;
    }

    public int GetBrokenModelResId() => p_protodata.broken_modelId;
}
