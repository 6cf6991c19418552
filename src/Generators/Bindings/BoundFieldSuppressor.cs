/*
 * Silences CS8618 on fields that carry one of the binding attributes. For each reported warning it
 * finds the syntax at that position, resolves the symbol declared there, and suppresses the
 * warning if this is a bound field.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Generators;

/// <summary>Suppresses the warning that bound fields have no initial value. They are filled before any lifecycle method runs.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class BoundFieldSuppressor : DiagnosticSuppressor
{
    static readonly SuppressionDescriptor boundFieldSuppression = new("NODES01", "CS8618", "The node binding fills this field");

    /// <summary>
    /// Must contain each descriptor passed to Suppression.Create, or the compiler rejects the
    /// suppression.
    /// </summary>
    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions => [boundFieldSuppression];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var diagnostic in context.ReportedDiagnostics)
        {
            if (diagnostic.Location.SourceTree is not { } tree) continue;
            var node = tree.GetRoot(context.CancellationToken).FindNode(diagnostic.Location.SourceSpan);
            var member = context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken);
            // If the warning is placed on a constructor, the symbol is not a field and the warning
            // stays.
            if (member is IFieldSymbol && member.GetAttributes().Any(IsBinding))
                context.ReportSuppression(Suppression.Create(boundFieldSuppression, diagnostic));
        }
    }

    /// <summary>
    /// Compares full names with the constants the generator uses, so a new binding attribute must
    /// be added here too.
    /// </summary>
    static bool IsBinding(AttributeData attribute) =>
        attribute.AttributeClass?.ToDisplayString() is BindingGenerator.NodeAttribute or BindingGenerator.AssetAttribute or BindingGenerator.ArgumentAttribute;
}
