namespace Client;

/// <summary>Loads the picture of its texture by itself, and gives it back when another one comes or when it is destroyed.</summary>
public sealed class SelfLoadTexTure : WoxComponent
{
    UITexture? texture;
    object? loaded;
    /// <summary>What the texture shows of it without a shader of its own.</summary>
    object? plain;
    string wanted = "";
    string? shader;
    Dictionary<string, (object Asset, object? Plain)>? kept;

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
        var isThere = wanted == path && IsLoaded;
        if (isThere && endcall is null) return;
        wanted = path;
        if (endcall is null && kept is not null && kept.TryGetValue(path, out var known))
        {
            Show(known.Asset, known.Plain);
            return;
        }
        // No hero stands above another's name, be it whoever was here before or the template's.
        if (!isThere && path.StartsWith(PathManager.HeroPictures, StringComparison.Ordinal)) Texture.Source = null;
        Load(path, endcall, loadtype);
    }

    /// <summary>For cells of lists, which come back to the same pictures: holds all of them until it is destroyed, so that only the first time costs a load.</summary>
    public void KeepPictures() => kept ??= [];

    /// <summary>Draws this picture and all later ones with a shader of their own; none is the usual one.</summary>
    public void ShowAs(string? shader)
    {
        if (this.shader == shader) return;
        this.shader = shader;
        if (loaded is not null) Show(loaded, plain);
    }

    /// <summary>Shows nothing, and gives the picture back. One that is still on its way shows no more.</summary>
    public void ReleaseTex()
    {
        wanted = "";
        Texture.Source = null;
        Release();
    }

    protected override void onDestroyed()
    {
        Release();
        base.onDestroyed();
    }

    void Load(string path, Action<object?>? endcall, AssetManager.AssetType loadtype)
    {
        if (loadtype == AssetManager.AssetType.NORMAL_ASSET_ASYNC) GameInterface.sceneAssetMgr!.getResourceInterface(path, Take);
        else AssetManager.Instance.getResource(path, Take, type: loadtype);

        void Take(object? asset)
        {
            if (IsDestroyed || wanted != path) GameInterface.sceneAssetMgr!.release(asset);
            else TakeOver(path, asset);
            endcall?.Invoke(asset);
        }
    }

    void TakeOver(string path, object? asset)
    {
        if (kept is null) Release();
        Show(asset, asset is Material material ? Sized(material) : asset);
        if (kept is not null && asset is not null && !kept.TryAdd(path, (asset, plain))) GameInterface.sceneAssetMgr!.release(asset);
    }

    void Show(object? asset, object? plain)
    {
        (loaded, this.plain) = (asset, plain);
        if (shader is null || asset is not Material material)
        {
            Texture.Source = plain;
            return;
        }
        var copy = material.Copy();
        copy.Shader = shader;
        copy.SetTexture("_MainTex", plain);
        Texture.Source = copy;
    }

    /// <summary>Painted for this very texture, so that nothing is stretched and more shows where there is more room.</summary>
    object? Sized(Material material)
    {
        var source = material.Textures.GetValueOrDefault("_MainTex");
        return source is Picture picture && Texture is { Width: > 0, Height: > 0 } place ? new Picture(picture.Name, place.Width, place.Height) : source;
    }

    void Release()
    {
        if (kept is null && loaded is not null) GameInterface.sceneAssetMgr!.release(loaded);
        foreach (var (asset, _) in kept?.Values ?? Enumerable.Empty<(object, object?)>()) GameInterface.sceneAssetMgr!.release(asset);
        kept?.Clear();
        loaded = null;
    }
}
