using System.Collections;
using KeraLua;

namespace Client;

sealed class LuaValues
{
    /// <summary>
    /// Scores for how well a script value matches a parameter's type. If a method has several overloads, the one with the lowest sum of scores is
    /// called.
    /// </summary>
    public const int Exact = 0, Near = 1, Loose = 4, Impossible = 1000;

    readonly LuaEnv env;
    readonly Lua main;

    public LuaValues(LuaEnv env, Lua lua)
    {
        this.env = env;
        main = lua;
        Objects = new LuaObjects(lua);
    }

    public LuaObjects Objects { get; }

    public void Push(Lua lua, object? value)
    {
        switch (value)
        {
            case null: lua.PushNil(); break;
            case bool flag: lua.PushBoolean(flag); break;
            case string { Length: > ScriptMemory.MaxTextLength }: throw new LuaError("this text is too long for scripts");
            case string text: lua.PushString(text); break;
            case char letter: lua.PushString(letter.ToString()); break;
            case float or double or decimal: lua.PushNumber(Convert.ToDouble(value)); break;
            case ulong big: lua.PushInteger(unchecked((long)big)); break;
            case Enum or sbyte or byte or short or ushort or int or uint or long: lua.PushInteger(Convert.ToInt64(value)); break;
            case KeraLua.LuaFunction function: lua.PushCFunction(function); break;
            case LuaReference reference when reference.BelongsTo(env): reference.Push(lua); break;
            case LuaReference: throw new LuaError("this value belongs to an earlier script session");
            case Type type when ScriptTypes.IsAllowed(type): Objects.Push(lua, ScriptClass.Of(type)); break;
            default: Objects.Push(lua, value); break;
        }
    }

    public object? Pop(Lua lua)
    {
        var value = Read(lua, -1);
        lua.Pop(1);
        return value;
    }

    public object?[] ReadAll(Lua lua, int first)
    {
        var found = new object?[lua.GetTop() - first + 1];
        for (var i = 0; i < found.Length; i++) found[i] = Read(lua, first + i);
        return found;
    }

    /// <summary>Reads values from the Lua stack, one for each of the given types. Throws if a value has a different type.</summary>
    public object?[] ReadAs(Lua lua, int first, Type[] types)
    {
        lua.SetTop(first + types.Length - 1);
        var found = new object?[types.Length];
        for (var i = 0; i < types.Length; i++)
        {
            if (TryRead(lua, first + i, types[i], out found[i]) >= Impossible)
                throw new LuaError($"the script returned {lua.TypeName(first + i)} where {types[i].Name} is expected");
        }
        return found;
    }

    public object? Read(Lua lua, int index)
    {
        switch (lua.Type(index))
        {
            case LuaType.Boolean: return lua.ToBoolean(index);
            case LuaType.String: return lua.ToString(index, false);
            case LuaType.Number when !lua.IsInteger(index): return lua.ToNumber(index);
            case LuaType.Number:
                var number = lua.ToInteger(index);
                return number is >= int.MinValue and <= int.MaxValue ? (object)(int)number : number;
            case LuaType.Function: return new LuaFunction(env, Reference(lua, index));
            case LuaType.Table: return new LuaTable(env, Reference(lua, index));
            case LuaType.UserData: return Objects.Read(lua, index);
            default: return null;
        }
    }

    static int Reference(Lua lua, int index)
    {
        lua.PushCopy(index);
        return lua.Ref(LuaRegistry.Index);
    }

    /// <summary>
    /// Reads a value as the given type. Returns a score for how well the value matches the type: 0 is the best score, and <see cref="Impossible"/>
    /// means that the value does not match.
    /// </summary>
    public int TryRead(Lua lua, int index, Type type, out object? value)
    {
        index = lua.AbsIndex(index);
        value = null;
        var kind = lua.Type(index);
        if (Nullable.GetUnderlyingType(type) is { } inner) type = inner;
        else if (kind is LuaType.Nil or LuaType.None) return type.IsValueType ? Impossible : Exact;
        if (kind is LuaType.Nil or LuaType.None) return Exact;
        if (type == typeof(object) || type.IsGenericParameter)
        {
            value = Read(lua, index);
            return Loose;
        }
        var fit = kind switch
        {
            LuaType.Number => ReadNumber(lua, index, type, out value),
            LuaType.String when type == typeof(byte[]) => Found(lua.ToBuffer(index), Near, out value),
            LuaType.String when type == typeof(char) && lua.ToString(index, false) is { Length: 1 } text => Found(text[0], Near, out value),
            LuaType.Function when typeof(Delegate).IsAssignableFrom(type) => Found(LuaDelegates.Make((LuaFunction)Read(lua, index)!, type), Exact, out value),
            LuaType.Table when type != typeof(LuaTable) => LuaCollections.Read(this, lua, index, type, out value),
            _ => Impossible,
        };
        if (fit < Impossible) return fit;
        value = Read(lua, index);
        if (value is ScriptClass named && type == typeof(Type)) value = named.Type;
        return type.IsInstanceOfType(value) ? value.GetType() == type ? Exact : Near : Impossible;
    }

    static int ReadNumber(Lua lua, int index, Type type, out object? value)
    {
        value = null;
        if (type == typeof(double)) return Found(lua.ToNumber(index), lua.IsInteger(index) ? Near : Exact, out value);
        if (type == typeof(float)) return Found((float)lua.ToNumber(index), lua.IsInteger(index) ? Near : Exact, out value);
        if (type == typeof(decimal)) return Found((decimal)lua.ToNumber(index), Near, out value);
        // Accepts numbers like 5.0 as integers, because a division in Lua always returns a floating-point number.
        if (lua.ToIntegerX(index) is not { } number) return Impossible;
        if (type.IsEnum) return Found(Enum.ToObject(type, number), Near, out value);
        if (!type.IsPrimitive || type == typeof(bool) || type == typeof(char)) return Impossible;
        if (type == typeof(ulong)) return Found(unchecked((ulong)number), Near, out value);
        try
        {
            return Found(Convert.ChangeType(number, type), type == typeof(int) ? Exact : Near, out value);
        }
        catch (OverflowException)
        {
            return Impossible;
        }
    }

    static int Found(object result, int fit, out object? value)
    {
        value = result;
        return fit;
    }

    public static object? Default(Type type) =>
        type.IsValueType && type != typeof(void) && !type.ContainsGenericParameters ? Activator.CreateInstance(type) : null;

    public object? Take(Action<Lua> push)
    {
        push(main);
        return Pop(main);
    }

    /// <summary>
    /// Copies a game list or dictionary into a Lua table, so that scripts can loop over it. The indexes of a list start at 0, as in the game, and not
    /// at 1, as is usual in Lua.
    /// </summary>
    public object? MakeTable(Lua lua, IEnumerable items)
    {
        lua.NewTable();
        var index = 0;
        // Uses the enumerator of IDictionary, because it returns DictionaryEntry objects. Other enumerators of a dictionary return a different type.
        var walk = items is IDictionary dictionary ? dictionary.GetEnumerator() : items.GetEnumerator();
        while (walk.MoveNext())
        {
            var (key, value) = walk.Current is DictionaryEntry entry ? (entry.Key, entry.Value) : (index++, walk.Current);
            Push(lua, key);
            Push(lua, value);
            lua.RawSet(-3);
        }
        return Pop(lua);
    }
}
