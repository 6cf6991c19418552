namespace Client;

public sealed partial class ResourceManager
{
    /// <summary>Ends the paths of scenes, which lie in no bundle.</summary>
    public const string SceneEnding = ".scene";

    const string ShaderEnding = ".shader";

    static readonly string AssetFolder = "Assets/" + AppConfig.RESOURCE_FOLDER;

    readonly Dictionary<string, BaseResource> m_resources = [];
    readonly HashSet<string> m_whiteList = [];

    /// <summary>All assets that somebody holds or waits for, by path.</summary>
    public IReadOnlyDictionary<string, BaseResource> Resources => m_resources;

    /// <summary>The name of an asset inside its bundle. Scripts already ask by it.</summary>
    public static string LoadNameOf(string path) => path.StartsWith(AssetFolder, StringComparison.Ordinal) ? path : AssetFolder + path;

    public static bool isBundleResource(string path) => !path.EndsWith(SceneEnding, StringComparison.Ordinal);

    /// <summary>The asset at a path, with one reference more.</summary>
    public BaseResource obtainResource(string relativePath, AssetManager.AssetType type)
    {
        if (!m_resources.TryGetValue(relativePath, out var resource))
            m_resources[relativePath] = resource = AssetLoader.create(relativePath, type);
        resource.retain();
        return resource;
    }

    public void release(string relativePath, bool isAssetRelase) => m_resources.GetValueOrDefault(relativePath)?.release(isAssetRelase);

    public void removeResouce(BaseResource resource) => m_resources.Remove(resource.loadPath);

    /// <summary>Shaders stay for good.</summary>
    public bool isDisposable(string path) => !path.EndsWith(ShaderEnding, StringComparison.OrdinalIgnoreCase) && !m_whiteList.Contains(path);
}
