using Engine;

namespace Client.Tests.Assets;

public class AssetManagerTests : AssetFixture
{
    const string First = "GameData/first.txt";
    const string Second = "GameData/second.txt";
    const string Window = "Prefabs/UI/Asset/AssetWnd.prefab";

    readonly List<object?> loaded = [];

    public AssetManagerTests()
    {
        AddBundle("shared", []);
        AddBundle("texts", ["shared"], First, Second);
        AddBundle("windows", ["shared"], Window);
        WriteFiles("windows", ("asset.ui", "UI/Asset/AssetWnd\n nameLb"), ("Assets/PavResources/" + Window, ""));
        Register("GameData/lost.txt", "texts");
        ReadRegistry();
    }

    [Fact]
    public void Requests_for_one_path_share_the_asset_until_the_last_release()
    {
        Manager.getResource(First, loaded.Add);
        Manager.getResource(First, loaded.Add);
        Assert.Equal(2, Registry.Resources[First].referenceCount);
        Assert.Equal(1, Registry.Bundles["texts"].RefCount);
        Assert.Empty(loaded);
        World.Run(3);
        Assert.Equal(First, ((TextAsset)loaded[0]!).Text);
        Assert.Same(loaded[0], loaded[1]);
        Manager.release(loaded[0]);
        Assert.Equal(1, AssetManager.AssetsInUse[loaded[0]!].count);
        // One of two requests has released the asset. The other one still uses it, so the asset and its bundle must stay loaded.
        Assert.Equal((1, 1), (Registry.Resources[First].referenceCount, Registry.Bundles["texts"].RefCount));
        World.Run(3);
        Assert.Same(loaded[1], Registry.Resources[First].Object);
        Manager.release(First);
        AssertNothingIsLeft();
        Manager.release(First);
        Manager.release(new object());
        AssertNothingIsLeft();
    }

    [Fact]
    public void Batch_skips_missing_assets_and_keeps_each_path()
    {
        Manager.getResources([First, "GameData/lost.txt", Second], assets => loaded.AddRange(assets));
        World.Run(3);
        Assert.Equal([First, Second], loaded.Select(asset => AssetManager.AssetsInUse[asset!].Name));
        foreach (var asset in loaded) Manager.release(asset);
        Assert.Equal(["GameData/lost.txt"], Registry.Resources.Keys);
    }

    [Fact]
    public void Released_node_is_destroyed()
    {
        var nodes = new List<Node>();
        Manager.getInstance(Window, (_, node) => nodes.Add(node!));
        Manager.getInstance(Window, (_, node) => nodes.Add(node!));
        World.Run(4);
        Manager.release(nodes[0]);
        World.Step();
        Assert.Equal([true, false], nodes.Select(node => node.IsDestroyed));
        Manager.release(Window);
        World.Step();
        Assert.True(nodes[1].IsDestroyed);
        AssertNothingIsLeft();
    }

    [Fact]
    public void Releasing_an_asset_with_two_paths_releases_both()
    {
        string[] paths = ["Prefabs/UI/A/a.controller", "Prefabs/UI/B/b.controller"];
        AddBundle("states", [], paths);
        ReadRegistry();
        Manager.getResources(paths, assets => loaded.AddRange(assets));
        World.Run(4);
        Assert.Same(loaded[0], loaded[1]);
        Manager.release(paths[0]);
        Assert.Equal([paths[1]], Registry.Resources.Keys);
        Manager.release(loaded[0]);
        AssertNothingIsLeft();
    }

    [Fact]
    public void Progress_is_reported_before_results_and_nested_requests_join_the_same_pass()
    {
        var order = new List<string>();
        Manager.getResource(First, _ => order.Add("first"), _ =>
        {
            if (order.Count == 0) Manager.getResource(Second, _ => order.Add("second"), _ => order.Add("second's progress"));
            order.Add("first's progress");
        });
        World.Run(4);
        Assert.Equal(["first's progress", "second's progress"], order[..2]);
        Assert.Equal(["first", "second"], order[^2..]);
        Assert.Equal(0, AssetManager.Loader.WaitingCount);
    }

