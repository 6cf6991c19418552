using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the rows of one or more tables from a short file. The file contains only what differs between the rows. All classes that implement this
/// interface are found automatically.
/// </summary>
public interface IRowGenerator
{
    /// <summary>The name of the file that the generator reads. Like table files, it is in the folder of its feature.</summary>
    string File { get; }

    void Make(JsonElement file, GeneratedRows rows);

    /// <summary>Called after all files of the generator have been read. Creates the rows that depend on several of these files.</summary>
    void Finish(GeneratedRows rows) { }
}

/// <summary>The rows that a generator has created. As in table files, a row can omit fields, which are then empty.</summary>
/// <param name="earlier">The rows of the generators that ran before this one.</param>
[NotForScripts]
public sealed class GeneratedRows(IReadOnlyCollection<GeneratedRows>? earlier = null)
{
    internal Dictionary<string, OrderedDictionary<string, JsonElement>> Tables { get; } = [];

    /// <param name="row">An object with the fields of the table, like <c>new { name = "…", type = 1 }</c>.</param>
    public void Add(string table, object id, object row)
    {
        if (!Tables.TryGetValue(table, out var rows)) Tables[table] = rows = [];
        if (!rows.TryAdd($"{id}", JsonSerializer.SerializeToElement(row))) throw new InvalidDataException($"{table} already has a row \"{id}\"");
    }

    /// <summary>
    /// Returns a row that any generator has already created. To find rows from files that are read later, call this method in
    /// <see cref="IRowGenerator.Finish"/>.
    /// </summary>
    public JsonElement Find(string table, object id)
    {
        foreach (var made in (IEnumerable<GeneratedRows>)[this, .. earlier ?? []])
            if (made.Tables.TryGetValue(table, out var rows) && rows.TryGetValue($"{id}", out var row)) return row;
        throw new InvalidDataException($"no generator creates the row \"{id}\" of {table}");
    }
}
