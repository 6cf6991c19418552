using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>Writes the look-ups for the fields that carry <c>[Node("path")]</c>.</summary>
[Generator]
public sealed class BindingGenerator : IIncrementalGenerator
{
    public const string Attribute = "Engine.NodeAttribute";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var fields = context.SyntaxProvider.ForAttributeWithMetadataName(
            Attribute,
            (node, _) => node is VariableDeclaratorSyntax,
            (field, _) => BoundField.Read((IFieldSymbol)field.TargetSymbol, field.Attributes[0]));

        context.RegisterSourceOutput(fields.Collect(), Write);
    }

    static void Write(SourceProductionContext output, ImmutableArray<BoundField> fields)
    {
        foreach (var field in fields)
        {
            if (field.Fault is not null) output.ReportDiagnostic(field.Fault);
        }
        foreach (var owner in fields.Where(f => f.Fault is null).GroupBy(f => f.Owner))
            output.AddSource($"{owner.Key.FileName}.Nodes.g.cs", Write(owner.Key, [.. owner]));
    }

    static string Write(BoundClass owner, BoundField[] fields)
    {
        var code = new Code();
        if (owner.Namespace.Length > 0) code.Line($"namespace {owner.Namespace};");
        foreach (var type in owner.Types) code.Open($"partial {type}");
        code.Open("protected override void BindNodes()").Line("base.BindNodes();");
        foreach (var field in fields) code.Line(field.LookUp);
        code.Close();
        foreach (var _ in owner.Types) code.Close();
        return code.ToString();
    }
}
