using System.Reflection;
using System.Text.Json;

namespace Shared;

/// <summary>
/// Lets rows have names in the source files, in the field "called". Other rows can then refer to a row by its name, such as "TavernTicket". When the
/// tables are packed, the name is replaced with the row's ID, such as 3101.
/// </summary>
sealed class RowNames
{
    /// <summary>The field with the row's name. The packed tables do not contain this field.</summary>
    public const string Field = "called";

    static readonly Dictionary<(string Table, string Field), TableReference> references = TableReference.All()
        .Where(static reference => reference.TargetField == nameof(TableRow.id) && HoldsNumbers(reference))
        .DistinctBy(static reference => (reference.Table, reference.Field)).ToDictionary(static reference => (reference.Table, reference.Field));

    readonly Dictionary<(string Table, string Name), string> ids = [];

    /// <summary>Adds the name of a row. Returns false if a different row of the table already has the name.</summary>
    public bool Add(string table, string name, string id) => ids.TryAdd((table, name), id);

    /// <summary>Writes a field's value, and replaces the names of rows with their IDs.</summary>
    /// <param name="fault">Receives an error message for each unknown name.</param>
    public void Write(Utf8JsonWriter writer, string table, string field, JsonElement cell, Action<string> fault)
    {
        if (references.TryGetValue((table, field), out var reference)) Write(writer, reference, cell, fault);
        else cell.WriteTo(writer);
    }

    void Write(Utf8JsonWriter writer, TableReference reference, JsonElement cell, Action<string> fault)
    {
        if (cell.ValueKind == JsonValueKind.Array)
        {
            writer.WriteStartArray();
            foreach (var (index, item) in cell.EnumerateArray().Index())
            {
                if (item.ValueKind == JsonValueKind.String && !reference.Covers(index))
                    fault($"field \"{reference.Field}\": a number is expected, not \"{item}\"");
                Write(writer, reference, item, fault);
            }
            writer.WriteEndArray();
        }
        else if (cell.ValueKind == JsonValueKind.String && cell.GetString() is { Length: > 0 } name && !char.IsAsciiDigit(name[0]))
        {
            writer.WriteRawValue(Find(reference, name, fault));
        }
        else
        {
            cell.WriteTo(writer);
        }
    }

    string Find(TableReference reference, string name, Action<string> fault)
    {
        var tables = reference.Targets.Split('|');
        foreach (var table in tables)
            if (ids.TryGetValue((table, name), out var id)) return id;
        fault($"field \"{reference.Field}\": there is no \"{name}\" in {reference.Targets.Replace("|", " or ")}."
            + $"{Spelling.Hint(name, ids.Keys.Where(known => tables.Contains(known.Table)).Select(static known => known.Name))}");
        return "0";
    }

    static bool HoldsNumbers(TableReference reference)
    {
        var type = typeof(TableReference).Assembly.GetType($"{nameof(Proto)}.{reference.Table}Item")!.GetField(reference.Field, BindingFlags.Public | BindingFlags.Instance)!.FieldType;
        return type == typeof(int) || type == typeof(List<int>) || type == typeof(List<IntegerList>);
    }
}
