using System.Numerics;

namespace Client;

/// <summary>The guild's land as a scene: it holds the plots as they are now, what stands on them, and the player's choice.</summary>
public sealed partial class GuildTerritoryCityManager : BaseManager<GuildTerritoryCityManager>
{
    // Places of the scene, known while it stands.
    Node? m_territoryfrom;
    Node? m_facilityposfrom;
    Node? m_areaheightform;
    Plane m_territoryPlane;
    readonly GroundView view;
    GuildTerritoryFloor? m_territoryfloor;
    GuildTerritoryFloorChoose? m_choosefloor;

    // The scene while it is built, and each second after.
    readonly SceneLoadProgress loading = new();
    int m_schedulerHeartHandle;
    bool m_isinTerritoryScene;

    readonly List<GuildTerritoryCellGo> m_territorys = [];
    GuildTerritoryCellGo? m_chooseTerritory;
    GuildTerritoryUITouch? m_touch => view.Touch as GuildTerritoryUITouch;
    GuildTerritoryInfoData? m_territoryData;

    public GuildTerritoryCityManager() => view = new GroundView(_ => m_territoryPlane);

    /// <summary>The land stands and is shown.</summary>
    public bool P_IsInBuildingScene => m_isinTerritoryScene;

    /// <summary>The land is that of the player's own guild.</summary>
    public bool P_IsInSelfTerritoryScene => true;

    public GuildTerritoryInfoData? GetTerritoryInfoData() => m_territoryData;
    public GuildTerritoryVo? GetTerritoryVoByPos(int pos) => m_territoryData?.GetTerritory(pos);
    public int GetTerritoryOpenNums() => m_territoryData?.GetTerritoryOpenNums() ?? 0;
    public bool GuildTerritoryIsOpen(int pos) => m_territoryData?.GuildTerritoryIsOpen(pos) == true;
    public GuildTerritoryCellGo? GetTerritoryByPos(int pos) => m_territorys.Find(plot => plot.GetPosition() == pos);
    public Node? GetFacilityParent() => m_facilityposfrom;

    /// <summary>The open plots, then all others that there are.</summary>
    public List<GuildTerritoryVo> GetAllTerritoryDatas()
    {
        List<GuildTerritoryVo> all = [.. m_territoryData?.GetAllTerritorys() ?? []];
        var open = all.ConvertAll(static plot => plot.p_pos);
        all.AddRange(territory_grid_proto.Instance._table.Select(static row => row.Number).Except(open).Select(static pos => new GuildTerritoryVo(pos)));
        return all;
    }

    /// <summary>What the next plot costs the guild.</summary>
    public int GetTerritoryExpandCost()
    {
        var (land, open) = (GuildTerritoryManager.Instance, GetTerritoryOpenNums());
        return land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_1) * open * open
            + land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_2) * open
            + land.GetCommonValue(GuildTerritoryDefine.COMMON_EXPAND_PARAM_3);
    }

    /// <summary>None of its neighbours has one of the kind.</summary>
    public bool GetCanChangeToBuildingTypeByPos(int position, int changetype) =>
        !GuildTerritoryManager.Instance.GetTerritoryArounds(position).Select(GetTerritoryVoByPos).Any(plot => plot?.GetIsHadFacility() == true && plot.GetFacilityType() == changetype);
}
