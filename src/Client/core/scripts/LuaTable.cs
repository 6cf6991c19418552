namespace Client;

[NotForScripts]
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaEnv env, int id) : base(env, id) { }

    /// <summary>Accesses a field of the table itself, without its metatable.</summary>
    public object? this[object key]
    {
        get => Env.GetField(this, key);
        set => Env.SetField(this, key, value);
    }

    public LuaFunction? Function(string name) => this[name] as LuaFunction;

    /// <summary>Makes the table look up missing names in another table.</summary>
    public void InheritFrom(LuaTable other)
    {
        using var meta = Env.NewTable();
        meta["__index"] = other;
        Env.SetMetatable(this, meta);
    }
}
