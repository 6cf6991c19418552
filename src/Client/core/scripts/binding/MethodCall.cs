using System.Reflection;
using KeraLua;

namespace Client;

/// <summary>Chooses the overload that fits the arguments on the stack best, and calls it.</summary>
sealed class MethodCall(LuaValues values)
{
    const BindingFlags Plain = BindingFlags.DoNotWrapExceptions;

    /// <summary>The result, then what ref and out parameters hold.</summary>
    public List<object?> Invoke(Lua lua, MethodGroup group, int first)
    {
        MethodBase? best = null;
        object?[] bestArguments = [];
        object? target = null;
        var bestFit = LuaValues.Impossible;
        foreach (var candidate in group.Methods)
        {
            var fit = Fit(lua, candidate, first, out var method, out var self, out var arguments);
            if (fit >= bestFit) continue;
            (best, bestArguments, target, bestFit) = (method, arguments, self, fit);
        }
        if (best is null) throw new LuaError($"no {group.Name} takes ({Describe(lua, first)})");
        var result = best is ConstructorInfo constructor
            ? constructor.Invoke(Plain, null, bestArguments, null)
            : best.Invoke(target, Plain, null, bestArguments, null);
        var results = new List<object?>();
        if (best is not MethodInfo { ReturnType: var type } || type != typeof(void)) results.Add(result);
        var parameters = best.GetParameters();
        for (var i = 0; i < parameters.Length; i++)
        {
            if (parameters[i].ParameterType.IsByRef) results.Add(bestArguments[i]);
        }
        return results;
    }

    int Fit(Lua lua, MethodBase candidate, int next, out MethodBase? method, out object? self, out object?[] arguments)
    {
        method = candidate;
        self = null;
        arguments = [];
        if (!candidate.IsStatic && candidate is not ConstructorInfo)
        {
            self = values.Read(lua, next++);
            if (!candidate.DeclaringType!.IsInstanceOfType(self)) return LuaValues.Impossible;
        }
        // Scripts give the type arguments of a generic method first.
        if (candidate.IsGenericMethodDefinition && !Close(lua, (MethodInfo)candidate, ref next, out method)) return LuaValues.Impossible;
        return FitArguments(lua, method!.GetParameters(), next, out arguments);
    }

    bool Close(Lua lua, MethodInfo open, ref int next, out MethodBase? closed)
    {
        closed = null;
        var types = new Type[open.GetGenericArguments().Length];
        for (var i = 0; i < types.Length; i++)
        {
            if (values.Read(lua, next++) is not ScriptClass named) return false;
            types[i] = named.Type;
        }
        try
        {
            closed = open.MakeGenericMethod(types);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    int FitArguments(Lua lua, ParameterInfo[] parameters, int next, out object?[] arguments)
    {
        var given = Math.Max(0, lua.GetTop() - next + 1);
        arguments = new object?[parameters.Length];
        var total = 0;
        for (var i = 0; i < parameters.Length; i++)
        {
            var parameter = parameters[i];
            var type = parameter.ParameterType.IsByRef ? parameter.ParameterType.GetElementType()! : parameter.ParameterType;
            if (i == parameters.Length - 1 && parameter.IsDefined(typeof(ParamArrayAttribute)))
                return total + FitRest(lua, type, next + i, given - i, out arguments[i]);
            if (parameter.IsOut) continue;
            if (i < given) total += values.TryRead(lua, next + i, type, out arguments[i]);
            else if (parameter.HasDefaultValue) arguments[i] = parameter.DefaultValue;
            else return LuaValues.Impossible;
        }
        return given > parameters.Length ? LuaValues.Impossible : total;
    }

    int FitRest(Lua lua, Type array, int first, int count, out object? items)
    {
        if (count == 1 && values.TryRead(lua, first, array, out items) is var whole and < LuaValues.Impossible && items is not null) return whole;
        var element = array.GetElementType()!;
        var rest = Array.CreateInstance(element, Math.Max(0, count));
        items = rest;
        var total = LuaValues.Loose;
        for (var i = 0; i < rest.Length; i++)
        {
            total += values.TryRead(lua, first + i, element, out var item);
            if (total >= LuaValues.Impossible) return total;
            rest.SetValue(item, i);
        }
        return total;
    }

    static string Describe(Lua lua, int first) =>
        string.Join(", ", Enumerable.Range(first, Math.Max(0, lua.GetTop() - first + 1)).Select(lua.TypeName));
}
