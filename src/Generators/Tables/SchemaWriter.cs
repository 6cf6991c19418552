namespace Generators;

/// <summary>
/// Writes the code that is not specific to one table: the loading order, a factory, and a list of the fields that refer to other tables.
/// </summary>
internal static class SchemaWriter
{
    public static string Write(Schema schema)
    {
        var code = new Code().Line("using System.Collections.Generic;").Line("namespace Proto;").Line("");
        WriteOrder(code, schema);
        WriteFactory(code.Line(""), schema);
        WriteReferences(code.Line(""), schema);
        return code.ToString();
    }

    static void WriteOrder(Code code, Schema schema)
    {
        code.Open("public static partial class TablesConfig");
        code.Line("/// <summary>All tables, in loading order.</summary>").Open("public static readonly string[] tableNames =");
        foreach (var name in schema.LoadedTables) code.Line($"\"{name}\",");
        code.Line("};").Close();
    }

    static void WriteFactory(Code code, Schema schema)
    {
        code.Open("public static class TableFactory");
        code.Line("/// <summary>Returns a new table object, or null if there is no table of this name.</summary>").Open("public static Iproto? Create(string name) => name switch");
        foreach (var table in schema.Tables) code.Line($"\"{table.Name}\" => new {Code.Name(table.Name.Text)}(),");
        code.Line("_ => null,").Line("};").Close();
    }

    static void WriteReferences(Code code, Schema schema)
    {
        code.Open("public sealed partial record TableReference");
        code.Line("/// <summary>Returns all declared references. They are created on demand, because only checks use them.</summary>").Open("public static List<TableReference> All() => new()");
        foreach (var table in schema.Tables)
            foreach (var field in table.Fields)
                foreach (var reference in field.References)
                {
                    var range = $"{reference.FirstIndex}, {reference.EndIndex}, {reference.Step}";
                    code.Line($"new(\"{table.Name}\", \"{field.Name}\", \"{string.Join("|", reference.Tables)}\", \"{reference.Field}\", {range}),");
                }
        code.Line("};").Close();
    }
}
