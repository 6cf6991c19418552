using System.Text.Json;

namespace Client;

/// <summary>Makes rows of one or many tables from a short file that says only what differs. Rules are found by their type.</summary>
public interface IRowGenerator
{
    /// <summary>The short file's name. Like tables, it lies in the folder of its feature.</summary>
    string File { get; }

    void Make(JsonElement file, GeneratedRows rows);

    /// <summary>Once all its files are read, for what they make together.</summary>
    void Finish(GeneratedRows rows) { }
}

/// <summary>What a rule has made. Fields that a row leaves out hold nothing, as in the files of tables.</summary>
/// <param name="earlier">What rules have made before.</param>
[NotForScripts]
public sealed class GeneratedRows(IReadOnlyCollection<GeneratedRows>? earlier = null)
{
    internal Dictionary<string, OrderedDictionary<string, JsonElement>> Tables { get; } = [];

    /// <param name="row">An object with the fields of the table, like <c>new { name = "…", type = 1 }</c>.</param>
    public void Add(string table, object id, object row)
    {
        if (!Tables.TryGetValue(table, out var rows)) Tables[table] = rows = [];
        if (!rows.TryAdd($"{id}", JsonSerializer.SerializeToElement(row))) throw new InvalidDataException($"{table} has the row \"{id}\" already");
    }

    /// <summary>A row of any rule. Only in <see cref="IRowGenerator.Finish"/> all of them are there.</summary>
    public JsonElement Find(string table, object id)
    {
        foreach (var made in (IEnumerable<GeneratedRows>)[this, .. earlier ?? []])
            if (made.Tables.TryGetValue(table, out var rows) && rows.TryGetValue($"{id}", out var row)) return row;
        throw new InvalidDataException($"no rule makes the row \"{id}\" of {table}");
    }
}
