namespace Client;

public sealed class HostCallLuaManager : BaseManager<HostCallLuaManager>
{
    readonly Dictionary<string, LuaFunction> m_cacheLuaFuncs = [];

    /// <summary>Returns the asset paths of a window that is defined in scripts.</summary>
    public static ScriptFunction LuaWndTemplatePath { get; } = new("getLuaWndPrefabPath");

    /// <summary>Creates a battle effect whose type is defined in scripts.</summary>
    public static ScriptFunction LuaCreateBattleEffect { get; } = new("createEffect");

    /// <summary>
    /// Runs a script in an environment. The script is compiled only once and cached by its chunk name, so different scripts must not have the same
    /// chunk name.
    /// </summary>
    public void DoString(string chunk, string chunkName, LuaTable env)
    {
        var lua = LuaEnv.Current!;
        if (!m_cacheLuaFuncs.TryGetValue(chunkName, out var compiled) || !compiled.IsAlive)
            m_cacheLuaFuncs[chunkName] = compiled = lua.Compile(chunk, chunkName);
        lua.Run(compiled, env);
    }

    public object? LoadAssetAtPath(string path) => GameInterface.sceneAssetMgr?.getResourceDirectly(path);
}
