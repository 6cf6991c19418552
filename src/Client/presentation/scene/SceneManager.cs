using System.Collections;

namespace Client;

/// <summary>Changes the level.</summary>
public sealed class SceneManager : BaseManager<SceneManager>
{
    /// <summary>The level that is shown; 0 before the first change.</summary>
    public int SceneId { get; private set; }

    /// <summary>Replaces the level by another one, and calls back when that stands.</summary>
    public void showSceneNoTable(int sceneId, string resPath, string prefabName, Action<bool> load_fininsh, Action<int>? process, bool destroycurrent, bool realseOnSceneChange) =>
        GameStart.Instance.StartRoutine(Change(sceneId, resPath, load_fininsh, process, destroycurrent));

    IEnumerator Change(int sceneId, string path, Action<bool> finish, Action<int>? progress, bool isReplacing)
    {
        // The frame in progress still belongs to the old level.
        yield return null;
        if (isReplacing) World.Current.ClearScene();
        progress?.Invoke(50);
        Levels.Open(path);
        SceneId = sceneId;
        progress?.Invoke(100);
        finish(true);
    }
}
