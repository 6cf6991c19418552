namespace Client;

/// <summary>Receives the assets that <see cref="BaseComponent.LoadResource"/> has loaded.</summary>
/// <param name="objects">The assets, in the order of their paths.</param>
/// <param name="list">Additional values that the caller of LoadResource has passed for this callback.</param>
public delegate void LoadFunc(object?[] objects, object?[]? list);

/// <summary>A component that loads its own assets and releases them when it is destroyed.</summary>
public abstract class BaseComponent : WoxComponent
{
    /// <summary>The loaded assets, in the order in which their paths were listed. The entry of an asset that does not exist is null.</summary>
    protected readonly List<object?> m_nsyncObjList = [];

    /// <summary>Whether the component is destroyed. Assets that finish loading later are released immediately.</summary>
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

    /// <summary>Loads the assets of all fields with <see cref="AssetAttribute"/>, stores them in the fields and then calls back.</summary>
    protected void LoadAssets(Action loaded)
    {
        var fields = CreateAssetFields();
        LoadResource(fields.Paths, (objects, _) =>
        {
            fields.Fill(objects);
            loaded();
        });
    }

    private protected AssetFields CreateAssetFields()
    {
        var fields = new AssetFields();
        BindAssets(fields);
        return fields;
    }

    /// <summary>Lists the fields that take assets. The generated code for <see cref="AssetAttribute"/> overrides this.</summary>
    protected virtual void BindAssets(AssetFields assets) { }

    private protected sealed override void ReleaseAssets()
    {
        for (var i = m_nsyncObjList.Count - 1; i >= 0; i--) GameInterface.sceneAssetMgr!.release(m_nsyncObjList[i]);
        m_nsyncObjList.Clear();
        IsDestory = true;
    }
}
