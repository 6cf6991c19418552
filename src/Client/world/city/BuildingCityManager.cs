using System.Numerics;

namespace Client;

/// <summary>
/// The home city as it stands in its scene, the player's own or one that he visits: it alone holds the lists of what stands there, and the
/// choice. It asks the records through its own operations, so that visits work, and sends nothing.
/// </summary>
public sealed partial class BuildingCityManager : BaseManager<BuildingCityManager>
{
    const int None = -1;

    // Places of the scene, known while a city is built.
    Node? m_buildingfrom;
    Node? m_buildingpanelform;
    Node? m_buildingposfrom;
    Node? m_obstacleposfrom;
    Node? m_areaheightform;
    /// <summary>What colours each part of the land in the editor; there is nothing to see of it elsewhere.</summary>
    readonly Dictionary<int, MeshView> m_grounds = [];
    // The levels of the land, each with its height, its node and the plane through it.
    readonly List<float> m_areaheights = [];
    readonly List<Node> m_planeGos = [];
    readonly List<Plane> m_buildingPlanes = [];

    // What stands there.
    readonly List<Building> m_buildings = [];
    readonly List<BilldingGridBox> m_gridboxes = [];
    readonly List<BuildingZombie> m_zombies = [];
    readonly List<BuildingZombieAlert> m_zombiealerts = [];
    readonly List<BuildingActBase> m_actbuildings = [];
    BuildingFloor? m_buildingfloor;
    BuildingFloorChoose? m_buildingfloorchoose;
    BuildingLand? m_buildingland;

    readonly GroundView view;

    /// <summary>Whether the player has signed up changes also while no city stands.</summary>
    public BuildingCityManager()
    {
        view = new GroundView(GetPlane);
        Subscriptions.Add(Event.ZOMBIETIDE_REGIST_CHANGE, flag => m_isinzombieregister = flag);
    }

    /// <summary>The heroes who stand about.</summary>
    public BuildingCityInterationManager p_interationMgr { get; } = new();

    // The city while it is built, and each frame after.
    readonly SceneLoadProgress loading = new();
    int m_updateHandle;
    bool m_isinBuildingScene;
    bool m_isinselfBuildingScene = true;

    // What is chosen, and what looks for its place.
    BuildingUITouch? m_touch => view.Touch as BuildingUITouch;
    Building? m_chooseBuilding;
    Building? m_newcreateBuilding;

    /// <summary>Would change places with the chosen one.</summary>
    Building? m_replaceBuilding;

    // A row of buildings of a type that is being built: the last one, and where to.
    int m_lastcreatecanbatchPos = None;
    int m_lastcreatecanbatchSearchDir = None;
    byte m_lastcreatebatchDir;
    byte m_is_immediatelycreate;

    /// <summary>The player has signed up against the siege: buildings take no taps.</summary>
    bool m_isinzombieregister;

    // Milliseconds since the servers were asked about zombies, and since fields and trees were looked after.
    int m_forcehearttime;
    int m_buildingupdatetime;

    /// <summary>A city stands and is shown.</summary>
    public bool P_IsInBuildingScene => m_isinBuildingScene;

    /// <summary>The city is the player's own.</summary>
    public bool P_IsInSelfBuildingScene => m_isinselfBuildingScene;

    /// <summary>Whether the player's own town is shown and complete.</summary>
    public bool IsAtHome => m_isinBuildingScene && m_isinselfBuildingScene;

    public Node? GetBuildingParent() => m_buildingposfrom;
    public Node? GetObstacleParent() => m_obstacleposfrom;

    // The records of the city that is shown

    public List<BuildingVo> GetBuildingDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetAllBuildings() : BuildingInfoManager.Instance.GetAllBuildings();
    public FruitTreeVo? GetFruitTree(int buildingId) => m_isinselfBuildingScene ? FruitTreeManager.Instance.GetFruitTree(buildingId) : BuildingInfoManager.Instance.GetFruitTree(buildingId);
    public bool GetFruitTreeIsRipe(int buildingId) => GetFruitTree(buildingId)?.GetIsRipe() == true;
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) =>
        m_isinselfBuildingScene ? FarmLandManager.Instance.GetFarmLandGrids(buildingId) : BuildingInfoManager.Instance.GetFarmLandGrids(buildingId);
    public Dictionary<int, byte> GetFloorDatas() => m_isinselfBuildingScene ? BuildingManager.Instance.GetFloorDatas() : BuildingInfoManager.Instance.GetFloorDatas();
}
