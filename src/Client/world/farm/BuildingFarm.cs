using static Client.Event;

namespace Client;

/// <summary>
/// A field in the town. In the close-up view, the player can touch each plot, and plots have markers. At other times, the field only shows its
/// plants.
/// </summary>
public sealed class BuildingFarm : BuildingWithModel
{
    /// <summary>The rotation of models that face the town's camera.</summary>
    static readonly Vector3 front = new(0, 180, 0);

    readonly List<BuildingCrop> m_crops = [];
    /// <summary>The plants that are shown on the field while the close-up view is closed.</summary>
    Node? plants;
    bool m_isinfarmscene;

    public BuildingFarm(BuildingVo data) : base(data)
    {
        news.Add(FARMLAND_REINIT, () =>
        {
            foreach (var plot in Plots) m_crops.Find(crop => crop.GetData().p_index == plot.p_index)?.ResetCropData(plot);
            ChangeHeadFuncTip();
        });
        news.Add(FARMLAND_ADD_GRIDS, land =>
        {
            if (land.building_id != m_data.p_id) return;
            TriggerCreateCrops();
            ChangeHeadFuncTip();
        });
        news.Add(FARMLAND_UPDATE_GRIDS, OnGridsUpdate);
        news.Add(FARMLAND_OTHER_UPDATE_GRIDS, msg =>
        {
            if (msg.roleid == BuildingInfoManager.Instance.GetVisitRoleId()) OnGridsUpdate(msg.farmland_list);
        });
        news.Add(FARMLAND_PEST_SUC, (building, plot) => CropAt(building, plot)?.OnFarmLandPestSuc());
        news.Add(FARMLAND_ROOT_OUT_SUC, (building, plot) => CropAt(building, plot)?.OnFarmLandRootOutSuc());
    }

    public Node? GetCropParent() => m_buildingModelGo;

    /// <summary>Returns the plot to which a touched node belongs. Null if the node belongs to no plot.</summary>
    public BuildingCrop? GetClickFramCrop(Node node) => m_crops.Find(crop => crop.GetIsSelfGo(node));

    public void SetInInFramScene(bool isinfarm)
    {
        if (m_isinfarmscene == isinfarm) return;
        m_isinfarmscene = isinfarm;
        ShowDecoration();
        if (isinfarm) CreateCrops();
        else RemoveCrops();
    }

    public override bool GetIsNeedDraw() => base.GetIsNeedDraw() && !m_isinfarmscene;

    public override void OnRipeRefresh()
    {
        // Counts the ripe plots even while the close-up view is closed, since the field's speech bubble depends on this number.
        var ripe = Plots.Count(static plot => plot.GetIsRipe());
        foreach (var crop in m_crops) crop.OnFarmRipeRefresh();
        if (ripe == m_ripe) return;
        m_ripe = ripe;
        ChangeHeadFuncTip();
    }

    int m_ripe;

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        TriggerCreateCrops();
        ChangeHeadFuncTip();
    }

    public override void SetShowInCamera(bool isshow)
    {
        base.SetShowInCamera(isshow);
        foreach (var crop in m_crops) crop.SetShowInCamera(isshow);
    }

    public override void ToDestroy()
    {
        RemoveCrops();
        base.ToDestroy();
    }

    protected override void TriggerCreateEnd()
    {
        base.TriggerCreateEnd();
        if (!IsFinishedLoad) return;
        ShowDecoration();
        TriggerCreateCrops();
    }

    List<FarmLandGridVo> Plots => BuildingCityManager.Instance.GetFarmLandGrids(m_data.p_id);

    BuildingCrop? CropAt(int building, byte plot) => building == m_data.p_id ? m_crops.Find(crop => crop.GetData().p_index == plot) : null;

    /// <summary>Shows the field's plants while the close-up view is closed. They have the same positions as in that view.</summary>
    void ShowDecoration()
    {
        if (plants.Exists()) plants.Destroy();
        plants = null;
        if (m_isinfarmscene || !m_buildingModelGo.Exists()) return;
        plants = new Node("plants", m_buildingModelGo);
        foreach (var plot in Plots)
        {
            if (model_single_config.Instance.FindById(plot.GetModelResId()) is not { } model) continue;
            var plotNode = new Node("plot", plants) { LocalPosition = BuildingCrop.PositionOf(plot.p_index, m_data.P_WithOutDirectsize), LocalAngles = front };
            plotNode.Add(new MeshView { Mesh = Prop.Mesh(Path.GetFileName(model.prefab)), Material = Prop.Material });
        }
    }

    void TriggerCreateCrops()
    {
        if (m_isinfarmscene) CreateCrops();
    }

    void CreateCrops()
    {
        RemoveCrops();
        foreach (var plot in Plots)
        {
            var crop = new BuildingCrop(plot);
            m_crops.Add(crop);
            crop.CreateCrop(this);
        }
    }

    void RemoveCrops()
    {
        foreach (var crop in m_crops) crop.ToDestroy();
        m_crops.Clear();
    }

    void OnGridsUpdate(farmland land)
    {
        if (land.building_id != m_data.p_id) return;
        foreach (var grid in land.grids) CropAt(land.building_id, grid.index)?.OnFarmLandUpdateGrid();
        ChangeHeadFuncTip();
    }

    void ChangeHeadFuncTip()
    {
        m_head?.OnFramUpdate();
        ShowDecoration();
    }
}
