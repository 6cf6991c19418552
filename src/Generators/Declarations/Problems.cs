using System.Collections.Generic;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>The faults found in declarations. Each becomes a compile error at its place.</summary>
internal sealed class Problems
{
    readonly List<Diagnostic> found = [];

    public void Add(DiagnosticDescriptor rule, Token at, params object[] details) =>
        found.Add(Diagnostic.Create(rule, at.Place, details));

    /// <summary>Adds the problem of something that is then left out.</summary>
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
