using System.Text;
using System.Text.Json;
using Engine;

namespace Client.Tests.Assets;

public abstract class AssetFixture : GameFixture
{
    readonly List<object> bundles = [];
    readonly List<object> resources = [];

    protected AssetFixture()
    {
        AppConfig.IS_NEED_UPDATE = false;
        Manager = Entry.Node.Add<AssetManager>();
    }

    protected AssetManager Manager { get; }
    protected ResourceManager Registry => ResourceManager.Instance;

    /// <param name="assets">The paths of the text assets to add. The text of each asset is its own path.</param>
    protected void AddBundle(string name, string[] needs, params string[] assets)
    {
        Write(name, assets);
        bundles.Add(new { f = name, d = needs });
        foreach (var path in assets) Register(path, name);
    }

    protected void Register(string path, string bundle) => resources.Add(new { p = path, b = bundle });

    protected void Write(string name, params string[] assets) =>
        WriteFiles(name, [.. assets.Select(path => ("Assets/PavResources/" + path, path))]);

    protected static void WriteFiles(string name, params (string Name, string Text)[] files)
    {
        using var file = File.Create(Path.Combine(App.PackageFolder, name));
        AssetBundle.Write(file, [.. files.Select(f => (f.Name, Encoding.UTF8.GetBytes(f.Text)))]);
    }

    protected void ReadRegistry() => Registry.initMetaOfResourceJson(JsonSerializer.Serialize(new { bundle = bundles, resource = resources }));

    /// <summary>Copies the game's real content to the program's folder, and reads the list of its assets.</summary>
    protected void LoadBuiltContent()
    {
        BuiltContent.CopyTo(App.PackageFolder);
        Registry.initMetaOfResourceJson(Encoding.UTF8.GetString(BuiltContent.Files[ResourceManager.metaFileName]));
    }

    protected string Saved(string name) => FileUtils.getSaveFilePath() + name;

    protected void AssertNothingIsLeft()
    {
        Assert.Empty(AssetManager.AssetsInUse);
        Assert.Empty(Registry.Resources);
        Assert.All(Registry.Bundles.Values, bundle => Assert.Equal((0, true), (bundle.RefCount, bundle.Bundle is null)));
    }

    public override void Dispose()
    {
        AppConfig.IS_NEED_UPDATE = true;
        ResourceManager.Restore();
        base.Dispose();
    }
}
