using System;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>A field to bind: the statement that looks its node up, or what is wrong with it.</summary>
internal sealed class BoundField(BoundClass owner, string lookUp, Diagnostic? fault) : IEquatable<BoundField>
{
    public BoundClass Owner { get; } = owner;
    public string LookUp { get; } = lookUp;
    public Diagnostic? Fault { get; } = fault;

    public static BoundField Read(IFieldSymbol field, AttributeData attribute)
    {
        var path = attribute.ConstructorArguments.FirstOrDefault().Value as string ?? "**/" + field.Name;
        var owner = BoundClass.Of(field.ContainingType);
        var array = field.Type as IArrayTypeSymbol;
        var type = array?.ElementType ?? field.Type;
        if (FindFault(field, type, array is not null, path) is { } rule)
        {
            var place = attribute.ApplicationSyntaxReference?.GetSyntax().GetLocation() ?? field.Locations[0];
            return new BoundField(owner, "", Diagnostic.Create(rule, place, field.Name, field.ContainingType.Name, type.Name, path));
        }
        var method = array is not null ? "All" : field.NullableAnnotation == NullableAnnotation.Annotated ? "Maybe" : "One";
        var typeName = type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);
        var quoted = SymbolDisplay.FormatLiteral(path, quote: true);
        return new BoundField(owner, $"this.@{field.Name} = global::Engine.NodeBinding.{method}<{typeName}>(this, {quoted});", null);
    }

    static DiagnosticDescriptor? FindFault(IFieldSymbol field, ITypeSymbol type, bool many, string path)
    {
        if (!Derives(field.ContainingType, "Component")) return BindingRules.NoComponent;
        if (!IsPartial(field.ContainingType)) return BindingRules.NotPartial;
        if (field.IsReadOnly || field.IsStatic) return BindingRules.NotWritable;
        if (type.TypeKind != TypeKind.Interface && !IsNode(type) && !Derives(type, "Component")) return BindingRules.WrongType;
        if (path.Split('/').Any(step => step.Trim().Length == 0)) return BindingRules.WrongPath;
        var namesMany = path.EndsWith("*") || path.Contains("{");
        return namesMany == many ? null : many ? BindingRules.NotMany : BindingRules.NotOne;
    }

    static bool IsNode(ITypeSymbol type) => type.Name == "Node" && type.ContainingNamespace.ToDisplayString() == "Engine";

    static bool Derives(ITypeSymbol type, string name)
    {
        for (ITypeSymbol? above = type; above is not null; above = above.BaseType)
        {
            if (above.Name == name && above.ContainingNamespace.ToDisplayString() == "Engine") return true;
        }
        return false;
    }

    static bool IsPartial(INamedTypeSymbol? type)
    {
        for (; type is not null; type = type.ContainingType)
        {
            var parts = type.DeclaringSyntaxReferences.Select(r => r.GetSyntax()).OfType<TypeDeclarationSyntax>();
            if (!parts.All(part => part.Modifiers.Any(SyntaxKind.PartialKeyword))) return false;
        }
        return true;
    }

    public bool Equals(BoundField? other) =>
        other is not null && Owner.Equals(other.Owner) && LookUp == other.LookUp && Equals(Fault, other.Fault);

    public override bool Equals(object? other) => Equals(other as BoundField);
    public override int GetHashCode() => LookUp.GetHashCode();
}
