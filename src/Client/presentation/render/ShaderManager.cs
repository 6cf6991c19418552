/*
 * Resolves shader names in two steps: names listed in the content folder are loaded from their
 * path and cached, and other names go to Shaders.Find. InitShaders fills the list and can run
 * again, as it clears both tables first. Separately, prepareBattleMats creates the shared
 * materials and releaseBattleMats drops them; in between, getSharedBattleMat hands out the same
 * object to each caller.
 */
using System.Text.Json;

namespace Client;

/// <summary>Finds shaders by name, and holds the materials that all fighters share.</summary>
public sealed class ShaderManager
{
    public const string SHADER_UI_BLUR = "Wox/ui/Blur";
    public const string SHADER_UI_GRAY = "Wox/Unlit/Transparent GrayColored";
    public const string SHADER_UI_TEARING = "Wox/Unlit/Transparent Colored";
    public const string MAT_BATTLE_CHARACTER_ICE = "character_ice";

    /// <summary>A file that lists the shaders in the content folder, with their paths. The renderer provides all other shaders.</summary>
    const string ListPath = "Shader/sfile.txt";

    static readonly Color iceColor = Color.Parse("8fd8ffb0");

    static ShaderManager? m_instance;

    readonly Dictionary<string, string> m_shader2path = [];
    readonly Dictionary<string, string> mShaderCache = [];
    readonly Dictionary<string, Material> mMatCache = [];

    public static ShaderManager Instance => m_instance ??= new ShaderManager();

    public void InitShaders()
    {
        // Registered before the early returns, so lookups work without a list too; they then go to
        // Shaders.Find.
        GameInterface.InitShaderFinder(getShader);
        m_shader2path.Clear();
        mShaderCache.Clear();
        if (GameInterface.sceneAssetMgr is not { } assets || !assets.hasResource(ListPath)) return;
        if (assets.getResourceDirectly(ListPath) is not TextAsset list) return;
        if (list.Text.Length > 0)
        {
            using var json = JsonDocument.Parse(list.Text);
            foreach (var shader in json.RootElement.EnumerateObject()) m_shader2path[shader.Name] = shader.Value.ToString();
        }
        assets.release(list);
    }

    public string? getShader(string name)
    {
        if (!m_shader2path.TryGetValue(name, out var path)) return Shaders.Find(name);
        if (mShaderCache.TryGetValue(name, out var known)) return known;
        // Only a successful load is cached. After a failure, the next request for the name tries
        // again and logs again.
        if (GameInterface.sceneAssetMgr?.getResourceDirectly(path) is string shader) return mShaderCache[name] = shader;
        LoggerHelper.Error($"The shader {name} is not at {path}");
        return null;
    }

    public void prepareBattleMats()
    {
        // A repeated call keeps the existing materials, so models that already use them go on
        // sharing the same object with later ones.
        if (mMatCache.Count > 0) return;
        var frozen = new Material(CreatureDefine.SHADER_CHARACTER_COMMON_NAME);
        frozen.Set("_TinyColor", iceColor);
        mMatCache[MAT_BATTLE_CHARACTER_ICE] = frozen;
    }

    /// <summary>
    /// From here getSharedBattleMat returns null, and RendererMaterialSetter makes separate ice
    /// materials for models that have none yet.
    /// </summary>
    public void releaseBattleMats() => mMatCache.Clear();

    /// <summary>Returns a material that all fighters share. Null outside battles.</summary>
    public Material? getSharedBattleMat(string name) => mMatCache.GetValueOrDefault(name);
}
