using static Shared.BuildingDefine;

namespace Client;

// Lets players edit their own town: move, build and remove buildings, and lay floors.
public sealed partial class BuildingCityManager
{
    readonly Subscriptions editorSubscriptions = new();

    bool m_isInBuildingEditor;
    int m_editormodel = (int)BuildingEditorModel.NORMAL_BUILDING;
    BuildingEditorUI? m_editorUI;
    readonly ReleasableTemplate m_editorTemplateGo = new("Building/BuildingEditorUI");

    public bool GetIsInBuildingEditor() => m_isInBuildingEditor;
    public bool GetIsInBuildingBatchEditor() => m_isInBuildingEditor && (BuildingEditorModel)m_editormodel is BuildingEditorModel.REMOVE or BuildingEditorModel.CLEANUP;
    public bool GetIsInBuildingFloorEditor() => m_isInBuildingEditor && GetIsEditorFloorModel(m_editormodel);
    public static bool GetIsEditorBuildingModel(int modeltype) => modeltype is >= (int)BuildingEditorModel.NORMAL_BUILDING and <= (int)BuildingEditorModel.ADORNMENT_BUILDING;
    public static bool GetIsEditorFloorModel(int modeltype) => modeltype == (int)BuildingEditorModel.FLOOR;

    public bool GetIsInBuildingActionMove() => m_chooseBuilding?.GetBuildingData().GetCanMove() ?? false;

    public Building? GetCreateNewBuilding() => m_newcreateBuilding;
    public bool GetIsInCreateNewBuilding() => m_newcreateBuilding is not null;

    /// <summary>Returns the area of a building type in the editor's list, so that the tutorial can point at it.</summary>
    public UIWidget? GetGuideArea(int buildingtype) => m_editorUI?.GetGuideArea(buildingtype);

    /// <summary>Opens the town editor. Does nothing if the player's own town is not loaded.</summary>
    public void CheckAndDoGoEditor()
    {
        if (m_isinBuildingScene && m_isinselfBuildingScene) ChangeIsInBuildingEditor(true);
    }

    /// <summary>Closes the town editor. Asks for confirmation first if changes would be lost.</summary>
    public void CheckAndDoQuitEditor()
    {
        if (GetIsHadUnSureEditor()) DoShowUnSureEditorTip(() => ChangeIsInBuildingEditor(false));
        else ChangeIsInBuildingEditor(false);
    }

    public void ChangeIsInBuildingEditor(bool isInBuildingEditor)
    {
        if (m_isInBuildingEditor == isInBuildingEditor) return;
        m_isInBuildingEditor = isInBuildingEditor;
        foreach (var building in m_buildings) building.SetIsBuildingInEditor(isInBuildingEditor);
        foreach (var hero in p_interationMgr.Heroes) hero.UpdateSigns();
        if (isInBuildingEditor) EnterEditor();
        else ExitEditor();
        UICenterManager.Instance.SetIsInBuildingEditor(isInBuildingEditor);
    }

    void EnterEditor()
    {
        SubscribeInEditor();
        SetOnNoChooseBuilding();
        TintGround(_ => ColorDefine.BUILDING_IN_EDITOR_NORMAL);
        m_editormodel = (int)BuildingEditorModel.NORMAL_BUILDING;
        OpenEditorUI(null);
    }

    void ExitEditor()
    {
        editorSubscriptions.End();
        OnQuitLastEditor(false);
        TintGround(_ => ColorDefine.BUILDING_OUT_EDITOR_NORMAL);
        m_buildingland?.Hide();
        CloseEditorUI();
        foreach (var building in m_buildings)
        {
            building.SetTransparent(false);
            building.SetShowInCamera(true);
            building.SetIsInEditorBuildingMove(false);
        }
        foreach (var zombie in m_zombies) zombie.SetIsInEditorBuildingMove(false);
        foreach (var alert in m_zombiealerts) alert.SetIsInEditorBuildingMove(false);
        ShowZombies(true);
    }

    void SubscribeInEditor()
    {
        editorSubscriptions.Add(Event.BUILDING_EDITORMODLE_CHANGE, OnBuildingEditorModelChange);
        editorSubscriptions.Add(Event.BUILDING_FLOOR_CHANGE_SUC, OnBuildingFloorChangeSuc);
        editorSubscriptions.Add(Event.BUILDING_DESTROY_SUC, OnBuildingDestroySuc);
        editorSubscriptions.Add(Event.BUILDING_ADDREMOVE_SUC, OnBuildingAddRemoveSuc);
        editorSubscriptions.Add(Event.BUILDING_DELETE_REMOVE, OnBuildingDeleteRemove);
        editorSubscriptions.Add(Event.BUILDING_DELETE, OnDeleteBuildingInEditor);
    }

