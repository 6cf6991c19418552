/*
 * Reads the JSON registry into two maps: bundles by name, and for each asset path a flat list of
 * the bundles it needs, its own first. Lookup, release and discard by asset name work on these
 * lists, so they find nothing until initBundlesInfoJson has run. A third map caches asset objects
 * by relative path: obtainResource creates or reuses one and retains it, and release passes the
 * call on to it. Version and size queries go to VersionManagerV2 and fall back to defaults. The
 * maps belong to one lazily created instance, which Restore drops.
 */
using System.Text.Json;

namespace Client;

/// <summary>The registry of bundles: which bundle contains each asset, and which other bundles it needs.</summary>
public sealed partial class ResourceManager
{
    public enum ResStatu { NULL, WEB_LOADING, INNER_LOADING, READY, ERROR }

    public enum ResType { Bytes, Template, Material, Shader, Scene, Mp3, Image, Controller }

    public const string metaFileName = ContentFiles.Registry;
    public const int ERRNO_WEB_ERROR = -1;
    public const int ERRNO_WRITE_ERROR = -2;
    public const float RETRY_TIME = 5;

    /// <summary>Assets with this extension are not in bundles.</summary>
    public const string SceneExtension = ".scene";

    const uint UnknownDownloadSize = 1024;
    const uint UnknownReleaseSize = 0xF00000;
    const string ShaderExtension = ".shader";

    static ResourceManager? m_instance;

    readonly Dictionary<string, BundleInfo> m_bundles = [];
    /// <summary>
    /// Assets of the same bundle share one list object from a registry read, so a list must not
    /// change after it is stored.
    /// </summary>
    readonly Dictionary<string, IReadOnlyList<string>> m_resource2Bundles = [];
    readonly Dictionary<string, BaseResource> m_resources = [];
    readonly HashSet<string> m_whiteList = [];

    public static ResourceManager Instance => m_instance ??= new ResourceManager();

    public IReadOnlyDictionary<string, BundleInfo> Bundles => m_bundles;
    public IReadOnlyCollection<string> Paths => m_resource2Bundles.Keys;

    public IReadOnlyDictionary<string, BaseResource> Resources => m_resources;

    public void initMetaOfResourceJson(string content) => initBundlesInfoJson(content);

    /// <summary>Reads the registry. Logs and ignores entries that refer to an unknown bundle or to a file outside the save folder.</summary>
    /// <exception cref="JsonException">The text is not a registry.</exception>
    public void initBundlesInfoJson(string content)
    {
        using var json = JsonDocument.Parse(content);
        // Comes before the walks below, which look up dependencies by name: a bundle registered
        // later would be reported as missing. A second call adds to the maps or replaces entries,
        // but removes none.
        foreach (var entry in Items(json.RootElement, "bundle")) AddBundle(entry);
        var walks = new Dictionary<string, IReadOnlyList<string>>();
        foreach (var entry in Items(json.RootElement, "resource"))
        {
            var (path, bundle) = (Text(entry, "p"), Text(entry, "b"));
            // Walks each bundle once, however many assets it holds. An unknown bundle is cached as
            // an empty list, so its other assets do not log the error again.
            if (!walks.TryGetValue(bundle, out var walk))
            {
                var names = new List<string>();
                loopGotDepends(names, bundle);
                walks[bundle] = walk = names;
            }
            // An empty list means an unknown bundle. Leaving the asset out keeps stored lists
            // non-empty, on which DiscardBundle relies.
            if (walk.Count > 0) m_resource2Bundles[path] = walk;
        }
    }

    public void getBundleByResName(string resName, List<BundleInfo> bundles)
    {
        // The indexer finds each name, since loopGotDepends lists only registered bundles and none
        // is ever removed. Results are appended to what the caller's list already holds.
        if (m_resource2Bundles.TryGetValue(resName, out var names)) bundles.AddRange(names.Select(name => m_bundles[name]));
        else Log.Error("getBundleByResName no res :" + resName);
    }

    public bool checkBundleExistByResName(string resName) => m_resource2Bundles.ContainsKey(resName);
    public bool isExitInBundleResources(string resName) => m_resource2Bundles.ContainsKey(resName);

    public void releaseBundleByResName(string resName)
    {
        // Covers the asset's own bundle and its dependencies, the same set that getBundleByResName
        // returns. An unknown asset releases nothing.
        foreach (var name in m_resource2Bundles.GetValueOrDefault(resName, [])) releaseBundle(name);
    }

    public void releaseBundle(string bundleName) => m_bundles.GetValueOrDefault(bundleName)?.releaseBundle();

    /// <summary>Deletes the bundle of a damaged asset, so that the next request fetches it again.</summary>
    public void DiscardBundle(string resName)
    {
        // The first name is the asset's own bundle; its dependencies stay.
        if (m_resource2Bundles.TryGetValue(resName, out var names)) m_bundles[names[0]].Discard();
    }

    /// <summary>Returns the address of a content file. Files in the save folder have priority over those of the program.</summary>
    public string getResourceLoadUrl(string fileName)
    {
        var saved = FileUtils.getSaveFilePath() + fileName;
        return AppConfig.ASSET_FILE_HEAD + (FileUtils.Exists(saved) ? saved : FileUtils.getAppFilePath(fileName));
    }

