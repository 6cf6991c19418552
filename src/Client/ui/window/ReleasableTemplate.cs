namespace Client;

/// <summary>A template that is only loaded when it is first needed, and then kept until it is released.</summary>
public sealed class ReleasableTemplate(string name)
{
    Template? template;
    Action? whenLoaded;

    public bool IsReady => template is not null;

    public bool IsLoading => whenLoaded is not null;

    string Path => PathManager.Instance.getUITemplatePath(name);

    /// <summary>Loads the template. If it is already loaded or loading, does nothing and never runs the given action.</summary>
    public void Load(Action? loaded = null)
    {
        if (IsReady || IsLoading) return;
        var call = loaded ?? (static () => { });
        whenLoaded = call;
        GameInterface.sceneAssetMgr!.getResourceInterface(Path, asset =>
        {
            if (whenLoaded != call)
            {
                GameInterface.sceneAssetMgr.release(asset);
                return;
            }
            whenLoaded = null;
            template = asset as Template;
            if (IsReady) call();
            else LoggerHelper.Error($"there is no template {Path}");
        });
    }

    /// <summary>Releases the template. A template that is still loading is released when it arrives.</summary>
    public void Release()
    {
        whenLoaded = null;
        if (template is null) return;
        GameInterface.sceneAssetMgr!.release(template);
        template = null;
    }

    public Node Create(Node? layer, Vector3 position = default)
    {
        var node = template!.Create(layer);
        node.LocalPosition += position;
        return node;
    }
}
