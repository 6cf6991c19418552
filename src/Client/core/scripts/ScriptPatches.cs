using System.Reflection;

namespace Client;

/// <summary>The methods of the game that scripts have replaced.</summary>
sealed class ScriptPatches
{
    readonly HashSet<(Type, string)> patchedMethods = [];

    /// <summary>Replaces all overloads of a method. Only affects methods that the class itself declares, not inherited ones.</summary>
    public void Set(Type type, string method, LuaFunction body)
    {
        type = OwnerOf(type, method);
        var slots = MethodSlots.Of(type, method);
        if (!slots.TrueForAll(static slot => ScriptTypes.IsAllowed(slot.Method))) throw new LuaError($"{type.Name}.{method} is not available to scripts");
        foreach (var slot in slots) slot.Fill(Make(slot.Method, body, () => Remove(type, method)));
        patchedMethods.Add((type, method));
    }

    public void Remove(Type type, string method)
    {
        type = OwnerOf(type, method);
        foreach (var slot in MethodSlots.Of(type, method)) slot.Fill(null);
        patchedMethods.Remove((type, method));
    }

    /// <summary>Returns the part of a class that declares the method, or the class itself.</summary>
    static Type OwnerOf(Type type, string method) =>
        ScriptTypes.PartsOf(type).FirstOrDefault(part => part.GetMember(method, BindingFlags.Public | BindingFlags.Static).Length > 0) ?? type;

    public void RemoveAll()
    {
        foreach (var (type, method) in patchedMethods.ToArray()) Remove(type, method);
    }

    /// <summary>
    /// Creates a method body that calls a script function. The script function receives the method's object and arguments. It must return the
    /// method's result, followed by the values of the ref and out parameters.
    /// </summary>
    static PatchBody Make(MethodInfo method, LuaFunction body, Action restore)
    {
        var parameters = method.GetParameters();
        var references = Array.FindAll(parameters, p => p.ParameterType.IsByRef && !p.IsIn);
        var types = references.Select(p => p.ParameterType.GetElementType()!).ToList();
        var returns = method.ReturnType != typeof(void);
        if (returns) types.Insert(0, method.ReturnType);
        var results = types.ToArray();
        var what = $"patch of {method.DeclaringType!.Name}.{method.Name}";
        return (self, arguments) =>
        {
            var given = method.IsStatic ? arguments : [self, .. arguments];
            var found = body.CallSafely(what, given, results);
            if (body.IsDisabled) restore();
            for (var i = 0; i < references.Length; i++) arguments[references[i].Position] = found[i + (returns ? 1 : 0)];
            return returns ? found[0] : null;
        };
    }
}