    public void OpenEditorUI(Action? endFinCall)
    {
        if (m_editorUI is not null)
        {
            endFinCall?.Invoke();
            return;
        }
        m_editorTemplateGo.Load(() =>
        {
            m_editorUI = m_editorTemplateGo.Create(UIManager.Instance.mainUILayer).Add<BuildingEditorUI>();
            m_editorUI.SetData(m_editormodel);
            endFinCall?.Invoke();
        });
    }

    public void CloseEditorUI()
    {
        m_editorUI?.Node.Destroy();
        m_editorUI = null;
        m_editorTemplateGo.Release();
    }

    void OnBuildingEditorModelChange(int model)
    {
        m_editormodel = model;
        OnQuitLastEditor(true);
        ShowZombies(!GetIsEditorFloorModel(model));
        foreach (var building in m_buildings) UpdateVisibility((BuildingEditorModel)model, building);
    }

    /// <summary>Hides buildings while the player lays floors, and fades buildings that cannot be selected in the editor's current mode.</summary>
    void UpdateVisibility(BuildingEditorModel model, Building building)
    {
        var data = building.GetBuildingData();
        building.SetShowInCamera(model != BuildingEditorModel.FLOOR || !building.GetIsInFloorArea());
        building.SetTransparent(model switch
        {
            BuildingEditorModel.REMOVE => !data.GetCanRemove(),
            BuildingEditorModel.CLEANUP => !data.GetCanCleanUp(),
            _ => false,
        });
        if (model == BuildingEditorModel.CLEANUP && data.GetCanCleanUp() && !data.GetIsRemoving()) AddCleanUpHead(building);
    }

    void ShowZombies(bool isshow)
    {
        foreach (var zombie in m_zombies) zombie.SetShowInCamera(isshow);
        foreach (var alert in m_zombiealerts) alert.SetShowInCamera(isshow);
        foreach (var figure in m_groupfigures) figure.SetShowInCamera(isshow);
    }

    /// <summary>Whether closing the editor now would lose changes that the player has not confirmed.</summary>
    public bool GetIsHadUnSureEditor() =>
        m_isInBuildingEditor && ((GetIsEditorBuildingModel(m_editormodel) && m_chooseBuilding is { } building && (building == m_newcreateBuilding || building.HasMoved))
            || (GetIsEditorFloorModel(m_editormodel) && m_hadeditorfloor.Count > 0));

    public void DoShowUnSureEditorTip(Action conditionAction) => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("BUILDING_UNSURE_EDITOR_TIP"),
        btnLeftFunc = _ => conditionAction(),
    });

    /// <summary>Discards changes that the player has not confirmed.</summary>
    /// <param name="modelchange">Whether the editor only changes its mode and stays open.</param>
    public void OnQuitLastEditor(bool modelchange)
    {
        OnQuitChoosedBuildingAction();
        ClearLastFloorEditor();
        ClearLastRemoveEditor(modelchange);
        DoClearLastFloorAction();
        m_editorUI?.OnQuitLastEditor();
    }

    /// <summary>
    /// Sends the editor's changes to the server when the player confirms them. New and moved buildings are not included, since they have their own
    /// confirm button.
    /// </summary>
    public void OnSureLastEditor()
    {
        switch ((BuildingEditorModel)m_editormodel)
        {
            case BuildingEditorModel.CLEANUP when m_choosedbuildingIds.Count > 0:
                BuildingManager.Instance.send_building_add_remove_c2s([.. m_choosedbuildingIds]);
                break;
            case BuildingEditorModel.REMOVE when m_choosedbuildingIds.Count > 0 && !ZombieManager.Instance.CheckAndDoTipInZombieRegist():
                DialogManager.Instance.AskBeforeLoss(Text("BUILDING_TEAR_DOWN_ASK_STR"), () => BuildingManager.Instance.send_building_destruct_c2s([.. m_choosedbuildingIds]));
                break;
            case BuildingEditorModel.FLOOR when m_hadeditorfloor.Count > 0:
                BuildingManager.Instance.send_building_flooring_c2s([.. m_hadeditorfloor.Select(each => new ground_floor(each.Key, each.Value))]);
                break;
        }
    }

    /// <summary>Moves all buildings except the selected one back to their saved positions.</summary>
    public void ResetUnselectedBuildings()
    {
        foreach (var building in m_buildings)
        {
            if (building != m_chooseBuilding) building.ResumePosAndDir();
        }
    }
}
