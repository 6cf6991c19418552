namespace Client;

/// <summary>
/// Manages the visible town, which is the player's own or a visited one: its objects, the selected building and the editor. Methods that return data,
/// such as GetBuildingDatas, work for both.
/// </summary>
public sealed partial class BuildingCityManager : BaseManager<BuildingCityManager>
{
    const int None = -1;

    // Nodes of the town's scene. Set when a town is loaded.
    Node? m_buildingfrom;
    Node? m_buildingpanelform;
    Node? m_buildingposfrom;
    Node? m_obstacleposfrom;
    Node? m_areaheightform;
    /// <summary>The coloured overlays for the areas in which buildings can be placed. Only visible in the editor.</summary>
    readonly Dictionary<int, MeshView> m_grounds = [];
    // These lists have one entry for each height level of the ground: its height, its node and its plane.
    readonly List<float> m_areaheights = [];
    readonly List<Node> m_planeGos = [];
    readonly List<Plane> m_buildingPlanes = [];

    readonly List<Building> m_buildings = [];
    readonly List<BilldingGridBox> m_gridboxes = [];
    readonly List<BuildingZombie> m_zombies = [];
    readonly List<BuildingZombieAlert> m_zombiealerts = [];
    readonly List<BuildingActBase> m_actbuildings = [];
    BuildingFloor? m_buildingfloor;
    BuildingFloorChoose? m_buildingfloorchoose;
    BuildingLand? m_buildingland;

    readonly GroundView view;

    /// <summary>Subscribes to the start and end of guard duty for the whole session, because both can also happen while no town is visible.</summary>
    public BuildingCityManager()
    {
        view = new GroundView(GetPlane);
        SceneManager.Instance.SetLeaveAction(SceneDefine.SceneMapType.WORLD, onLeaveMainCity);
        Subscriptions.Add(Event.ZOMBIETIDE_REGIST_CHANGE, flag => m_isinzombieregister = flag);
    }

    public BuildingCityInterationManager p_interationMgr { get; } = new();

    readonly SceneLoadProgress loading = new();
    int m_updateHandle;
    bool m_isinBuildingScene;
    bool m_isinselfBuildingScene = true;

    BuildingUITouch? m_touch => view.Touch as BuildingUITouch;
    Building? m_chooseBuilding;
    Building? m_newcreateBuilding;

    /// <summary>The building that would swap positions with the selected one. Null if there is none.</summary>
    Building? m_replaceBuilding;

    // Values for placing several buildings of a type one after the other: the position of the last building, the direction in which to search for the
    // next position, the rotation of the buildings, and 1 if the player also pays for skipping the construction time.
    int m_lastcreatecanbatchPos = None;
    int m_lastcreatecanbatchSearchDir = None;
    byte m_lastcreatebatchDir;
    byte m_is_immediatelycreate;

    /// <summary>Whether the player is guarding the town against zombies. Buildings cannot be clicked during this time.</summary>
    bool m_isinzombieregister;

    // Two timers, in milliseconds: the time since the client last asked the server for changes, and the time since it last checked for ripe fields
    // and trees.
    int m_forcehearttime;
    int m_buildingupdatetime;

    public bool P_IsInBuildingScene => m_isinBuildingScene;

    public bool P_IsInSelfBuildingScene => m_isinselfBuildingScene;

    /// <summary>Whether the player's own town is visible and completely loaded.</summary>
    public bool IsAtHome => m_isinBuildingScene && m_isinselfBuildingScene;

    public Node? GetBuildingParent() => m_buildingposfrom;
    public Node? GetObstacleParent() => m_obstacleposfrom;

    public List<BuildingVo> GetBuildingDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetAllBuildings() : BuildingInfoManager.Instance.GetAllBuildings();
    public FruitTreeVo? GetFruitTree(int buildingId) => m_isinselfBuildingScene ? FruitTreeManager.Instance.GetFruitTree(buildingId) : BuildingInfoManager.Instance.GetFruitTree(buildingId);
    public bool GetFruitTreeIsRipe(int buildingId) => GetFruitTree(buildingId)?.GetIsRipe() == true;
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) =>
        m_isinselfBuildingScene ? FarmLandManager.Instance.GetFarmLandGrids(buildingId) : BuildingInfoManager.Instance.GetFarmLandGrids(buildingId);
    public Dictionary<int, byte> GetFloorDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetFloorDatas() : BuildingInfoManager.Instance.GetFloorDatas();
}
