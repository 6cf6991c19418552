using System.Reflection;
using System.Text.Json.Serialization;

namespace Shared;

/// <summary>Describes a field of a table's rows, for tools and checks.</summary>
/// <param name="Name">The field's name in the data.</param>
sealed record TableField(string Name, FieldInfo Info, bool IsTranslated)
{
    /// <summary>The JSON value that the field gets in rows that omit it.</summary>
    public string Default => Info.FieldType == typeof(string) ? "\"\"" : Info.FieldType.IsGenericType ? "[]" : "0";

    /// <summary>Returns the fields of a table in the order of their columns, without the ID.</summary>
    public static TableField[] Of(string table) =>
    [
        .. from field in typeof(TableRow).Assembly.GetType($"{nameof(Proto)}.{table}Item")!.GetFields()
           where field.DeclaringType != typeof(TableRow)
           select new TableField(field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name, field, field.IsDefined(typeof(TranslatedAttribute))),
    ];
}
