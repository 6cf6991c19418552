/*
 * Compares the type arguments of Listen calls with the types of the values sent for the same
 * event. While the compilation is analysed, each matching call is recorded in one of two bags;
 * when it ends, Compare groups the sendings by event name and checks each listener against them.
 * Waiting for the end is necessary because a sender may be analysed after its listener. Calls
 * whose event or values cannot be read from the syntax are left out, so they cause no error.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Generators;

/// <summary>
/// Holds what listeners of an event expect against what its senders bring, so that a wrong <c>Listen&lt;T&gt;</c> is a compile error
/// and not a fault in the hands of a player.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class EventAnalyzer : DiagnosticAnalyzer
{
    const string Event = "EventCenterType";

    static readonly DiagnosticDescriptor wrongListener = Problems.Rule("EVT001", "{0} brings {1}, not {2}");

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [wrongListener];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        // Calls in generated code are not analysed, neither as listeners nor as senders.
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            // Created per compilation, so that no results carry over to the next one. The bags are
            // concurrent because the operation action may run on several threads at once.
            var sent = new ConcurrentBag<(string Event, ITypeSymbol?[] Types)>();
            var heard = new ConcurrentBag<(string Event, IInvocationOperation Call)>();
            start.RegisterOperationAction(found =>
            {
                var call = (IInvocationOperation)found.Operation;
                // The event must be written directly as a member of the enum. For a variable or a
                // computed value, NameOf returns null and the call is skipped.
                if (call.TargetMethod.Parameters.FirstOrDefault()?.Type.Name != Event || NameOf(call.Arguments[0].Value) is not { } name) return;
                // Listeners are kept as whole calls, since Compare needs their type arguments and
                // their position. A sending needs exactly two arguments: the event and the list of
                // values.
                if (call.TargetMethod is { Name: "Listen", IsGenericMethod: true }) heard.Add((name, call));
                else if (call.TargetMethod.Name is "disPatch" or "Tell" && call.Arguments.Length == 2 && TypesOf(call.Arguments[1].Value) is { } types) sent.Add((name, types));
            }, OperationKind.Invocation);
            start.RegisterCompilationEndAction(end => Compare(end, sent.ToLookup(static each => each.Event, static each => each.Types), heard));
        });
    }

    static void Compare(CompilationAnalysisContext end, ILookup<string, ITypeSymbol?[]> sent, ConcurrentBag<(string Event, IInvocationOperation Call)> heard)
    {
        // Type arguments are matched to values by position: Listen<int, string> expects an int
        // first and a string second. A value that is missing or a bare null has no type and is not
        // checked, and an event without recorded senders gives no error. Each sending that does
        // not fit adds its own error at the listener.
        foreach (var (name, call) in heard)
            foreach (var (wanted, place) in call.TargetMethod.TypeArguments.Select(static (type, i) => (type, i)))
                foreach (var types in sent[name])
                    if (types.ElementAtOrDefault(place) is { } brought && !Fits(end.Compilation, brought, wanted))
                        end.ReportDiagnostic(Diagnostic.Create(wrongListener, call.Syntax.GetLocation(), name, brought.ToDisplayString(), wanted.ToDisplayString()));
    }

    /// <summary>Numbers of any kind fit each other, and an object may be anything.</summary>
    static bool Fits(Compilation all, ITypeSymbol brought, ITypeSymbol wanted) =>
        brought.SpecialType == SpecialType.System_Object || IsNumber(brought) && IsNumber(wanted)
        || all.ClassifyCommonConversion(brought, wanted) is { Exists: true } way && (way.IsImplicit || way.IsReference);

    /// <summary>
    /// Relies on the order of SpecialType: the range from SByte to Double holds the integer types,
    /// decimal, float and double, while bool and char lie before it. Enums count as numbers, so an
    /// enum may be sent where an int is expected.
    /// </summary>
    static bool IsNumber(ITypeSymbol type) =>
        type.TypeKind == TypeKind.Enum || type.SpecialType is >= SpecialType.System_SByte and <= SpecialType.System_Double;

    static string? NameOf(IOperation value) => value is IFieldReferenceOperation { Field.ContainingType.Name: Event } field ? field.Field.Name : null;

    /// <summary>None where a list is handed on whose length nobody knows.</summary>
    static ITypeSymbol?[]? TypesOf(IOperation arguments) => arguments switch
    {
        IArrayCreationOperation { Initializer: { } list } => [.. list.ElementValues.Select(TypeOf)],
        IConversionOperation { Operand: ICollectionExpressionOperation list } when !list.Elements.Any(static item => item is ISpreadOperation) => [.. list.Elements.Select(TypeOf)],
        ICollectionExpressionOperation list when !list.Elements.Any(static item => item is ISpreadOperation) => [.. list.Elements.Select(TypeOf)],
        _ => null,
    };

    /// <summary>
    /// Values are usually converted to object implicitly when they are put in the list, which would
    /// hide their type. Removing these conversions gives int for a sent 3. An explicit cast is
    /// kept, so (object)value counts as object and fits any listener.
    /// </summary>
    static ITypeSymbol? TypeOf(IOperation value)
    {
        while (value is IConversionOperation { IsImplicit: true } conversion) value = conversion.Operand;
        return value.Type;
    }
}
