namespace Client;

/// <summary>Loads and releases assets for the lower layers, which access it through <see cref="GameInterface.sceneAssetMgr"/>.</summary>
public interface IAssetLoaderManager
{
    /// <summary>
    /// Releases one reference to the object that was loaded from a path. If several objects were loaded from this path, releases the first one.
    /// </summary>
    void release(string path);

    void release(object? asset);

    void getResourceInterface(string path, Action<object?> loaded);

    /// <param name="loaded">Receives one entry per path. The entry of an asset that does not exist is null.</param>
    void getResourcesInterface(string[] paths, Action<object?[]> loaded);

    /// <summary>
    /// Whether there is an asset at a path. Callers check this first if the asset may be missing, since a request for a missing asset may never be
    /// answered.
    /// </summary>
    bool hasResource(string path);

    /// <summary>Loads an asset synchronously. Returns null if it does not exist.</summary>
    object? getResourceDirectly(string path);

    /// <summary>Opens a scene, which the caller does not have to release. This default implementation opens the scene immediately.</summary>
    /// <param name="loaded">Called when the scene is ready.</param>
    void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetManager.AssetType type = AssetManager.AssetType.SCENE)
    {
        SceneFiles.Open(FileUtils.getFilePathWithoutExtention(resourceName));
        loaded?.Invoke();
    }

    /// <summary>Releases all assets that were only needed for the scene that is being left.</summary>
    void purgeCached() { }
}
