using System.Reflection;

namespace Shared;

/// <summary>
/// Checks the rows of all tables: every value must convert to its field's type, every reference must lead to a row, and every text that code and
/// templates use must exist.
/// </summary>
[NotForScripts]
public sealed class TableCheck
{
    /// <summary>The values of a reference field that mean "no reference".</summary>
    static readonly string[] emptyReferences = ["", "0", "-1"];

    readonly TablePacker packer;
    readonly Dictionary<string, Dictionary<string, TableRow>> tables = [];
    readonly Dictionary<(string, string), HashSet<string>> values = [];

    /// <param name="folder">The root folder of the project's sources.</param>
    public TableCheck(string folder)
    {
        packer = new TablePacker(folder);
        var texts = packer.Pack().ToDictionary(packed => packed.Path, packed => packed.Text);
        foreach (var name in TablesConfig.tableNames) tables[name] = Convert(name, texts[ContentFiles.TablePath(name, "")]);
        foreach (var reference in TableReference.All()) CheckReference(reference);
        foreach (var (location, key) in TextKeys.Find(folder, "src/Client").Concat(TextKeys.Find(folder, TablePacker.RowFolder)))
            if (!tables[nameof(localization)].ContainsKey(key)) packer.Errors.Add($"{location}: there is no text \"{key}\" in {nameof(localization)}");
    }

    public IReadOnlyList<string> Errors => packer.Errors;

    public SortedDictionary<string, int> TextsToTranslate =>
        new(TablePacker.Languages.ToDictionary(static language => language, language => packer.TextsToTranslate(language).Count()));

    /// <summary>Notes about texts and translations that may need a correction, but are not errors.</summary>
    public string[] Notes => [.. packer.EnglishNotes, .. packer.OutdatedTranslationNotes, .. TablePacker.Languages.SelectMany(packer.TranslationNotes)];

    /// <summary>Returns the tables and columns that the code reads, but that contain no data.</summary>
    public string[] FindEmptyColumns(IEnumerable<Assembly> code) => [.. UnfilledColumns.Notes(code, packer.Folder, tables)];

    Dictionary<string, TableRow> Convert(string name, byte[] text)
    {
        var table = TableFactory.Create(name)!;
        table.LoadFromJson(text);
        var rows = new Dictionary<string, TableRow>();
        foreach (var id in JsonMap.Parse(text).Members.Keys)
        {
            try
            {
                if (table.FindRow(id) is { } row) rows.Add(id, row);
            }
            catch (InvalidDataException fault)
            {
                // Removes the position from the message. It is a position in the packed text, which developers never see.
                packer.AddError(name, id, fault.InnerException!.Message.Split(" at line ")[0]);
            }
        }
        return rows;
    }

    void CheckReference(TableReference reference)
    {
        var field = tables[reference.Table].Values.FirstOrDefault()?.GetType().GetField(reference.Field);
        if (field is null) return;
        foreach (var row in tables[reference.Table].Values)
            foreach (var value in Values(field.GetValue(row), reference).Except(emptyReferences))
                if (!reference.Targets.Split('|').Any(table => ValuesOf(table, reference.TargetField).Contains(value)))
                    packer.AddError(reference.Table, row.id, $"field \"{reference.Field}\": there is no \"{value}\" in {reference.Targets.Replace("|", " or ")}");
    }

    HashSet<string> ValuesOf(string table, string field)
    {
        if (values.TryGetValue((table, field), out var found)) return found;
        var info = tables[table].Values.FirstOrDefault()?.GetType().GetField(field);
        return values[(table, field)] = [.. tables[table].Values.Select(row => $"{info!.GetValue(row)}")];
    }

    static IEnumerable<string> Values(object? cell, TableReference reference) => cell switch
    {
        List<IntegerList?> lists => lists.SelectMany(inner => SelectReferences(inner?.list ?? [], reference)),
        List<StringList?> lists => lists.SelectMany(inner => SelectReferences(inner?.list ?? [], reference)),
        List<int> list => SelectReferences(list, reference),
        List<string> list => SelectReferences(list, reference),
        _ => [$"{cell}"],
    };

    static IEnumerable<string> SelectReferences<T>(List<T> list, TableReference reference)
    {
        for (var i = reference.From; i < Math.Min(list.Count, reference.Before); i += reference.Step) yield return $"{list[i]}";
    }
}
