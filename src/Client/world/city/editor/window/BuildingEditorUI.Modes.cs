using static Shared.BuildingDefine;

namespace Client;

// Changes the window to fit the editor's mode, such as building or laying floors.
public sealed partial class BuildingEditorUI
{
    const string ModePath = "topmiddle/middlepos/mode/", ActionPath = "bottomleft/buildingchoosenode/flooraction";

    [Node(ModePath + "normal")] Node m_normalnode;
    [Node(ModePath + "normal/bigmodeLb")] UILabel m_bigmodeLb;
    [Node(ModePath + "normal/createmodel")] Node m_createmodelnode;
    [Node(ModePath + "normal/createmodel/modelSp")] UISprite m_modelSp;
    [Node(ModePath + "normal/createmodel/modeLb")] UILabel m_modeLb;
    [Node(ModePath + "normal/createmodel/numLb")] UILabel m_numLb;
    [Node(ModePath + "floor")] Node m_floornode;
    [Node(ModePath + "floor/modelSp")] UISprite m_floormodelSp;
    [Node(ModePath + "floor/modeLb")] UILabel m_floormodeLb;
    [Node(ModePath + "floor/nameLb")] UILabel m_floornameLb;
    [Node(ModePath + "floor/cancelBtn")] Node m_floorcancelBtn;
    [Node(ActionPath)] Node m_flooractionnode;
    [Node(ActionPath + "/mulchooseBtn")] UISprite m_mulchooseBtn;
    [Node(ActionPath + "/quitBtn")] UISprite m_quitBtn;

    /// <summary>
    /// Changes the editor's mode. Publishes the event first, so that the town discards unconfirmed changes before the window shows the new mode.
    /// </summary>
    void OnEditorModelChange(BuildingEditorModel model)
    {
        m_editormodel = (int)model;
        Event.BUILDING_EDITORMODLE_CHANGE.Publish(m_editormodel);
        m_costnode.Active = false;
        m_normalnode.Active = !IsFloor;
        m_floornode.Active = m_flooractionnode.Active = IsFloor;
        m_createmodelnode.Active = IsBuilding;
        m_bigmodeLb.Node.Active = !IsBuilding;
        ShowCostFor(model);
        if (IsFloor) ShowFloorMode();
        else if (IsBuilding) ShowBuildingMode();
        else m_bigmodeLb.Text = Text(model == BuildingEditorModel.REMOVE ? "BUILDING_EDITOR_REMOVE_MODEL" : "BUILDING_EDITOR_CLEAN_MODEL");
    }

    void ShowBuildingMode()
    {
        m_modelSp.SpriteName = BuildingUtils.GetConstructIconByBuildingShowType(m_editormodel, true);
        BuildingUtils.SetBuildingCreateModeLable(m_modeLb, m_editormodel);
        m_numLb.Text = Text("BUILDING_EDITOR_LIMIT_STR", BuildingManager.Instance.GetBuildingShowTypeCurNum(m_editormodel), BuildingManager.Instance.GetBuildingShowTypeMaxNum(m_editormodel));
    }

    /// <summary>Hides the number of buildings while a building is selected, since the building's name could overlap the number.</summary>
    public void OnSelectionChange(bool isChosen) => m_createmodelnode.Active = IsBuilding && !isChosen;

    void OnBuildingNumChange()
    {
        if (!IsBuilding) return;
        ShowBuildingMode();
        foreach (var cell in Cells) cell.OnBuildingNumChange();
    }

    void InitFloor()
    {
        Write(m_mulchooseBtn, "BUILDING_EDITOR_MULCHOOSE_STR");
        Write(m_quitBtn, "BUILDING_EDITOR_QUIT_STR");
        m_quitBtn.Node.Active = false;
        m_mulchooseBtn.Node.OnClick(() => City.SetIsInFloorMul(!City.GetIsInFloorMul()));
        m_quitBtn.Node.OnClick(() => City.SetIsInFloorCancle(!City.GetIsInFloorCancle()));
        m_floorcancelBtn.OnClick(() => OnChooseFloor(City.GetChooseFloorId()));

        static void Write(UISprite toggle, string key) => toggle.Node.Find("btnLb")!.Get<UILabel>()!.Text = Text(key);
    }

    void ShowFloorMode()
    {
        m_floormodelSp.SpriteName = BuildingUtils.GetConstructIconByBuildingShowType(m_editormodel, true);
        BuildingUtils.SetBuildingCreateModeLable(m_floormodeLb, m_editormodel);
        ShowFloorChoice();
    }

    void ShowFloorChoice()
    {
        if (!IsFloor) return;
        var floor = ground_floor_proto.Instance.FindById(City.GetChooseFloorId());
        m_floorcancelBtn.Active = City.GetIsFloorSelected();
        m_floornameLb.Text = Text(m_floorcancelBtn.Active && floor is not null ? floor.name_key : "BUILDING_EDITOR_FLOOR_CHOOSE_STR");
        Paint(m_mulchooseBtn, City.GetIsInFloorMul());
        Paint(m_quitBtn, City.GetIsInFloorCancle());
    }

    static void Paint(UISprite toggle, bool ison)
    {
        toggle.SpriteName = ison ? "tab_ember" : "tab_petrol";
        toggle.Node.Find("tagsp")!.Get<UISprite>()!.Color = toggle.Node.Find("btnLb")!.Get<UILabel>()!.Color = ison ? ColorDefine.BTN_CHOOSE_LB_COLOR : ColorDefine.BTN_UNCHOOSE_LB_COLOR;
    }

    /// <summary>Called when the player lifts the finger after painting floors.</summary>
    public void OnEditorFloorChangeEnd(Dictionary<int, byte> floors)
    {
        if (IsFloor) m_quitBtn.Node.Active = floors.Count > 0;
    }
}
