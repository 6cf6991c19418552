namespace Client;

public sealed partial class ResourceManager
{
    /// <summary>The file extension of scenes, which are not in bundles.</summary>
    public const string SceneEnding = ".scene";

    const string ShaderEnding = ".shader";

    static readonly string AssetFolder = "Assets/" + AppConfig.RESOURCE_FOLDER;

    readonly Dictionary<string, BaseResource> m_resources = [];
    readonly HashSet<string> m_whiteList = [];

    /// <summary>All assets that are in use or have been requested, by path.</summary>
    public IReadOnlyDictionary<string, BaseResource> Resources => m_resources;

    /// <summary>Returns an asset's name inside its bundle. Scripts may already pass this name.</summary>
    public static string LoadNameOf(string path) => path.StartsWith(AssetFolder, StringComparison.Ordinal) ? path : AssetFolder + path;

    public static bool isBundleResource(string path) => !path.EndsWith(SceneEnding, StringComparison.Ordinal);

    /// <summary>Returns the asset at a path and adds a reference to it.</summary>
    public BaseResource obtainResource(string relativePath, AssetManager.AssetType type)
    {
        if (!m_resources.TryGetValue(relativePath, out var resource))
            m_resources[relativePath] = resource = AssetLoader.create(relativePath, type);
        resource.retain();
        return resource;
    }

    public void release(string relativePath, bool isAssetRelase) => m_resources.GetValueOrDefault(relativePath)?.release(isAssetRelase);

    public void removeResouce(BaseResource resource) => m_resources.Remove(resource.loadPath);

    /// <summary>Shaders are never released.</summary>
    public bool isDisposable(string path) => !path.EndsWith(ShaderEnding, StringComparison.OrdinalIgnoreCase) && !m_whiteList.Contains(path);
}
