using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Proto;

namespace Packer;

sealed class TableRows(IReadOnlyDictionary<string, byte[]> texts)
{
    /// <summary>Returns an error message if the table or one of the fields does not exist, or else null.</summary>
    public static string? FindError(string table, IEnumerable<string> fields)
    {
        if (typeof(TablesConfig).Assembly.GetType($"{nameof(Proto)}.{table}Item") is not { } row) return $"there is no table \"{table}\"";
        var known = row.GetFields().Select(field => field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name).ToHashSet();
        return fields.FirstOrDefault(field => !known.Contains(field)) is { } strange ? $"the table {table} has no field \"{strange}\"" : null;
    }

    public IEnumerable<JsonElement> Read(string table)
    {
        using var json = JsonDocument.Parse(texts[$"GameData/{table}.bytes"]);
        return [.. json.RootElement.EnumerateObject().Select(row => row.Value.Clone())];
    }

    public static IEnumerable<string> Flat(JsonElement value) =>
        value.ValueKind == JsonValueKind.Array ? value.EnumerateArray().SelectMany(Flat) : [value.ToString()];
}
