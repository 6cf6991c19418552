using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>The game objects to which scripts refer. As long as a script refers to an object, the object keeps the same handle.</summary>
sealed class LuaObjects
{
    readonly Dictionary<long, object> live = [];
    readonly Dictionary<object, long> ids = new(ReferenceEqualityComparer.Instance);
    readonly int handleTable;
    readonly int metatable;
    long last;

    public LuaObjects(Lua lua)
    {
        lua.NewTable();
        metatable = lua.Ref(LuaRegistry.Index);
        // Creates a Lua table with weak values, so that the table does not keep the handles alive.
        lua.NewTable();
        lua.NewTable();
        lua.PushString("v");
        lua.SetField(-2, "__mode");
        lua.SetMetaTable(-2);
        handleTable = lua.Ref(LuaRegistry.Index);
    }

    public int Count => live.Count;

    public void PushMetatable(Lua lua) => lua.RawGetInteger(LuaRegistry.Index, metatable);

    public void Push(Lua lua, object value)
    {
        var isReference = !value.GetType().IsValueType;
        lua.RawGetInteger(LuaRegistry.Index, handleTable);
        if (isReference && ids.TryGetValue(value, out var known))
        {
            if (lua.RawGetInteger(-1, known) != LuaType.Nil)
            {
                lua.Remove(-2);
                return;
            }
            lua.Pop(1);
        }
        var id = ++last;
        live[id] = value;
        if (isReference) ids[value] = id;
        Marshal.WriteInt64(lua.NewIndexedUserData(sizeof(long), 0), id);
        PushMetatable(lua);
        lua.SetMetaTable(-2);
        lua.PushCopy(-1);
        lua.RawSetInteger(-3, id);
        lua.Remove(-2);
    }

    public object? Read(Lua lua, int index) =>
        lua.Type(index) == LuaType.UserData ? live.GetValueOrDefault(Marshal.ReadInt64(lua.ToUserData(index))) : null;

    /// <summary>Called when scripts no longer use a handle. Removes the object to which the handle refers.</summary>
    public void Release(Lua lua, int index)
    {
        var id = Marshal.ReadInt64(lua.ToUserData(index));
        if (!live.Remove(id, out var value)) return;
        // By now, the object may have a new handle with a new ID. That ID must stay.
        if (ids.TryGetValue(value, out var current) && current == id) ids.Remove(value);
    }
}
