/*
 * Defines the errors that BoundField attaches to a field that cannot be filled, and that
 * BindingGenerator then reports.
 */
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>The errors for bound fields. In their texts, {0} is the field, {1} its class, {2} its type, and {3} the path.</summary>
internal static class BindingRules
{
    public static readonly DiagnosticDescriptor NoComponent = Problems.Rule("NODE01", "{0} cannot be bound to a node: {1} is not a Component");
    public static readonly DiagnosticDescriptor NotPartial = Problems.Rule("NODE02", "{1} and the classes around it must be partial, so that {0} can be filled");
    public static readonly DiagnosticDescriptor NotWritable = Problems.Rule("NODE03", "{0} must be neither readonly nor static to be filled");
    public static readonly DiagnosticDescriptor WrongType = Problems.Rule("NODE04", "{0} is a {2}: only Node, components, interfaces and arrays of these can be filled");
    /// <summary>
    /// A step is the text between slashes: "list//row" and "list/" both have an empty one. An empty
    /// asset path is reported with this rule too.
    /// </summary>
    public static readonly DiagnosticDescriptor WrongPath = Problems.Rule("NODE05", "the path \"{3}\" of {0} has an empty step");
    /// <summary>
    /// The doubled braces are needed because the message is a format string; the user sees {1..5}.
    /// An array field without a path also ends here, since its default path names one node.
    /// </summary>
    public static readonly DiagnosticDescriptor SingleNodePath = Problems.Rule("NODE06", "{0} is an array, but \"{3}\" names one node: end it with * or a range such as {{1..5}}");
    public static readonly DiagnosticDescriptor NotArray = Problems.Rule("NODE07", "\"{3}\" names several nodes: make {0} an array");
    public static readonly DiagnosticDescriptor NoLoader = Problems.Rule("NODE08", "{0} cannot be filled with an asset: {1} is not a BaseComponent");
    public static readonly DiagnosticDescriptor NoWindow = Problems.Rule("NODE09", "{0} cannot be filled with an argument: {1} is not a window");
}
