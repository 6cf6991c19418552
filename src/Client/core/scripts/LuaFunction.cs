namespace Client;

[NotForScripts]
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaEnv env, int id) : base(env, id) { }

    /// <summary>Calls the function and returns its results. Throws a <see cref="LuaError"/> when it fails.</summary>
    public object?[] Call(params object?[] arguments) => Env.Call(this, arguments, null);

    /// <summary>Calls the function for one result of a type. A result of another kind is an error.</summary>
    public T Call<T>(params object?[] arguments) => (T)Env.Call(this, arguments, [typeof(T)])[0]!;

    /// <summary>It ran too long once, and would halt the game again each time: nobody calls it any more.</summary>
    internal bool IsGivenUp { get; private set; }

    /// <summary>
    /// Calls on behalf of game code that knows nothing of scripts: a failure is logged, and each result is its type's default.
    /// </summary>
    internal object?[] CallSafely(string what, object?[] arguments, Type[] results)
    {
        try
        {
            if (!IsGivenUp) return Env.Call(this, arguments, results);
        }
        catch (LuaError e)
        {
            // A script that is being ended reports itself once, where it was entered.
            if (!Env.IsEnding) Log.Error($"{what}: {e.Message}");
            IsGivenUp = e.IsEndless && !Env.IsEnding;
        }
        return Array.ConvertAll(results, LuaValues.Default);
    }
}
