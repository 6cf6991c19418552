using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>
/// All templates, styles and colours of the node files, by name. The first word of an unindented line says what the line defines: a path with "/" is
/// a template, ".name" a style, "color" a colour. Lines that start with other words are passed to the readers from <see cref="ReadSections"/>. Errors
/// are logged immediately, and valid definitions stay usable.
/// </summary>
public sealed class TemplateLibrary
{
    const string ThemeColorsFileName = "tokens.json";

    readonly Dictionary<string, NodeLine> templateLines = [];
    readonly Dictionary<string, NodeLine> styles = [];
    readonly Dictionary<string, Template> templates = [];
    readonly Dictionary<string, string> files = [];
    readonly List<NodeLine> sections = [];
    readonly Dictionary<string, Action<NodeLine>> sectionReaders = [];
    int loggedErrorCount;

    public TemplateLibrary() => ReadSections("color", ReadColor);

    public Diagnostics Errors { get; } = new();
    public ValueReader Values { get; } = new();

    /// <summary>Shows the text with the given key on a node's label. The game sets this function. Until then, labels show the key itself.</summary>
    public Action<Node, string> FillText { get; set; } = static (node, key) => node.Get<UILabel>()?.Text = key;

    public IReadOnlyCollection<string> Paths => templateLines.Keys;

    internal IReadOnlyCollection<string> StyleNames => styles.Keys;

    public void ReadAssembly(Assembly assembly)
    {
        foreach (var name in assembly.GetManifestResourceNames().Order(StringComparer.Ordinal))
        {
            if (!IsNodeFile(name)) continue;
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            ReadText(reader.ReadToEnd(), name);
        }
    }

    /// <summary>Reads the node files of a source folder, so that changes take effect without a build.</summary>
    public void ReadFolder(string top, string folder)
    {
        foreach (var path in Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            if (IsNodeFile(path)) ReadText(File.ReadAllText(path), Path.GetRelativePath(top, path).Replace('\\', '/'));
        }
    }

    /// <param name="name">The file's name, for error messages. Its suffix decides whether the text is read as the theme's colours or as a <see cref="NodeFile"/>.</param>
    public void ReadText(string text, string name)
    {
        files[name] = text;
        if (name.EndsWith(ThemeColorsFileName, StringComparison.Ordinal)) ReadThemeColors(text, name);
        else foreach (var line in NodeFile.Parse(text, name, Errors).Lines) Read(line);
        LogErrors();
    }

    void ReadThemeColors(string text, string name)
    {
        try
        {
            Values.ReadColors(text);
        }
        catch (JsonException e)
        {
            Errors.Add(name, (int)(e.LineNumber ?? 0) + 1, (int)(e.BytePositionInLine ?? 0) + 1, e.Message);
        }
    }

    public bool HasRead(string file) => files.ContainsKey(file);

    /// <summary>Reads a file. If it was read before with other content, the previous definitions are removed.</summary>
    public void Replace(string text, string name)
    {
        if (files.TryGetValue(name, out var known))
        {
            if (known == text) return;
            Forget(templateLines, name);
            Forget(styles, name);
            sections.RemoveAll(line => line.File.Name == name);
            templates.Clear();
        }
        ReadText(text, name);
    }

    static void Forget(Dictionary<string, NodeLine> all, string file)
    {
        foreach (var (name, _) in all.Where(entry => entry.Value.File.Name == file).ToArray()) all.Remove(name);
    }

    public static bool IsNodeFile(string path) => Path.GetExtension(path) is ".ui" or ".node" || path.EndsWith(ThemeColorsFileName, StringComparison.Ordinal);

    /// <summary>Passes every unindented line that starts with the given word to a reader. This includes lines that are read later.</summary>
    public void ReadSections(string keyword, Action<NodeLine> reader)
    {
        sectionReaders.Add(keyword, reader);
        foreach (var line in sections.Where(l => l.Name == keyword)) reader(line);
        LogErrors();
    }

