namespace Client;

public sealed partial class BuildingCityManager
{
    const int IntroType = 0;
    const string WatchRoomRoof = "Combine/xin/bieshiu/CS_xinyyingdi_bieshupengzi01";

    /// <summary>Loads the buildings of the player's own town or of a visited one.</summary>
    /// <param name="progress">Receives the progress in percent.</param>
    public void ShowBuildings(bool isSelf, Action? finished, Action<int>? progress)
    {
        DoCleanLastBuildingScene();
        m_isinselfBuildingScene = isSelf;
        loading.SetCallbacks(finished, progress);
        FindSceneNodes();
        m_buildingfloorchoose?.InitFloor();
        m_buildingfloor?.InitFloor(GetFloorDatas());
        foreach (var data in GetBuildingDatas().ToArray()) CreateBuilding(data);
        if (isSelf)
        {
            foreach (var box in BuildingManager.Instance.GetAllGridBoxes()) CreateGridBox(box);
            CreateZombies();
            AddEventTree();
        }
        // Waits until all buildings have loaded. A missing model does not block this, since a box replaces it.
        loading.Follow(() => m_buildings.Select(static building => building.IsFinishedLoad), OnBuildingCityFin);
    }

    /// <summary>Called when the town's main screen is visible. If needaction is true, moves the camera into the town.</summary>
    public void onJoinMainCity(bool isfirstJoin, bool needaction)
    {
        view.Touch = UICenterManager.Instance.p_mainWnd?.GetBuildingUITouch();
        m_touch?.OnCityJoin();
        if (!needaction)
        {
            OnBuildingJoinEnd(isfirstJoin);
            return;
        }
        UICenterManager.Instance.setMainUILayerActive(false);
        PlayInAction(() =>
        {
            // Hides everything that a window covers, because a window may have opened while the camera was moving.
            PopWindowManager.Instance.CheakAndDoHideOrShow();
            OnBuildingJoinEnd(isfirstJoin);
        });
    }

    public void onLeaveMainCity() => DoCleanBuilding();

    public void DoCleanBuilding()
    {
        m_buildingfloor = null;
        m_buildingfloorchoose = null;
        m_buildingland = null;
        DoCleanLastBuildingScene();
    }

    public void DoCleanLastBuildingScene()
    {
        ChangeIsInBuildingEditor(false);
        UICenterManager.Instance.CleanPull();
        SetOnNoChooseBuilding();
        m_isinBuildingScene = false;
        EndSubscriptions();
        p_interationMgr.ClearCityInterationHeros();
        RemoveNewCreateBuilding();
        ClearBuildings();
        ClearGridBox();
        ClearZombies();
        ClearGroups();
        ClearActBuildings();
        CloseVisitUI();
        loading.Stop();
        if (m_updateHandle != 0) Global.schedulerMgr.unregister(m_updateHandle);
        m_updateHandle = 0;
        CameraManager.Instance.clearAllAction();
        view.End();
    }

    void PlayInAction(Action endcall)
    {
        if (SceneManager.Instance.m_mapDetail?.getClipByType(IntroType) is { } clip) CameraManager.Instance.setMoveByAnimation(clip, _ => endcall());
        else endcall();
    }

    void OnBuildingJoinEnd(bool isfirstJoin)
    {
        UICenterManager.Instance.onCityPrepare(P_IsInSelfBuildingScene);
        WorldManager.Instance.callSceneChangedFunc(isfirstJoin);
        if (P_IsInSelfBuildingScene) PopWindowManager.Instance.StepBack();
        CameraManager.Instance.OnCameraChange();
        if (isfirstJoin) WorldManager.Instance.callWhenFirstInMainCity();
    }

