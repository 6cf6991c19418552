namespace Client;

/// <summary>How the lower layers load and release assets; reached through <see cref="GameInterface.sceneAssetMgr"/>.</summary>
public interface IAssetLoaderManager
{
    /// <summary>Gives back one hand-out of the first object that was loaded from a path.</summary>
    void release(string path);

    /// <summary>Gives back one hand-out of an object.</summary>
    void release(object? asset);

    void getResourceInterface(string path, Action<object?> loaded);

    /// <param name="loaded">Gets one entry for each path; none where there is no such asset.</param>
    void getResourcesInterface(string[] paths, Action<object?[]> loaded);

    /// <summary>Whether there is an asset at a path. A request for one that is not there may never be answered.</summary>
    bool hasResource(string path);

    /// <summary>Loads within the call; none when there is no such asset.</summary>
    object? getResourceDirectly(string path);

    /// <summary>Changes to a level. It needs no release. Who has everything at hand adds its nodes at once.</summary>
    /// <param name="loaded">Called when it stands.</param>
    void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetManager.AssetType type = AssetManager.AssetType.SCENE)
    {
        SceneFiles.Open(FileUtils.getFilePathWithoutExtention(resourceName));
        loaded?.Invoke();
    }

    /// <summary>Releases all that was only for the scene that goes.</summary>
    void purgeCached() { }
}
