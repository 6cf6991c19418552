namespace Client;

public sealed partial class GuildTerritoryCityManager
{
    const int BuildingPercent = 50, UpdateIntervalMs = 1000;
    const float StepFraction = 0.49f;

    static object?[] SceneArguments => [SceneDefine.SCENE_ID_GUILDTERRITORY];

    public void GOInGuildTerritory(GuildTerritoryInfoData data, Action? load_fininsh)
    {
        if (SceneManager.Instance.SceneId == SceneDefine.SCENE_ID_GUILDTERRITORY)
        {
            ReplaceData(data, load_fininsh);
            return;
        }
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, SceneArguments);
        DoCleanLastTerritoryScene();
        m_territoryData = data;
        loading.SetCallbacks(load_fininsh, null);
        PopWindowManager.Instance.SuspendAllWindows();
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_GUILDTERRITORY,
            _ => UICenterManager.Instance.changeMainUI(UIDefine.UITYPE_WNDUI_GUILDTERRITORY, () => showTerritorys(ProgressFrom(BuildingPercent))),
            ProgressFrom(0), destroycurrent: true, realseOnSceneChange: true);
    }

    public void QuitFormGuildTerritory() => WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);

    public void onLeaveMainCity() => DoCleanTerritory();

    public void DoCleanTerritory()
    {
        (m_territoryfloor, m_choosefloor) = (null, null);
        DoCleanLastTerritoryScene();
    }

    public void DoCleanLastTerritoryScene()
    {
        m_territoryData = null;
        UICenterManager.Instance.CleanPull();
        SetOnNoChooseTerritory();
        m_isinTerritoryScene = false;
        loading.Stop();
        if (m_schedulerHeartHandle != 0) Global.schedulerMgr.unregister(m_schedulerHeartHandle);
        m_schedulerHeartHandle = 0;
        ClearTerritorys();
        CameraManager.Instance.clearAllAction();
        view.End();
        m_territoryfrom = m_facilityposfrom = m_areaheightform = null;
    }

    /// <summary>Replaces the territory's data. If the scene has already been loaded, closes all windows and creates the plots again.</summary>
    void ReplaceData(GuildTerritoryInfoData data, Action? load_fininsh)
    {
        m_territoryData = data;
        loading.AddCallback(load_fininsh);
        if (m_territoryfrom is null) return;
        PopWindowManager.Instance.hideAll();
        SetOnNoChooseTerritory();
        ClearTerritorys();
        InitTerritorys();
        startTimer();
    }

    void showTerritorys(Action<int> process)
    {
        loading.ReportTo(process);
        m_territoryfrom = SceneManager.Instance.m_templateRoot!;
        m_facilityposfrom = m_territoryfrom.Child("facilitypos");
        m_areaheightform = m_territoryfrom.Child("AreaHeight");
        m_territoryPlane = new Plane(Vector3.UnitY, -m_areaheightform.Position.Y);
        view.Begin(m_territoryPlane);
        var floor = m_territoryfrom.Child("floor");
        floor.Active = true;
        m_territoryfloor = floor.GetOrAdd<GuildTerritoryFloor>();
        m_choosefloor = m_territoryfrom.Child("ChooseArea").GetOrAdd<GuildTerritoryFloorChoose>();
        m_choosefloor.Init();
        m_territoryfloor.InitFloor();
        InitTerritorys();
        startTimer();
    }

    void InitTerritorys()
    {
        foreach (var plot in GetAllTerritoryDatas())
        {
            var shown = new GuildTerritoryCellGo(plot);
            m_territorys.Add(shown);
            shown.CreateTerritory(null);
        }
    }

    void ClearTerritorys()
    {
        m_territorys.ForEach(static plot => plot.ToDestroy());
        m_territorys.Clear();
    }

    void startTimer() => loading.Follow(() => m_territorys.Select(static plot => plot.IsFinishedLoad), OnBuildingCityFin);

    void OnBuildingCityFin()
    {
        LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE, SceneArguments);
        if (UICenterManager.Instance.p_territoryUI is GuildTerritoryUI screen)
        {
            screen.SetData();
            view.Touch = screen.GetTouchUI();
        }
        CameraManager.Instance.startEffects(0);
        m_isinTerritoryScene = true;
        if (m_schedulerHeartHandle == 0) m_schedulerHeartHandle = Global.schedulerMgr.register(onTimeUpdate, UpdateIntervalMs, notpause: false);
        // Updates the positions of the plots' markers, because the camera has moved since they were placed.
        CameraManager.Instance.OnCameraChange();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_GUILDTERRITORY);
    }

    /// <summary>
    /// Sends a request every second, unless the previous one is still unanswered. This is necessary because the server only reports changes by other
    /// guild members when it answers a request.
    /// </summary>
    static void onTimeUpdate(int interval, int now)
    {
        GuildTerritoryManager.Instance.LookForLostPlots();
        if (!Global.httpClietnMgr.IsWaiting) Global.httpClietnMgr.ForceHeartBeat();
    }

    static Action<int> ProgressFrom(int start) => percent => LoadingManager.Instance.setPercent(start + (int)(percent * StepFraction));
}
