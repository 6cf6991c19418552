using System.Collections.Generic;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>The errors found in declarations. Each becomes a compile error at its position.</summary>
internal sealed class Problems
{
    readonly List<Diagnostic> found = [];

    public void Add(DiagnosticDescriptor rule, Token at, params object[] details) =>
        found.Add(Diagnostic.Create(rule, at.Place, details));

    /// <summary>
    /// Adds an error for a declaration, which is then left out of the generated code. Always returns false, so that callers can use it in conditions.
    /// </summary>
    public bool Refuse(DiagnosticDescriptor rule, Token at, params object[] details)
    {
        Add(rule, at, details);
        return false;
    }

    public void Report(SourceProductionContext output)
    {
        foreach (var problem in found) output.ReportDiagnostic(problem);
    }

    public static DiagnosticDescriptor Rule(string id, string message) =>
        new(id, "Wrong declaration", message, "Declarations", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
