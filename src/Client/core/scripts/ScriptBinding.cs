namespace Client;

/// <summary>A script that runs for one object: its text, its own globals and its functions.</summary>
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

    /// <summary>Runs the script named for an object, which it knows as "self". None when that fails; the log says why.</summary>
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

    /// <summary>A function that the script defines, or none.</summary>
    public LuaFunction? Function(string function) => Environment.Function(function);

    /// <summary>Calls a function of the script; a failure is logged. Without a function, or after a restart, nothing happens.</summary>
    public void Call(LuaFunction? function, params object?[] arguments)
    {
        if (function is { IsAlive: true }) function.CallSafely($"script {name}", arguments, []);
    }

    /// <summary>The same for what nobody can do without.</summary>
    /// <exception cref="LuaError">The function fails.</exception>
    public void Need(string function, params object?[] arguments) => Function(function)?.Call(arguments);

    /// <summary>What the script does every frame.</summary>
    public void Update() => Call(update);

    /// <summary>Calls a function by name, where the script has it.</summary>
    public void Run(string function, params object?[] arguments) => Call(Function(function), arguments);

    /// <summary>What a function of the script answers, or none.</summary>
    public object? Ask(string function) => Ask<object>(function);

    public T? Ask<T>(string function) => Ask<T>(Function(function));

    public T? Ask<T>(LuaFunction? function, params object?[] arguments) =>
        function is { IsAlive: true } ? (T?)function.CallSafely($"script {name}", arguments, [typeof(T)])[0] : default;
}
