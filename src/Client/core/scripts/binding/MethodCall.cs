using System.Reflection;
using KeraLua;

namespace Client;

/// <summary>Calls the overload that best matches the arguments on the Lua stack.</summary>
sealed class MethodCall(LuaValues values)
{
    const BindingFlags InvokeFlags = BindingFlags.DoNotWrapExceptions;

    /// <summary>Returns the method's result, followed by the values of ref and out parameters.</summary>
    public IReadOnlyList<object?> Invoke(Lua lua, MethodGroup group, int first)
    {
        Signature? best = null;
        object?[] bestArguments = [];
        object? target = null;
        var bestFit = LuaValues.Impossible;
        foreach (var candidate in group.Methods)
        {
            var fit = Fit(lua, candidate, first, out var method, out var self, out var arguments);
            if (fit >= bestFit) continue;
            best = method;
            bestArguments = arguments;
            target = self;
            bestFit = fit;
        }
        if (best is null) throw new LuaError($"no overload of {group.Name} takes ({Describe(lua, first)})");
        var result = best.Method is ConstructorInfo constructor
            ? constructor.Invoke(InvokeFlags, null, bestArguments, null)
            : best.Method.Invoke(target, InvokeFlags, null, bestArguments, null);
        if (!best.HasReferences) return best.Returns ? [result] : [];
        var results = best.Returns ? new List<object?> { result } : [];
        results.AddRange(bestArguments.Where((_, i) => best.Parameters[i].IsReference));
        return results;
    }

    int Fit(Lua lua, Signature candidate, int next, out Signature method, out object? self, out object?[] arguments)
    {
        method = candidate;
        self = null;
        arguments = [];
        if (candidate.Owner is not null)
        {
            self = values.Read(lua, next++);
            if (!candidate.Owner.IsInstanceOfType(self)) return LuaValues.Impossible;
        }
        // Reads the type arguments of a generic method, which scripts pass before the other arguments.
        if (candidate.TypeArgumentCount > 0 && !Close(lua, candidate, ref next, out method)) return LuaValues.Impossible;
        return FitArguments(lua, method.Parameters, next, out arguments);
    }

    bool Close(Lua lua, Signature open, ref int next, out Signature closed)
    {
        closed = open;
        var types = new Type[open.TypeArgumentCount];
        for (var i = 0; i < types.Length; i++)
        {
            if (values.Read(lua, next++) is not ScriptClass named) return false;
            types[i] = named.Type;
        }
        try
        {
            closed = new Signature(((MethodInfo)open.Method).MakeGenericMethod(types));
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    int FitArguments(Lua lua, Signature.Parameter[] parameters, int next, out object?[] arguments)
    {
        var given = Math.Max(0, lua.GetTop() - next + 1);
        arguments = parameters.Length == 0 ? [] : new object?[parameters.Length];
        var total = 0;
        for (var i = 0; i < parameters.Length; i++)
        {
            var parameter = parameters[i];
            if (parameter.IsParamArray) return total + FitRest(lua, parameter.Type, next + i, given - i, out arguments[i]);
            if (parameter.IsOut) continue;
            if (i < given) total += values.TryRead(lua, next + i, parameter.Type, out arguments[i]);
            else if (parameter.IsOptional) arguments[i] = parameter.Default;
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
