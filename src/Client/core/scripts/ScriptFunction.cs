namespace Client;

/// <summary>A global function that the scripts provide. It is looked up once in every script state.</summary>
public sealed class ScriptFunction(string name)
{
    LuaFunction? kept;

    /// <summary>Calls it for a result; none when the scripts lack it, when it fails or returns something else. The log says so.</summary>
    public T? Call<T>(params object?[] arguments) where T : class
    {
        if (kept is not { IsAlive: true }) kept = LuaEnv.Current?.Global.Function(name);
        if (kept is not null) return (T?)kept.CallSafely($"script function {name}", arguments, [typeof(T)])[0];
        Log.Error($"the scripts have no function {name}");
        return null;
    }
}
