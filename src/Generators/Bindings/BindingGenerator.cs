/*
 * Generates, for each of three attributes, method overrides that fill the attributed fields. Bind
 * sets up one pipeline per attribute: a BoundField reader turns each field into a statement or an
 * error, then Write reports the errors and emits one source file per class for the rest. The head
 * and call texts must agree, because head declares the override and call forwards its parameters
 * to the same method of the base class.
 */
using System;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>Fills fields with the nodes, assets and window arguments that their attributes ask for.</summary>
[Generator]
public sealed class BindingGenerator : IIncrementalGenerator
{
    public const string NodeAttribute = "Engine.NodeAttribute";
    public const string AssetAttribute = "Client.AssetAttribute";
    public const string ArgumentAttribute = "Client.ArgumentAttribute";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Bind(context, NodeAttribute, BoundField.FromNode, "BindNodes()", "BindNodes()");
        Bind(context, AssetAttribute, BoundField.FromAsset, "BindAssets(global::Client.AssetFields assets)", "BindAssets(assets)");
        Bind(context, ArgumentAttribute, BoundField.FromArgument, "InitData(object?[] list)", "InitData(list)");
    }

    static void Bind(IncrementalGeneratorInitializationContext context, string attribute, Func<IFieldSymbol, AttributeData, BoundField> read, string head, string call)
    {
        // A declaration such as "[Node] Label a, b;" has one attribute but two declarators, so
        // each variable is read as a field of its own.
        var fields = context.SyntaxProvider.ForAttributeWithMetadataName(
            attribute,
            (node, _) => node is VariableDeclaratorSyntax,
            (field, _) => read((IFieldSymbol)field.TargetSymbol, field.Attributes[0]));

        // "Engine.NodeAttribute" gives "Nodes", so the class Client.Cell gets
        // Client.Cell.Nodes.g.cs. The suffix keeps the files apart when one class uses several
        // attributes.
        var name = attribute.Substring(attribute.IndexOf('.') + 1).Replace("Attribute", "s");
        context.RegisterSourceOutput(fields.Collect(), (output, all) => Write(output, all, name, head, call));
    }

    static void Write(SourceProductionContext output, ImmutableArray<BoundField> fields, string name, string head, string call)
    {
        foreach (var field in fields)
        {
            if (field.Error is not null) output.ReportDiagnostic(field.Error);
        }
        // A faulty field does not stop the other fields of its class from being filled. Grouping
        // relies on BoundClass.Equals, so fields from several partial declarations end up in one
        // file.
        foreach (var owner in fields.Where(f => f.Error is null).GroupBy(f => f.Owner))
            output.AddSource($"{owner.Key.FileName}.{name}.g.cs", Write(owner.Key, [.. owner], head, call));
    }

    static string Write(BoundClass owner, BoundField[] fields, string head, string call)
    {
        var code = new Code();
        if (owner.Namespace.Length > 0) code.Line($"namespace {owner.Namespace};");
        foreach (var type in owner.Types) code.Open($"partial {type}");
        // The base call comes first, so inherited fields are filled before those of this class.
        code.Open($"protected override void {head}").Line($"base.{call};");
        foreach (var field in fields) code.Line(field.Statement);
        code.Close();
        foreach (var _ in owner.Types) code.Close();
        return code.ToString();
    }
}
