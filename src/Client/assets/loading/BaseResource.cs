namespace Client;

/// <summary>The asset at a path, shared by all requests for it.</summary>
public abstract class BaseResource(string path, AssetManager.AssetType type)
{
    protected readonly AssetManager.AssetType m_type = type;
    protected readonly string m_path = path;
    protected object? m_object;
    protected bool m_isLoading;

    public string loadPath => m_path;
    public object? Object => m_object;
    public bool isDone { get; private set; }
    public bool IsDisposed { get; private set; }
    public int referenceCount { get; private set; }

    /// <summary>The error code of a bundle that could not be loaded and will be tried again, or 0.</summary>
    public int Errno { get; protected set; }

    /// <summary>The size of the bundles that are being downloaded for the asset, in bytes.</summary>
    public uint WebDownLoadSize { get; protected set; }

    /// <summary>The loaded asset. Null if it was destroyed.</summary>
    internal object? Asset => m_object is Node { IsDestroyed: true } ? null : m_object;

    public override string ToString() => $"{m_path}:rc- {referenceCount},isLoading - {m_isLoading}, isDone- {isDone}, go- {m_object ?? "null"}";

    public float getProgress() => getSelfProgress();

    public virtual float getSelfProgress() => 1;

    public virtual void dispose(bool isAssetRelase)
    {
        ResourceManager.Instance.removeResouce(this);
        IsDisposed = true;
    }

    public virtual void updateLoad() { }
    public virtual void startLoad() => m_isLoading = true;

    /// <summary>Loads the asset synchronously. Returns null if that is not possible yet.</summary>
    public virtual object? directlyLoadDataSync() => null;

    public virtual void onLoaded(object? asset)
    {
        m_object = asset;
        m_isLoading = false;
        isDone = true;
        Errno = 0;
        WebDownLoadSize = 0;
    }

    public void retain() => referenceCount++;

    public void release(bool isAssetRelase)
    {
        if (referenceCount == 0) LoggerHelper.Error(m_path + " reference count should greater than 0");
        referenceCount--;
        if (referenceCount == 0 && ResourceManager.Instance.isDisposable(m_path)) dispose(isAssetRelase);
    }
}
