using System.Text.Json;

namespace Shared;

/// <summary>
/// Reads values from the JSON files that an <see cref="IRowGenerator"/> turns into table rows. Missing texts and numbers get a default value.
/// </summary>
[NotForScripts]
static class RowFileValues
{
    public static string Text(this JsonElement from, string name, string usual = "") => from.TryGetProperty(name, out var value) ? value.ToString() : usual;

    public static int Number(this JsonElement from, string name, int usual = 0) => from.TryGetProperty(name, out var value) ? value.GetInt32() : usual;

    public static int[] Numbers(this JsonElement from, string name) => [.. from.GetProperty(name).EnumerateArray().Select(static number => number.GetInt32())];
}
