namespace Client;

/// <summary>A global function that the scripts define. It is looked up on the first call, and again after the Lua state has been replaced.</summary>
public sealed class ScriptFunction(string name)
{
    LuaFunction? cachedFunction;

    /// <summary>
    /// Calls the function and returns its result. If the function is missing, fails or returns a different type, logs the error and returns null.
    /// </summary>
    public T? Call<T>(params object?[] arguments) where T : class
    {
        if (cachedFunction is not { IsAlive: true }) cachedFunction = LuaEnv.Current?.Global.Function(name);
        if (cachedFunction is not null) return (T?)cachedFunction.CallSafely($"script function {name}", arguments, [typeof(T)])[0];
        Log.Error($"the scripts have no function {name}");
        return null;
    }
}
