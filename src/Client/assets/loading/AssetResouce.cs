namespace Client;

/// <summary>Loads a scene that is installed with the program.</summary>
public sealed class AssetResouce(string path, AssetManager.AssetType type) : BaseResource(path, type)
{
    readonly string mLoadName = FileUtils.getFileName(path).Split('.')[0];
    readonly string mLoadPath = path[..path.LastIndexOf('.')];
    SceneRequest? m_request;

    bool IsScene => m_type is AssetManager.AssetType.SCENE or AssetManager.AssetType.SCENE_ADDITIVE;

    public override void startLoad()
    {
        if (isDone || m_isLoading) return;
        if (IsScene) m_request = new SceneRequest(mLoadName, isAdded: m_type == AssetManager.AssetType.SCENE_ADDITIVE);
        else m_object = GameTemplates.Shared.Find(mLoadPath);
        base.startLoad();
    }

    public override void updateLoad()
    {
        if (isDone) return;
        if (!IsScene)
        {
            if (m_object is null) LoggerHelper.Error("No AssetResouce Load : " + mLoadPath);
            onLoaded(m_object);
        }
        else if (m_request is { IsDone: true })
        {
            onLoaded(null);
            m_request = null;
        }
    }

    public override float getSelfProgress() => m_request?.Progress ?? 1;

    public override object? directlyLoadDataSync() => m_object = GameTemplates.Shared.Find(mLoadPath);

    public override void dispose(bool isAssetRelase)
    {
        m_object = null;
        base.dispose(isAssetRelase);
    }
}
