using System.Reflection;
using System.Reflection.Emit;

namespace Client;

/// <summary>Calls the base class's version of an overridden method, so that a patch can extend this version instead of replacing it.</summary>
static class BaseMethods
{
    static readonly Dictionary<(Type, string), MethodGroup> groups = [];

    /// <summary>
    /// Returns the versions of a method that a class inherits from its base class. They are static, and their first argument is the object.
    /// </summary>
    public static MethodGroup Of(Type type, string name)
    {
        if (groups.TryGetValue((type, name), out var known)) return known;
        var inherited = Array.FindAll(type.BaseType?.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) ?? [],
            method => method.Name == name && method is { IsVirtual: true, IsAbstract: false } && ScriptTypes.IsAllowed(method));
        if (inherited.Length == 0) throw new LuaError($"the base class of {type.Name} has no method {name} that can be overridden");
        return groups[(type, name)] = new MethodGroup(-1, name, Array.ConvertAll(inherited, method => new Signature(CallDirectly(type, method))));
    }

    /// <summary>Reflection would call the override again, so the call needs code of its own.</summary>
    static DynamicMethod CallDirectly(Type type, MethodInfo method)
    {
        Type[] parameters = [type, .. method.GetParameters().Select(static parameter => parameter.ParameterType)];
        var caller = new DynamicMethod(method.Name, method.ReturnType, parameters, type, skipVisibility: true);
        var code = caller.GetILGenerator();
        for (var i = 0; i < parameters.Length; i++) code.Emit(OpCodes.Ldarg, (short)i);
        code.Emit(OpCodes.Call, method);
        code.Emit(OpCodes.Ret);
        return caller;
    }
}
