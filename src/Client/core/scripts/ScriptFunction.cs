namespace Client;

/// <summary>A global function that the scripts provide. The function is looked up once per script state.</summary>
public sealed class ScriptFunction(string name)
{
    LuaFunction? kept;

    /// <summary>
    /// Calls the function and returns its result. If the function is missing, fails or returns a different type, logs the error and returns null.
    /// </summary>
    public T? Call<T>(params object?[] arguments) where T : class
    {
        if (kept is not { IsAlive: true }) kept = LuaEnv.Current?.Global.Function(name);
        if (kept is not null) return (T?)kept.CallSafely($"script function {name}", arguments, [typeof(T)])[0];
        Log.Error($"the scripts have no function {name}");
        return null;
    }
}
