using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine;

namespace Packer;

/// <summary>
/// The assets that have no file, since the game creates them from their names: sounds, images, and models that share a template. Each line of an
/// .assets file contains the path by which the game loads an asset. docs/content.md explains the format.
/// </summary>
sealed partial class AssetLists(Sources sources, TableRows tables)
{
    const string DefaultSize = "512x512";

    static readonly string[] reservedKeys = ["names", "rows", "size"];

    public Diagnostics Errors { get; } = new();

    /// <summary>
    /// Returns the path of each asset, and the text that the bundle stores for the asset. For an image, the text is the image's size. For all other
    /// assets, the text is empty, because the game creates them from their path alone.
    /// </summary>
    public IEnumerable<(string Path, string Content, NodeLine Line)> Read()
    {
        foreach (var file in sources.Files.Where(f => f.EndsWith(".assets", StringComparison.Ordinal)))
        {
            var text = Encoding.UTF8.GetString(sources.Read(file));
            foreach (var line in NodeFile.Parse(text, file, Errors).Lines)
            {
                var size = SizeOf(line);
                foreach (var path in PathsOf(line).Distinct()) yield return (path, size, line);
            }
        }
    }

    static string SizeOf(NodeLine line)
    {
        var isPicture = line.Name[(line.Name.LastIndexOf('.') + 1)..] is var extension && (extension == "mat" || ContentFiles.IsImage(extension));
        if (!isPicture) return "";
        var size = line.Text("size", DefaultSize);
        if (Size().IsMatch(size)) return size;
        line.AddError(line.Find("size")!, $"invalid size \"{size}\"; write it as WIDTHxHEIGHT, such as 512x256");
        return DefaultSize;
    }

    IEnumerable<string> PathsOf(NodeLine line)
    {
        var paths = line.Find("rows") is { } table ? PathsFromRows(line, table) : [line.Name];
        return line.Find("names") is { } names ? paths.SelectMany(path => names.Value.Split(',').Select(name => path.Replace("$", name))) : paths;
    }

    IEnumerable<string> PathsFromRows(NodeLine line, NodeToken table)
    {
        var conditions = line.Words.Where(word => word.Key is not null && !reservedKeys.Contains(word.Key)).ToArray();
        var fields = PlaceholderPattern().Matches(line.Name).Select(match => match.Groups[1].Value).Concat(conditions.Select(word => word.Key!));
        if (TableRows.FindError(table.Value, fields) is { } missing)
        {
            line.AddError(table, missing);
            return [];
        }
        return tables.Read(table.Value)
            .Where(row => conditions.All(word => row.GetProperty(word.Key!).ToString() == word.Value))
            .SelectMany(row => FillPlaceholders(line.Name, row));
    }

    /// <summary>
    /// Replaces the placeholders in a path with values from a table row. Returns one path for each value, and none for empty values.
    /// </summary>
    static IEnumerable<string> FillPlaceholders(string path, JsonElement row)
    {
        if (PlaceholderPattern().Match(path) is not { Success: true } hole) return [path];
        return TableRows.Flat(row.GetProperty(hole.Groups[1].Value)).Where(value => value is not ("" or "0" or "-1"))
            .SelectMany(value => FillPlaceholders(path.Replace(hole.Value, hole.Groups[2].Success ? FileUtils.getFileName(value) : value), row));
    }

    [GeneratedRegex("^[1-9][0-9]{0,3}x[1-9][0-9]{0,3}$")]
    private static partial Regex Size();

    /// <summary>Matches "{field}", or "{field:last}" for the part after the last slash.</summary>
    [GeneratedRegex(@"\{(\w+)(:last)?\}")]
    private static partial Regex PlaceholderPattern();
}
