using Mono.Cecil;

namespace Weaver;

/// <summary>Decides which methods get a slot for a patch: those that were written by hand and whose values can be converted to objects.</summary>
static class Eligibility
{
    public static bool CanPatch(MethodDefinition method) =>
        method.HasBody && !method.IsConstructor &&
        !IsWrittenByCompiler(method) && !IsWrittenByCompiler(method.DeclaringType) &&
        !method.ReturnType.IsByReference && FitsObject(method.ReturnType) &&
        !(method.HasThis && IsByRefLike(method.DeclaringType)) &&
        method.Parameters.All(p => FitsObject(Element(p.ParameterType)));

    public static TypeReference Element(TypeReference type) =>
        type switch
        {
            RequiredModifierType modified => Element(modified.ElementType),
            ByReferenceType byReference => byReference.ElementType,
            _ => type,
        };

    /// <summary>
    /// Whether the compiler generated the method, for example for a lambda or a state machine. The accessors of automatic properties do not count as
    /// generated.
    /// </summary>
    static bool IsWrittenByCompiler(MethodDefinition method) =>
        method.Name.Contains('<') || HasMark(method) && !method.IsGetter && !method.IsSetter;

    static bool IsWrittenByCompiler(TypeDefinition? type) =>
        type is not null && (type.Name.Contains('<') || HasMark(type) || IsWrittenByCompiler(type.DeclaringType));

    static bool HasMark(ICustomAttributeProvider provider) =>
        provider.CustomAttributes.Any(a => a.AttributeType.Name == "CompilerGeneratedAttribute");

    static bool FitsObject(TypeReference type) =>
        type is not (PointerType or FunctionPointerType or RequiredModifierType) && !IsByRefLike(type);

    static bool IsByRefLike(TypeReference type) =>
        type is { IsValueType: true, IsPrimitive: false } &&
        type.Resolve()?.CustomAttributes.Any(a => a.AttributeType.Name == "IsByRefLikeAttribute") == true;
}
