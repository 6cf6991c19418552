using Microsoft.CodeAnalysis;
using static Generators.Problems;

namespace Generators;

internal static class TableRules
{
    public static readonly DiagnosticDescriptor UnknownLine = Rule("TBL001", "\"{0}\" does not begin a declaration; write: table <name> [languages=<ids>], or load <names>");
    public static readonly DiagnosticDescriptor WrongField = Rule("TBL002", "Write a field below its table as: <name> <type> [translated] [json=<name>] [-> <table>]");
    public static readonly DiagnosticDescriptor UnknownType = Rule("TBL003", "\"{0}\" is not a field type; use one of: {1}");
    public static readonly DiagnosticDescriptor WrongName = Rule("TBL004", "\"{0}\" cannot be a name");
    public static readonly DiagnosticDescriptor NameTaken = Rule("TBL005", "Name \"{0}\" is taken");
    public static readonly DiagnosticDescriptor WrongLanguages = Rule("TBL006", "\"{0}\" is not a list of languages; example: languages=2-9,11");
    public static readonly DiagnosticDescriptor WrongTranslated = Rule("TBL007", "Field \"{0}\" cannot be translated: only texts in tables with languages can");
    public static readonly DiagnosticDescriptor NothingTranslated = Rule("TBL008", "Table \"{0}\" lists languages but has no translated field");
    public static readonly DiagnosticDescriptor WrongReference = Rule("TBL009", "\"{0}\" is not a reference; example: item_proto|res_type_proto.key[0]");
    public static readonly DiagnosticDescriptor UnknownTable = Rule("TBL010", "There is no table \"{0}\"");
    public static readonly DiagnosticDescriptor UnknownField = Rule("TBL011", "Table \"{0}\" has no field \"{1}\"");
    public static readonly DiagnosticDescriptor NotLoaded = Rule("TBL012", "Table \"{0}\" is missing from the load lines");
}
