using System.Collections;
using System.Reflection;

namespace Shared;

/// <summary>
/// Finds tables and columns that the code reads but that contain no data, perhaps by mistake. If a column is empty on purpose, its declaration gives
/// the reason after "no row:". The file unfilled.txt lists other gaps that have been accepted, although no reason is known.
/// </summary>
[NotForScripts]
static class UnfilledColumns
{
    const string ReasonPrefix = "no row:", AcceptedFile = "src/Shared/data/rows/unfilled.txt";

    public static IEnumerable<string> Notes(IEnumerable<Assembly> code, string folder, Dictionary<string, Dictionary<string, TableRow>> tables)
    {
        HashSet<string> accepted = [.. ColumnsDeclaredEmpty(folder), .. AcceptedColumns(Path.Combine(folder, AcceptedFile))];
        foreach (var table in code.SelectMany(UsedColumns.Of).GroupBy(static column => TableOf(column)).OrderBy(static table => table.Key))
        {
            if (!tables.TryGetValue(table.Key, out var rows) || accepted.Contains(table.Key)) continue;
            var empty = table.Where(column => !accepted.Contains($"{table.Key}.{column.Name}") && rows.Values.All(row => IsEmpty(column.GetValue(row))))
                .Select(static column => column.Name).Order().ToArray();
            if (rows.Count == 0) yield return $"{table.Key}: code reads this table, but it has no rows";
            else if (empty.Length > 0) yield return $"{table.Key}: code reads {string.Join(", ", empty)}, but no row has a value there";
        }
    }

    static string TableOf(FieldInfo column) => column.DeclaringType!.Name.Replace("Item", "");

    static bool IsEmpty(object? value) => value switch
    {
        null or "" or "0" => true,
        ICollection list => list.Count == 0,
        int or long or float or double => System.Convert.ToDouble(value) == 0,
        _ => false,
    };

    /// <summary>Reads the file that lists tables and columns that may be empty. Columns are returned as "table.column".</summary>
    static IEnumerable<string> AcceptedColumns(string file) =>
        from line in File.Exists(file) ? File.ReadLines(file) : []
        where !line.StartsWith('#')
        let words = line.Split(' ')
        from name in words.Length == 1 ? words : words.Skip(1).Select(column => $"{words[0]}.{column}")
        select name;

    /// <summary>Returns the tables and columns that are declared as empty on purpose. Columns are returned as "table.column".</summary>
    static HashSet<string> ColumnsDeclaredEmpty(string folder)
    {
        HashSet<string> found = [];
        foreach (var file in Directory.EnumerateFiles(Path.Combine(folder, TablePacker.RowFolder), "*.tbl", SearchOption.AllDirectories))
        {
            var table = "";
            foreach (var line in File.ReadLines(file))
            {
                var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (words is ["table", var name, ..]) table = name;
                if (line.Contains(ReasonPrefix)) found.Add(words[0] == "table" ? table : $"{table}.{words[0]}");
            }
        }
        return found;
    }
}
