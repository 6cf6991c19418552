namespace Client;

public sealed partial class AssetManager
{
    public enum CacheType { TYPE_WND, TYPE_SCENE, TYPE_CREATURE }

    readonly record struct CacheAsset(CacheType type, ObjInfo objInfo);

    readonly int CACHED_SCENE_NUM = 2;
    readonly int CACHED_WND_NUM = 1;
    readonly int CACHED_CREATURE_NUM = 5;
    readonly Dictionary<CacheType, List<CacheAsset>> m_cachedGo = [];

    /// <summary>The next clearing of the scene releases the asset.</summary>
    public void AutoReleaseOnLoad(object? asset)
    {
        if (asset is not null && m_resourceDict.TryGetValue(asset, out var info)) info.AutoReleaseOnLoad = true;
    }

    /// <summary>Releases all that was only for the scene that goes.</summary>
    public void purgeCached()
    {
        foreach (var info in m_resourceDict.Values.Where(info => info.AutoReleaseOnLoad).ToArray())
        {
            while (info.count > 0) Release(info);
        }
    }

    /// <summary>Keeps an asset over changes of the scene, in place of the oldest one of its kind when there are too many.</summary>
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
        // One that is kept again is the newest, and takes one place only.
        kept.RemoveAll(other => other.objInfo == info);
        if (kept.Count >= limit)
        {
            kept[0].objInfo.AutoReleaseOnLoad = true;
            kept.RemoveAt(0);
        }
        kept.Add(new CacheAsset(aType, info));
    }
}
