using System.Reflection;

namespace Client;

/// <summary>The properties of a method that are needed to call it. Cached, since reflection is slow.</summary>
sealed class Signature
{
    public readonly record struct Parameter(Type Type, bool IsReference, bool IsOut, bool IsParamArray, bool IsOptional, object? Default);

    public Signature(MethodBase method)
    {
        Method = method;
        Parameters = Array.ConvertAll(method.GetParameters(), Describe);
        HasReferences = Array.Exists(Parameters, p => p.IsReference);
        Returns = method is not MethodInfo info || info.ReturnType != typeof(void);
        Owner = method.IsStatic || method.IsConstructor ? null : method.DeclaringType;
        TypeArgumentCount = method.IsGenericMethodDefinition ? method.GetGenericArguments().Length : 0;
    }

    public MethodBase Method { get; }
    public Parameter[] Parameters { get; }
    public bool HasReferences { get; }
    public bool Returns { get; }

    /// <summary>The class of the object on which the method is called. Null for static methods and constructors.</summary>
    public Type? Owner { get; }

    public int TypeArgumentCount { get; }

    static Parameter Describe(ParameterInfo parameter)
    {
        var type = parameter.ParameterType;
        return new Parameter(
            type.IsByRef ? type.GetElementType()! : type,
            type.IsByRef,
            parameter.IsOut,
            parameter.IsDefined(typeof(ParamArrayAttribute)),
            parameter.HasDefaultValue,
            parameter.HasDefaultValue ? parameter.DefaultValue : null);
    }
}
