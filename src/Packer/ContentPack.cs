using System.Text;
using System.Text.Json;

namespace Packer;

/// <summary>All content of the game in bundles, with a registry that maps each asset to its bundle.</summary>
sealed class ContentPack
{
    const string BundleSuffix = ".bundle";
    const string TemplateSuffix = ".prefab";
    const string TemplateFolder = "Prefabs/";
    const string ScriptFolder = "Prefabs/UI/Logic/";

    readonly Sources sources;
    readonly NodeSources nodes;
    readonly SortedDictionary<string, Bundle> bundles = new(StringComparer.Ordinal);
    readonly Dictionary<string, byte[]> tables = [];

    ContentPack(Sources sources)
    {
        this.sources = sources;
        nodes = new NodeSources(sources);
    }

    public List<string> Errors { get; } = [];

    /// <summary>The texts that the launcher needs before any content is loaded, by language.</summary>
    public (string File, byte[] Text)[] LauncherTexts { get; private set; } = [];

    public IReadOnlyCollection<Bundle> Bundles => bundles.Values;

    public static ContentPack Make(Sources sources)
    {
        var pack = new ContentPack(sources);
        pack.AddTables();
        pack.AddTemplates();
        pack.AddScripts();
        pack.AddLists();
        return pack;
    }

    /// <summary>Returns the list of all bundles and their assets, as the JSON text that the game reads.</summary>
    public byte[] Registry() => JsonSerializer.SerializeToUtf8Bytes(new
    {
        bundle = Bundles.Select(bundle => new { f = bundle.Name, d = bundle.Needs }),
        resource = Bundles.SelectMany(bundle => bundle.Assets.Select(path => new { p = path, b = bundle.Name })),
    });

    /// <summary>Returns the bundle that is needed first. It contains the shared styles and the first scene, with the files that they use.</summary>
    public Bundle Start()
    {
        var start = new Bundle(ContentFiles.StartBundle);
        var needs = nodes.Needs().ToLookup(need => need.File, need => need.Needed);
        var files = new HashSet<string>(nodes.Files.Select(f => f.File).Where(file => file.StartsWith("content/", StringComparison.Ordinal)));
        var open = new Queue<string>(files);
        while (open.TryDequeue(out var file))
        {
            foreach (var needed in needs[file].Where(files.Add)) open.Enqueue(needed);
        }
        foreach (var (file, bytes) in nodes.Files.Where(f => files.Contains(f.File))) start.AddSource(file, bytes);
        return start;
    }

    void AddTables()
    {
        var packer = new TablePacker(sources.Top);
        foreach (var (path, text) in packer.Pack())
        {
            tables[path] = text;
            BundleOf("data", "tables").AddAsset(path, text);
        }
        LauncherTexts = [.. packer.PackLauncher()];
        Errors.AddRange(packer.Errors);
    }

    void AddTemplates()
    {
        foreach (var (file, bytes) in nodes.Files) BundleOf("ui", FeatureOf(file)).AddSource(file, bytes);
        foreach (var (path, file) in nodes.Templates.Where(t => !t.Path.EndsWith('*')))
            BundleOf("ui", FeatureOf(file)).AddAsset(TemplateFolder + path + TemplateSuffix, []);
        foreach (var (file, needed) in nodes.Needs())
        {
            var (from, to) = (BundleOf("ui", FeatureOf(file)), BundleOf("ui", FeatureOf(needed)));
            if (from != to) from.Needs.Add(to.Name);
        }
    }

    void AddScripts()
    {
        // Leaves out the prelude, which is part of the program.
        foreach (var file in sources.Files.Where(f => f.EndsWith(".lua", StringComparison.Ordinal) && !f.EndsWith("/prelude.lua", StringComparison.Ordinal)))
        {
            var name = Path.GetFileName(file);
            // The full path of the asset, by which scripts load other scripts.
            var path = ScriptFolder + (name == "Logic.lua" ? "" : "LuaScripts/") + name + ".txt";
            var bundle = BundleOf("data", "scripts");
            foreach (var assetPath in new[] { path, AssetBundle.NameOf(path) }) bundle.AddAsset(assetPath, sources.Read(file));
        }
    }

    void AddLists()
    {
        var lists = new AssetLists(sources, new TableRows(tables));
        foreach (var (path, content, line) in lists.Read())
        {
            var owner = line.File.Name;
            var kind = path.StartsWith("Sound/", StringComparison.Ordinal) ? "sound" : "art";
            if (path.EndsWith(TemplateSuffix, StringComparison.Ordinal))
            {
                kind = "ui";
                owner = nodes.FileOf(path[TemplateFolder.Length..^TemplateSuffix.Length]);
            }
            if (owner is null) line.AddError($"no node file defines {path}");
            else BundleOf(kind, FeatureOf(owner)).AddAsset(path, Encoding.UTF8.GetBytes(content));
        }
        Errors.AddRange(lists.Errors.All.Select(fault => fault.ToString()));
    }

    Bundle BundleOf(string kind, string feature)
    {
        var name = $"{kind}/{feature}{BundleSuffix}";
        if (!bundles.TryGetValue(name, out var bundle)) bundles[name] = bundle = new Bundle(name);
        return bundle;
    }

    /// <summary>
    /// Returns the feature that a file belongs to: meta_shop for "src/Client/meta/shop/ShopWnd.ui", and shared for everything in "content".
    /// </summary>
    static string FeatureOf(string file)
    {
        var steps = file.Split('/');
        return steps[0] == "content" ? "shared" : string.Join('_', steps[2..^1].Take(2));
    }
}
