using static Shared.BuildingDefine;

namespace Client;

/// <param name="p_type">The tab of the editor, a <see cref="BuildingShowType"/>.</param>
/// <param name="p_id">The type of the building or of the floor.</param>
public sealed record BuildingEditorConstructCellData(int p_type, int p_id);

/// <summary>A list cell for a type of building or floor. For buildings, also shows how many of this type the player has, and the maximum.</summary>
[Template("Building/BuildingConstructCell")]
public sealed partial class BuildingEditorConstructCell : NewQorBaseCell<BuildingEditorConstructCellData>
{
    const string FloorBackground = "meadow";

    [Node("chooseBtn")] UIWidget m_chooseBtn;
    [Node("chooseBtn/bgsp")] UISprite m_bgSp;
    [Node("chooseBtn/selectSp")] Node m_selectSp;
    [Node("chooseBtn/buildingSp")] UISprite m_buildingSp;
    [Node("nameLb")] UILabel m_nameLb;
    [Node("canconstructnode")] Node m_canconstructnode;
    [Node("canconstructnode/tipSp")] Node m_tipSp;
    [Node("canconstructnode/resnode")] Node m_numnode;
    [Node("canconstructnode/resnode/resLb")] UILabel m_numLb;
    [Node("canconstructnode/maxnode")] Node m_maxnode;
    [Node("cannotconstructnode")] Node m_cannotconstructnode;
    [Node("cannotconstructnode/conditionLb")] UILabel m_conditionLb;

    public Action<BuildingEditorConstructCellData>? p_choosecallFunc;
    /// <summary>Whether the cell's type of floor is selected.</summary>
    public Func<BuildingEditorConstructCellData, bool>? p_getIsSelectedFunc;

    bool IsFloor => m_data?.p_type == (int)BuildingShowType.FLOOR;

    public override object? GetDataId() => m_data?.p_id;
    public UIWidget GetGuideArea() => m_chooseBtn;

    protected override void initCell()
    {
        if (IsFloor) ShowFloor();
        else ShowBuilding();
        UpdateSelected();
    }

    public void UpdateSelected() => m_selectSp.Active = IsFloor && p_getIsSelectedFunc?.Invoke(m_data) == true;

    public void OnBuildingNumChange()
    {
        if (m_data is not null && !IsFloor) InitBuildingNumShow(m_data.p_id);
    }

    protected override void registEvent()
    {
        m_chooseBtn.Node.GetOrAdd<QorDragScrollView>();
        m_chooseBtn.Node.OnClick(() => p_choosecallFunc?.Invoke(m_data));
    }

    void ShowFloor()
    {
        m_canconstructnode.Active = m_cannotconstructnode.Active = false;
        UIUtils.setSpNormal(m_buildingSp);
        if (ground_floor_proto.Instance.FindById(m_data.p_id) is not { } row) return;
        m_bgSp.SpriteName = FloorBackground;
        m_buildingSp.SpriteName = row.icon;
        m_nameLb.Text = Text(row.name_key);
    }

    void ShowBuilding()
    {
        var id = m_data.p_id;
        if (building_proto.Instance.FindById(id) is not { } row) return;
        m_bgSp.SpriteName = row.bg_icon;
        m_buildingSp.SpriteName = "thing_" + building_level_proto.Instance.Find($"{id}_0")?.res_icon;
        m_nameLb.Text = Text(row.namekey);
        InitBuildingNumShow(id);
    }

    void InitBuildingNumShow(int type)
    {
        var rules = BuildingManager.Instance;
        var (canBuild, isMaximum) = (rules.GetCanGoOnConstructBuilding(type), rules.GetBuildingIsArriveMax(type));
        m_canconstructnode.Active = canBuild || isMaximum;
        m_cannotconstructnode.Active = !m_canconstructnode.Active;
        if (m_cannotconstructnode.Active)
        {
            UIUtils.setSpGray(m_buildingSp);
            m_conditionLb.Text = BuildingEditorUI.GetLockReason(type);
            return;
        }
        UIUtils.setSpNormal(m_buildingSp);
        var max = rules.GetBuildingMaxNumConsiderOtherBuilding(type);
        m_numnode.Active = max != 0;
        m_numLb.Text = Text("COMMON_FENHAO_STR", rules.GetBuildingNumByType(type), max);
        m_numLb.Color = isMaximum ? ColorDefine.UnFinishConditionColor : ColorDefine.NORMALWHITE;
        m_maxnode.Active = isMaximum;
        m_tipSp.Active = canBuild && new BuildingVo(type, 0, (byte)BuildingDirection.RIGHT).GetCanLevelUpWithAllCondition();
    }
}
