/*
 * Keeps the displayed buildings and grid boxes of the player's own town in step with the game's
 * events. Once the town has loaded, SubscribeToEvents connects the handlers, and OnBuildingReinit
 * then compares everything shown with BuildingManager's data to catch up on changes made during
 * loading. Most handlers look a building up by ID and pass the news on to it, while adding and
 * deleting also change m_buildings and the selection. Changes to costs or materials end in
 * DoBuildingLevelUpCostChange, which refreshes all buildings. EndSubscriptions must run before the
 * town is cleared or shown again.
 */
using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingCityManager
{
    /// <summary>
    /// Resources whose changes refresh the upgrade markers. Items that count as building costs are
    /// filtered separately, in OnBuildingLevelUpCostChange.
    /// </summary>
    static readonly int[] costResources = [ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA, ResourceTypeDefine.ELECTOR];

    /// <summary>
    /// Filled only for the player's own town, since OnBuildingCityFin does not subscribe for a
    /// visited one.
    /// </summary>
    readonly Subscriptions citySubscriptions = new();

    void SubscribeToEvents()
    {
        citySubscriptions.Add(Event.BUILDING_REINIT, OnBuildingReinit);
        citySubscriptions.Add(Event.BUILDING_ADD, OnAddBuilding);
        citySubscriptions.Add(Event.BUILDING_DELETE, OnDeleteBuilding);
        citySubscriptions.Add(Event.BUILDING_CONSTRUCT, OnStartConstruct);
        citySubscriptions.Add(Event.BUILDING_CONSTRUCT_SUC, id =>
        {
            GetBuilding(id)?.UpgradeBuildingFin();
            DoBuildingLevelUpCostChange();
        });
        // An event can name a building that is not displayed. GetBuilding then returns null and
        // the event is ignored, here and in the similar handlers.
        citySubscriptions.Add(Event.BUILDING_UPDATE, id => GetBuilding(id)?.UpdateBuilding());
        citySubscriptions.Add(Event.BUILDING_DIRFT, OnBuildingDirft);
        citySubscriptions.Add(Event.BUILDING_CHANGE_DIRECTION, TurnBuilding);
        citySubscriptions.Add(Event.BUILDING_MOVE, OnBuildingMoveSuc);
        citySubscriptions.Add(Event.BUILDING_REPLACE, OnBuildingReplaceSuc);
        citySubscriptions.Add(Event.BUILDING_ENDURANCE, id => GetBuilding(id)?.OnBuildingEnduranceChange());
        citySubscriptions.Add(Event.BUILDING_GRADEUP, (id, kind) =>
        {
            // Only kind 0 starts the upgrade display. Any other kind just refreshes the costs
            // below.
            if (kind == 0) GetBuilding(id)?.StartUpgradeBuilding();
            // Updates the speech bubbles of all buildings. One of them suggests the best building to upgrade, which may now be a different one.
            DoBuildingLevelUpCostChange();
        });
        citySubscriptions.Add(Event.BUILDING_ADD_GRIDBOX, CreateGridBox);
        citySubscriptions.Add(Event.BUILDING_DELETE_GRIDBOX, DeleteGridBox);
        citySubscriptions.Add(Event.BUILDING_TIME_UPDATE, id => GetBuilding(id)?.OnTimeCountDown());
        citySubscriptions.Add(Event.BUILDING_DEFAULT_CHANGE, id =>
        {
            GetBuilding(id)?.OnDefaultChange();
            DoBuildingLevelUpCostChange();
        });
        citySubscriptions.Add(Event.BUILDING_STOCK_UPDATE, ids => ids.ForEach(id => GetBuilding(id)?.OnStockChange()));
        citySubscriptions.Add(Event.BUILDING_GATHER_STOCK_SUC, msg => OnGatherStock(msg.building_id, msg.rewards));
        citySubscriptions.Add(Event.BUILDING_GATHER_ALLSTOCK_SUC, msg =>
        {
            foreach (var id in msg.id_list) OnGatherStock(id, msg.rewards);
        });
        citySubscriptions.Add(Event.TREAT_BUILDING_CHANGE, OnTreatUpdate);
        // The event carries no ID, so the first factory in the list is the one refreshed.
        citySubscriptions.Add(Event.BUILD_UPDATE, () => m_buildings.Find(building => building.GetBuildingData().p_type == (int)BuildingType.FACTORY)?.OnFuncUpdateChange());
        citySubscriptions.Add(Event.CHRISTMAS_REINIT, AddEventTree);
        SubscribeToCosts();
        SubscribeToZombies();
        SubscribeToGroups();
        // Must be the last subscription, because its handler needs the buildings that the other handlers update.
        citySubscriptions.Add(p_interationMgr.UpdateHeroPositions, [Event.BUILDING_ADD, Event.BUILDING_DELETE, Event.BUILDING_MOVE, Event.BUILDING_REPLACE, Event.BUILDING_DIRFT]);
    }

    /// <summary>
    /// The three item events carry the item type in different ways: as an attribute of the item, or
    /// as the second or third argument. The resources skip the item filter and refresh the
    /// buildings directly.
    /// </summary>
    void SubscribeToCosts()
    {
        citySubscriptions.Add(Event.ITEM_ADD, item => OnBuildingLevelUpCostChange(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        citySubscriptions.Add(Event.ITEM_DELETE, (_, protoid) => OnBuildingLevelUpCostChange(protoid));
        citySubscriptions.Add(Event.ITEM_UPDATE, (_, _, protoid) => OnBuildingLevelUpCostChange(protoid));
        foreach (var resource in costResources)
            citySubscriptions.AtEnd(MainCharManager.Instance.Follow(ResourceTypeDefine.getTabType(resource), DoBuildingLevelUpCostChange));
    }

    /// <summary>
    /// DoCleanLastBuildingScene calls this before it destroys the buildings, so no handler runs on
    /// a half-cleared town.
    /// </summary>
    void EndSubscriptions() => citySubscriptions.End();

    /// <summary>Updates the whole town after a reconnection or a long loading time, during which events were missed.</summary>
    void OnBuildingReinit()
    {
        // Loops over a copy, because DeleteBuilding removes entries from m_buildings, and changing
        // a list during its own foreach throws an exception.
        foreach (var building in m_buildings.ToArray())
        {
            var id = building.GetBuildingData().p_id;
            if (BuildingManager.Instance.GetBuildingVo(id) is not { } data)
            {
                DeleteBuilding(id, (int)BuildingRemoveType.REINIT);
                continue;
            }
            building.CatchUp(data);
            // While the editor is open, the selected building keeps its unsaved position, so the
            // player's move is not lost. All others return to their saved place.
            if (building != m_chooseBuilding || !m_isInBuildingEditor) building.ResumePosAndDir();
        }
        foreach (var data in BuildingManager.Instance.GetAllBuildings().ToArray())
        {
            // Uses OnAddBuilding instead of CreateBuilding, so that a new building confirmed
            // during the gap keeps its object and is not shown twice.
            if (!m_buildings.Exists(building => building.GetBuildingData() == data)) OnAddBuilding(data);
        }
        // The shown IDs are copied first, because the loops below change m_gridboxes. With 3 and 5
        // shown and 5 and 8 in the data, 3 is deleted, 8 is created and 5 stays untouched.
        var (boxes, shown) = (BuildingManager.Instance.GetAllGridBoxes(), m_gridboxes.ConvertAll(box => box.GetGridBoxId()));
        foreach (var removed in shown.Except(boxes)) DeleteGridBox(removed);
        foreach (var come in boxes.Except(shown)) CreateGridBox(come);
        RedrawFloors();
    }

    /// <summary>
    /// Shows a building that was added to the town. A building that the player has just placed already has an object, which is kept. For all others,
    /// creates a new object.
    /// </summary>
    void OnAddBuilding(BuildingVo data)
    {
        m_lastcreatecanbatchSearchDir = None;
        // Compares type and start tile, because the construction request sends these and no
        // building ID.
        if (m_newcreateBuilding is not { } placed || placed.GetBuildingData().p_type != data.p_type || GetTitleVectorToCoordinatePos(placed.GetEditorCurTilePos()) != data.p_start_coordinate)
        {
            CreateBuilding(data);
            return;
        }
        SetOnNoChooseBuilding();
        // The object now moves from m_newcreateBuilding to m_buildings, so only one of them holds
        // it.
        m_newcreateBuilding = null;
        m_buildings.Add(placed);
        placed.ResetNewBuildingData(data);
        ContinueBuilding(data);
    }

    void OnDeleteBuilding(int[] buildingIds, byte removetype) => Array.ForEach(buildingIds, id => DeleteBuilding(id, removetype));

    /// <summary>
    /// Searches only m_buildings, so a building still being placed is not found here. An unknown ID
    /// does nothing.
    /// </summary>
    void DeleteBuilding(int buildingId, int removetype)
    {
        if (m_buildings.Find(building => building.GetBuildingData().p_id == buildingId) is not { } removed) return;
        // Deselects first, so that the selection does not keep a destroyed building.
        if (removed == m_chooseBuilding) SetOnNoChooseBuilding();
        removed.AddRemoveEffect(removetype);
        m_buildings.Remove(removed);
        removed.ToDestroy();
    }

    /// <summary>
    /// Finds the building by its start tile, because the event carries no ID. Construction that
    /// finishes immediately skips the start display.
    /// </summary>
    void OnStartConstruct(int coordinate, byte isImmediately)
    {
        if (isImmediately == 0) m_buildings.Find(building => building.GetBuildingData().p_start_coordinate == coordinate)?.OnStartConstruct();
    }

    /// <summary>Moves a building to the position that the server has chosen.</summary>
    void OnBuildingDirft(int buildingId, int coordinate, byte direction)
    {
        if (GetBuilding(buildingId) is not { } building) return;
        building.ChangePosAndDir(coordinate, direction);
        building.UpdateWorldPos(building.GetBuildingData().GetWorldPos());
    }

    void OnGatherStock(int buildingId, rw[] rewards)
    {
        if (GetBuilding(buildingId) is { } building) FlyRewards(GetBuildingWorldPos(building.GetBuildingData()), rewards, 1);
    }

    /// <param name="buildingId">The ID of the infirmary whose treatments have changed. 0 if they may have changed in all infirmaries.</param>
    void OnTreatUpdate(int buildingId)
    {
        foreach (var building in m_buildings)
        {
            var data = building.GetBuildingData();
            if (data.p_type == (int)BuildingType.TREATMENT && (buildingId == 0 || data.p_id == buildingId)) building.OnFuncUpdateChange();
        }
    }

    /// <summary>
    /// Ignores null and items that no building costs, which avoids refreshing all buildings on
    /// unrelated item changes.
    /// </summary>
    void OnBuildingLevelUpCostChange(int? proto)
    {
        if (proto is { } item && GameValueDefine.BUILDING_COST_ITEM.Contains(item)) DoBuildingLevelUpCostChange();
    }

    /// <summary>Updates markers and badges when building costs or the player's materials have changed.</summary>
    void DoBuildingLevelUpCostChange()
    {
        foreach (var building in m_buildings) building.OnLevelUpCostChange();
        BuildingManager.Instance.UpdateCanCreateBuildingTip();
    }
}
