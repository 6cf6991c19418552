using System.Collections.Generic;

namespace Generators;

internal static class TableTypes
{
    static readonly Dictionary<string, (string Type, string Converter)> types = new()
    {
        ["int"] = ("int", "Int"),
        ["int64"] = ("long", "Int64"),
        ["float"] = ("float", "Float"),
        ["string"] = ("string", "String"),
        ["int[]"] = ("List<int>", "IntList"),
        ["float[]"] = ("List<float>", "FloatList"),
        ["string[]"] = ("List<string>", "StringList"),
        ["int[][]"] = ("List<IntegerList>", "IntListList"),
        ["string[][]"] = ("List<Proto.StringList>", "StringListList"),
    };

    public static string All => string.Join(", ", types.Keys);

    public static bool IsKnown(string type) => types.ContainsKey(type);

    public static string CSharpTypeOf(string type) => types[type].Type;

    public static string ConverterOf(string type) => types[type].Converter;
}