    [ForScripts] public string getResourceRelativePath(string path) => path;
    [ForScripts] public string getLoadPath(string path) => path;

    public VersionFile? getFileVerionInfo(string fileName) => VersionManagerV2.Instance.RemoteVersionDetail?.getValue(fileName);
    public string getFileVersion(string fileName) => getFileVerionInfo(fileName)?.version ?? "";
    public string getInnerFileVersion(string fileName) => VersionManagerV2.Instance.InnerVersionDetail?.getValue(fileName)?.version ?? "";
    public uint getFileDownloadSize(string fileName) => getFileVerionInfo(fileName)?.size ?? UnknownDownloadSize;
    public uint getFileReleaseSize(string fileName) => getFileVerionInfo(fileName)?.spaceSize ?? UnknownReleaseSize;

    /// <summary>Converts an asset's path to its name inside the bundle. Scripts may already pass this name, which is returned unchanged.</summary>
    public static string LoadNameOf(string path) => AssetBundle.NameOf(path);

    /// <summary>
    /// Case matters here, unlike in isDisposable: "a.Scene" counts as a bundle resource.
    /// </summary>
    public static bool isBundleResource(string path) => !path.EndsWith(SceneExtension, StringComparison.Ordinal);

    public BaseResource obtainResource(string relativePath, AssetManager.AssetType type)
    {
        // The type counts only when the object is created: a later call with another type gets the
        // cached object.
        if (!m_resources.TryGetValue(relativePath, out var resource))
            m_resources[relativePath] = resource = AssetLoader.create(relativePath, type);
        resource.retain();
        return resource;
    }

    public void release(string relativePath, bool isAssetRelase) => m_resources.GetValueOrDefault(relativePath)?.release(isAssetRelase);

    /// <summary>
    /// Finds the entry only if loadPath equals the path given to obtainResource.
    /// </summary>
    public void removeResouce(BaseResource resource) => m_resources.Remove(resource.loadPath);

    /// <summary>Whether an asset may be released. Shaders are kept forever.</summary>
    public bool isDisposable(string path) => !path.EndsWith(ShaderExtension, StringComparison.OrdinalIgnoreCase) && !m_whiteList.Contains(path);

    public static ResType GetResType(string extension) => extension switch
    {
        "bytes" or "txt" => ResType.Bytes,
        "mat" => ResType.Material,
        "shader" => ResType.Shader,
        "scene" => ResType.Scene,
        "wav" or "mp3" => ResType.Mp3,
        _ when ContentFiles.IsImage(extension) => ResType.Image,
        "controller" => ResType.Controller,
        _ => ResType.Template,
    };

    [ForScripts] public static Type GetSystemType(ResType type) => type switch
    {
        ResType.Bytes => typeof(TextAsset),
        ResType.Material => typeof(Material),
        ResType.Shader => typeof(string),
        ResType.Mp3 => typeof(SoundClip),
        ResType.Image => typeof(Picture),
        ResType.Controller => typeof(StateSet),
        _ => typeof(Template),
    };

    internal static void Restore()
    {
        // Bundles are disposed before the instance is dropped, since afterwards nothing here
        // refers to them.
        foreach (var bundle in Instance.m_bundles.Values) bundle.Bundle?.Dispose();
        m_instance = null;
    }

    /// <summary>
    /// A missing list throws, even an entry's "d", so a bundle without dependencies needs an empty
    /// list.
    /// </summary>
    static IEnumerable<JsonElement> Items(JsonElement json, string key) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(key, out var items) && items.ValueKind == JsonValueKind.Array
            ? items.EnumerateArray()
            : throw new JsonException($"{metaFileName}: there is no list \"{key}\"");

    static string Text(JsonElement entry, string key) => entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty(key, out var value)
        ? value.ToString()
        : throw new JsonException($"{metaFileName}: {entry} has no \"{key}\"");

    void AddBundle(JsonElement entry)
    {
        var name = Text(entry, "f");
        // Under returns null for a name that leads out of the save folder, such as "../a". Of two
        // entries with the same name, the later one wins.
        if (FileUtils.Under(FileUtils.getSaveFilePath(), name) is null) Log.Error($"{metaFileName}: \"{name}\" is not a valid bundle name");
        else m_bundles[name] = new BundleInfo(name) { depences = [.. Items(entry, "d").Select(d => d.ToString())] };
    }

    /// <summary>Adds a bundle to a list, followed by all bundles on which it depends. Skips bundles that are already in the list.</summary>
    void loopGotDepends(List<string> list, string name)
    {
        if (list.Contains(name)) return;
        if (!m_bundles.TryGetValue(name, out var bundle))
        {
            Log.Error($"{metaFileName}: there is no bundle \"{name}\"");
            return;
        }
        // Added before the recursion, so that the bundle precedes its dependencies and cycles end:
        // if a needs b and c, and b needs a, the list for a is a, b, c.
        list.Add(name);
        foreach (var next in bundle.depences) loopGotDepends(list, next);
    }
}
