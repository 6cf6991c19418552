namespace Client;

/// <summary>The game's reference to a value in the script state.</summary>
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
