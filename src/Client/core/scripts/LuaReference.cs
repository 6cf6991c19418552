namespace Client;

/// <summary>A value of the script state that the game holds on to.</summary>
[NotForScripts]
public abstract class LuaReference : IDisposable
{
    readonly int id;
    bool isReleased;

    internal LuaReference(LuaEnv env, int id)
    {
        Env = env;
        this.id = id;
    }

    ~LuaReference() => Env.Release(id);

    protected LuaEnv Env { get; }

    /// <summary>False once the script state that it came from is gone.</summary>
    public bool IsAlive => !Env.IsDisposed;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        if (!isReleased) Env.Release(id);
        isReleased = true;
    }

    internal void Push(KeraLua.Lua lua) => lua.RawGetInteger(KeraLua.LuaRegistry.Index, id);

    internal bool BelongsTo(LuaEnv env) => Env == env;
}
