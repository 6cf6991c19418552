/*
 * Keeps the IDs that the player has marked in m_choosedbuildingIds, which OnSureLastEditor later
 * sends to the server, and the marks in m_buildingEditorHeads. A click passes CanMark and then
 * toggles the building. In REMOVE mode, a mark is created and disposed together with the
 * selection. In CLEANUP mode, UpdateVisibility adds the marks when the mode starts, and selecting
 * only refreshes them. The handlers at the end react to events that are subscribed while the
 * editor is open.
 */
using static Shared.BuildingDefine;

namespace Client;

// Lets the player select several buildings or obstacles, and remove all of them together. Marks above them show the selection.
public sealed partial class BuildingCityManager
{
    readonly List<BuildingEditorBaseHead> m_buildingEditorHeads = [];
    /// <summary>The IDs of the selected buildings, in the order in which the player has selected them.</summary>
    readonly List<int> m_choosedbuildingIds = [];

    /// <summary>
    /// Both properties test only the mode, which keeps its last value after the editor closes.
    /// </summary>
    bool IsRemoving => m_editormodel == (int)BuildingEditorModel.REMOVE;
    bool IsCleaning => m_editormodel == (int)BuildingEditorModel.CLEANUP;

    public void OnEditorChooseBuilding(BuildingVo data)
    {
        if (GetBuilding(data.p_id) is { } building) onChooseBuildingInBatchEditor(building);
    }