    [Fact]
    public void Separate_asset_request_takes_an_extra_frame()
    {
        Manager.getResource(First, null);
        World.Run(3);
        Manager.getResource(Second, loaded.Add, type: AssetManager.AssetType.NORMAL_ASSET_ASYNC);
        World.Step();
        Assert.Empty(loaded);
        World.Step();
        Assert.Single(loaded);
    }

    [Fact]
    public void Direct_loads_work_once_the_bundles_are_on_the_disk()
    {
        Assert.Null(Manager.getResourceDirectly(First));
        Assert.Null(Manager.getResourceDirectly(First));
        Assert.Equal(First, ((TextAsset)Manager.getResourceDirectly(First)!).Text);
    }

    [Fact]
    public void Latest_assets_of_each_type_survive_a_scene_change()
    {
        Manager.getResources([First, Second], assets => loaded.AddRange(assets), isAutoRelease: true);
        World.Run(3);
        foreach (var asset in loaded) Manager.pushCachedOnScene(AssetManager.CacheType.TYPE_WND, asset);
        Manager.purgeCached();
        Assert.Equal([Second], AssetManager.AssetsInUse.Values.Select(info => info.Name));
        Manager.AutoReleaseOnLoad(loaded[1]);
        Manager.purgeCached();
        AssertNothingIsLeft();
    }

    [Fact]
    public void Asset_that_was_cached_twice_stays_loaded()
    {
        Manager.getResource(First, loaded.Add, isAutoRelease: true);
        World.Run(3);
        for (var i = 0; i < 2; i++) Manager.pushCachedOnScene(AssetManager.CacheType.TYPE_WND, loaded[0]);
        Manager.purgeCached();
        Assert.Contains(loaded[0]!, AssetManager.AssetsInUse.Keys);
    }

    [Fact]
    public void Failing_callback_does_not_block_other_asset_requests()
    {
        Manager.getResource(First, _ => throw new InvalidOperationException("a caller's fault"));
        Manager.getResource(Second, loaded.Add);
        World.Run(4);
        Assert.Single(loaded);
        Assert.Contains(Errors, error => error.Contains("a caller's fault"));
    }

    [Fact]
    public void Unreadable_asset_does_not_block_the_others()
    {
        const string picture = "ArtResource/UI/texture/a.png";
        AddBundle("pictures", []);
        WriteFiles("pictures", ("Assets/PavResources/" + picture, "no size"));
        Register(picture, "pictures");
        ReadRegistry();
        Manager.getResource(picture, asset => loaded.Add(asset ?? "none"));
        Manager.getResource(First, loaded.Add);
        World.Run(5);
        Assert.Equal(2, loaded.Count);
        Assert.Contains("none", loaded);
        Assert.Equal(0, AssetManager.Loader.WaitingCount);
    }

    [Fact]
    public void Unknown_asset_path_logs_an_error_and_never_calls_back()
    {
        Manager.getResource("GameData/unknown.txt", loaded.Add);
        World.Run(5);
        Assert.Empty(loaded);
        Assert.Contains("getBundleByResName no res :GameData/unknown.txt", Errors);
    }

    [Fact]
    public void New_scene_replaces_the_previous_one_and_leaves_no_reference()
    {
        GameTemplates.Shared.ReadText("Scenes/TestScene\n Ground\n Light", "test.node");
        var old = new Node("Old");
        Manager.showSceneAutoRelease("Scenes/TestScene.scene", () => loaded.Add(World.Find("Ground")));
        Assert.False(old.IsDestroyed);
        World.Run(2);
        Assert.NotNull(loaded.Single());
        Assert.True(old.IsDestroyed);
        Assert.Empty(Registry.Resources);
    }
}
