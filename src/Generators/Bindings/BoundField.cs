/*
 * Turns a field symbol and its attribute into the C# statement that fills the field, or into a
 * diagnostic. Each of the three From methods first runs a FindError overload, and only builds a
 * statement if no rule is broken. Types are recognised by name and namespace, walking up the base
 * classes. The result holds text and an optional diagnostic instead of symbols, and compares by
 * value, so the incremental pipeline can tell whether a field has changed.
 */
using System;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>A field that generated code fills. Contains the statement that fills it, or an error if this is not possible.</summary>
internal sealed class BoundField(BoundClass owner, string statement, Diagnostic? fault) : IEquatable<BoundField>
{
    public BoundClass Owner { get; } = owner;
    /// <summary>
    /// Empty if Error is set; BindingGenerator filters on Error before it writes statements.
    /// </summary>
    public string Statement { get; } = statement;
    public Diagnostic? Error { get; } = fault;

    /// <summary>Binds a field to a node: <c>[Node("path")]</c>.</summary>
    public static BoundField FromNode(IFieldSymbol field, AttributeData attribute)
    {
        var path = attribute.ConstructorArguments.FirstOrDefault().Value as string ?? "**/" + field.Name;
        var array = field.Type as IArrayTypeSymbol;
        // For an array, the checks and the generated type argument use the element type, so
        // Label[] becomes All<Label> with the full name of Label.
        var type = array?.ElementType ?? field.Type;
        if (FindError(field, type, array is not null, path) is { } rule) return CreateError(rule, field, attribute, type, path);
        var method = array is not null ? "All" : IsNullable(field) ? "Optional" : "Required";
        return Right(field, $"global::Engine.NodeBinding.{method}<{NameOf(type)}>(this, {Quote(path)})");
    }

    /// <summary>Binds a field to a loaded asset: <c>[Asset("path")]</c>.</summary>
    public static BoundField FromAsset(IFieldSymbol field, AttributeData attribute)
    {
        var path = attribute.ConstructorArguments.FirstOrDefault().Value as string ?? "";
        if (FindError(field, "BaseComponent", BindingRules.NoLoader) is { } rule) return CreateError(rule, field, attribute, field.Type);
        if (path.Length == 0) return CreateError(BindingRules.WrongPath, field, attribute, field.Type, path);
        var method = IsNullable(field) ? "Optional" : "Required";
        // The field is assigned inside a callback, so this cannot go through Right, which builds a
        // direct assignment.
        return new(BoundClass.Of(field.ContainingType), $"assets.{method}<{NameOf(field.Type)}>({Quote(path)}, loaded => this.@{field.Name} = loaded);", null);
    }

    /// <summary>Binds a field to an argument of its window: <c>[Argument]</c>.</summary>
    public static BoundField FromArgument(IFieldSymbol field, AttributeData attribute)
    {
        if (FindError(field, "BaseWnd", BindingRules.NoWindow) is { } rule) return CreateError(rule, field, attribute, field.Type);
        var index = ArgumentIndexOf(field.ContainingType, field);
        // The current value of the field is passed along as the fallback, so "int count = 3" hands
        // 3 to OrDefault. This only works because the initializer has run before the generated
        // method does.
        if (HasInitializer(field)) return Right(field, $"global::Client.ArgumentConverter.OrDefault(list, {index}, this.@{field.Name})");
        // Value types count as optional even without a question mark. Required is left for the
        // other types not marked nullable, and also gets the field name.
        return Right(field, field.Type.IsValueType || IsNullable(field)
            ? $"global::Client.ArgumentConverter.Optional<{NameOf(field.Type)}>(list, {index})"
            : $"global::Client.ArgumentConverter.Required<{NameOf(field.Type)}>(list, {index}, {Quote(field.Name)})");
    }

    static BoundField Right(IFieldSymbol field, string value) => new(BoundClass.Of(field.ContainingType), $"this.@{field.Name} = {value};", null);

    /// <summary>
    /// The arguments of Diagnostic.Create must keep the order that the texts in BindingRules
    /// expect: field, class, type, path. The error points at the attribute, or at the field if the
    /// attribute has no syntax.
    /// </summary>
    static BoundField CreateError(DiagnosticDescriptor rule, IFieldSymbol field, AttributeData attribute, ITypeSymbol type, string path = "")
    {
        var location = attribute.ApplicationSyntaxReference?.GetSyntax().GetLocation() ?? field.Locations[0];
        return new(BoundClass.Of(field.ContainingType), "", Diagnostic.Create(rule, location, field.Name, field.ContainingType.Name, type.Name, path));
    }

    /// <summary>
    /// Only an explicit annotation counts. A reference type from code with nullable annotations
    /// turned off is therefore treated as required.
    /// </summary>
    static bool IsNullable(IFieldSymbol field) => field.NullableAnnotation == NullableAnnotation.Annotated;

