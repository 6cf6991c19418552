namespace Client;

/// <summary>Manages the scene of the guild's territory: its data, its plots, and the player's selection.</summary>
public sealed partial class GuildTerritoryCityManager : BaseManager<GuildTerritoryCityManager>
{
    // Nodes of the territory's scene. Null while the scene is not loaded.
    Node? m_territoryfrom;
    Node? m_facilityposfrom;
    Node? m_areaheightform;
    Plane m_territoryPlane;
    readonly GroundView view;
    GuildTerritoryFloor? m_territoryfloor;
    GuildTerritoryFloorChoose? m_choosefloor;

    // The loading progress of the scene, and the handle of a timer that runs every second once the scene has loaded.
    readonly SceneLoadProgress loading = new();
    int m_schedulerHeartHandle;
    bool m_isinTerritoryScene;

    readonly List<GuildTerritoryCellGo> m_territorys = [];
    GuildTerritoryCellGo? m_chooseTerritory;
    GuildTerritoryUITouch? m_touch => view.Touch as GuildTerritoryUITouch;
    GuildTerritoryInfoData? m_territoryData;

    public GuildTerritoryCityManager()
    {
        view = new GroundView(_ => m_territoryPlane);
        SceneManager.Instance.SetLeaveAction(SceneDefine.SceneMapType.GUILDTERRITORY, onLeaveMainCity);
    }

    public bool P_IsInBuildingScene => m_isinTerritoryScene;

    /// <summary>Always true, since players can only visit the territory of their own guild. Only scripts use this property.</summary>
    public bool P_IsInSelfTerritoryScene => true;

    public GuildTerritoryInfoData? GetTerritoryInfoData() => m_territoryData;
    public GuildTerritoryVo? GetTerritoryVoByPos(int pos) => m_territoryData?.GetTerritory(pos);
    public int GetTerritoryOpenNums() => m_territoryData?.GetTerritoryOpenNums() ?? 0;
    public bool GuildTerritoryIsOpen(int pos) => m_territoryData?.GuildTerritoryIsOpen(pos) == true;
    public GuildTerritoryCellGo? GetTerritoryByPos(int pos) => m_territorys.Find(plot => plot.GetPosition() == pos);
    public Node? GetFacilityParent() => m_facilityposfrom;

    /// <summary>Returns all plots of the territory. Those that the guild owns come first.</summary>
    public List<GuildTerritoryVo> GetAllTerritoryDatas()
    {
        List<GuildTerritoryVo> all = [.. m_territoryData?.GetAllTerritorys() ?? []];
        var open = all.ConvertAll(static plot => plot.p_pos);
        all.AddRange(territory_grid_proto.Instance._table.Select(static row => row.Number).Except(open).Select(static pos => new GuildTerritoryVo(pos)));
        return all;
    }

    /// <summary>Returns the price of the next plot, in the guild's materials.</summary>
    public int GetTerritoryExpandCost()
    {
        var (land, open) = (GuildTerritoryManager.Instance, GetTerritoryOpenNums());
        return land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_1) * open * open
            + land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_2) * open
            + land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_3);
    }

    /// <summary>Whether a type of facility can be built on a plot. Neighbouring plots cannot have facilities of the same type.</summary>
    public bool GetCanChangeToBuildingTypeByPos(int position, int changetype) =>
        !GuildTerritoryManager.Instance.GetTerritoryArounds(position).Select(GetTerritoryVoByPos).Any(plot => plot?.GetIsHadFacility() == true && plot.GetFacilityType() == changetype);
}
