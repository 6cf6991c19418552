namespace Client;

/// <summary>
/// Loads an image and shows it in the node's texture widget. Releases the image when another one is loaded, or when the component is destroyed.
/// </summary>
public sealed class SelfLoadTexTure : WoxComponent
{
    UITexture? texture;
    object? loaded;
    /// <summary>The image itself. If the loaded asset is a material, this is the image in the material.</summary>
    object? plain;
    string requestedPath = "";
    string? shader;
    Dictionary<string, (object Asset, object? Plain)>? keptPictures;

    UITexture Texture => texture ??= Node.GetOrAdd<UITexture>();

    public string LoadedPath => requestedPath;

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

    /// <summary>Loads an image and shows it. After several calls, only the last image is shown, but every callback is called.</summary>
    public void LoadTeatureMat(string path, Action<object?>? endcall, AssetManager.AssetType loadtype = AssetManager.AssetType.NORMAL_ASSET_ASYNC)
    {
        var isThere = requestedPath == path && IsLoaded;
        if (isThere && endcall is null) return;
        requestedPath = path;
        if (endcall is null && keptPictures is not null && keptPictures.TryGetValue(path, out var known))
        {
            Show(known.Asset, known.Plain);
            return;
        }
        // Hides the previous hero's portrait while a new one loads, since it would appear next to the wrong name.
        if (!isThere && path.StartsWith(PathManager.HeroPictures, StringComparison.Ordinal)) Texture.Source = null;
        Load(path, endcall, loadtype);
    }

    /// <summary>
    /// Keeps all loaded images in memory until the component is destroyed. Useful for list cells, which show the same few images repeatedly.
    /// </summary>
    public void KeepPictures() => keptPictures ??= [];

    /// <summary>Draws the current image and all later ones with a custom shader. Null restores the default shader.</summary>
    public void SetShader(string? shader)
    {
        if (this.shader == shader) return;
        this.shader = shader;
        if (loaded is not null) Show(loaded, plain);
    }

    /// <summary>Hides and releases the image. An image that is still loading will not be shown.</summary>
    public void ReleaseTex()
    {
        requestedPath = "";
        Texture.Source = null;
        Release();
    }

    protected override void onDestroyed() => Release();

    void Load(string path, Action<object?>? endcall, AssetManager.AssetType loadtype)
    {
        if (loadtype == AssetManager.AssetType.NORMAL_ASSET_ASYNC) GameInterface.sceneAssetMgr!.getResourceInterface(path, Take);
        else AssetManager.Instance.getResource(path, Take, type: loadtype);

        void Take(object? asset)
        {
            if (IsDestroyed || requestedPath != path) GameInterface.sceneAssetMgr!.release(asset);
            else ShowLoaded(path, asset);
            endcall?.Invoke(asset);
        }
    }

    void ShowLoaded(string path, object? asset)
    {
        if (keptPictures is null) Release();
        Show(asset, asset is Material material ? ResizedPicture(material) : asset);
        if (keptPictures is not null && asset is not null && !keptPictures.TryAdd(path, (asset, plain))) GameInterface.sceneAssetMgr!.release(asset);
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

    /// <summary>Returns the material's image in the size of the widget, so that it is not stretched.</summary>
    object? ResizedPicture(Material material)
    {
        var source = material.Textures.GetValueOrDefault("_MainTex");
        return source is Picture picture && Texture is { Width: > 0, Height: > 0 } texture ? new Picture(picture.Name, texture.Width, texture.Height) : source;
    }

    void Release()
    {
        if (keptPictures is null && loaded is not null) GameInterface.sceneAssetMgr!.release(loaded);
        foreach (var (asset, _) in keptPictures?.Values ?? Enumerable.Empty<(object, object?)>()) GameInterface.sceneAssetMgr!.release(asset);
        keptPictures?.Clear();
        loaded = null;
    }
}
