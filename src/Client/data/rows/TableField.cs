using System.Reflection;
using System.Text.Json.Serialization;

namespace Proto;

/// <summary>Marks a field that has a text of its own in each language.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TranslatedAttribute : Attribute;

/// <summary>A field of a table's rows, for tools and checks.</summary>
/// <param name="Name">What the data call it.</param>
sealed record TableField(string Name, FieldInfo Info, bool IsTranslated)
{
    /// <summary>What a row without this field holds, as JSON.</summary>
    public string Default => Info.FieldType == typeof(string) ? "\"\"" : Info.FieldType.IsGenericType ? "[]" : "0";

    /// <summary>The fields of a table in the order of their columns, without the id.</summary>
    public static TableField[] Of(string table) =>
    [
        .. from field in typeof(TableField).Assembly.GetType($"{nameof(Proto)}.{table}Item")!.GetFields()
           where field.DeclaringType != typeof(TableRow)
           select new TableField(field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name, field, field.IsDefined(typeof(TranslatedAttribute))),
    ];
}
