// Fields stand before the operations that will use them.
#pragma warning disable CS0169, CS0414, CS0649
using static Client.BuildingDefine;

namespace Client;

// The placement editor: what is on, what is chosen, and what has not been confirmed yet.
public sealed partial class BuildingCityManager
{
    bool m_isInBuildingEditor;
    int m_editormodel = (int)BuildingEditorModel.NORMAL_BUILDING;
    BuildingEditorUI? m_editorUI;
    object? m_editorTemplateGo;

    // Floors. Tiles as coordinates, none as -1.
    int m_choosedfloor;
    int m_lastdrawfloorId = None;
    bool m_isinfloorcancle;
    bool m_isinfloormul;
    int m_floormulstartId = None;
    int m_floormulcurId = None;
    readonly Dictionary<int, byte> m_hadeditorfloor = [];

    // Buildings that are to go.
    readonly List<BuildingEditorBaseHead> m_buildingEditorHeads = [];
    readonly List<int> m_choosedbuildingIds = [];

    public bool GetIsInBuildingEditor() => m_isInBuildingEditor;
    public bool GetIsInBuildingBatchEditor() => m_isInBuildingEditor && (BuildingEditorModel)m_editormodel is BuildingEditorModel.REMOVE or BuildingEditorModel.CLEANUP;
    public bool GetIsInBuildingFloorEditor() => m_isInBuildingEditor && GetIsEditorFloorModel(m_editormodel);
    public static bool GetIsEditorBuildingModel(int modeltype) => modeltype is >= (int)BuildingEditorModel.NORMAL_BUILDING and <= (int)BuildingEditorModel.ADORNMENT_BUILDING;
    public static bool GetIsEditorFloorModel(int modeltype) => modeltype == (int)BuildingEditorModel.FLOOR;

    /// <summary>A building that can be moved is chosen.</summary>
    public bool GetIsInBuildingActionMove() => m_chooseBuilding?.GetBuildingData().GetCanMove() ?? false;

    /// <summary>One that has no place yet.</summary>
    public Building? GetCreateNewBuilding() => m_newcreateBuilding;
    public bool GetIsInCreateNewBuilding() => m_newcreateBuilding is not null;

    /// <summary>Only at home.</summary>
    public void CheckAndDoGoEditor() => ChangeIsInBuildingEditor(m_isinselfBuildingScene);

    public void CheckAndDoQuitEditor() => ChangeIsInBuildingEditor(false);

    public void ChangeIsInBuildingEditor(bool isInBuildingEditor)
    {
        if (m_isInBuildingEditor == isInBuildingEditor) return;
        m_isInBuildingEditor = isInBuildingEditor;
        foreach (var building in m_buildings) building.SetIsBuildingInEditor(isInBuildingEditor);
        SetOnNoChooseBuilding();
        UICenterManager.Instance.SetIsInBuildingEditor(isInBuildingEditor);
    }

    /// <summary>Nothing is chosen any more.</summary>
    public void SetOnNoChooseBuilding()
    {
        m_chooseBuilding?.SetIsChoosed(false);
        m_chooseBuilding = null;
        UICenterManager.Instance.SetOnNoChooseBuilding();
    }

    /// <summary>Those that the player has moved go back to where their records have them, except the one in his hand.</summary>
    public void ResumeUnchosenBuildings()
    {
        foreach (var building in m_buildings)
        {
            if (building != m_chooseBuilding) building.ResumePosAndDir();
        }
    }
}
