using System.Collections;
using SceneMapType = Client.SceneDefine.SceneMapType;

namespace Client;

/// <summary>
/// Changes the place that is shown: the level, and the map in it. A change may begin while another one is under way; the
/// newest counts, and of the others nothing stays and nobody hears.
/// </summary>
public sealed partial class SceneManager : BaseManager<SceneManager>
{
    const int START_LOAD_PROCESS_PERCENT = 1;
    const int FILE_LOADED_PROCESS_PERCENT = 50;
    const int CLEAR_PERCENT = 80;
    const int Done = 100;

    sealed record Change(int SceneId, string Path, string Template, Action<bool>? Finish, Action<int>? Process, bool Destroys, bool Releases);

    readonly Dictionary<int, BaseScene> m_allScenes = [];
    BaseScene? m_currentScene;
    Change? m_change;
    /// <summary>What stands now, while <see cref="p_mapType"/> says what comes.</summary>
    SceneMapType standing = SceneMapType.NULL;
    int levelsUnderWay;
    bool isLevelNew;
    bool isMasked;

    public SceneManager() => GamePerformance.Instance.OnPerformanceChangeCall = onPerformanceChange;

    /// <summary>The place that is shown, or comes; 0 before the first change.</summary>
    public int SceneId { get; private set; }

    /// <summary>The last step of the map's path.</summary>
    public string SceneName { get; private set; } = "";

    public SceneMapType p_mapType { get; set; } = SceneMapType.NULL;

    public bool P_IsInMainCity => SceneId == SceneDefine.SCENE_ID_MAINCITY;

    /// <summary>The top of the map.</summary>
    public Node? m_root { get; private set; }

    /// <summary>The top of the map's settings, with its light, cameras and named places.</summary>
    public Node? m_templateRoot { get; private set; }

    public MapSceneSettings? m_mapDetail { get; private set; }

    public bool getIsInBattleScene() => p_mapType == SceneMapType.BATTLE;

    /// <summary>Shows the place of a row of the maps and calls back when it stands.</summary>
    /// <param name="process">Takes the percentage that is done; without it the loading screen shows.</param>
    /// <param name="destroycurrent">The places that stand give way; else they wait, hidden.</param>
    /// <param name="realseOnSceneChange">Lets go what belongs to the current place: heads, effects, sounds, assets.</param>
    public void showScene(int sceneId, Action<bool>? load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange)
    {
        GuideManager.Instance.onBeforeChangeScene();
        SmallTipsManager.Instance.OnChangeSceneStart();
        var row = map_proto.Instance.FindById(sceneId);
        showSceneNoTable(sceneId, row?.path ?? "", row?.prefabName ?? "", load_fininsh, process, destroycurrent, realseOnSceneChange);
    }

    /// <summary>The same for a place without a row, such as the login.</summary>
    public void showSceneNoTable(int sceneId, string resPath, string prefabName, Action<bool>? load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange) =>
        GameStart.Instance.StartCoroutine(Run(new Change(sceneId, resPath, prefabName, load_fininsh, process, destroycurrent, realseOnSceneChange)));

    /// <summary>Makes a place ready and leaves it hidden.</summary>
    [ForScripts] public void preLoadScene(int sceneId, Action? fincall) => Hold(sceneId).preLoad(fincall, null, needDisable: true);

    /// <summary>Plays an animation of the map by its row.</summary>
    public void playMapAnim(int animId, Action? fincall)
    {
        if (m_currentScene is { } scene) scene.playMapAnim(animId, fincall);
        else fincall?.Invoke();
    }

    /// <summary>Each step ends here when another change has begun meanwhile.</summary>
    IEnumerator Run(Change change)
    {
        Begin(change);
        yield return null;
        if (change != m_change) yield break;
        Leave(change);
        var isLogin = change.SceneId == SceneDefine.SCENE_ID_LOGIN;
        if (change is { Destroys: true, Releases: true }) LoadLevel(change, isLogin ? change.Path : SceneDefine.NORMAL_SCENE_PATH);
        // A level that an earlier change has asked for still comes, and clears the world when it does.
        while (levelsUnderWay > 0)
        {
            yield return null;
            if (change != m_change) yield break;
        }
        ModelCacheManager.Instance.checkAllCatchModels();
        ClearUp();
        Report(change, CLEAR_PERCENT);
        if (isLogin)
        {
            Finish(change);
            yield break;
        }
        while (isLevelNew)
        {
            if (CameraManager.MainCamera is { } camera)
            {
                isLevelNew = false;
                CameraManager.Instance.setWorldCamera(camera, cullingUI: !P_IsInMainCity);
                break;
            }
            yield return null;
            if (change != m_change) yield break;
        }
        var scene = m_currentScene = Hold(change.SceneId);
        scene.showScene(() => OnMapReady(change, scene), null, autoRelease: true);
    }

    /// <summary>The place before was most of what there is. A collection that leaves no gaps takes a moment, for which only a player has a loading screen.</summary>
    static void ClearUp()
    {
        var graphics = World.Current.Service<Graphics>();
        if (graphics.IsSeen) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        else GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        graphics.ClearUp();
    }

    void Begin(Change change)
    {
        m_change = change;
        SceneId = change.SceneId;
        // The login comes before the tables.
        var row = SceneId == SceneDefine.SCENE_ID_LOGIN ? null : map_proto.Instance.FindById(SceneId);
        p_mapType = (SceneMapType?)row?.maptype ?? SceneMapType.NULL;
        if (row is not null) SoundManager.Instance.PrepareMusic(row.pre_music, row.music);
        if (change.Process is not null) return;
        isMasked = true;
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, row is null ? null : [SceneId]);
    }

    void LoadLevel(Change change, string path)
    {
        Report(change, START_LOAD_PROCESS_PERCENT);
        levelsUnderWay++;
        GameInterface.sceneAssetMgr!.showSceneAutoRelease(path + ResourceManager.SceneEnding, () =>
        {
            levelsUnderWay--;
            // The login has no camera of its own.
            isLevelNew = path == SceneDefine.NORMAL_SCENE_PATH;
        }, part => Report(change, (int)(part * FILE_LOADED_PROCESS_PERCENT)));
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
        change.Process?.Invoke(Done);
        m_change = null;
        standing = p_mapType;
        initSceneAfterLoad(change.SceneId);
        change.Finish?.Invoke(true);
    }

    void Report(Change change, int percent)
    {
        if (change != m_change) return;
        if (change.Process is { } process) process(percent);
        else LoadingManager.Instance.setPercent(percent);
    }

    BaseScene Hold(int sceneId)
    {
        if (!m_allScenes.TryGetValue(sceneId, out var scene)) m_allScenes[sceneId] = scene = new BaseScene(sceneId);
        return scene;
    }
}
