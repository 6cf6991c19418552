using System.Text;
using System.Text.RegularExpressions;
using Client;
using Engine;

namespace Packer;

/// <summary>
/// The assets that are made by name and have no file: sounds, pictures, bodies of a pattern. The lines of the .assets
/// files say by which names the game asks for them; docs/content.md explains them.
/// </summary>
sealed partial class AssetLists(Sources sources, Func<string, string, IEnumerable<string>> valuesOf)
{
    const string Hole = "$";
    const string UsualSize = "512x512";

    public Faults Faults { get; } = new();

    /// <summary>Each path with what the bundle holds for it: the size of a picture, else nothing.</summary>
    public IEnumerable<(string Path, string Content, NodeLine Line)> Read()
    {
        foreach (var file in sources.Files.Where(f => f.EndsWith(".assets", StringComparison.Ordinal)))
        {
            var text = Encoding.UTF8.GetString(sources.Read(file));
            foreach (var line in NodeFile.Parse(text, file, Faults).Lines)
            {
                var size = SizeOf(line);
                foreach (var name in Names(line)) yield return (line.Name.Replace(Hole, name), size, line);
            }
        }
    }

    static string SizeOf(NodeLine line)
    {
        var isPicture = ResourceManager.GetResType(line.Name[(line.Name.LastIndexOf('.') + 1)..]) is ResourceManager.ResType.Material or ResourceManager.ResType.Image;
        if (!isPicture) return "";
        var size = line.Text("size", UsualSize);
        if (Size().IsMatch(size)) return size;
        line.Fail(line.Find("size")!, $"a size reads 512x256, not \"{size}\"");
        return UsualSize;
    }

    IEnumerable<string> Names(NodeLine line)
    {
        if (!line.Name.Contains(Hole)) return [""];
        return Items(line, "names").Concat(Items(line, "from").SelectMany(field => From(line, field)))
            .Where(name => name is not ("" or "0" or "-1")).Distinct();
    }

    static string[] Items(NodeLine line, string key) => line.Text(key).Split(',', StringSplitOptions.RemoveEmptyEntries);

    IEnumerable<string> From(NodeLine line, string field)
    {
        var parts = field.Split('.');
        try
        {
            return valuesOf(parts[0], parts[^1]);
        }
        catch (ArgumentException e)
        {
            line.Fail(line.Find("from")!, e.Message);
            return [];
        }
    }

    [GeneratedRegex("^[1-9][0-9]{0,3}x[1-9][0-9]{0,3}$")]
    private static partial Regex Size();
}
