using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingEditorUI
{
    [Node("bottomleft/buildingchoosenode/constructnode/contentview/content")] QorGridList m_grid;

    IEnumerable<BuildingEditorConstructCell> Cells => m_grid.GetAllCells().OfType<BuildingEditorConstructCell>();

    /// <summary>Returns the area of a building type in the list, so that the tutorial can point at it.</summary>
    public UIWidget? GetGuideArea(int buildingtype) => IsBuilding ? (m_grid.GetCellById(buildingtype) as BuildingEditorConstructCell)?.GetGuideArea() : null;

    void InitList()
    {
        m_grid.OnCreateCell += SetUpCell;
        m_grid.init();
    }

    void SetUpCell(Node node)
    {
        if (node.Get<BuildingEditorConstructCell>() is not null) return;
        var cell = node.Add<BuildingEditorConstructCell>();
        cell.p_choosecallFunc = OnChooseBuilding;
        cell.p_getIsSelectedFunc = data => City.GetChooseFloorId() == data.p_id;
    }

    void initBuildingList()
    {
        if (IsFloor)
        {
            var floors = ground_floor_proto.Instance._table.Where(row => row.need_show == 1).Select(row => IdOf(row.id)).Order();
            Show(floors);
            return;
        }
        var types = Types().ToList();
        types.Sort(Compare);
        Show(types);

        void Show(IEnumerable<int> ids) => m_grid.SetData([.. ids.Select(id => new BuildingEditorConstructCellData(m_editormodel, id))], 0, true, true);
    }

    /// <summary>Returns the building types for the current tab, in the order of the table.</summary>
    IEnumerable<int> Types() => building_proto.Instance._table
        .Where(row => row.isshow == 1 && building_main_type_proto.Instance.FindById(row.own_type) is { can_build: 1 } kind && kind.show_type == m_editormodel)
        .Select(row => IdOf(row.id));

    /// <summary>
    /// Compares building types for sorting. Types that the player can build now come first. The others are sorted by the level that they require.
    /// </summary>
    static int Compare(int one, int other)
    {
        var rules = BuildingManager.Instance;
        var (canOne, canOther) = (rules.GetCanGoOnConstructBuilding(one), rules.GetCanGoOnConstructBuilding(other));
        if (canOne != canOther) return canOne ? -1 : 1;
        var levels = canOne ? 0 : rules.GetBuildingConstructNeedMainBaseLevelByType(one).CompareTo(rules.GetBuildingConstructNeedMainBaseLevelByType(other));
        return levels != 0 ? levels : OrderOf(one).CompareTo(OrderOf(other));

        static int OrderOf(int type) => building_proto.Instance.FindById(type)!.order;
    }

    void OnChooseBuilding(BuildingEditorConstructCellData data)
    {
        if (IsFloor)
        {
            OnChooseFloor(data.p_id);
            return;
        }
        var types = Types().Where(BuildingManager.Instance.GetCanGoOnConstructBuilding).ToList();
        if (types.Contains(data.p_id))
            PopWindowManager.Instance.open(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND, [new BuildingConstructInfoWndData(types, types.IndexOf(data.p_id))]);
        else FlyWordManager.Instance.showSystemTipsErrorStr(BuildingManager.Instance.GetBuildingIsArriveMax(data.p_id) ? Text("BUILDING_ARRIVED_MAX_TIP") : GetLockReason(data.p_id));
    }

    internal static string GetLockReason(int type)
    {
        if (building_proto.Instance.FindById(type) is not { isopen: not 0 }) return Text("BUILDING_UNOPEN_STR");
        var other = building_proto.Instance.FindById(GetEffectBuildingDependBuildingType(type));
        return Text("BUILDING_DEPEND_OTHER_WITH_LEVEL_STR", Text(other?.namekey ?? ""), BuildingManager.Instance.GetBuildingConstructNeedOtherLevelByType(type));
    }

    void OnChooseFloor(int floorId)
    {
        City.DoChooseFloorId(floorId);
        UpdateChosenFloors();
    }

    void UpdateChosenFloors()
    {
        foreach (var cell in Cells) cell.UpdateSelected();
    }

    static int IdOf(string id) => int.Parse(id, CultureInfo.InvariantCulture);
}
