using System.Collections;
using SceneMapType = Client.SceneDefine.SceneMapType;

namespace Client;

/// <summary>
/// Changes the current scene, which consists of a level (the basic nodes, such as the camera) and a map. If a new change starts before the previous
/// one has finished, the previous one is cancelled, and its callback is not called.
/// </summary>
public sealed partial class SceneManager : BaseManager<SceneManager>
{
    const int START_LOAD_PROCESS_PERCENT = 1;
    const int FILE_LOADED_PROCESS_PERCENT = 50;
    const int CLEAR_PERCENT = 80;
    const int DonePercent = 100;

    sealed record Change(int SceneId, string Path, string Template, Action<bool>? Finish, Action<int>? OnProgress, bool DestroysScenes, bool ReleasesServices);

    readonly Dictionary<int, BaseScene> m_allScenes = [];
    readonly Dictionary<SceneMapType, Action> leaveActions = [];
    BaseScene? m_currentScene;
    Change? m_change;
    /// <summary>The type of the current scene. During a change, <see cref="p_mapType"/> is already the type of the next one.</summary>
    SceneMapType currentType = SceneMapType.NULL;
    int loadingLevels;
    bool isAwaitingCamera;
    bool isMasked;

    public SceneManager() => GamePerformance.Instance.OnPerformanceChangeCall = onPerformanceChange;

    /// <summary>The ID of the current scene. While the scene is changing, this is already the ID of the next one. 0 before the first scene.</summary>
    public int SceneId { get; private set; }

    public string SceneName { get; private set; } = "";

    public SceneMapType p_mapType { get; set; } = SceneMapType.NULL;

    public bool P_IsInMainCity => SceneId == SceneDefine.SCENE_ID_MAINCITY;

    public Node? m_root { get; private set; }

    /// <summary>The root of the map's settings, with its light, cameras and named positions.</summary>
    public Node? m_templateRoot { get; private set; }

    public MapSceneSettings? m_mapDetail { get; private set; }

    public bool getIsInBattleScene() => p_mapType == SceneMapType.BATTLE;

    /// <summary>Shows a scene from the map table and calls back when it is ready.</summary>
    /// <param name="process">Receives the progress in percent. If null, the loading screen shows it.</param>
    /// <param name="destroycurrent">Whether existing scenes are destroyed. Otherwise they are hidden.</param>
    /// <param name="realseOnSceneChange">Whether everything that belongs to the current scene is released: name tags, effects, sounds and assets.</param>
    public void showScene(int sceneId, Action<bool>? load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange)
    {
        GuideManager.Instance.onBeforeChangeScene();
        SmallTipsManager.Instance.OnChangeSceneStart();
        var row = map_proto.Instance.FindById(sceneId);
        showSceneNoTable(sceneId, row?.path ?? "", row?.prefabName ?? "", load_fininsh, process, destroycurrent, realseOnSceneChange);
    }

    /// <summary>Shows a scene that is not in the map table, such as the login.</summary>
    public void showSceneNoTable(int sceneId, string resPath, string prefabName, Action<bool>? load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange) =>
        GameStart.Instance.StartCoroutine(Run(new Change(sceneId, resPath, prefabName, load_fininsh, process, destroycurrent, realseOnSceneChange)));

    [ForScripts] public void preLoadScene(int sceneId, Action? fincall) => GetOrAddScene(sceneId).preLoad(fincall, null, needDisable: true);

    /// <param name="animId">The ID of a row in map_action_proto.</param>
    public void playMapAnim(int animId, Action? fincall)
    {
        if (m_currentScene is { } scene) scene.playMapAnim(animId, fincall);
        else fincall?.Invoke();
    }

    /// <summary>Runs a change of scene step by step. Stops after any step if another change has started.</summary>
    IEnumerator Run(Change change)
    {
        Begin(change);
        yield return null;
        if (change != m_change) yield break;
        LeaveScene(change);
        var isLogin = change.SceneId == SceneDefine.SCENE_ID_LOGIN;
        if (change is { DestroysScenes: true, ReleasesServices: true }) LoadLevel(change, isLogin ? change.Path : SceneDefine.NORMAL_SCENE_PATH);
        // Earlier changes of scene may have requested levels that are still loading. Each level clears the world once it has loaded, so this change
        // must wait for all of them.
        while (loadingLevels > 0)
        {
            yield return null;
            if (change != m_change) yield break;
        }
        ModelCacheManager.Instance.checkAllCatchModels();
        CleanUp();
        Report(change, CLEAR_PERCENT);
        if (isLogin)
        {
            Finish(change);
            yield break;
        }
        while (isAwaitingCamera)
        {
            if (CameraManager.MainCamera is { } camera)
            {
                isAwaitingCamera = false;
                CameraManager.Instance.setWorldCamera(camera, cullingUI: !P_IsInMainCity);
                break;
            }
            yield return null;
            if (change != m_change) yield break;
        }
        var scene = m_currentScene = GetOrAddScene(change.SceneId);
        scene.showScene(() => OnMapReady(change, scene), null, autoRelease: true);
    }

