using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>
/// All .tbl files together. Finds errors that only show when the files are compared. Faulty declarations are left out, so that the generated code has
/// no errors of its own.
/// </summary>
internal sealed class Schema
{
    public readonly List<TableFile> Files;
    public readonly List<Token> LoadedTables;
    public readonly Problems Problems = new();

    readonly Dictionary<string, Table> byName = [];

    public Schema(IEnumerable<TableFile> files)
    {
        Files = files.ToList();
        LoadedTables = Files.SelectMany(file => file.LoadedTables).ToList();
        foreach (var file in Files) file.Tables.RemoveAll(table => !RegisterName(table));
        CheckLoadedTables();
        foreach (var reference in Tables.SelectMany(table => table.Fields).SelectMany(field => field.References)) CheckReference(reference);
    }

    public IEnumerable<Table> Tables => byName.Values;

    bool RegisterName(Table table)
    {
        if (byName.ContainsKey(table.Name.Text)) return Problems.Refuse(TableRules.NameTaken, table.Name, table.Name);
        byName.Add(table.Name.Text, table);
        var names = new HashSet<string> { "id" };
        table.Fields.RemoveAll(field => !(names.Add(field.Name.Text) || Problems.Refuse(TableRules.NameTaken, field.Name, field.Name)));
        return true;
    }

    void CheckLoadedTables()
    {
        var loaded = new HashSet<string>();
        foreach (var name in LoadedTables)
        {
            if (!byName.ContainsKey(name.Text)) Problems.Add(TableRules.UnknownTable, name, name);
            if (!loaded.Add(name.Text)) Problems.Add(TableRules.NameTaken, name, name);
        }
        foreach (var table in Tables)
            if (!loaded.Contains(table.Name.Text)) Problems.Add(TableRules.NotLoaded, table.Name, table.Name);
    }

    void CheckReference(TableReference reference)
    {
        foreach (var name in reference.Tables)
        {
            if (!byName.TryGetValue(name, out var table)) Problems.Add(TableRules.UnknownTable, reference.Place, name);
            else if (reference.Field != "id" && table.Fields.All(field => field.Name.Text != reference.Field))
                Problems.Add(TableRules.UnknownField, reference.Place, name, reference.Field);
        }
    }
}
