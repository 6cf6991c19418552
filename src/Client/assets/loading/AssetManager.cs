namespace Client;

/// <summary>
/// Loads assets by path and counts their references. Each loaded asset must be released once, by object or by path. The last release frees the asset
/// and its bundles.
/// </summary>
public sealed partial class AssetManager : WoxComponent, IAssetLoaderManager
{
    public enum AssetType
    {
        /// <summary>An asset that is read in the same frame in which its bundles are ready.</summary>
        NORMAL_ASSET,
        /// <summary>An asset that is read in a later frame than the one in which its bundles are ready.</summary>
        NORMAL_ASSET_ASYNC,
        SCENE,
        SCENE_ADDITIVE,
    }

    static AssetManager? m_instance;
    static AssetLoader? m_assetLoader;
    static readonly Dictionary<object, ObjInfo> m_resourceDict = new(ReferenceEqualityComparer.Instance);

    public static AssetManager Instance => m_instance!;
    public static AssetLoader Loader => m_assetLoader!;

    /// <summary>All assets in use, by object.</summary>
    public static IReadOnlyDictionary<object, ObjInfo> HandedOut => m_resourceDict;

    protected override void onCreated()
    {
        m_instance = this;
        m_resourceDict.Clear();
        Global.assetMgr = this;
        Global.resouceMgr = ResourceManager.Instance;
        GameInterface.sceneAssetMgr = this;
        m_assetLoader = Node.Add<AssetLoader>();
    }

    /// <param name="loaded">Called in a later frame, with null if there is no such asset.</param>
    /// <param name="isAutoRelease">Whether the next change of the scene releases the asset.</param>
    public void getResource(string resourceName, Action<object?>? loaded, Action<float>? progress = null, bool isAutoRelease = false, AssetType type = AssetType.NORMAL_ASSET) =>
        Loader.loadAsset(resourceName, asset =>
        {
            if (asset is not null) addObjInfo(asset, resourceName, false, isAutoRelease);
            loaded?.Invoke(asset);
        }, progress, type);

    /// <param name="loaded">Called once, when all assets are loaded. Those that could not be loaded are left out.</param>
    public void getResources(string[] resourceNames, Action<object[]>? loaded, Action<float>? progress = null, bool isAutoRelease = false, AssetType type = AssetType.NORMAL_ASSET)
    {
        LoaderWork? work = null;
        work = Loader.loadAssets(resourceNames, assets =>
        {
            HandOut(work!, isAutoRelease);
            loaded?.Invoke(assets);
        }, progress, type);
    }

    public void getResourceInterface(string path, Action<object?> loaded) => getResource(path, loaded, type: AssetType.NORMAL_ASSET_ASYNC);

    public void getResourcesInterface(string[] paths, Action<object?[]> loaded)
    {
        LoaderWork? work = null;
        work = Loader.loadAssets(paths, _ =>
        {
            HandOut(work!, isAutoRelease: false);
            loaded([.. work!.resource.Select(resource => resource.Asset)]);
        }, null, AssetType.NORMAL_ASSET_ASYNC);
    }

    public bool hasResource(string path) => ResourceManager.Instance.checkBundleExistByResName(path);

    public object? getResourceDirectly(string resourceName)
    {
        var asset = Loader.loadAssetDirectly(resourceName);
        if (asset is not null) addObjInfo(asset, resourceName, false, false);
        return asset;
    }

    /// <summary>Loads a template and creates a node from it, which is destroyed when it is released.</summary>
    public void getInstance(string resourceName, Action<string, Node?>? loaded, Action<float>? progress = null, AssetType type = AssetType.NORMAL_ASSET) =>
        Loader.loadAsset(resourceName, template =>
        {
            var clone = (template as Template)?.Create();
            if (clone is not null) addObjInfo(clone, resourceName, true, false);
            loaded?.Invoke(resourceName, clone);
        }, progress, type);

    /// <summary>Changes to a scene, which the caller need not release.</summary>
    public void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetType type = AssetType.SCENE) =>
        Loader.loadAsset(resourceName, _ =>
        {
            Loader.release(resourceName, false);
            loaded?.Invoke();
        }, progress, type);

    public void release(object? asset)
    {
        if (asset is not null && m_resourceDict.TryGetValue(asset, out var info)) Release(info);
    }

    public void release(string resourceName)
    {
        if (m_resourceDict.Values.FirstOrDefault(info => info.Has(resourceName)) is { } found) Release(found, resourceName);
    }

    public int getLoadStatu() => Loader.Statu;

    /// <summary>Returns the progress of the current bundle downloads, in bytes.</summary>
    public void getWebLoadDetail(out uint downsize, out uint fullsize) => (downsize, fullsize) = (Loader.WebLoadedSize, Loader.WebNeedLoadSize);

    static void HandOut(LoaderWork work, bool isAutoRelease)
    {
        foreach (var resource in work.resource)
        {
            if (resource.Asset is { } asset) addObjInfo(asset, resource.loadPath, false, isAutoRelease);
        }
    }

    static void addObjInfo(object obj, string resourceName, bool isInstance, bool isAutoRelease)
    {
        if (!m_resourceDict.TryGetValue(obj, out var info))
            m_resourceDict[obj] = info = new ObjInfo(resourceName, isInstance, obj) { AutoReleaseOnLoad = isAutoRelease };
        info.Add(resourceName);
    }

    static void Release(ObjInfo info, string? path = null)
    {
        var taken = info.Take(path);
        if (info.count == 0)
        {
            m_resourceDict.Remove(info.obj);
            if (info.IsInstance) ((Node)info.obj).Destroy();
        }
        Loader.release(taken, true);
    }
}
