using System.Collections;
using KeraLua;

namespace Client;

static class LuaCollections
{
    public static int Read(LuaValues values, Lua lua, int table, Type type, out object? value)
    {
        value = null;
        if (type.IsArray) return ReadArray(values, lua, table, type.GetElementType()!, out value);
        if (!type.IsGenericType) return LuaValues.Impossible;
        var arguments = type.GetGenericArguments();
        var list = typeof(List<>);
        if (arguments.Length == 1 && type.IsAssignableFrom(list.MakeGenericType(arguments)))
        {
            var fit = ReadArray(values, lua, table, arguments[0], out var items);
            if (fit < LuaValues.Impossible) value = Activator.CreateInstance(list.MakeGenericType(arguments), items);
            return fit;
        }
        return arguments.Length == 2 && type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(arguments))
            ? ReadDictionary(values, lua, table, arguments, out value)
            : LuaValues.Impossible;
    }

    static int ReadArray(LuaValues values, Lua lua, int table, Type element, out object? value)
    {
        var items = Array.CreateInstance(element, lua.RawLen(table));
        value = items;
        for (var i = 0; i < items.Length; i++)
        {
            lua.RawGetInteger(table, i + 1);
            var fit = values.TryRead(lua, -1, element, out var item);
            lua.Pop(1);
            if (fit >= LuaValues.Impossible) return fit;
            items.SetValue(item, i);
        }
        return LuaValues.Near;
    }

    static int ReadDictionary(LuaValues values, Lua lua, int table, Type[] types, out object? value)
    {
        var items = (IDictionary)Activator.CreateInstance(typeof(Dictionary<,>).MakeGenericType(types))!;
        value = items;
        lua.PushNil();
        while (lua.Next(table))
        {
            var fits = values.TryRead(lua, -2, types[0], out var key) + values.TryRead(lua, -1, types[1], out var item);
            lua.Pop(1);
            if (fits >= LuaValues.Impossible || key is null)
            {
                lua.Pop(1);
                return LuaValues.Impossible;
            }
            items[key] = item;
        }
        return LuaValues.Near;
    }
}
