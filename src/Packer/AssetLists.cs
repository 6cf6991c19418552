using Engine;

namespace Packer;

/// <summary>
/// The assets that are made by name and have no file: sounds, pictures, bodies of a pattern. The lines of the .assets
/// files say by which names the game asks for them; content/assets.md explains them.
/// </summary>
sealed class AssetLists(Sources sources, Func<string, string, IEnumerable<string>> valuesOf)
{
    const string Hole = "$";

    public Faults Faults { get; } = new();

    /// <summary>Each path with what the bundle holds for it: the size of a picture, else nothing.</summary>
    public IEnumerable<(string Path, string Content, string File)> Read()
    {
        foreach (var file in sources.Files.Where(f => f.EndsWith(".assets", StringComparison.Ordinal)))
        {
            var text = System.Text.Encoding.UTF8.GetString(sources.Read(file));
            foreach (var line in NodeFile.Parse(text, file, Faults).Lines)
            {
                foreach (var name in Names(line)) yield return (line.Name.Replace(Hole, name), line.Text("size"), file);
            }
        }
    }

    IEnumerable<string> Names(NodeLine line)
    {
        if (!line.Name.Contains(Hole)) return [""];
        string[] names = [.. line.Text("names").Split(',', StringSplitOptions.RemoveEmptyEntries), .. line.Text("from").Split(',', StringSplitOptions.RemoveEmptyEntries).SelectMany(field => From(line, field))];
        return names.Where(name => name.Length > 0 && name is not ("0" or "-1")).Distinct();
    }

    IEnumerable<string> From(NodeLine line, string field)
    {
        var dot = field.IndexOf('.');
        try
        {
            return valuesOf(field[..Math.Max(dot, 0)], field[(dot + 1)..]);
        }
        catch (ArgumentException e)
        {
            line.Fail(line.Find("from")!, e.Message);
            return [];
        }
    }
}
