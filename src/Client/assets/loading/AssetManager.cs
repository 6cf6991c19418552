namespace Client;

/// <summary>
/// Loads assets by path and counts their references. Each loaded asset must be released once, by object or by path. The last release frees the asset
/// and its bundles.
/// </summary>
public sealed class AssetManager : WoxComponent, IAssetLoaderManager
{
    public enum AssetType
    {
        /// <summary>An asset that is read as soon as its bundles are ready, in the same frame.</summary>
        NORMAL_ASSET,
        /// <summary>An asset that is read at least one frame after its bundles are ready.</summary>
        NORMAL_ASSET_ASYNC,
        SCENE,
        SCENE_ADDITIVE,
    }

    public enum CacheType { TYPE_WND, TYPE_SCENE, TYPE_CREATURE }

    readonly record struct CacheAsset(CacheType type, ObjInfo objInfo);

    static AssetManager? m_instance;
    static AssetLoader? m_assetLoader;
    static readonly Dictionary<object, ObjInfo> m_resourceDict = new(ReferenceEqualityComparer.Instance);

    readonly int CACHED_SCENE_NUM = 2;
    readonly int CACHED_WND_NUM = 1;
    readonly int CACHED_CREATURE_NUM = 5;
    readonly Dictionary<CacheType, List<CacheAsset>> m_cachedGo = [];

    public static AssetManager Instance => m_instance!;
    public static AssetLoader Loader => m_assetLoader!;

    public static IReadOnlyDictionary<object, ObjInfo> AssetsInUse => m_resourceDict;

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
    /// <param name="isAutoRelease">Whether the asset is released automatically when the scene changes.</param>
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
            RegisterAssets(work!, isAutoRelease);
            loaded?.Invoke(assets);
        }, progress, type);
    }

    public void getResourceInterface(string path, Action<object?> loaded) => getResource(path, loaded, type: AssetType.NORMAL_ASSET_ASYNC);

    public void getResourcesInterface(string[] paths, Action<object?[]> loaded)
    {
        LoaderWork? work = null;
        work = Loader.loadAssets(paths, _ =>
        {
            RegisterAssets(work!, isAutoRelease: false);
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

    /// <summary>Loads a template and creates a node from it. Releasing the node also destroys it.</summary>
    public void getInstance(string resourceName, Action<string, Node?>? loaded, Action<float>? progress = null, AssetType type = AssetType.NORMAL_ASSET) =>
        Loader.loadAsset(resourceName, template =>
        {
            var clone = (template as Template)?.Create();
            if (clone is not null) addObjInfo(clone, resourceName, true, false);
            loaded?.Invoke(resourceName, clone);
        }, progress, type);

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

    public void getWebLoadDetail(out uint downsize, out uint fullsize) => (downsize, fullsize) = (Loader.WebLoadedSize, Loader.WebNeedLoadSize);

    public void AutoReleaseOnLoad(object? asset)
    {
        if (asset is not null && m_resourceDict.TryGetValue(asset, out var info)) info.AutoReleaseOnLoad = true;
    }

    public void purgeCached()
    {
        foreach (var info in m_resourceDict.Values.Where(info => info.AutoReleaseOnLoad).ToArray())
        {
            while (info.count > 0) Release(info);
        }
    }

    /// <summary>
    /// Keeps an asset in memory when the scene changes. The number of kept assets is limited for each type. Above the limit, the oldest asset of the
    /// type is released with the next change of the scene.
    /// </summary>
    public void pushCachedOnScene(CacheType aType, object? asset)
    {
        var limit = aType switch
        {
            CacheType.TYPE_WND => CACHED_WND_NUM,
            CacheType.TYPE_SCENE => CACHED_SCENE_NUM,
            CacheType.TYPE_CREATURE => CACHED_CREATURE_NUM,
            _ => 0,
        };
        if (limit == 0 || asset is null || !m_resourceDict.TryGetValue(asset, out var info)) return;
        info.AutoReleaseOnLoad = false;
        if (!m_cachedGo.TryGetValue(aType, out var kept)) m_cachedGo[aType] = kept = [];
        // Removes the asset's earlier entry, since an asset that is added again becomes the newest.
        kept.RemoveAll(other => other.objInfo == info);
        if (kept.Count >= limit)
        {
            kept[0].objInfo.AutoReleaseOnLoad = true;
            kept.RemoveAt(0);
        }
        kept.Add(new CacheAsset(aType, info));
    }

    static void RegisterAssets(LoaderWork work, bool isAutoRelease)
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
        var taken = info.RemoveReference(path);
        if (info.count == 0)
        {
            m_resourceDict.Remove(info.obj);
            if (info.IsInstance) ((Node)info.obj).Destroy();
        }
        Loader.release(taken, true);
    }
}
