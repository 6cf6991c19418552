namespace Client;

/// <summary>Gets the loaded objects in the order of the paths, and the caller's own list.</summary>
public delegate void LoadFunc(object?[] objects, object?[]? list);

/// <summary>A component that loads assets of its own and gives them back when it is destroyed.</summary>
public abstract class BaseComponent : WoxComponent
{
    /// <summary>What was loaded, one entry for each path; none where there is no such asset.</summary>
    protected readonly List<object?> m_nsyncObjList = [];

    /// <summary>A load that completes afterwards gives its objects back.</summary>
    public bool IsDestory { get; protected set; }

    public void LoadResource(List<string> paths, LoadFunc action, object?[]? list = null)
    {
        if (paths.Count == 0) return;
        GameInterface.sceneAssetMgr!.getResourcesInterface([.. paths], objects =>
        {
            if (IsDestory)
            {
                foreach (var loaded in objects) GameInterface.sceneAssetMgr.release(loaded);
                return;
            }
            m_nsyncObjList.AddRange(objects);
            action(objects, list);
        });
    }

    /// <summary>Loads what the fields with <see cref="AssetAttribute"/> name, and goes on once they are filled.</summary>
    protected void LoadAssets(Action loaded)
    {
        var fields = OwnAssets();
        LoadResource(fields.Paths, (objects, _) =>
        {
            fields.Fill(objects);
            loaded();
        });
    }

    private protected AssetFields OwnAssets()
    {
        var fields = new AssetFields();
        BindAssets(fields);
        return fields;
    }

    /// <summary>Tells which fields take assets. Generated; see <see cref="AssetAttribute"/>.</summary>
    protected virtual void BindAssets(AssetFields assets) { }

    protected override void onDestroyed()
    {
        for (var i = m_nsyncObjList.Count - 1; i >= 0; i--) GameInterface.sceneAssetMgr!.release(m_nsyncObjList[i]);
        m_nsyncObjList.Clear();
        IsDestory = true;
        base.onDestroyed();
    }
}
