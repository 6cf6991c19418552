using System.Numerics;

namespace Client;

/// <summary>A template of which copies are made from time to time: loaded when first needed, held until it is given back.</summary>
public sealed class ReleasableTemplate(string name)
{
    Template? template;
    Action? whenLoaded;

    public bool IsReady => template is not null;

    public bool IsLoading => whenLoaded is not null;

    string Path => PathManager.Instance.getUITemplatePath(name);

    /// <summary>Nothing happens while it is there or on its way.</summary>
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

    /// <summary>One that is still on its way is given back when it comes.</summary>
    public void Release()
    {
        whenLoaded = null;
        if (template is null) return;
        GameInterface.sceneAssetMgr!.release(template);
        template = null;
    }

    /// <summary>A copy at a place below a layer.</summary>
    public Node Create(Node? layer, Vector3 position = default)
    {
        var node = template!.Create(layer);
        node.LocalPosition += position;
        return node;
    }
}
