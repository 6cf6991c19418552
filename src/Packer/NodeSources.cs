using Engine;

namespace Packer;

/// <summary>The node files of the sources, with the templates and styles that they define and use.</summary>
sealed class NodeSources
{
    readonly List<(string File, byte[] Bytes, string[] Uses)> files = [];
    /// <summary>The file that defines each template or style. The key is a template's path, or a style's name with the dot at its start.</summary>
    readonly Dictionary<string, string> owners = [];

    public NodeSources(Sources sources)
    {
        foreach (var file in sources.Files.Where(TemplateLibrary.IsNodeFile)) Add(file, sources.Read(file));
    }

    public IEnumerable<(string File, byte[] Bytes)> Files => files.Select(f => (f.File, f.Bytes));

    /// <summary>The templates of all files. A path that ends with "*" covers all paths that begin with the text before the "*".</summary>
    public IEnumerable<(string Path, string File)> Templates => owners.Where(o => !o.Key.StartsWith('.')).Select(o => (o.Key, o.Value));

    public string? FileOf(string template) => owners.GetValueOrDefault(template)
        ?? owners.Where(o => o.Key.EndsWith('*') && template.StartsWith(o.Key[..^1], StringComparison.Ordinal)).OrderByDescending(o => o.Key.Length).FirstOrDefault().Value;

    /// <summary>Returns pairs of files. The first file of a pair uses templates or styles from the second.</summary>
    public IEnumerable<(string File, string Needed)> Needs()
    {
        var ends = owners.Where(o => !o.Key.StartsWith('.')).ToLookup(o => o.Key[(o.Key.LastIndexOf('/') + 1)..]);
        foreach (var (file, _, uses) in files)
        {
            foreach (var use in uses)
            {
                if (use.StartsWith('.'))
                {
                    if (owners.TryGetValue(use, out var owner)) yield return (file, owner);
                    continue;
                }
                foreach (var (path, needed) in ends[use[(use.LastIndexOf('/') + 1)..]])
                {
                    if (path == use || path.EndsWith("/" + use, StringComparison.Ordinal)) yield return (file, needed);
                }
            }
        }
    }

    void Add(string file, byte[] bytes)
    {
        if (!file.EndsWith(".json", StringComparison.Ordinal))
        {
            // Ignores errors here, since the game reports them with their positions when it reads the files.
            var parsed = NodeFile.Parse(System.Text.Encoding.UTF8.GetString(bytes), file, new Diagnostics());
            foreach (var line in parsed.Lines)
            {
                var name = line.Name.Split(':')[0];
                if (name.StartsWith('.') || name.Contains('/')) owners.TryAdd(name, file);
            }
            files.Add((file, bytes, [.. parsed.Lines.SelectMany(Uses).Distinct()]));
            return;
        }
        files.Add((file, bytes, []));
    }

    static IEnumerable<string> Uses(NodeLine line) =>
        line.Words.Skip(1).Select(word => word.Text).Where(text => text.Length > 1 && text[0] is '.' or '<')
            .Select(text => text.TrimStart('<')).Concat(line.Children.SelectMany(Uses));
}
