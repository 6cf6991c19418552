using static Client.Event;
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A close-up view of a field. Its owner can sow, harvest, remove pests and dig up crops. Visitors can take some of the crop.</summary>
public sealed partial class FarmLandWnd : BaseWnd
{
    public enum ShowType { NORMAL = 0, CROP = 1, SHOVEL = 2 }

    const float SeedScale = 0.8f;
    const string RipeIcon = "sign_leaf", NothingRipeIcon = "sign_petrol";

    [Argument] BuildingVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("touchArea")] Node touchArea;
    [Node("topleft/closeBtn")] Node closeBtn;
    [Node("bottomright/selfnode")] Node m_selfnode;
    [Node("bottomright/selfnode/{normal,crop,shovelnode}")] Node[] m_modes;
    [Node("bottomright/selfnode/normal/gainBtn")] UISprite m_gainBtn;
    [Node("bottomright/selfnode/normal/cropBtn")] Node m_cropBtn;
    [Node("bottomright/selfnode/normal/dewormingBtn")] Node m_dewormingBtn;
    [Node("bottomright/selfnode/normal/shovelBtn")] Node m_shovelBtn;
    [Node("bottomright/selfnode/crop/backBtn")] Node m_cropBackBtn;
    [Node("bottomright/selfnode/crop/seednode")] Node m_seednode;
    [Node("bottomright/selfnode/crop/seednode/empty")] Node m_emptynode;
    [Node("bottomright/selfnode/crop/seednode/contentview/content")] QorGridList m_grid;
    [Node("bottomright/selfnode/crop/seednode/leftrowsp")] Node m_leftrow;
    [Node("bottomright/selfnode/crop/seednode/rightrowsp")] Node m_rightrow;
    [Node("bottomright/selfnode/shovelnode/backBtn")] Node m_shovelBackBtn;
    [Node("bottomright/enemynode")] Node m_enemynode;
    [Node("bottomright/enemynode/stealBtn")] Node m_stealBtn;

    ShowType m_showtype;
    BuildingCrop? m_chooseCrop;
    /// <summary>The ID of the field in the close-up view. Null if no field is shown.</summary>
    int? m_seen;

    static BuildingCityManager City => BuildingCityManager.Instance;
    static FarmLandManager Farm => FarmLandManager.Instance;

    BuildingFarm? Field => City.GetBuilding(m_data.p_id) as BuildingFarm;

    protected override void OnArguments()
    {
        if (m_seen == m_data.p_id) return;
        LeaveField();
        m_seen = m_data.p_id;
        City.SetFocusInBuildingScene(m_data.p_id);
        Field?.SetInInFramScene(true);
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        touchArea.Add<FarmUITouch>().p_chooseCropAction = OnClickTouchUI;
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.cellTemplateObj = CreateHiddenCell(itemCell);
        m_grid.OnCreateCell += OnCreateSeedCell;
        var arrows = m_seednode.Add<QorGridRow>();
        arrows.InitRow(m_leftrow, m_rightrow);
        m_grid.init(gridrow: arrows);
    }

    protected override void registEvent()
    {
        m_gainBtn.Node.OnClick(() => Farm.send_farmland_collect_c2s(m_data.p_id));
        m_cropBtn.OnClick(() => SetMode(ShowType.CROP));
        m_shovelBtn.OnClick(() => SetMode(ShowType.SHOVEL));
        m_dewormingBtn.OnClick(onClickDeworming);
        m_cropBackBtn.OnClick(() => SetMode(ShowType.NORMAL));
        m_shovelBackBtn.OnClick(() => SetMode(ShowType.NORMAL));
        m_stealBtn.OnClick(StealCrops);
        Subscribe(ShowSeeds, ITEM_ADD, ITEM_DELETE, ITEM_UPDATE);
        Subscribe(FARMLAND_ROOT_OUT_SUC, (building, plot) =>
        {
            if (building == m_data.p_id && m_chooseCrop?.GetData().p_index == plot) ClearChooseCrop();
        });
    }

    protected override void initWnd()
    {
        (m_selfnode.Active, m_enemynode.Active) = (City.P_IsInSelfBuildingScene, !City.P_IsInSelfBuildingScene);
        UpdateShowType();
    }

    /// <summary>Updates the icon of the harvest button, since crops can become ripe while the window is open.</summary>
    protected override void OnUpdate() =>
        m_gainBtn.SpriteName = Farm.GetIsNeedShowFarmFunc(m_data.p_id) == FarmLandDefine.FarmFuncShow.GAIN ? RipeIcon : NothingRipeIcon;

    protected override void onDestroyed()
    {
        // Ends the close-up view. After the end of the session, this is impossible, since the town no longer exists.
        if (Global.isSessionOpen) LeaveField();
    }

    void LeaveField()
    {
        if (m_seen is not { } seen) return;
        m_seen = null;
        ClearChooseCrop();
        City.QuitFocusInBuildingScene(seen);
        (City.GetBuilding(seen) as BuildingFarm)?.SetInInFramScene(false);
    }

    /// <summary>Handles the back key. If the player is sowing or digging up crops, ends this mode. Otherwise, closes the window.</summary>
    public override void OnClickBackClose()
    {
        if (m_showtype == ShowType.NORMAL) base.OnClickBackClose();
        else SetMode(ShowType.NORMAL);
    }

    /// <summary>Switches the mode. Also deselects the current plot, since its marker would cover other plots.</summary>
    void SetMode(ShowType type)
    {
        ClearChooseCrop();
        m_showtype = type;
        UpdateShowType();
    }

    void UpdateShowType()
    {
        for (var i = 0; i < m_modes.Length; i++) m_modes[i].Active = i == (int)m_showtype;
        ShowSeeds();
    }

    void ShowSeeds()
    {
        if (m_showtype != ShowType.CROP) return;
        var seeds = ItemManager.Instance.getItemListByDetailType((int)ItemDefine.ItemType.COST, (int)ItemDefine.Item_Cost_DetailType.Seed);
        m_emptynode.Active = seeds.Count == 0;
        m_grid.SetData([.. seeds], 0, false, false);
    }

    void OnCreateSeedCell(Node node)
    {
        if (node.Get<BaseItemCell>() is not null) return;
        node.LocalScale = new(SeedScale);
        var cell = node.Add<BaseItemCell>();
        (cell.is_needShowName, cell.nameOf) = (true, CropAndTime);
        cell.onClick = seed => Farm.send_farmland_plant_c2s(m_data.p_id, seed.getValueInt32(ITEM_ATTR_SLOT));
    }

    /// <summary>Returns a text with the name of the crop that grows from a seed, and the time that the crop needs to ripen.</summary>
    static string CropAndTime(ItemVo seed)
    {
        var row = item_proto.Instance.FindById(seed.getValueInt32(ITEM_ATTR_PROTO));
        var crop = farmland_proto.Instance.FindById(row?.use_param[0].list[0] ?? 0);
        return $"{Text("Common_MAOHAO_Str", Text(crop?.name_key))} {ServerDataTimeManager.Instance.getDateTimeStr(crop?.time ?? 0)}";
    }

    void OnClickTouchUI(Node touched)
    {
        if (Field is not { } field) return;
        var crop = field.GetClickFramCrop(touched);
        if (crop is null) SetMode(ShowType.NORMAL);
        else if (m_showtype == ShowType.SHOVEL && City.P_IsInSelfBuildingScene) AskToRootOut(crop.GetData());
        else Choose(crop);
    }

    void Choose(BuildingCrop crop)
    {
        if (City.P_IsInSelfBuildingScene && crop.GetData().GetIsRipe()) Farm.send_farmland_collect_c2s(m_data.p_id);
        // Takes some of another player's crop without a confirmation dialog, since the hand icon above the crop has already shown that this is
        // possible.
        else if (!City.P_IsInSelfBuildingScene && crop.GetData().GetIsCanBeSteal(MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)))
            StealCrops();
        ClearChooseCrop();
        m_chooseCrop = crop;
        crop.SetIsChoosed(true);
    }

    void StealCrops() => Farm.send_farmland_steal_c2s(BuildingInfoManager.Instance.GetVisitRoleId(), m_data.p_id);

    void AskToRootOut(FarmLandGridVo plot)
    {
        if (plot.GetIsEmpty())
        {
            Notify("FARMLAND_NO_CROP_TIP");
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text(plot.GetIsRipe() ? "FARMLAND_HAD_RIPE_TIP" : "FARMLAND_UN_RIPE_TIP"),
            btnLeftFunc = _ => Farm.send_farmland_root_out_c2s(m_data.p_id, plot.p_index),
        });
    }

    void ClearChooseCrop()
    {
        m_chooseCrop?.SetIsChoosed(false);
        m_chooseCrop = null;
    }

    void onClickDeworming()
    {
        if (City.GetFarmLandGrids(m_data.p_id).FindLast(static plot => plot.GetIsHadPest()) is { } plot)
            Farm.send_farmland_pest_control_c2s(m_data.p_id, plot.p_index);
        else Notify("FARMLAND_NO_PEST_TIP");
    }
}

/// <summary>Handles touches in the close-up view of a field, in which the camera does not move.</summary>
public sealed class FarmUITouch : BaseMapDrag
{
    public Action<Node>? p_chooseCropAction;

    public override bool getIsLocked() => true;

    protected override void onClickCollider(Node go) => p_chooseCropAction?.Invoke(go);

    /// <summary>Finds the nearest plot under the finger. If there is none, the touch belongs to this component's own node.</summary>
    protected override void OnCheckClickGo() => m_clickGo = m_worldCamera is { } camera
        ? World.Service<Colliders>().First(camera.View.RayThrough(m_touchScreenPos), camera.Far - camera.Near, Layers.Mask(Layer.Crop))?.Node ?? Node
        : Node;
}
