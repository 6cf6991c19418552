using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Packer;

namespace Client.Tests.Assets;

/// <summary>The content of the sources as the build packs it.</summary>
public partial class ContentTests(ITestOutputHelper output) : AssetFixture
{
    internal static readonly ContentPack pack = ContentPack.Make(new Sources(SourceTree.Top));

    [Fact]
    public void The_sources_are_sound() => Assert.Equal("", string.Join('\n', pack.Faults));

    [Fact]
    public void Every_packed_asset_loads_and_leaves_nothing_behind()
    {
        ReadPack();
        string[] paths = [.. Registry.Paths];
        var loaded = new object?[paths.Length];
        for (var i = 0; i < paths.Length; i++)
        {
            var at = i;
            Manager.getResource(paths[i], asset => loaded[at] = asset);
        }
        for (var frame = 0; frame < 100 && AssetManager.Loader.WaitingCount > 0; frame++) World.Step();
        Assert.Equal([], paths.Where((_, i) => loaded[i] is null));
        foreach (var asset in loaded) Manager.release(asset);
        AssertNothingIsLeft();
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_window_opens_and_closes_and_leaves_nothing_behind()
    {
        ReadPack();
        Entry.RunScript(File.ReadAllText(Path.Combine(SourceTree.Top, "content/scripts/Logic.lua")));
        var isReady = false;
        GameProtoManager.Instance.initAllTables(() => isReady = true, null);
        for (var frame = 0; frame < 300 && !isReady; frame++) World.Step();
        Assert.True(isReady, $"the tables do not load: {string.Join('\n', Errors)}");
        foreach (var name in PopWindowManager.Instance.Names)
        {
            PopWindowManager.Instance.open(name, Arguments(name));
            for (var frame = 0; frame < 30 && PopWindowManager.Instance.getWndByname(name) is null; frame++) World.Step();
            Assert.True(PopWindowManager.Instance.getWndByname(name) is not null, $"{name} does not open; perhaps it needs arguments, see below. {string.Join('\n', Errors)}");
            World.Run(5);
            PopWindowManager.Instance.hide(name, false);
            World.Run(30);
            Assert.Equal([], AssetManager.HandedOut.Values.Select(info => $"{name} keeps {info.Name}"));
        }
        Assert.Empty(Errors);
    }

    /// <summary>What a window cannot open without.</summary>
    static object?[]? Arguments(string window) => window switch
    {
        TranslatManager.TipName => [TranslatTipsType.CHAT_CELL, new Node("cell").Add<NewChatCell>(), default(Vector3)],
        WndNameDefine.TOP_DIALOG => [new DialogArgs { info = "Leave now?" }],
        _ => null,
    };

    [Fact]
    public void Every_asset_that_the_code_asks_for_is_there()
    {
        ReadPack();
        var code = Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src/Client"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !Path.GetFileName(file).StartsWith("PathManager")).Select(File.ReadAllText).ToArray();
        var paths = PathManager.Instance;
        var windows = code.Where(text => text.Contains("getWndTemplatePath(")).SelectMany(text => paths.Windows.Where(name => text.Contains($"\"{name}\"")))
            .Concat(PopWindowManager.Instance.Names.Intersect(paths.Windows)).ToHashSet();
        var cells = typeof(PathManager).GetFields(BindingFlags.Public | BindingFlags.Static).Where(cell => code.Any(text => text.Contains("PathManager." + cell.Name)));
        var asked = code.SelectMany(text => AssetPath().Matches(text).Select(match => match.Groups[1].Value))
            .Concat(windows.SelectMany(name => paths.getWndTemplatePath(name)!))
            .Concat(code.SelectMany(text => SoundFile().Matches(text).Select(match => SoundPath(match.Groups[1].Value))))
            .Concat(cells.Select(cell => paths.getUITemplatePath((string)cell.GetValue(null)!)));

        output.WriteLine($"Windows to come: {string.Join(' ', paths.Windows.Except(windows))}");
        Assert.Equal("", string.Join('\n', asked.Distinct().Where(path => !Registry.checkBundleExistByResName(path)).Order()));
    }

    void ReadPack()
    {
        foreach (var bundle in pack.Bundles) FileUtils.saveFile(Path.Combine(App.PackageFolder, bundle.Name), bundle.Pack());
        Registry.initMetaOfResourceJson(System.Text.Encoding.UTF8.GetString(pack.Registry()));
    }

    string SoundPath(string file) =>
        new[] { "UIEffect/", "Scene/", "Guide/", "RoleSound/", "" }.Select(folder => $"Sound/{folder}{file}").MaxBy(Registry.checkBundleExistByResName)!;

    [GeneratedRegex("\"(\\w+\\.mp3)\"")]
    private static partial Regex SoundFile();

    /// <summary>A whole path in quotes.</summary>
    [GeneratedRegex("""
        "((?:Prefabs|ArtResource|Sound|Shader|GameData)/[^"{}\s]+\.\w+)"
        """)]
    private static partial Regex AssetPath();
}
