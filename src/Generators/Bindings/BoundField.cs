using System;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>A field to bind: the statement that fills it, or its error.</summary>
internal sealed partial class BoundField(BoundClass owner, string statement, Diagnostic? fault) : IEquatable<BoundField>
{
    public BoundClass Owner { get; } = owner;
    public string Statement { get; } = statement;
    public Diagnostic? Fault { get; } = fault;

    /// <summary>Binds a field to a node: <c>[Node("path")]</c>.</summary>
    public static BoundField Node(IFieldSymbol field, AttributeData attribute)
    {
        var path = attribute.ConstructorArguments.FirstOrDefault().Value as string ?? "**/" + field.Name;
        var array = field.Type as IArrayTypeSymbol;
        var type = array?.ElementType ?? field.Type;
        if (FindFault(field, type, array is not null, path) is { } rule) return Wrong(rule, field, attribute, type, path);
        var method = array is not null ? "All" : IsNullable(field) ? "Optional" : "Required";
        return Right(field, $"global::Engine.NodeBinding.{method}<{NameOf(type)}>(this, {Quote(path)})");
    }

    static BoundField Right(IFieldSymbol field, string value) => new(BoundClass.Of(field.ContainingType), $"this.@{field.Name} = {value};", null);

    static BoundField Wrong(DiagnosticDescriptor rule, IFieldSymbol field, AttributeData attribute, ITypeSymbol type, string path = "")
    {
        var place = attribute.ApplicationSyntaxReference?.GetSyntax().GetLocation() ?? field.Locations[0];
        return new(BoundClass.Of(field.ContainingType), "", Diagnostic.Create(rule, place, field.Name, field.ContainingType.Name, type.Name, path));
    }

    static bool IsNullable(IFieldSymbol field) => field.NullableAnnotation == NullableAnnotation.Annotated;

    static string NameOf(ITypeSymbol type) => type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(withNullable);

    static readonly SymbolDisplayFormat withNullable =
        SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    static string Quote(string text) => SymbolDisplay.FormatLiteral(text, quote: true);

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

    static bool Derives(ITypeSymbol type, string name, string space = "Engine")
    {
        for (ITypeSymbol? above = type; above is not null; above = above.BaseType)
        {
            if (above.Name == name && above.ContainingNamespace.ToDisplayString() == space) return true;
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
        other is not null && Owner.Equals(other.Owner) && Statement == other.Statement && Equals(Fault, other.Fault);

    public override bool Equals(object? other) => Equals(other as BoundField);
    public override int GetHashCode() => Statement.GetHashCode();
}
