namespace Client;

public sealed partial class AssetManager
{
    public enum CacheType { TYPE_WND, TYPE_SCENE, TYPE_CREATURE }

    readonly record struct CacheAsset(CacheType type, ObjInfo objInfo);

    readonly int CACHED_SCENE_NUM = 2;
    readonly int CACHED_WND_NUM = 1;
    readonly int CACHED_CREATURE_NUM = 5;
    readonly Dictionary<CacheType, List<CacheAsset>> m_cachedGo = [];

    /// <summary>Marks an asset for release at the next change of the scene.</summary>
    public void AutoReleaseOnLoad(object? asset)
    {
        if (asset is not null && m_resourceDict.TryGetValue(asset, out var info)) info.AutoReleaseOnLoad = true;
    }

    /// <summary>Releases all assets that were only needed for the scene that is being left.</summary>
    public void purgeCached()
    {
        foreach (var info in m_resourceDict.Values.Where(info => info.AutoReleaseOnLoad).ToArray())
        {
            while (info.count > 0) Release(info);
        }
    }

    /// <summary>Keeps an asset when the scene changes. If there are too many of its type, the oldest one is no longer kept.</summary>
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
}
