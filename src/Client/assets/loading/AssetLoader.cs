namespace Client;

/// <summary>A request for one or more assets that are delivered together.</summary>
public sealed class LoaderWork
{
    public List<BaseResource> resource { get; } = [];
    public Action<object[]>? mLoadedCall { get; init; }
    public Action<float>? mProgressCall { get; init; }

    internal object[] Assets => [.. resource.Select(r => r.Asset).OfType<object>()];
}

/// <summary>
/// Advances all requests once per frame. Callbacks are only called in this step, never while the caller is still making the request.
/// </summary>
public sealed class AssetLoader : WoxComponent
{
    const int Downloading = 1;

    readonly List<LoaderWork> mLoaderWorkList = [];

    /// <summary>
    /// The state of the downloads: 1 while a bundle is being downloaded, an error code if a bundle has failed and will be tried again, or else 0.
    /// </summary>
    public int Statu { get; private set; }
    public uint WebLoadedSize { get; private set; }
    public uint WebNeedLoadSize { get; private set; }

    public int WaitingCount => mLoaderWorkList.Count;

    public static BaseResource create(string path, AssetManager.AssetType type) =>
        ResourceManager.isBundleResource(path) ? new AssetBundleResource(path, type) : new AssetResouce(path, type);

    public void loadAsset(string path, Action<object?> loaded, Action<float>? progress, AssetManager.AssetType type) =>
        loadAssets([path], assets => loaded(assets.FirstOrDefault()), progress, type);

    public LoaderWork? loadAssets(string[] paths, Action<object[]>? loaded, Action<float>? progress, AssetManager.AssetType type)
    {
        if (paths.Length == 0)
        {
            LoggerHelper.Warning("AssetLoader Load Asset but paths is NULL");
            return null;
        }
        var work = new LoaderWork { mLoadedCall = loaded, mProgressCall = progress };
        foreach (var path in paths)
        {
            var resource = ResourceManager.Instance.obtainResource(path, type);
            resource.startLoad();
            work.resource.Add(resource);
        }
        mLoaderWorkList.Add(work);
        return work;
    }

    public object? loadAssetDirectly(string path) =>
        ResourceManager.Instance.obtainResource(path, AssetManager.AssetType.NORMAL_ASSET).directlyLoadDataSync();

    public void release(string path, bool isAssetRelase) => ResourceManager.Instance.release(path, isAssetRelase);

    protected override void OnUpdate()
    {
        if (mLoaderWorkList.Count > 0) doWork();
    }

    void doWork()
    {
        Statu = 0;
        WebLoadedSize = WebNeedLoadSize = 0;
        var finished = new List<LoaderWork>();
        // Loops by index, since a progress callback may add requests, which are processed in the same frame.
        for (var i = 0; i < mLoaderWorkList.Count; i++)
        {
            if (Advance(mLoaderWorkList[i])) finished.Add(mLoaderWorkList[i]);
        }
        foreach (var work in finished)
        {
            mLoaderWorkList.Remove(work);
            Call(() => work.mLoadedCall?.Invoke(work.Assets));
        }
    }

    bool Advance(LoaderWork work)
    {
        if (work.resource.Exists(r => r.IsDisposed)) return true;
        var isDone = true;
        var progress = 0f;
        foreach (var resource in work.resource)
        {
            Update(resource);
            var fraction = resource.getProgress();
            progress += fraction / work.resource.Count;
            isDone &= resource.isDone;
            if (resource.Errno != 0) Statu = resource.Errno;
            WebNeedLoadSize += resource.WebDownLoadSize;
            WebLoadedSize += (uint)(fraction * resource.WebDownLoadSize);
        }
        if (Statu == 0 && WebLoadedSize != 0) Statu = Downloading;
        Call(() => work.mProgressCall?.Invoke(progress));
        return isDone;
    }

    /// <summary>Continues to load an asset. If the asset cannot be read, its result is null, and all other assets still load.</summary>
    static void Update(BaseResource resource)
    {
        try
        {
            resource.updateLoad();
        }
        catch (Exception e)
        {
            Log.Exception(e, resource.loadPath);
            resource.onLoaded(null);
        }
    }

    /// <summary>Calls a callback. Its exceptions must not affect the other requests.</summary>
    static void Call(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception e)
        {
            Log.Exception(e, "asset callback");
        }
    }
}
