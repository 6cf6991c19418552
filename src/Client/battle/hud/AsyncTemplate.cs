namespace Client;

/// <summary>A template that loads on its first use and stays loaded until it is released.</summary>
sealed class AsyncTemplate(string path)
{
    readonly List<Action<Template?>> pendingCallbacks = [];
    Template? template;
    bool isRequested, isReleased;

    /// <param name="use">Receives the template, or null if it cannot be loaded. Not called after <see cref="Release"/>.</param>
    public void Use(Action<Template?> use)
    {
        if (template is not null)
        {
            use(template);
            return;
        }
        pendingCallbacks.Add(use);
        if (isRequested) return;
        isRequested = true;
        GameInterface.sceneAssetMgr!.getResourceInterface(path, OnLoaded);
    }

    void OnLoaded(object? loaded)
    {
        if (isReleased)
        {
            if (loaded is not null) GameInterface.sceneAssetMgr!.release(loaded);
            return;
        }
        template = loaded as Template;
        isRequested = template is not null;
        var users = pendingCallbacks.ToArray();
        pendingCallbacks.Clear();
        foreach (var use in users) use(template);
    }

    public void Release()
    {
        if (template is not null) GameInterface.sceneAssetMgr!.release(template);
        (template, isReleased) = (null, true);
        pendingCallbacks.Clear();
    }
}