    /// <summary>
    /// Frees the memory of the previous scene. If the game has a window, also compacts the memory. This takes a moment, but the loading screen hides
    /// it.
    /// </summary>
    static void CleanUp()
    {
        var graphics = World.Current.Service<Graphics>();
        if (graphics.HasWindow) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        else GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        graphics.CleanUp();
    }

    void Begin(Change change)
    {
        m_change = change;
        SceneId = change.SceneId;
        // Does not look up the login in the map table, since the login appears before the tables are loaded.
        var row = SceneId == SceneDefine.SCENE_ID_LOGIN ? null : map_proto.Instance.FindById(SceneId);
        p_mapType = (SceneMapType?)row?.maptype ?? SceneMapType.NULL;
        if (row is not null) SoundManager.Instance.PrepareMusic(row.pre_music, row.music);
        if (change.OnProgress is not null) return;
        isMasked = true;
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, row is null ? null : [SceneId]);
    }

    void LoadLevel(Change change, string path)
    {
        Report(change, START_LOAD_PROCESS_PERCENT);
        loadingLevels++;
        GameInterface.sceneAssetMgr!.showSceneAutoRelease(path + ResourceManager.SceneExtension, () =>
        {
            loadingLevels--;
            // The scene change must wait for the new level's camera. The login's level has no camera, and is the only level with a different path.
            isAwaitingCamera = path == SceneDefine.NORMAL_SCENE_PATH;
        }, progress => Report(change, (int)(progress * FILE_LOADED_PROCESS_PERCENT)));
    }

    void OnMapReady(Change change, BaseScene scene)
    {
        if (change != m_change)
        {
            if (scene != m_currentScene) scene.setEnable(false);
            return;
        }
        foreach (var held in m_allScenes.Values) held.setEnable(held == scene);
        (m_root, m_templateRoot) = (scene.p_rootGo, scene.p_templateGo);
        Finish(change);
    }

    void Finish(Change change)
    {
        if (isMasked) LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE);
        isMasked = false;
        change.OnProgress?.Invoke(DonePercent);
        m_change = null;
        currentType = p_mapType;
        initSceneAfterLoad(change.SceneId);
        change.Finish?.Invoke(true);
    }

    void Report(Change change, int percent)
    {
        if (change != m_change) return;
        if (change.OnProgress is { } process) process(percent);
        else LoadingManager.Instance.setPercent(percent);
    }

    BaseScene GetOrAddScene(int sceneId)
    {
        if (!m_allScenes.TryGetValue(sceneId, out var scene)) m_allScenes[sceneId] = scene = new BaseScene(sceneId);
        return scene;
    }

    void LeaveScene(Change change)
    {
        CutSceneManager.Instance.stopCutScene();
        LeaveCurrentMap();
        m_currentScene = null;
        m_root = m_templateRoot = null;
        m_mapDetail = null;
        SceneName = change.Path[(change.Path.LastIndexOf('/') + 1)..];
        m_argStack.Clear();
        if (change.DestroysScenes)
        {
            foreach (var scene in m_allScenes.Values) scene.Destroy();
            m_allScenes.Clear();
        }
        if (change.ReleasesServices) ReleaseServices();
    }

    /// <summary>Sets what to do before a map of this type is removed. Called by the managers that fill these maps.</summary>
    public void SetLeaveAction(SceneMapType type, Action leave) => leaveActions[type] = leave;

    void LeaveCurrentMap()
    {
        leaveActions.GetValueOrDefault(currentType)?.Invoke();
        currentType = SceneMapType.NULL;
    }

    static void ReleaseServices()
    {
        UICenterManager.Instance.onSceneClear();
        FlyWordManager.Instance.clearOnChangeScene();
        CameraManager.Instance.onSceneLeave();
        HeadManager.Instance.disposeAll();
        EffectManager.Instance.onSceneLoadClear();
        SoundManager.Instance.onSceneClear();
        GameInterface.sceneAssetMgr!.purgeCached();
        CommandBufferShadowManager.Instance.ClearAllShaodw();
        AnimationInstancingManager.Instance.ClearAnimation();
    }
}
