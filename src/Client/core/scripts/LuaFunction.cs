namespace Client;

[NotForScripts]
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaEnv env, int id) : base(env, id) { }

    /// <summary>Calls the function and returns its results. Throws a <see cref="LuaError"/> if it fails.</summary>
    public object?[] Call(params object?[] arguments) => Env.Call(this, arguments, null);

    /// <summary>Calls the function and returns its first result. Throws if the result has a different type.</summary>
    public T Call<T>(params object?[] arguments) => (T)Env.Call(this, arguments, [typeof(T)])[0]!;

    /// <summary>
    /// Whether a call of this function was once stopped because it ran too long. The function is then never called again, since each call could
    /// freeze the game.
    /// </summary>
    internal bool IsDisabled { get; private set; }

    /// <summary>
    /// Calls the function for game code that cannot handle script errors. If the call fails, logs the error and returns the default values of the
    /// result types.
    /// </summary>
    internal object?[] CallSafely(string what, object?[] arguments, Type[] results)
    {
        try
        {
            if (!IsDisabled) return Env.Call(this, arguments, results);
        }
        catch (LuaError e)
        {
            // When a script is stopped, all nested calls fail. Only the outermost one logs the error.
            if (!Env.IsEnding) Log.Error($"{what}: {e.Message}");
            IsDisabled = e.IsTimeout && !Env.IsEnding;
        }
        return Array.ConvertAll(results, LuaValues.Default);
    }
}
