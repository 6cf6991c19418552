namespace Client;

/// <summary>The game's door into the script state.</summary>
public sealed class HostCallLuaManager : BaseManager<HostCallLuaManager>
{
    readonly Dictionary<string, LuaFunction> m_cacheLuaFuncs = [];

    /// <summary>Maps the name of a window that the game does not know to its asset paths.</summary>
    public static ScriptFunction LuaWndTemplatePath { get; } = new("getLuaWndPrefabPath");

    /// <summary>Makes a battle effect of a type that the game does not know.</summary>
    public static ScriptFunction LuaCreateBattleEffect { get; } = new("createEffect");

    /// <summary>Runs a script in an environment. A chunk name always stands for the same script, which is compiled once.</summary>
    public void DoString(string chunk, string chunkName, LuaTable env)
    {
        var lua = LuaEnv.Current!;
        if (!m_cacheLuaFuncs.TryGetValue(chunkName, out var compiled) || !compiled.IsAlive)
            m_cacheLuaFuncs[chunkName] = compiled = lua.Compile(chunk, chunkName);
        lua.Run(compiled, env);
    }

    /// <summary>The asset at a path, loaded within the call, or none.</summary>
    public object? LoadAssetAtPath(string path) => GameInterface.sceneAssetMgr?.getResourceDirectly(path);
}
