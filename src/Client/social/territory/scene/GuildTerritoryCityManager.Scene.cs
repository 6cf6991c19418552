using System.Numerics;

namespace Client;

// The land comes and goes.
public sealed partial class GuildTerritoryCityManager
{
    const int Whole = 100, BuildingPercent = 50, HeartBeat = 1000;
    const float StepShare = 0.49f;

    static object?[] Place => [SceneDefine.SCENE_ID_GUILDTERRITORY];

    /// <summary>Shows the land as the servers have just told it.</summary>
    public void GOInGuildTerritory(GuildTerritoryInfoData data, Action? load_fininsh)
    {
        if (SceneManager.Instance.SceneId == SceneDefine.SCENE_ID_GUILDTERRITORY)
        {
            Renew(data, load_fininsh);
            return;
        }
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, Place);
        DoCleanLastTerritoryScene();
        (m_territoryData, m_loadFinishFun) = (data, load_fininsh);
        PopWindowManager.Instance.MakeRoomForPlace();
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_GUILDTERRITORY,
            _ => UICenterManager.Instance.changeMainUI(UIDefine.UITYPE_WNDUI_GUILDTERRITORY, () => showTerritorys(Progress(BuildingPercent))),
            Progress(0), destroycurrent: true, realseOnSceneChange: true);
    }

    public void QuitFormGuildTerritory() => WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);

    /// <summary>The scene goes, with all that stands in it.</summary>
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
        Stop(ref m_schedulerHandle);
        Stop(ref m_schedulerHeartHandle);
        ClearTerritorys();
        CameraManager.Instance.clearAllAction();
        if (m_cameraTag.Exists()) m_cameraTag.Destroy();
        (m_territoryfrom, m_facilityposfrom, m_areaheightform, m_cameraTag, m_touch) = (null, null, null, null, null);
        (m_loadFinishFun, m_processFun) = (null, null);
    }

    /// <summary>On the land, or on the way there, the news takes the place of what was known.</summary>
    void Renew(GuildTerritoryInfoData data, Action? load_fininsh)
    {
        m_territoryData = data;
        m_loadFinishFun += load_fininsh;
        if (m_territoryfrom is null) return;
        PopWindowManager.Instance.hideAll();
        SetOnNoChooseTerritory();
        ClearTerritorys();
        InitTerritorys();
        startTimer();
    }

    void showTerritorys(Action<int> process)
    {
        m_processFun = process;
        m_territoryfrom = SceneManager.Instance.m_templateRoot!;
        m_facilityposfrom = m_territoryfrom.Child("facilitypos");
        m_areaheightform = m_territoryfrom.Child("AreaHeight");
        m_territoryPlane = new Plane(Vector3.UnitY, -m_areaheightform.Position.Y);
        PlaceCameraTag();
        var floor = m_territoryfrom.Child("floor");
        floor.Active = true;
        m_territoryfloor = floor.GetOrAdd<GuildTerritoryFloor>();
        m_choosefloor = m_territoryfrom.Child("ChooseArea").GetOrAdd<GuildTerritoryFloorChoose>();
        m_choosefloor.Init();
        m_territoryfloor.InitFloor();
        InitTerritorys();
        startTimer();
    }

    void PlaceCameraTag()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        m_cameraTag = new Node("CameraTag", camera.Node) { Position = GroundUnder(camera.View.Size / 2) };
        m_cameraTagDir = m_cameraTag.Position - camera.Node.Position;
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

    void startTimer()
    {
        if (m_schedulerHandle == 0) m_schedulerHandle = Global.schedulerMgr.register(onLoadBuildingUpdate, 0, notpause: true);
    }

    /// <summary>Every frame until all that stands there has come.</summary>
    void onLoadBuildingUpdate(int elapsed, int now)
    {
        var percent = updateInitPercent();
        m_processFun?.Invoke(percent);
        if (percent < Whole) return;
        Stop(ref m_schedulerHandle);
        OnBuildingCityFin();
        var finished = m_loadFinishFun;
        m_loadFinishFun = null;
        finished?.Invoke();
        LoadingManager.Instance.HideLoadingTransfer();
    }

    int updateInitPercent() => m_territorys.Count == 0 ? Whole : m_territorys.Count(static plot => plot.IsFinishedLoad) * Whole / m_territorys.Count;

    void OnBuildingCityFin()
    {
        LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE, Place);
        if (UICenterManager.Instance.p_territoryUI is GuildTerritoryUI screen)
        {
            screen.SetData();
            m_touch = screen.GetTouchUI();
        }
        CameraManager.Instance.startEffects(0);
        m_isinTerritoryScene = true;
        if (m_schedulerHeartHandle == 0) m_schedulerHeartHandle = Global.schedulerMgr.register(onTimeUpdate, HeartBeat, notpause: false);
        // Signs stand where the camera has been until now.
        CameraManager.Instance.OnCameraChange();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_GUILDTERRITORY);
    }

    /// <summary>What others do on the land comes with the answers of the servers.</summary>
    static void onTimeUpdate(int interval, int now)
    {
        GuildTerritoryManager.Instance.LookForLostPlots();
        if (!Global.httpClietnMgr.IsWaiting) Global.httpClietnMgr.ForceHeartBeat();
    }

    static Action<int> Progress(int start) => percent => LoadingManager.Instance.setPercent(start + (int)(percent * StepShare));

    static void Stop(ref int job)
    {
        if (job != 0) Global.schedulerMgr.unregister(job);
        job = 0;
    }
}
