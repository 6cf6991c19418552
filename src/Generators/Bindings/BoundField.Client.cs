using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

// The bindings for the client's own attributes.
internal sealed partial class BoundField
{
    /// <summary>Binds a field to a loaded asset: <c>[Asset("path")]</c>.</summary>
    public static BoundField Asset(IFieldSymbol field, AttributeData attribute)
    {
        var path = attribute.ConstructorArguments.FirstOrDefault().Value as string ?? "";
        if (FindFault(field, "BaseComponent", BindingRules.NoLoader) is { } rule) return Wrong(rule, field, attribute, field.Type);
        if (path.Length == 0) return Wrong(BindingRules.WrongPath, field, attribute, field.Type, path);
        var method = IsNullable(field) ? "Optional" : "Required";
        return new(BoundClass.Of(field.ContainingType), $"assets.{method}<{NameOf(field.Type)}>({Quote(path)}, loaded => this.@{field.Name} = loaded);", null);
    }

    /// <summary>Binds a field to an argument of its window: <c>[Argument]</c>.</summary>
    public static BoundField Argument(IFieldSymbol field, AttributeData attribute)
    {
        if (FindFault(field, "BaseWnd", BindingRules.NoWindow) is { } rule) return Wrong(rule, field, attribute, field.Type);
        var index = IndexAfter(field.ContainingType, field);
        if (HasValue(field)) return Right(field, $"global::Client.ArgumentConverter.OrDefault(list, {index}, this.@{field.Name})");
        return Right(field, field.Type.IsValueType || IsNullable(field)
            ? $"global::Client.ArgumentConverter.Optional<{NameOf(field.Type)}>(list, {index})"
            : $"global::Client.ArgumentConverter.Required<{NameOf(field.Type)}>(list, {index}, {Quote(field.Name)})");
    }

    static DiagnosticDescriptor? FindFault(IFieldSymbol field, string owner, DiagnosticDescriptor other)
    {
        if (!Derives(field.ContainingType, owner, "Client")) return other;
        if (!IsPartial(field.ContainingType)) return BindingRules.NotPartial;
        return field.IsReadOnly || field.IsStatic ? BindingRules.NotWritable : null;
    }

    static bool HasValue(IFieldSymbol field) =>
        field.DeclaringSyntaxReferences.Any(reference => reference.GetSyntax() is VariableDeclaratorSyntax { Initializer: not null });

    /// <summary>
    /// Returns the index of a field, or the first free index if there is none. Like the values of an enum, indices count on from the last one,
    /// including those of the base class.
    /// </summary>
    static int IndexAfter(INamedTypeSymbol? type, IFieldSymbol? until)
    {
        if (type is null) return 0;
        var next = IndexAfter(type.BaseType, null);
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
        {
            var attribute = field.GetAttributes().FirstOrDefault(a => a.AttributeClass?.ToDisplayString() == BindingGenerator.Argument);
            if (attribute is null) continue;
            if (attribute.ConstructorArguments.FirstOrDefault().Value is int own and >= 0) next = own;
            if (SymbolEqualityComparer.Default.Equals(field, until)) return next;
            next++;
        }
        return next;
    }
}
