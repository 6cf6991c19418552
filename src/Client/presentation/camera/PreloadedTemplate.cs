namespace Client;

/// <summary>A template that is loaded once per session and stays in memory.</summary>
sealed class PreloadedTemplate(string path)
{
    Template? template;

    public bool IsLoaded => template is not null;

    public void Load()
    {
        if (GameInterface.sceneAssetMgr is not { } assets || !assets.hasResource(path)) return;
        // After a restart of the game, the template may still be loaded from the previous session. Releases it first.
        assets.release(path);
        assets.getResourceInterface(path, loaded => template = loaded as Template);
    }

    public Node? Create(Node? parent = null) => template?.Create(parent);
}
