using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Packer;

namespace Client.Tests.Assets;

public partial class ContentTests(ITestOutputHelper output) : AssetFixture
{
    internal static readonly ContentPack pack = ContentPack.Make(new Sources(SourceTree.Top));

    [Fact]
    public void Content_sources_have_no_errors() => Assert.Equal("", string.Join('\n', pack.Errors));

    [Fact]
    public void Models_load_from_their_bundles_and_are_released()
    {
        LoadBuiltContent();
        var isReady = false;
        GameProtoManager.Instance.initAllTables(() => isReady = true, null);
        for (var frame = 0; frame < 300 && !isReady; frame++) World.Step();
        ModelCacheManager.Instance.start();
        foreach (var (id, type, name) in new[]
        {
            (50101, BaseModel.ModelType.BATTLE, "vanguard"), (50401, BaseModel.ModelType.NORMAL, "597"),
            (121, BaseModel.ModelType.CAMP, "shambler_121_Mini"), (220001, BaseModel.ModelType.BUILDING, "chest"),
        })
        {
            var model = ModelCacheManager.Instance.loadFromCacheOrCreate(id, float.NaN, type, 0, 0);
            var isLoaded = false;
            model.asyncCreateModel(() => isLoaded = true);
            for (var frame = 0; frame < 30 && !isLoaded; frame++) World.Step();
            Assert.Equal(name + "ModelObject", model.p_ModelNode?.Name);
            ModelCacheManager.Instance.release(model, -1);
        }
        World.Run(2);
        Assert.Empty(Errors);
        Assert.Equal([], AssetManager.AssetsInUse.Values.Select(info => info.Name));
    }

    [Fact]
    public void Every_packed_asset_loads_and_leaves_nothing_behind()
    {
        LoadBuiltContent();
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
    public void Every_asset_used_by_the_code_exists()
    {
        LoadBuiltContent();
        var code = SourceTree.GameCode().Where(file => !Path.GetFileName(file.Name).StartsWith("PathManager")).Select(file => file.Text).ToArray();
        var paths = PathManager.Instance;
        var windows = code.Where(text => text.Contains("getWndTemplatePath(")).SelectMany(text => paths.Windows.Where(name => text.Contains($"\"{name}\"")))
            .Concat(PopWindowManager.Instance.Names.Intersect(paths.Windows)).ToHashSet();
        var cells = typeof(PathManager).GetFields(BindingFlags.Public | BindingFlags.Static).Where(cell => code.Any(text => text.Contains("PathManager." + cell.Name)));
        var assetPaths = code.SelectMany(text => AssetPath().Matches(text).Select(match => match.Groups[1].Value))
            .Concat(windows.SelectMany(name => paths.getWndTemplatePath(name)!))
            .Concat(code.SelectMany(text => SoundFile().Matches(text).Select(match => SoundPath(match.Groups[1].Value))))
            .Concat(cells.Select(cell => PathOf(cell.Name, (string)cell.GetValue(null)!)));

        output.WriteLine($"Windows that the code does not use yet: {string.Join(' ', paths.Windows.Except(windows))}");
        Assert.Equal("", string.Join('\n', assetPaths.Distinct().Where(path => !Registry.checkBundleExistByResName(path)).Order()));
    }

    static string PathOf(string cell, string name) =>
        name.StartsWith("Prefabs/") ? name : cell.Contains("MODEL") ? PathManager.Instance.getItemModelTemplate(name) : PathManager.Instance.getUITemplatePath(name);

    string SoundPath(string file) =>
        new[] { "UIEffect/", "Scene/", "Guide/", "RoleSound/", "" }.Select(folder => $"Sound/{folder}{file}").MaxBy(Registry.checkBundleExistByResName)!;

    [GeneratedRegex("\"(\\w+\\.mp3)\"")]
    private static partial Regex SoundFile();

    [GeneratedRegex("""
        "((?:Prefabs|ArtResource|Sound|Shader|GameData)/[^"{}\s]+\.\w+)"
        """)]
    private static partial Regex AssetPath();
}
