namespace Client;

/// <summary>Loads the picture of its texture by itself, and gives it back when another one comes or when it is destroyed.</summary>
public sealed class SelfLoadTexTure : WoxComponent
{
    UITexture? texture;
    object? loaded;
    string wanted = "";

    UITexture Texture => texture ??= Node.GetOrAdd<UITexture>();

    /// <summary>The picture that was asked for last; empty before.</summary>
    public string LoadedPath => wanted;

    public bool IsLoaded => loaded is not null;

    public float alpha
    {
        get => Texture.Alpha;
        set => Texture.Alpha = value;
    }

    public Color color
    {
        get => Texture.Color;
        set => Texture.Color = value;
    }

    /// <summary>Shows the picture at a path once it is there. Of several calls the last counts; each is answered.</summary>
    public void LoadTeatureMat(string path, Action<object?>? endcall, AssetManager.AssetType loadtype = AssetManager.AssetType.NORMAL_ASSET_ASYNC)
    {
        wanted = path;
        AssetManager.Instance.getResource(path, asset =>
        {
            if (IsDestroyed || wanted != path) AssetManager.Instance.release(asset);
            else Show(asset);
            endcall?.Invoke(asset);
        }, type: loadtype);
    }

    /// <summary>Shows nothing, and gives the picture back.</summary>
    public void ReleaseTex()
    {
        Texture.Source = null;
        Release();
    }

    protected override void onDestroyed()
    {
        Release();
        base.onDestroyed();
    }

    void Show(object? asset)
    {
        Release();
        loaded = asset;
        Texture.Source = asset is Material material ? material.Textures.GetValueOrDefault("_MainTex") : asset;
    }

    void Release()
    {
        if (loaded is not null) AssetManager.Instance.release(loaded);
        loaded = null;
    }
}
