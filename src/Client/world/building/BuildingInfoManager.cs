namespace Client;

/// <summary>The city's name and fame, and the city that the player visits.</summary>
public sealed partial class BuildingInfoManager : BaseManager<BuildingInfoManager>
{
    readonly List<BuildingVo> visited = [];
    readonly Dictionary<int, byte> floors = [];

    /// <summary>Asks who has been here. Nobody keeps the book yet.</summary>
    public void send_building_query_visit_record_c2s() => FlyWordManager.Instance.showNotOpen();

    /// <summary>Those of the visited city.</summary>
    public List<BuildingVo> GetAllBuildings() => visited;
    public Dictionary<int, byte> GetFloorDatas() => floors;
    /// <summary>The name of the own city.</summary>
    public string GetNameStr() => LanguageManager.Instance.getLanStr("BUILDING_EDITOR_NAME_STR", $"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}");
    public int GetBeLikedRoleNums() => 0;

    /// <summary>Whose it is; 0 while the player visits nobody.</summary>
    public long GetVisitRoleId() => 0;
}
