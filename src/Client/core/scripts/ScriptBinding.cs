namespace Client;

/// <summary>A script that runs for one object, with its own global variables.</summary>
public sealed class ScriptBinding
{
    const string Folder = "Assets/PavResources/Prefabs/UI/Logic/LuaScripts/";

    readonly string name;
    readonly LuaFunction? update;

    ScriptBinding(string name, TextAsset asset, LuaTable environment)
    {
        this.name = name;
        Asset = asset;
        Environment = environment;
        update = Function("Update");
    }

    public TextAsset Asset { get; }
    public LuaTable Environment { get; }

    /// <summary>Runs a script for an object, which the script can access as "self". If the script fails, logs the error and returns null.</summary>
    public static ScriptBinding? Bind(object self, string luascript)
    {
        var path = Folder + luascript + ".lua.txt";
        if (LuaEnv.Current is not { } lua || HostCallLuaManager.Instance.LoadAssetAtPath(path) is not TextAsset asset)
        {
            Log.Error($"script {luascript}: there is no text asset {path}");
            return null;
        }
        var environment = lua.NewTable();
        environment.InheritFrom(lua.Global);
        environment["self"] = self;
        try
        {
            HostCallLuaManager.Instance.DoString(asset.Text, luascript, environment);
        }
        catch (LuaError e)
        {
            Log.Error($"script {luascript}: {e.Message}");
            return null;
        }
        return new ScriptBinding(luascript, asset, environment);
    }

    public LuaFunction? Function(string function) => Environment.Function(function);

    /// <summary>
    /// Calls a function of the script, and logs an error if it fails. Does nothing if the function is null or belongs to an earlier session.
    /// </summary>
    public void Call(LuaFunction? function, params object?[] arguments)
    {
        if (function is { IsAlive: true }) function.CallSafely($"script {name}", arguments, []);
    }

    /// <summary>Calls a function of the script, if it exists, and lets the caller handle errors.</summary>
    /// <exception cref="LuaError">The function fails.</exception>
    public void RunOrThrow(string function, params object?[] arguments) => Function(function)?.Call(arguments);

    public void Update() => Call(update);

    public void Run(string function, params object?[] arguments) => Call(Function(function), arguments);

    /// <summary>Returns the result of a function of the script. Null if the function is missing or fails.</summary>
    public object? Ask(string function) => Ask<object>(function);

    public T? Ask<T>(string function) => Ask<T>(Function(function));

    public T? Ask<T>(LuaFunction? function, params object?[] arguments) =>
        function is { IsAlive: true } ? (T?)function.CallSafely($"script {name}", arguments, [typeof(T)])[0] : default;
}
