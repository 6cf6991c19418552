using System.Collections;
using System.Reflection;
using KeraLua;

namespace Client;

/// <summary>Reads and writes "object.name" and "object[key]" for scripts.</summary>
sealed class MemberAccess(LuaValues values)
{
    /// <summary>
    /// Returns the value of the member or item whose name or key is on the Lua stack. For a method, returns a <see cref="MethodGroup"/>.
    /// </summary>
    public object? Get(Lua lua)
    {
        var (self, type, isStatic) = Target(lua);
        if (lua.Type(2) != LuaType.String) return GetItem(lua, self);
        var name = lua.ToString(2, false);
        var owner = isStatic ? null : self;
        return ScriptMembers.Find(type, name, isStatic) switch
        {
            PropertyInfo { GetMethod.IsPublic: true } property => property.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null),
            FieldInfo field => field.GetValue(owner),
            Type nested => nested,
            MethodGroup group => group,
            _ when self is IDictionary items && items.Contains(name) => items[name],
            _ => throw MissingMember(type, name),
        };
    }

    /// <summary>Assigns the third value on the Lua stack to a property, a field, or an item of a list or dictionary.</summary>
    public object?[] Set(Lua lua)
    {
        var (self, type, isStatic) = Target(lua);
        var name = lua.Type(2) == LuaType.String ? lua.ToString(2, false) : null;
        var owner = isStatic ? null : self;
        switch (name is null ? null : ScriptMembers.Find(type, name, isStatic))
        {
            case PropertyInfo { SetMethod.IsPublic: true } property:
                property.SetValue(owner, Value(lua, property.PropertyType, name!), BindingFlags.DoNotWrapExceptions, null, null, null);
                break;
            case FieldInfo { IsInitOnly: false, IsLiteral: false } field:
                field.SetValue(owner, Value(lua, field.FieldType, name!));
                break;
            case null when self is IList or IDictionary:
                SetItem(lua, self);
                break;
            case null:
                throw MissingMember(type, name ?? "[…]");
            default:
                throw new LuaError($"{type.Name}.{name} cannot be set");
        }
        return [];
    }

    (object Self, Type Type, bool IsStatic) Target(Lua lua)
    {
        var self = values.Read(lua, 1) ?? throw new LuaError("this is not a game object");
        if (self is ScriptClass named) return (self, named.Type, true);
        if (self is UIInput { IsSecret: true }) throw new LuaError("scripts cannot use secret input fields");
        var type = ScriptTypes.AllowedType(self.GetType()) ?? throw new LuaError($"{self.GetType().Name} is not available to scripts");
        return (self, type, false);
    }

    object? GetItem(Lua lua, object self) => self switch
    {
        IDictionary items => Key(lua, self) is { } key ? items[key] : null,
        IList items => items[(int)Value(lua, typeof(int), "the index", 2)!],
        _ => throw new LuaError($"{self.GetType().Name} has no items"),
    };

    void SetItem(Lua lua, object self)
    {
        var types = self.GetType().GetGenericArguments();
        var element = self is Array ? self.GetType().GetElementType() : types.LastOrDefault();
        var value = Value(lua, element ?? typeof(object), "the item");
        if (self is IDictionary items) items[Key(lua, self)!] = value;
        else ((IList)self)[(int)Value(lua, typeof(int), "the index", 2)!] = value;
    }

    object? Key(Lua lua, object dictionary) =>
        Value(lua, dictionary.GetType().GetGenericArguments().FirstOrDefault() ?? typeof(object), "the key", 2);

    object? Value(Lua lua, Type type, string what, int index = 3) =>
        values.TryRead(lua, index, type, out var value) < LuaValues.Impossible
            ? value
            : throw new LuaError($"{what} must be {type.Name}, not {lua.TypeName(index)}");

    static LuaError MissingMember(Type type, string name) => new($"{type.Name} has no member \"{name}\"");
}
