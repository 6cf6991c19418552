using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>All .tbl files together, and what only shows when they are seen together.</summary>
internal sealed class Schema
{
    public readonly List<Table> Tables;
    public readonly List<Word> Loads;
    public readonly Problems Problems = new();

    readonly Dictionary<string, Table> byName = [];

    public Schema(IEnumerable<TableFile> files)
    {
        var all = files.ToList();
        Tables = all.SelectMany(file => file.Tables).ToList();
        Loads = all.SelectMany(file => file.Loads).ToList();
        CheckNames();
        CheckLoads();
        foreach (var field in Tables.SelectMany(table => table.Fields))
            foreach (var reference in field.References) CheckReference(reference);
    }

    void CheckNames()
    {
        foreach (var table in Tables)
        {
            if (byName.ContainsKey(table.Name.Text)) Problems.Add(TableRules.NameTaken, table.Name, table.Name);
            else byName.Add(table.Name.Text, table);

            var names = new HashSet<string> { "id" };
            foreach (var field in table.Fields)
                if (!names.Add(field.Name.Text)) Problems.Add(TableRules.NameTaken, field.Name, field.Name);
        }
    }

    void CheckLoads()
    {
        var loaded = new HashSet<string>();
        foreach (var name in Loads)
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
