namespace Client;

/// <summary>
/// The base class for markers above objects in a scene. <see cref="HeadManager"/> creates the markers, moves them with the camera and removes them.
/// </summary>
public abstract class BaseHead
{
    object? m_headPrefab;
    Action<Template>? whenLoaded;

    protected string m_path = "";
    protected Node? m_head;
    /// <summary>The node of the object to which the marker belongs.</summary>
    protected Node? m_headTransform;

    public bool p_isdispose { get; private set; }

    /// <summary>Whether the marker should be visible. Takes effect once the marker's template has loaded.</summary>
    public bool p_isVisible { get; private set; } = true;

    /// <summary>The marker's own node. Null until the template has loaded.</summary>
    public Node? p_head => m_head;

    /// <summary>Moves the marker to its object. Called when the camera or the object has moved.</summary>
    public virtual void updatePos() { }

    public virtual void updateInfo() { }

    /// <summary>Prepares the marker for use with a different object.</summary>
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

    /// <summary>Subclasses must call this when they have created the marker. Hides the marker if it should not be visible.</summary>
    protected virtual void onLoadFin() => _initVisible();

    /// <summary>Loads the template, and then creates the marker as a child of the given node.</summary>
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
