namespace Client;

/// <summary>A template that a session loads once and keeps.</summary>
sealed class PreloadedTemplate(string path)
{
    Template? template;

    public bool IsLoaded => template is not null;

    public void Load()
    {
        if (GameInterface.sceneAssetMgr is not { } assets || !assets.hasResource(path)) return;
        // The session before a restart may still hold it.
        assets.release(path);
        assets.getResourceInterface(path, loaded => template = loaded as Template);
    }

    public Node? Create(Node? parent = null) => template?.Create(parent);
}
