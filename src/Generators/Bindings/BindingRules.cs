using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>The errors for bound fields. In their texts, {0} is the field, {1} its class, {2} its type, and {3} the path.</summary>
internal static class BindingRules
{
    public static readonly DiagnosticDescriptor NoComponent = Problems.Rule("NODE01", "{0} cannot name a node: {1} is no Component");
    public static readonly DiagnosticDescriptor NotPartial = Problems.Rule("NODE02", "{1} must be partial, and so must the classes around it, for {0} to be filled");
    public static readonly DiagnosticDescriptor NotWritable = Problems.Rule("NODE03", "{0} must be neither readonly nor static to be filled");
    public static readonly DiagnosticDescriptor WrongType = Problems.Rule("NODE04", "{0} is a {2}: only Node, components, interfaces and arrays of these can be filled");
    public static readonly DiagnosticDescriptor WrongPath = Problems.Rule("NODE05", "the path \"{3}\" of {0} has an empty step");
    public static readonly DiagnosticDescriptor NotMany = Problems.Rule("NODE06", "{0} is an array, but \"{3}\" names one node: end it with * or count with {{1..5}}");
    public static readonly DiagnosticDescriptor NotOne = Problems.Rule("NODE07", "\"{3}\" names several nodes: make {0} an array");
    public static readonly DiagnosticDescriptor NoLoader = Problems.Rule("NODE08", "{0} cannot take an asset: {1} is no BaseComponent");
    public static readonly DiagnosticDescriptor NoWindow = Problems.Rule("NODE09", "{0} cannot take an argument: {1} is no window");
}
