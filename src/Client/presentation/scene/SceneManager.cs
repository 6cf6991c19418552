namespace Client;

/// <summary>Changes the level.</summary>
public sealed class SceneManager : BaseManager<SceneManager>
{
    /// <summary>The level that is shown; 0 before the first change.</summary>
    public int SceneId { get; private set; }

    /// <summary>The level is a battlefield.</summary>
    public bool IsInBattleScene { get; set; }

    public bool getIsInBattleScene() => IsInBattleScene;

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
}