    public void onChooseBuildingInBatchEditor(Building building)
    {
        var data = building.GetBuildingData();
        if (!CanMark(data)) return;
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_CLEAN_CLICK, false, null);
        if (m_choosedbuildingIds.Contains(data.p_id)) RemoveEditorChooseBuilding(data.p_id, false);
        else AddEditorChooseBuilding(building);
    }

    /// <summary>
    /// The obstacle that is being cleared. If there is none, this is the nearest obstacle to the main base that the player can clear at the main
    /// base's current level.
    /// </summary>
    public BuildingVo? NextObstacle => BuildingManager.Instance.GetCanUseBuilding((int)BuildingType.MAIN_BASE) is not { } mainbase ? null : BuildingManager.Instance.GetAllBuildings()
        .Where(static building => building.GetIsObstacleBuilding() && IsObstacleUnlocked(building))
        .MinBy(building => (!building.GetIsRemoving(), Vector3.DistanceSquared(GetBuildingWorldPos(building), GetBuildingWorldPos(mainbase))));

    /// <summary>
    /// An obstacle without a row needs level 0. With a mainbase_level of 5, level 4 fails and level
    /// 5 passes.
    /// </summary>
    static bool IsObstacleUnlocked(BuildingVo obstacle) =>
        BuildingManager.Instance.GetMainBaseLevel() >= (obstacle_proto.Instance.FindById(obstacle.p_id)?.mainbase_level ?? 0);

    bool CanMark(BuildingVo data)
    {
        if (IsRemoving)
        {
            if (!data.GetCanRemove()) NotifyError("BUILDING_CANNOT_REMOVE_TIP");
            return data.GetCanRemove();
        }
        // Refuses without a message. Only an obstacle that fails solely because of the main base's
        // level gets the notification below.
        if (!data.GetCanCleanUp() || BuildingManager.Instance.GetIsInRemoveQueue(data.p_id)) return false;
        if (IsObstacleUnlocked(data)) return true;
        Notify("BUILDING_MAINBASE_UNENOUGH_TIP");
        return false;
    }

    /// <summary>
    /// Doesn't look for duplicates, so the caller must check that the building is not selected yet.
    /// </summary>
    public void AddEditorChooseBuilding(Building building)
    {
        var data = building.GetBuildingData();
        if (IsRemoving)
        {
            m_choosedbuildingIds.Add(data.p_id);
            AddEditorHead(building.createBuildingRemoveHead());
        }
        else if (!data.GetIsRemoving())
        {
            // Added before the refresh, so that GetIndexInChooseBuildingsId already finds the
            // building during UpdateUI. The other marks keep their index.
            m_choosedbuildingIds.Add(data.p_id);
            m_buildingEditorHeads.Find(head => head.GetData().p_id == data.p_id)?.UpdateUI();
        }
        OnChoosedBuildingChange();
    }

    /// <summary>Removes a building from the selection.</summary>
    /// <param name="isremovebuilding">Whether the building has also been removed from the town.</param>
    public void RemoveEditorChooseBuilding(int buildingId, bool isremovebuilding)
    {
        var wasMarked = m_choosedbuildingIds.Remove(buildingId);
        // In CLEANUP mode, a deselected obstacle keeps its mark as long as it stands, since it can
        // be selected again.
        if (IsRemoving || isremovebuilding) DisposeEditorHead(buildingId);
        // Later buildings move up: if 7 is removed from [7, 8, 9], the index of 8 changes from 1
        // to 0. Therefore all marks are refreshed.
        if (!IsRemoving) UpdateEditorHeads();
        if (wasMarked) OnChoosedBuildingChange();
    }

    public void OnChoosedBuildingChange()
    {
        if (IsRemoving) m_editorUI?.OnEditorDestroyChange(m_choosedbuildingIds.Count > 0);
        else m_editorUI?.OnEditorAddCleanChange(m_choosedbuildingIds);
    }

    public void AddCleanUpHead(Building building) => AddEditorHead(building.createBuildingCleanUpHead());

    /// <summary>
    /// Counts from 0, and returns -1 if the building is not selected.
    /// </summary>
    public int GetIndexInChooseBuildingsId(int buildingId) => m_choosedbuildingIds.IndexOf(buildingId);

    public void ClearLastRemoveEditor(bool modelchange)
    {
        m_choosedbuildingIds.Clear();
        // The marks stay only while CLEANUP mode goes on. On a mode change, m_editormodel already
        // holds the new mode, so without modelchange, switching to CLEANUP would keep old marks
        // before UpdateVisibility adds new ones.
        if (m_isInBuildingEditor && !modelchange && IsCleaning) UpdateEditorHeads();
        else ClearEditorRemoveHeads();
    }

    public void ClearEditorRemoveHeads()
    {
        foreach (var head in m_buildingEditorHeads) HeadManager.Instance.dispose(head);
        m_buildingEditorHeads.Clear();
    }

    void OnBuildingDestroySuc()
    {
        ClearLastRemoveEditor(false);
        m_editorUI?.OnBuildingDestroySuc();
    }

    void OnBuildingAddRemoveSuc()
    {
        ClearLastRemoveEditor(false);
        m_editorUI?.OnBuildingAddRemoveSuc();
    }

    void OnBuildingDeleteRemove(int buildingId)
    {
        if (!IsCleaning) return;
        DisposeEditorHead(buildingId);
        UpdateEditorHeads();
    }

    /// <summary>
    /// The IDs may include buildings that were never selected. Those only lose their mark, if they
    /// have one.
    /// </summary>
    void OnDeleteBuildingInEditor(int[] buildingIds) => Array.ForEach(buildingIds, id => RemoveEditorChooseBuilding(id, true));

    void AddEditorHead(BuildingEditorBaseHead? head)
    {
        if (head is not null) m_buildingEditorHeads.Add(head);
    }

    void DisposeEditorHead(int buildingId)
    {
        if (m_buildingEditorHeads.Find(head => head.GetData().p_id == buildingId) is not { } removed) return;
        HeadManager.Instance.dispose(removed);
        m_buildingEditorHeads.Remove(removed);
    }

    /// <summary>
    /// UpdateUI must not add or remove marks, because List.ForEach throws if the list changes
    /// meanwhile.
    /// </summary>
    void UpdateEditorHeads() => m_buildingEditorHeads.ForEach(head => head.UpdateUI());
}