    /// <summary>Returns the template for an asset path such as "Prefabs/UI/Login/Login.prefab", or null.</summary>
    /// <param name="arguments">Values for the template's parameters.</param>
    public Template? Find(string path, params ReadOnlySpan<(string Name, string Value)> arguments)
    {
        path = TrimPath(path);
        var key = path;
        foreach (var (name, value) in arguments) key += $" {name}={value}";
        if (templates.TryGetValue(key, out var known)) return known;
        if ((templateLines.GetValueOrDefault(path) ?? FindPattern(path)) is not { } head) return null;
        var values = new Dictionary<string, string>();
        foreach (var (name, value) in arguments) values[name] = value;
        var plan = new TemplateCompiler(this).Compile(head, LastSegmentOf(path), values);
        LogErrors();
        return templates[key] = new Template(path, plan, this);
    }

    public Node Create(string path, Node? parent = null, bool active = true) =>
        Find(path) is { } template ? template.Create(parent, active) : throw new KeyNotFoundException($"there is no template \"{path}\"");

    /// <summary>Finds a template by the end of its path, and returns its first line. Reports an error unless exactly one path matches.</summary>
    internal NodeLine? FindTemplateLine(string end, NodeLine line, NodeToken word)
    {
        var found = FindPaths(end);
        if (found.Length == 1) return templateLines[found[0]];
        line.AddError(word, found.Length == 0
            ? $"no template \"{end}\".{Spelling.Hint(end, templateLines.Keys.Select(LastSegmentOf))}"
            : $"\"{end}\" is ambiguous. It can be {string.Join(" or ", found)}: write more of the path");
        return null;
    }

    /// <summary>Returns the exact path if it exists, or else all paths that end with it.</summary>
    public string[] FindPaths(string end) =>
        templateLines.ContainsKey(end) ? [end] : [.. templateLines.Keys.Where(path => path.EndsWith("/" + end, StringComparison.Ordinal))];

    internal string LocationOf(string path) => $"{templateLines[path].File.Name}:{templateLines[path].Row}";

    internal IEnumerable<NodeLine> UnreadSections => sections.Where(l => !sectionReaders.ContainsKey(l.Name));

    internal NodeLine? FindStyle(string name) => styles.GetValueOrDefault(name);

    internal static string LastSegmentOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    static string TrimPath(string path)
    {
        if (path.StartsWith("Prefabs/", StringComparison.Ordinal)) path = path["Prefabs/".Length..];
        return path.EndsWith(".prefab", StringComparison.Ordinal) ? path[..^".prefab".Length] : path;
    }

    /// <summary>
    /// Returns the template whose path ends with "*", and whose part before the "*" is a prefix of the given path. The longest prefix wins.
    /// </summary>
    NodeLine? FindPattern(string path) => templateLines
        .Where(h => h.Key.EndsWith('*') && path.StartsWith(h.Key[..^1], StringComparison.Ordinal))
        .OrderByDescending(h => h.Key.Length)
        .Select(h => h.Value).FirstOrDefault();

    void Read(NodeLine line)
    {
        var name = TemplateCompiler.PathOf(line.Words[0]);
        if (name.StartsWith('.'))
        {
            AddDefinition(styles, name, line);
        }
        else if (name.Contains('/'))
        {
            AddDefinition(templateLines, TrimPath(name), line);
        }
        else
        {
            sections.Add(line);
            sectionReaders.GetValueOrDefault(name)?.Invoke(line);
        }
    }

    static void AddDefinition(Dictionary<string, NodeLine> all, string name, NodeLine line)
    {
        if (!all.TryAdd(name, line)) line.AddError($"{name} is already defined in {all[name].File.Name}:{all[name].Row}");
    }

    void ReadColor(NodeLine line)
    {
        var (name, value) = (line.Text(1, "name"), line.Text(2, "value"));
        if (Color.TryParse(value, out var color)) Values.Colors[name] = color;
        else line.AddError($"\"{value}\" is not a colour: expected RRGGBB or RRGGBBAA");
    }

    void LogErrors()
    {
        for (; loggedErrorCount < Errors.All.Count; loggedErrorCount++) Log.Error(Errors.All[loggedErrorCount].ToString());
    }
}
