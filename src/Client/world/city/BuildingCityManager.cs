namespace Client;

/// <summary>
/// The town in the current scene, either the player's own or a visited one: its objects, the selection and the editor. Its methods that return data,
/// such as GetBuildingDatas, work for both.
/// </summary>
public sealed partial class BuildingCityManager : BaseManager<BuildingCityManager>
{
    const int None = -1;

    // Nodes of the scene, set when a town is loaded.
    Node? m_buildingfrom;
    Node? m_buildingpanelform;
    Node? m_buildingposfrom;
    Node? m_obstacleposfrom;
    Node? m_areaheightform;
    /// <summary>The coloured overlays of the areas, which are only visible in the editor.</summary>
    readonly Dictionary<int, MeshView> m_grounds = [];
    // The ground levels: height, node and plane.
    readonly List<float> m_areaheights = [];
    readonly List<Node> m_planeGos = [];
    readonly List<Plane> m_buildingPlanes = [];

    // The objects in the town.
    readonly List<Building> m_buildings = [];
    readonly List<BilldingGridBox> m_gridboxes = [];
    readonly List<BuildingZombie> m_zombies = [];
    readonly List<BuildingZombieAlert> m_zombiealerts = [];
    readonly List<BuildingActBase> m_actbuildings = [];
    BuildingFloor? m_buildingfloor;
    BuildingFloorChoose? m_buildingfloorchoose;
    BuildingLand? m_buildingland;

    readonly GroundView view;

    /// <summary>
    /// Subscribes to the guard event for the whole session, since the player can also join or leave the guard while no town is shown.
    /// </summary>
    public BuildingCityManager()
    {
        view = new GroundView(GetPlane);
        Subscriptions.Add(Event.ZOMBIETIDE_REGIST_CHANGE, flag => m_isinzombieregister = flag);
    }

    /// <summary>The heroes in the town.</summary>
    public BuildingCityInterationManager p_interationMgr { get; } = new();

    // Loading and updates.
    readonly SceneLoadProgress loading = new();
    int m_updateHandle;
    bool m_isinBuildingScene;
    bool m_isinselfBuildingScene = true;

    // The selected building, and a new one that is being placed.
    BuildingUITouch? m_touch => view.Touch as BuildingUITouch;
    Building? m_chooseBuilding;
    Building? m_newcreateBuilding;

    /// <summary>The building that would swap positions with the selected one.</summary>
    Building? m_replaceBuilding;

    // For placing several buildings of one type in a row: the last position, and the direction of the next one.
    int m_lastcreatecanbatchPos = None;
    int m_lastcreatecanbatchSearchDir = None;
    byte m_lastcreatebatchDir;
    byte m_is_immediatelycreate;

    /// <summary>Whether the player is on guard duty against zombies. Buildings cannot be clicked during that time.</summary>
    bool m_isinzombieregister;

    // Milliseconds since the last forced heartbeat, and since the last check for ripe fields and trees.
    int m_forcehearttime;
    int m_buildingupdatetime;

    /// <summary>Whether a town is loaded and shown.</summary>
    public bool P_IsInBuildingScene => m_isinBuildingScene;

    public bool P_IsInSelfBuildingScene => m_isinselfBuildingScene;

    /// <summary>Whether the player's own town is shown and complete.</summary>
    public bool IsAtHome => m_isinBuildingScene && m_isinselfBuildingScene;

    public Node? GetBuildingParent() => m_buildingposfrom;
    public Node? GetObstacleParent() => m_obstacleposfrom;

    // The data of the current town

    public List<BuildingVo> GetBuildingDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetAllBuildings() : BuildingInfoManager.Instance.GetAllBuildings();
    public FruitTreeVo? GetFruitTree(int buildingId) => m_isinselfBuildingScene ? FruitTreeManager.Instance.GetFruitTree(buildingId) : BuildingInfoManager.Instance.GetFruitTree(buildingId);
    public bool GetFruitTreeIsRipe(int buildingId) => GetFruitTree(buildingId)?.GetIsRipe() == true;
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) =>
        m_isinselfBuildingScene ? FarmLandManager.Instance.GetFarmLandGrids(buildingId) : BuildingInfoManager.Instance.GetFarmLandGrids(buildingId);
    public Dictionary<int, byte> GetFloorDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetFloorDatas() : BuildingInfoManager.Instance.GetFloorDatas();
}
