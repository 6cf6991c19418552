namespace Client;

/// <summary>
/// A sign of the interface that floats above something in a scene. <see cref="HeadManager"/> makes it, moves it when the camera
/// moves, and takes it away. Its template may arrive later, or too late: then it is given back and nothing is made.
/// </summary>
public abstract class BaseHead
{
    object? m_headPrefab;
    Action<Template>? whenLoaded;

    protected string m_path = "";
    protected Node? m_head;
    /// <summary>What it floats above.</summary>
    protected Node? m_headTransform;

    public bool p_isdispose { get; private set; }

    /// <summary>As was last asked for, also before there is anything to see.</summary>
    public bool p_isVisible { get; private set; } = true;

    /// <summary>The sign itself; none until its template has arrived.</summary>
    public Node? p_head => m_head;

    /// <summary>The camera has moved, or what it floats above.</summary>
    public virtual void updatePos() { }

    public virtual void updateInfo() { }

    /// <summary>For a sign that is used again.</summary>
    public virtual void ReInit(object?[] args) { }

    public void setVisible(bool visible)
    {
        p_isVisible = visible;
        _initVisible();
    }

    public virtual void dispose()
    {
        m_headTransform = null;
        p_isdispose = true;
        whenLoaded = null;
        if (m_headPrefab is not null) GameInterface.sceneAssetMgr!.release(m_headPrefab);
        m_headPrefab = null;
        m_path = "";
        if (m_head.Exists()) m_head.Destroy();
        m_head = null;
    }

    /// <summary>Kinds of signs call it once theirs is made.</summary>
    protected virtual void onLoadFin() => _initVisible();

    /// <summary>Makes the sign below a node of the interface as soon as its template is there.</summary>
    protected void Load(Func<Node?> parent, Action made)
    {
        if (m_head.Exists() || whenLoaded is not null) return;
        var path = m_path;
        whenLoaded = template =>
        {
            m_head = template.Create(parent());
            made();
        };
        GameInterface.sceneAssetMgr!.getResourceInterface(path, asset =>
        {
            if (p_isdispose)
            {
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            m_headPrefab = asset;
            if (asset is Template template) whenLoaded?.Invoke(template);
            else LoggerHelper.Error($"there is no template {path}");
            whenLoaded = null;
        });
    }

    void _initVisible()
    {
        if (m_head.Exists()) m_head.Active = p_isVisible;
    }
}
