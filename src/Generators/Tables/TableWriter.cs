using System.Linq;

namespace Generators;

internal static class TableWriter
{
    public static string Write(TableFile file)
    {
        var code = new Code().Line("using System.Collections.Generic;").Line("namespace Proto;");
        foreach (var table in file.Tables)
        {
            WriteRow(code.Line(""), table);
            WriteTable(code.Line(""), table);
        }
        return code.ToString();
    }

    static void WriteRow(Code code, Table table)
    {
        code.Open($"public sealed partial class {table.Name}Item : TableRow");
        foreach (var field in table.Fields)
        {
            code.Note(field.Note);
            if (field.JsonName != field.Name.Text) code.Line($"[System.Text.Json.Serialization.JsonPropertyName(\"{field.JsonName}\")]");
            if (field.IsTranslated) code.Line("[Translated]");
            code.Line($"public {TableTypes.CSharpTypeOf(field.Type)} {Code.Name(field.Name.Text)};");
        }
        code.Close();
    }

    static void WriteTable(Code code, Table table)
    {
        var name = Code.Name(table.Name.Text);
        code.Note(table.Note).Open($"public sealed partial class {name} : Table<{name}, {table.Name}Item>");
        code.Open($"protected override {table.Name}Item Read(ref RowReader row) => new()");
        foreach (var field in table.Fields) code.Line($"{Code.Name(field.Name.Text)} = {Conversion(field)},");
        code.Line("};");
        if (table.Languages.Count > 0) WriteTranslation(code, table);
        code.Close();
    }

    static void WriteTranslation(Code code, Table table)
    {
        var languages = table.Languages.Select(range => range.From == range.To ? $"{range.From}" : $"(>= {range.From} and <= {range.To})");
        code.Line($"public override bool checkSupportLan(int lan) => lan is {string.Join(" or ", languages)};");
        code.Open($"protected override void Translate({table.Name}Item row, ref RowReader words)");
        foreach (var field in table.TranslatedFields) code.Line($"row.{field.Name} = {Conversion(field).Replace("row.", "words.")};");
        code.Close();
    }

    static string Conversion(TableField field) => $"row.{TableTypes.ConverterOf(field.Type)}(\"{field.JsonName}\")";
}