    void OnBuildingCityFin()
    {
        CameraManager.Instance.startEffects(0);
        m_isinBuildingScene = true;
        p_interationMgr.InitCityInterationHeros();
        m_buildingfrom?.GetOrAdd<TownLife>();
        m_buildingfrom?.GetOrAdd<TownPaths>();
        m_buildingfrom?.GetOrAdd<TownMeadow>();
        m_buildingfrom?.GetOrAdd<TownTimeOfDay>();
        if (m_isinselfBuildingScene)
        {
            SubscribeToEvents();
            // Applies changes of the town that arrived while it was loading.
            OnBuildingReinit();
            OnZombieReinit();
            ShowGroups();
            AddEventTree();
        }
        else OpenVisitUI(null);
        m_updateHandle = Global.schedulerMgr.register(OnUpdate, 0, notpause: true);
    }

    void OnUpdate(int elapsed, int time)
    {
        if (HeadManager.Instance.Layout.IsUpdateDue(World.Current.Clock.Delta)) HeadManager.Instance.update();
        // Sends a request every second, because the server only reports zombies together with its responses. The window for guard duty needs these
        // reports even before the first zombie appears.
        if (m_zombies.Count > 0 || PopWindowManager.Instance.isOpen(WndNameDefine.ZOMBIEREGISTWND))
        {
            if (IsSecondOver(ref m_forcehearttime, elapsed)) Global.httpClietnMgr.ForceHeartBeat();
            foreach (var zombie in m_zombies) zombie.OnUpdate(elapsed);
        }
        if (!IsSecondOver(ref m_buildingupdatetime, elapsed)) return;
        foreach (var building in m_buildings) building.OnRipeRefresh();
    }

    static bool IsSecondOver(ref int gathered, int elapsed)
    {
        const int second = 1000;
        gathered += elapsed;
        if (gathered < second) return false;
        gathered = 0;
        return true;
    }

    /// <summary>Finds the scene's nodes. Missing nodes do not prevent the town from loading.</summary>
    void FindSceneNodes()
    {
        m_grounds.Clear();
        m_areaheights.Clear();
        m_planeGos.Clear();
        m_buildingPlanes.Clear();
        m_buildingfrom = SceneManager.Instance.m_templateRoot;
        m_buildingpanelform = m_buildingfrom?.Find("buildingpanelPos");
        m_buildingposfrom = m_buildingfrom?.Find("buildingpos");
        m_obstacleposfrom = m_buildingposfrom?.Find("obstaclepos");
        m_areaheightform = m_buildingfrom?.Find("AreaHeight");
        for (var n = 1; m_buildingpanelform?.Find($"panelPos_{n}") is { } panel; n++)
        {
            if (panel.Get<MeshView>() is not { } ground) continue;
            m_grounds[n] = ground;
            ground.Enabled = false;
        }
        for (var n = 1; m_areaheightform?.Find($"area_h_{n}") is { } level; n++)
        {
            m_areaheights.Add(level.Position.Y);
            m_planeGos.Add(level);
            m_buildingPlanes.Add(new Plane(Vector3.UnitY, -level.Position.Y));
        }
        view.Begin(m_buildingPlanes.FirstOrDefault(new Plane(Vector3.UnitY, 0)));
        m_buildingfloor = m_buildingfrom?.Find("BuildingCityFloor")?.GetOrAdd<BuildingFloor>();
        m_buildingfloorchoose = m_buildingfrom?.Find("BuildingCityFloorChoose")?.GetOrAdd<BuildingFloorChoose>();
        m_buildingland = m_buildingfrom?.Find("BuildingCityLand")?.GetOrAdd<BuildingLand>();
        UncoverWatchRoom();
    }

    /// <summary>Hides the roof of the watch room while the room is in the middle of the screen.</summary>
    void UncoverWatchRoom()
    {
        if (m_buildingfrom?.Find("funcnode") is not { } room || SceneManager.Instance.m_root?.Find(WatchRoomRoof) is not { } roof) return;
        if (room.Get<BaseCheckInCameraCenter>() is null) room.Add<BaseCheckInCameraCenter>().SetTargetGo(roof);
    }
}
