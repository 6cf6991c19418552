namespace Client;

/// <summary>
/// Lets the lower layers call managers without depending on them. Each manager stores itself in a field of this class. The field is declared next to
/// the manager's interface.
/// </summary>
public static partial class GameInterface
{
    /// <summary>The game's main component. It runs coroutines and delayed calls for the lower layers until the session ends.</summary>
    public static WoxComponent? entry;

    /// <summary>Shows the player a short message.</summary>
    public static Action<string>? tell;

    public static IAssetLoaderManager? sceneAssetMgr;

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