    /// <summary>
    /// Drops the outer question mark of a reference type but keeps inner ones: List&lt;string?&gt;?
    /// is written as List&lt;string?&gt;, with its full name. The method chosen by IsNullable
    /// already expresses the outer one.
    /// </summary>
    static string NameOf(ITypeSymbol type) => type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(withNullable);

    static readonly SymbolDisplayFormat withNullable =
        SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    /// <summary>
    /// Adds the quotes and escapes the text, so that a path with a quote or backslash stays a valid
    /// C# literal.
    /// </summary>
    static string Quote(string text) => SymbolDisplay.FormatLiteral(text, quote: true);

    /// <summary>
    /// Checks a node binding and returns the first broken rule, or null. The class is checked
    /// before the field, and empty steps before the count of nodes, so a field gets one error at a
    /// time.
    /// </summary>
    static DiagnosticDescriptor? FindError(IFieldSymbol field, ITypeSymbol type, bool many, string path)
    {
        if (!DerivesFrom(field.ContainingType, "Component")) return BindingRules.NoComponent;
        if (!IsPartial(field.ContainingType)) return BindingRules.NotPartial;
        if (field.IsReadOnly || field.IsStatic) return BindingRules.NotWritable;
        if (type.TypeKind != TypeKind.Interface && !IsNode(type) && !DerivesFrom(type, "Component")) return BindingRules.WrongType;
        if (path.Split('/').Any(step => step.Trim().Length == 0)) return BindingRules.WrongPath;
        var namesMany = path.EndsWith("*") || path.Contains("{");
        return namesMany == many ? null : many ? BindingRules.SingleNodePath : BindingRules.NotArray;
    }

    /// <summary>
    /// Matches Node itself, not classes derived from it.
    /// </summary>
    static bool IsNode(ITypeSymbol type) => type.Name == "Node" && type.ContainingNamespace.ToDisplayString() == "Engine";

    static bool DerivesFrom(ITypeSymbol type, string name, string space = "Engine")
    {
        // Starts at the type itself, so Component passes as well as its subclasses. An interface
        // has no base type and fails, which is why FindError tests for interfaces separately.
        for (ITypeSymbol? above = type; above is not null; above = above.BaseType)
        {
            if (above.Name == name && above.ContainingNamespace.ToDisplayString() == space) return true;
        }
        return false;
    }

    static bool IsPartial(INamedTypeSymbol? type)
    {
        // Walks outwards through the containing classes, because the generated code declares each
        // of them as partial again.
        for (; type is not null; type = type.ContainingType)
        {
            var parts = type.DeclaringSyntaxReferences.Select(r => r.GetSyntax()).OfType<TypeDeclarationSyntax>();
            if (!parts.All(part => part.Modifiers.Any(SyntaxKind.PartialKeyword))) return false;
        }
        return true;
    }

    /// <summary>
    /// Checks asset and argument bindings, which need a certain base class but put no limit on the
    /// field type. The caller passes the rule to return when that base class is missing.
    /// </summary>
    static DiagnosticDescriptor? FindError(IFieldSymbol field, string owner, DiagnosticDescriptor other)
    {
        if (!DerivesFrom(field.ContainingType, owner, "Client")) return other;
        if (!IsPartial(field.ContainingType)) return BindingRules.NotPartial;
        return field.IsReadOnly || field.IsStatic ? BindingRules.NotWritable : null;
    }

    static bool HasInitializer(IFieldSymbol field) =>
        field.DeclaringSyntaxReferences.Any(reference => reference.GetSyntax() is VariableDeclaratorSyntax { Initializer: not null });

    /// <summary>
    /// Returns the index of the window argument that fills a field. The fields of the base class come first. As with the values of an enum, a field
    /// without an explicit index gets the next one. If no field is given, returns the first free index.
    /// </summary>
    static int ArgumentIndexOf(INamedTypeSymbol? type, IFieldSymbol? until)
    {
        if (type is null) return 0;
        // Passing null finds the first free index after all base classes. If the base classes use
        // 0 and 1, the first field here gets 2; [Argument(5)] on the next gives 5, and a plain
        // [Argument] after that gives 6.
        var next = ArgumentIndexOf(type.BaseType, null);
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
        {
            var attribute = field.GetAttributes().FirstOrDefault(a => a.AttributeClass?.ToDisplayString() == BindingGenerator.ArgumentAttribute);
            if (attribute is null) continue;
            // A missing or negative index leaves the count as it is. An explicit one may also go
            // back, and later fields count on from there.
            if (attribute.ConstructorArguments.FirstOrDefault().Value is int own and >= 0) next = own;
            if (SymbolEqualityComparer.Default.Equals(field, until)) return next;
            next++;
        }
        return next;
    }

    public bool Equals(BoundField? other) =>
        other is not null && Owner.Equals(other.Owner) && Statement == other.Statement && Equals(Error, other.Error);

    public override bool Equals(object? other) => Equals(other as BoundField);
    /// <summary>
    /// Equal fields have equal statements, so this agrees with Equals.
    /// </summary>
    public override int GetHashCode() => Statement.GetHashCode();
}
