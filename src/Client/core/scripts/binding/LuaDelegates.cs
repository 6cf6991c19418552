using System.Collections.Concurrent;
using System.Linq.Expressions;

namespace Client;

/// <summary>Wraps script functions in the delegate types that game code expects.</summary>
static class LuaDelegates
{
    static readonly ConcurrentDictionary<Type, Func<LuaFunction, Delegate>> makers = new();

    public static Delegate Make(LuaFunction function, Type type) => makers.GetOrAdd(type, Compile)(function);

    static Func<LuaFunction, Delegate> Compile(Type type)
    {
        var invoke = type.GetMethod(nameof(Action.Invoke))!;
        var function = Expression.Parameter(typeof(LuaFunction));
        var parameters = Array.ConvertAll(invoke.GetParameters(), p => Expression.Parameter(p.ParameterType));
        var arguments = Expression.NewArrayInit(typeof(object), parameters.Select(p => Expression.Convert(p, typeof(object))));
        var call = Expression.Call(((Delegate)CallBack).Method, function, arguments, Expression.Constant(invoke.ReturnType));
        var body = invoke.ReturnType == typeof(void) ? (Expression)call : Expression.Convert(call, invoke.ReturnType);
        var inner = Expression.Lambda(type, body, parameters);
        return Expression.Lambda<Func<LuaFunction, Delegate>>(Expression.Convert(inner, typeof(Delegate)), function).Compile();
    }

    static object? CallBack(LuaFunction function, object?[] arguments, Type result)
    {
        var results = function.CallSafely("script callback", arguments, result == typeof(void) ? [] : [result]);
        return results.Length == 0 ? null : results[0];
    }
}
