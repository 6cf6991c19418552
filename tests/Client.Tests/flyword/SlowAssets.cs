namespace Client.Tests;

/// <summary>Delays all assets until the test calls Deliver, and records which assets were not released.</summary>
public sealed class SlowAssets(MemoryAssets assets) : IAssetLoaderManager
{
    readonly Queue<Action> waiting = [];

    public List<object> Held { get; } = [];

    public bool hasResource(string path) => assets.hasResource(path);

    public int Waiting => waiting.Count;

    public void Deliver()
    {
        for (var count = waiting.Count; count > 0; count--) waiting.Dequeue()();
    }

    public object? getResourceDirectly(string path) => Hold(assets.getResourceDirectly(path));

    public void getResourceInterface(string path, Action<object?> loaded) => waiting.Enqueue(() => loaded(getResourceDirectly(path)));

    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => waiting.Enqueue(() => loaded(Array.ConvertAll(paths, getResourceDirectly)));

    public void release(string path) => release(assets.getResourceDirectly(path));

    public void release(object? asset)
    {
        if (asset is not null) Assert.True(Held.Remove(asset), $"{asset} was released more often than it was loaded");
    }

    object? Hold(object? asset)
    {
        if (asset is not null) Held.Add(asset);
        return asset;
    }
}
