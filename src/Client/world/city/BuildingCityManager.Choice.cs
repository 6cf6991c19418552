namespace Client;

public sealed partial class BuildingCityManager
{
    /// <summary>
    /// Handles a click on a building. In the player's own town, the first click after a construction accepts the new building, and a click on a ruin
    /// offers to restore it. Most other clicks select the building.
    /// </summary>
    public void onClickBuilding(Building building)
    {
        var data = building.GetBuildingData();
        if (m_isinselfBuildingScene && AcceptOrRestore(data)) return;
        if (GetIsInBuildingBatchEditor()) onChooseBuildingInBatchEditor(building);
        else if (!m_isInBuildingEditor || data.GetIsNewTempData() || !data.GetCanMove() || building.GetIsCanMoveConsiderZombieAlert())
            onChooseBuilding(building);
        else Notify("BUILDING_CANNOTMOVE_BY_ZOMBIE");
    }

    static bool AcceptOrRestore(BuildingVo data)
    {
        if (data.GetIsCanSentAcceptance())
        {
            SoundManager.Instance.playUIEffectSound(SoundDefine.CLICKSOUND, false, null);
            BuildingManager.Instance.send_building_acceptance_c2s(data.p_id);
            return true;
        }
        if (data.GetIsNeedRestore())
        {
            SoundManager.Instance.playUIEffectSound(SoundDefine.CLICKSOUND, false, null);
            if (data.GetIsCountTime()) BuildingManager.Instance.OpenSpeedUpWnd(data);
            else PopWindowManager.Instance.open(WndNameDefine.BUILDING_RESTORE_WND, [data]);
            return true;
        }
        if (data.GetIsHaveFunc() || !data.GetIsCountTime()) return false;
        BuildingManager.Instance.OpenSpeedUpWnd(data);
        return true;
    }

    /// <summary>Deselects the selected building, unless the player is placing a new one.</summary>
    public void onQuitChooseBuilding()
    {
        if (!GetIsInCreateNewBuilding()) OnQuitChoosedBuildingAction();
    }

    /// <summary>Deselects the selected building. Returns false if there is none.</summary>
    public bool ClearSelection()
    {
        if (m_chooseBuilding is null) return false;
        onQuitChooseBuilding();
        return true;
    }

    public void onChooseBuilding(Building building)
    {
        if (building == m_chooseBuilding)
        {
            NotifyGuide(building);
            return;
        }
        FinisLastBuildingMove();
        m_chooseBuilding = building;
        building.SetIsChoosed(true);
        DoWhenHadChoosedBuildings();
        OnChooseBuildingChangeInEditor();
        if (building.GetIsObstacleBuilding())
        {
            UICenterManager.Instance.SetOnNoChooseBuilding();
            if (!m_isInBuildingEditor && m_isinselfBuildingScene) OpenClearingWindow(building.GetBuildingData());
            return;
        }
        if (building.GetHadChooseAction()) UICenterManager.Instance.SetOnChooseBuilding(building);
        if (!m_isInBuildingEditor) CheckAndSetToCenterArea(GetBuildingWorldPos(building.GetBuildingData()), UICenterManager.Instance.GetFreePosition);
        NotifyGuide(building);
    }

    /// <summary>
    /// Tells the tutorial which building the player has selected. Ignores a new building, whose position the player must confirm first.
    /// </summary>
    void NotifyGuide(Building building)
    {
        if (building != m_newcreateBuilding) GuideManager.Instance.OnBuildingChosen(building.GetBuildingData().p_type);
    }

    static void OpenClearingWindow(BuildingVo obstacle)
    {
        if (obstacle.GetIsRemoving()) BuildingManager.Instance.OpenSpeedUpWnd(obstacle);
        else PopWindowManager.Instance.open(WndNameDefine.BUILDING_REMOVE_WND, [obstacle]);
    }

    public void SetOnNoChooseBuilding()
    {
        if (m_chooseBuilding is null) return;
        m_chooseBuilding.SetIsChoosed(false);
        m_chooseBuilding = null;
        UICenterManager.Instance.SetOnNoChooseBuilding();
        DoWhenHadChoosedBuildings();
        OnChooseBuildingChangeInEditor();
    }
}
