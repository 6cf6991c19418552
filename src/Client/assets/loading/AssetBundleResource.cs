namespace Client;

public sealed class AssetBundleResource(string path, AssetManager.AssetType type) : BaseResource(path, type)
{
    readonly string mLoadName = ResourceManager.LoadNameOf(path);

    /// <summary>The bundle that contains the asset, followed by the bundles on which it depends.</summary>
    readonly List<ResourceManager.BundleInfo> m_bundles = [];

    readonly bool m_isSync = type == AssetManager.AssetType.NORMAL_ASSET_ASYNC;
    long? openedFrame;
    Task? m_preparation;

    public override void startLoad()
    {
        if (isDone || m_isLoading) return;
        m_isLoading = true;
        ResourceManager.Instance.getBundleByResName(m_path, m_bundles);
        for (var i = m_bundles.Count - 1; i >= 0; i--) m_bundles[i].obtBundle();
    }

    public override void updateLoad()
    {
        Errno = 0;
        WebDownLoadSize = 0;
        if (isDone || m_bundles.Count == 0 || !OpenBundles()) return;
        openedFrame ??= World.Current.Clock.Frame;
        if (m_isSync && openedFrame == World.Current.Clock.Frame) return;
        m_object ??= Read(m_bundles[0].Bundle!);
        if (IsPrepared(m_object)) onLoaded(m_object);
    }

    public override float getSelfProgress()
    {
        if (m_bundles.Count == 0) return 0;
        var bundles = m_bundles.Sum(bundle => bundle.getProgress()) / m_bundles.Count;
        return m_isSync ? bundles * 0.5f + (m_object is null ? 0 : 0.5f) : bundles;
    }

    public override object? directlyLoadDataSync()
    {
        startLoad();
        for (var i = m_bundles.Count - 1; i >= 0; i--)
        {
            if (!m_bundles[i].onUpdate()) return null;
        }
        return m_bundles.Count == 0 ? null : m_object ??= Read(m_bundles[0].Bundle!);
    }

    public override void dispose(bool isAssetRelase)
    {
        m_object = null;
        // An asset that is missing from the registry has no bundle to release.
        if (m_bundles.Count > 0) ResourceManager.Instance.releaseBundleByResName(m_path);
        base.dispose(isAssetRelase);
    }

    /// <summary>Opens the bundles one after another, ending with the one that contains the asset. Returns true when all are open.</summary>
    bool OpenBundles()
    {
        for (var i = m_bundles.Count - 1; i >= 0; i--)
        {
            var bundle = m_bundles[i];
            var isOpen = bundle.onUpdate();
            if (bundle.Statu == ResourceManager.ResStatu.WEB_LOADING) WebDownLoadSize += bundle.DownloadSize;
            if (bundle.Errno != 0) Errno = bundle.Errno;
            if (!isOpen) return false;
        }
        return true;
    }

    /// <summary>
    /// Whether the asset can be passed to the callers. Templates are first prepared in the background, since this can take a long time. Repeatable
    /// runs, such as tests, skip the preparation, since its duration depends on the speed of other threads.
    /// </summary>
    bool IsPrepared(object? asset) =>
        asset is not Template template || World.Current.Clock.IsRepeatable || (m_preparation ??= template.Prepare()).IsCompleted;

    object? Read(AssetBundle bundle) => AssetReader.Read(bundle, mLoadName, m_path);
}
