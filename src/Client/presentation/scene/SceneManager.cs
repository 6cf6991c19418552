using SceneMapType = Client.SceneDefine.SceneMapType;

namespace Client;

/// <summary>Changes the level and the map in it. Maps have no nodes yet: a change to one is over at once.</summary>
public sealed class SceneManager : BaseManager<SceneManager>
{
    readonly List<Mood> m_argStack = [];

    /// <summary>The place that is shown; 0 before the first change.</summary>
    public int SceneId { get; private set; }

    /// <summary>The last step of the map's path.</summary>
    public string SceneName { get; private set; } = "";

    public SceneMapType p_mapType { get; set; } = SceneMapType.NULL;

    public bool P_IsInMainCity => SceneId == SceneDefine.SCENE_ID_MAINCITY;

    /// <summary>The top of the map.</summary>
    public Node? m_root { get; private set; }

    /// <summary>The top of the map's settings, with its light, cameras and named places.</summary>
    public Node? m_templateRoot { get; private set; }

    public bool getIsInBattleScene() => p_mapType == SceneMapType.BATTLE;

    /// <summary>Shows the place of a row of the maps and calls back when it stands.</summary>
    /// <param name="process">Takes the percentage that is done; without it the loading screen shows.</param>
    /// <param name="destroycurrent">The places that stand give way; else they wait, hidden.</param>
    /// <param name="realseOnSceneChange">Lets go what belongs to the current place: heads, effects, sounds, assets.</param>
    public void showScene(int sceneId, Action<bool> load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange)
    {
        SceneId = sceneId;
        p_mapType = map_proto.Instance.Find($"{sceneId}") is { } row ? (SceneMapType)row.maptype : SceneMapType.NULL;
        process?.Invoke(100);
        load_fininsh(true);
    }

    /// <summary>Brings in a level, in place of the current one or beside it, and calls back when it stands.</summary>
    /// <param name="prefabName">The template of the map in the level; empty for one without a map.</param>
    /// <param name="process">Takes the percentage that is done.</param>
    /// <param name="realseOnSceneChange">Lets go what was loaded for the current level only.</param>
    public void showSceneNoTable(int sceneId, string resPath, string prefabName, Action<bool> load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange)
    {
        if (realseOnSceneChange) Global.assetMgr.purgeCached();
        Global.assetMgr.showSceneAutoRelease(resPath + ResourceManager.SceneEnding, () =>
        {
            SceneId = sceneId;
            load_fininsh(true);
        }, part => process?.Invoke((int)(part * 100)), destroycurrent ? AssetManager.AssetType.SCENE : AssetManager.AssetType.SCENE_ADDITIVE);
    }

    /// <summary>Makes a place ready and leaves it hidden.</summary>
    public void preLoadScene(int sceneId, Action? fincall) => fincall?.Invoke();

    public void initSceneAfterLoad(int SceneId) { }

    /// <summary>Puts the camera back to where the map has it.</summary>
    public void ReSetSceneCameraPos() { }

    /// <summary>Light and air of a place that is shown for a while over the current one.</summary>
    public void pushRender(Mood mood)
    {
        m_argStack.Add(mood);
        World.Current.Service<Surroundings>().Mood = mood;
    }

    public void popRender()
    {
        if (m_argStack.Count > 0) m_argStack.RemoveAt(m_argStack.Count - 1);
        if (m_argStack.Count > 0) World.Current.Service<Surroundings>().Mood = m_argStack[^1];
    }

    /// <summary>Plays an animation of the map by its row.</summary>
    public void playMapAnim(int animId, Action? fincall) => fincall?.Invoke();

    public void setCurrentSceneShow(bool show)
    {
        m_templateRoot?.Active = show;
        m_root?.Active = show;
    }
}
