namespace Client;

/// <summary>Loads the picture of its texture by itself, and gives it back when another one comes or when it is destroyed.</summary>
public sealed class SelfLoadTexTure : WoxComponent
{
    UITexture? texture;
    object? loaded;
    string wanted = "";
    string? shader;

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
        if (wanted == path && IsLoaded && endcall is null) return;
        wanted = path;
        if (loadtype == AssetManager.AssetType.NORMAL_ASSET_ASYNC) GameInterface.sceneAssetMgr!.getResourceInterface(path, Take);
        else AssetManager.Instance.getResource(path, Take, type: loadtype);

        void Take(object? asset)
        {
            if (IsDestroyed || wanted != path) GameInterface.sceneAssetMgr!.release(asset);
            else Show(asset);
            endcall?.Invoke(asset);
        }
    }

    /// <summary>Draws this picture and all later ones with a shader of their own; none is the usual one.</summary>
    public void ShowAs(string? shader)
    {
        if (this.shader == shader) return;
        this.shader = shader;
        if (loaded is not null) Texture.Source = SourceOf(loaded);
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
        Texture.Source = SourceOf(asset);
    }

    object? SourceOf(object? asset)
    {
        if (asset is not Material material) return asset;
        if (shader is null) return Sized(material);
        var copy = material.Copy();
        copy.Shader = shader;
        copy.SetTexture("_MainTex", Sized(material));
        return copy;
    }

    /// <summary>Painted for this very texture, so that nothing is stretched and more shows where there is more room.</summary>
    object? Sized(Material material)
    {
        var source = material.Textures.GetValueOrDefault("_MainTex");
        return source is Picture picture && Texture is { Width: > 0, Height: > 0 } place ? new Picture(picture.Name, place.Width, place.Height) : source;
    }

    void Release()
    {
        if (loaded is not null) GameInterface.sceneAssetMgr!.release(loaded);
        loaded = null;
    }
}
