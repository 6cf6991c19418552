namespace Client;

/// <summary>
/// Through which the lower layers reach managers without depending on them. Each manager enters itself; the place for
/// it stands beside its interface.
/// </summary>
public static partial class GameInterface
{
    /// <summary>The game entry: timed work of the lower layers runs on it, and ends with its session.</summary>
    public static WoxComponent? entry;

    /// <summary>Tells the player something in passing.</summary>
    public static Action<string>? tell;

    public static IAssetLoaderManager? sceneAssetMgr;

    /// <summary>From a shader's name to the shader, or none.</summary>
    public static Func<string, string?>? m_shaderfinder;

    public static void InitShaderFinder(Func<string, string?> find) => m_shaderfinder = find;

    [ForScripts] public static string? findShader(string name)
    {
        if (m_shaderfinder is not null) return m_shaderfinder(name);
        var found = Shaders.Find(name);
        if (found is null) Log.Error($"not ready to find shader:{name} add to alwaysincludeshaders");
        return found;
    }
}
